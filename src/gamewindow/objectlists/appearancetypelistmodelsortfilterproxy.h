#pragma once

#include "gamewindow/objectlists/appearancetypelistmodel.h"

#include <QCollator>
#include <QSortFilterProxyModel>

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
class TAppearanceTypeListModelSortFilterProxy : public QSortFilterProxyModel {
    Q_OBJECT

public:
    static constexpr int NoCategory = -1;

    TAppearanceTypeListModelSortFilterProxy(TAppearanceTypeListStyle style,
                                            std::shared_ptr<config::TClientOptions> clientOptions);

    /// Each may be null.
    void setDataSources(std::shared_ptr<game::TPlayerData> player,
                        std::shared_ptr<cyclopedia::TItemPriceStorage> prices,
                        std::shared_ptr<container::TObjectCountStorage> counts);
    /// Needed only where tracked types are highlighted.
    void setItemTracking(std::shared_ptr<cyclopedia::TItemTrackingStorage> tracking)
    {
        model.setItemTracking(std::move(tracking));
    }
    void clearDataSources()
    {
        setDataSources(nullptr, nullptr, nullptr);
        setItemTracking(nullptr);
    }
    void setEntries(std::vector<appearances::TAppearanceType> types) { model.setEntries(std::move(types)); }

    void clearFilter();
    void setCategoryFilter(int category, TAppearanceTypeRestrictions restrictions, bool lockerOnly);
    void setTextFilter(const QString& text, TAppearanceTypeRestrictions restrictions = {}, bool lockerOnly = false);
    /// All types that are displayed as this one.
    void setTypeIdFilter(quint16 displayTypeId);
    /// Otherwise the list is empty until there is a filter.
    void setAcceptWithoutFilter(bool accept);
    /// Only types of which the count storage has some.
    bool showLockerOnly() const { return isLockerOnly; }
    void setShowLockerOnly(bool lockerOnly);

    /// The type that the row displays; 0 where there is no row.
    quint16 getTypeIdAtRow(int row) const;
    /// By the type's own id; -1 when it isn't shown.
    Q_INVOKABLE int rowOfType(int typeId) const;

signals:
    /// Not when the flag changes along with a category or a text.
    void showLockerOnlyChanged();

protected:
    bool filterAcceptsRow(int sourceRow, const QModelIndex& sourceParent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    struct TFilter {
        int category = NoCategory;
        QString text = {};
        quint16 typeId = 0;
        TAppearanceTypeRestrictions restrictions = {};

        bool isSet() const { return category != NoCategory || !text.isEmpty() || typeId != 0; }
    };

    void applyFilter(TFilter newFilter, bool lockerOnly);
    bool matchesFilter(const appearances::TAppearanceType& type) const;
    bool meetsRestrictions(const appearances::TAppearanceType& type) const;

    TAppearanceTypeListModel model;
    QCollator collator;
    std::shared_ptr<game::TPlayerData> playerData;
    TFilter filter;
    bool acceptWithoutFilter = false;
    bool isLockerOnly = false;
};

}
