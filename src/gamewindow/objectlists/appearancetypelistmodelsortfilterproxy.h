#pragma once

#include "gamewindow/objectlists/appearancetypelistmodel.h"

namespace velmo::game {
class TPlayerData;
}

namespace velmo::gamewindow {

/// What a type must be to stay in a list: of use at the player's level and to the player's profession, held in one
/// hand or in both.
struct TAppearanceTypeRestrictions {
    bool level = false;
    bool profession = false;
    bool oneHanded = false;
    bool twoHanded = false;

    bool operator==(const TAppearanceTypeRestrictions&) const = default;
};

/// Types of objects by name, narrowed to a category, to a part of the name or to one type: each of these three filters
/// takes the place of the others. It shows nothing without a player.
///
/// It is no QSortFilterProxyModel, which would tell views of every gap between the findings: its entries are the rows
/// of the types shown, and a new filter changes what they display and their number. Views find a type again by
/// rowOfType.
class TAppearanceTypeListModelSortFilterProxy : public shared::TSimpleVectorAbstractListModel<int> {
    Q_OBJECT
    /// How many types the list would have without the restrictions and showLockerOnly; -1 while it waits for a filter
    /// or the player.
    Q_PROPERTY(int fittingCount READ getFittingCount NOTIFY fittingCountChanged)

public:
    static constexpr int NoCategory = -1;

    TAppearanceTypeListModelSortFilterProxy(TAppearanceTypeListStyle style,
                                            std::shared_ptr<config::TClientOptions> clientOptions);

    /// Each may be null.
    void setDataSources(std::shared_ptr<game::TPlayerData> player,
                        std::shared_ptr<cyclopedia::TItemPriceStorage> prices,
                        std::shared_ptr<cyclopedia::TItemTrackingStorage> tracking,
                        std::shared_ptr<container::TObjectCountStorage> counts);
    void clearDataSources() { setDataSources(nullptr, nullptr, nullptr, nullptr); }
    void setTypes(std::vector<appearances::TAppearanceType> types);

    void clearFilter();
    void setCategoryFilter(int category, TAppearanceTypeRestrictions restrictions, bool lockerOnly);
    void setTextFilter(const QString& text, TAppearanceTypeRestrictions restrictions = {}, bool lockerOnly = false);
    /// All types that are displayed as this one.
    void setTypeIdFilter(quint16 displayTypeId);
    /// Otherwise the list is empty until there is a filter.
    void setAcceptWithoutFilter(bool accept);
    /// Leaves out the types of which the count storage has none, unless a single one is looked for.
    bool showLockerOnly() const { return isLockerOnly; }
    void setShowLockerOnly(bool lockerOnly);

    int getFittingCount() const { return fittingCount; }

    /// The type that the row displays; 0 where there is no row.
    quint16 getTypeIdAtRow(int row) const;
    /// By the type's own id; -1 when it isn't shown.
    Q_INVOKABLE int rowOfType(int typeId) const;

    QHash<int, QByteArray> roleNames() const override { return model.roleNames(); }
    QVariant dataForEntry(const int& row, int role) const override;

signals:
    /// Not when the flag changes along with a category or a text.
    void showLockerOnlyChanged();
    void fittingCountChanged();

private:
    struct TNamedRow {
        int row = 0;
        QString foldedName;
    };

    struct TFilter {
        int category = NoCategory;
        QString text = {};
        QString foldedText = text.toCaseFolded();
        quint16 typeId = 0;
        TAppearanceTypeRestrictions restrictions = {};

        bool isSet() const { return category != NoCategory || !text.isEmpty() || typeId != 0; }
    };

    void applyFilter(TFilter newFilter, bool lockerOnly);
    void refilter();
    void sortByName();
    bool matchesFilter(const TNamedRow& candidate) const;
    bool isWanted(const appearances::TAppearanceType& type) const;
    bool meetsRestrictions(const appearances::TAppearanceType& type) const;

    TAppearanceTypeListModel model;
    /// All rows of the model; empty until they are needed.
    std::vector<TNamedRow> rowsByName;
    std::shared_ptr<game::TPlayerData> playerData;
    TFilter filter;
    bool acceptWithoutFilter = false;
    bool isLockerOnly = false;
    int fittingCount = -1;
};

}
