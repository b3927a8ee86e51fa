#pragma once

#include "appearances/appearancetype.h"
#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::container {
class TObjectCountStorage;
}
namespace velmo::cyclopedia {
class TItemPriceStorage;
class TItemTrackingStorage;
}

namespace velmo::appearances {

/// A type never changes once it is loaded.
inline bool operator==(const TAppearanceType& left, const TAppearanceType& right)
{
    return left.category == right.category && left.id == right.id;
}

}

namespace velmo::gamewindow {

struct TAppearanceTypeListModelIdentifierLess {
    bool operator()(const appearances::TAppearanceType& left, const appearances::TAppearanceType& right) const
    {
        return std::pair(left.category, left.id) < std::pair(right.category, right.id);
    }
};

using TAppearanceTypeListModelIdentifierEqual = std::equal_to<appearances::TAppearanceType>;

struct TAppearanceTypeListStyle {
    /// Counts that fit the corner of a slot, in place of several texts of which the longest that fits is shown.
    bool abbreviateCounts = false;
    /// Each type is counted by itself and shown as the market shows it. Otherwise the states of one thing, such as a
    /// ring that is worn or not, are counted and shown as that thing.
    bool countByTypeId = false;
};

/// Types of objects with what they are worth and how many of each a count storage has. Documents see it through a
/// TAppearanceTypeListModelSortFilterProxy, only that of the stash directly; for single objects there is
/// TAppearanceInstanceListModel.
class TAppearanceTypeListModel
    : public shared::TPartialUpdateVectorAbstractListModel<appearances::TAppearanceType,
                                                           TAppearanceTypeListModelIdentifierLess,
                                                           TAppearanceTypeListModelIdentifierEqual> {
    Q_OBJECT

public:
    enum ERole {
        TypeID = Qt::UserRole + 1,
        DisplayTypeID,
        CumulativeCount,
        TypeCount,
        CountString,
        CountAndNameTooltip,
        TypeName,
        LootvalueImageUnderItem,
        LootvalueImageOverItem,
        /// Whether the loot tracker looks out for it.
        HighlightText
    };

    TAppearanceTypeListModel(TAppearanceTypeListStyle style, std::shared_ptr<config::TClientOptions> clientOptions);

    /// Each may be null. Nothing is announced.
    void setDataSources(std::shared_ptr<cyclopedia::TItemPriceStorage> prices,
                        std::shared_ptr<cyclopedia::TItemTrackingStorage> tracking,
                        std::shared_ptr<container::TObjectCountStorage> counts);

    /// Keeps the order, where setEntries sorts by id. A type that comes or goes is told as such; where more has
    /// changed, views keep their cells, which show other types then.
    void setEntriesInOrder(std::vector<appearances::TAppearanceType> types);
    const appearances::TAppearanceType& typeAt(int row) const { return entries.at(row); }
    quint16 displayTypeId(const appearances::TAppearanceType& type) const;
    quint32 countOf(const appearances::TAppearanceType& type) const;

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const appearances::TAppearanceType& type, int role) const override;

private:
    QString countAndName(const appearances::TAppearanceType& type) const;
    void onItemPriceVisualizationChanged();
    void onObjectCountsChanged();
    void onItemTrackingChanged();
    void announce(const QVector<int>& roles);

    TAppearanceTypeListStyle style;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<cyclopedia::TItemPriceStorage> itemPriceStorage;
    std::shared_ptr<cyclopedia::TItemTrackingStorage> itemTrackingStorage;
    std::shared_ptr<container::TObjectCountStorage> objectCountStorage;
    shared::TQtConnectionManager sourceConnections;
};

}
