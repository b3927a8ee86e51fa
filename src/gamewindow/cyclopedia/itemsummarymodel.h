#pragma once

#include "cyclopedia/characterinforecords.h"
#include "shared/qmlsupport/filtermodel.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <memory>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::cyclopedia {
class TItemPriceStorage;
}

namespace velmo::gamewindow {

/// What a character owns, and how much of it where.
class TItemSummaryModel : public shared::TSimpleVectorAbstractListModel<cyclopedia::TItemInformation> {
public:
    enum ERole {
        AppearanceTypeID = Qt::UserRole + 1,
        Name,
        InventoryAmount,
        StashAmount,
        DepotAmount,
        InboxAmount,
        StoreInboxAmount,
        TotalAmount,
        LootValueSourceUnder,
        LootValueSourceOver
    };

    TItemSummaryModel(std::shared_ptr<const config::TClientOptions> clientOptions,
                      std::shared_ptr<cyclopedia::TItemPriceStorage> prices);

    const std::vector<cyclopedia::TItemInformation>& getEntries() const { return entries; }
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const cyclopedia::TItemInformation& item, int role) const override;

private:
    const std::shared_ptr<const config::TClientOptions> clientOptions;
    const std::shared_ptr<cyclopedia::TItemPriceStorage> prices;
};

/// Shows what the search finds in the chosen places, by name.
class TItemSummaryModelSortFilterProxy : public shared::TFilterModel {
    Q_OBJECT
    Q_PROPERTY(bool showInventory MEMBER showInventory WRITE setShowInventory NOTIFY filterChanged)
    Q_PROPERTY(bool showStash MEMBER showStash WRITE setShowStash NOTIFY filterChanged)
    Q_PROPERTY(bool showDepot MEMBER showDepot WRITE setShowDepot NOTIFY filterChanged)
    Q_PROPERTY(bool showInbox MEMBER showInbox WRITE setShowInbox NOTIFY filterChanged)
    Q_PROPERTY(bool showStoreInbox MEMBER showStoreInbox WRITE setShowStoreInbox NOTIFY filterChanged)

public:
    /// Without prices nothing is marked by its worth.
    TItemSummaryModelSortFilterProxy(std::shared_ptr<const config::TClientOptions> clientOptions,
                                     std::shared_ptr<cyclopedia::TItemPriceStorage> prices);

    void setEntries(std::vector<cyclopedia::TItemInformation> items);

    void setShowInventory(bool show) { change(showInventory, show); }
    void setShowStash(bool show) { change(showStash, show); }
    void setShowDepot(bool show) { change(showDepot, show); }
    void setShowInbox(bool show) { change(showInbox, show); }
    void setShowStoreInbox(bool show) { change(showStoreInbox, show); }
    Q_INVOKABLE void updateNameFilter(const QString& NameFilter);

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    TItemSummaryModel source;
    QString nameFilter;
    bool showInventory = true;
    bool showStash = false;
    bool showDepot = false;
    bool showInbox = false;
    bool showStoreInbox = false;
};

}
