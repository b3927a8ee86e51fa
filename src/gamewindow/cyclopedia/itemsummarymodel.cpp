#include "gamewindow/cyclopedia/itemsummarymodel.h"

#include "cyclopedia/itempricestorage.h"
#include "gamewindow/container/lootvalueimages.h"

namespace velmo::gamewindow {

using cyclopedia::TItemInformation;
using cyclopedia::TItemPriceStorage;

TItemSummaryModel::TItemSummaryModel(std::shared_ptr<const config::TClientOptions> clientOptions,
                                     std::shared_ptr<TItemPriceStorage> itemPrices)
    : clientOptions(std::move(clientOptions)), prices(std::move(itemPrices))
{
    if (prices)
        connect(prices.get(), &TItemPriceStorage::valuesChanged, this, [this] {
            if (!entries.empty())
                emit dataChanged(index(0), index(rowCount() - 1), {LootValueSourceUnder, LootValueSourceOver});
        });
}

QHash<int, QByteArray> TItemSummaryModel::roleNames() const
{
    return {{AppearanceTypeID, "appearanceTypeID"},
            {Name, "name"},
            {InventoryAmount, "inventoryAmount"},
            {StashAmount, "stashAmount"},
            {DepotAmount, "depotAmount"},
            {InboxAmount, "inboxAmount"},
            {StoreInboxAmount, "storeInboxAmount"},
            {TotalAmount, "totalAmount"},
            {LootValueSourceUnder, "lootValueSourceUnder"},
            {LootValueSourceOver, "lootValueSourceOver"}};
}

QVariant TItemSummaryModel::dataForEntry(const TItemInformation& item, int role) const
{
    const auto mark = [&](ELootStyle style) {
        return lootvalueImage(style, item.appearanceTypeId, *clientOptions, prices.get());
    };
    switch (role) {
    case AppearanceTypeID:
        return int(item.appearanceTypeId);
    case Name:
        return item.name;
    case InventoryAmount:
        return item.inventoryAmount;
    case StashAmount:
        return item.stashAmount;
    case DepotAmount:
        return item.depotAmount;
    case InboxAmount:
        return item.inboxAmount;
    case StoreInboxAmount:
        return item.storeInboxAmount;
    case TotalAmount:
        return qint64(item.inventoryAmount) + item.stashAmount + item.depotAmount + item.inboxAmount +
               item.storeInboxAmount;
    case LootValueSourceUnder:
        return mark(ELootStyle::GlowingBorders);
    case LootValueSourceOver:
        return mark(ELootStyle::ColoredEdges);
    }
    return {};
}

TItemSummaryModelSortFilterProxy::TItemSummaryModelSortFilterProxy(
    std::shared_ptr<const config::TClientOptions> clientOptions, std::shared_ptr<TItemPriceStorage> prices)
    : source(std::move(clientOptions), std::move(prices))
{
    setSourceModel(&source);
    sort(0);
}

void TItemSummaryModelSortFilterProxy::setEntries(std::vector<TItemInformation> items)
{
    source.setEntries(std::move(items));
    invalidate();
}

void TItemSummaryModelSortFilterProxy::updateNameFilter(const QString& NameFilter)
{
    if (std::exchange(nameFilter, NameFilter) != NameFilter)
        invalidateFilter();
}

bool TItemSummaryModelSortFilterProxy::filterAcceptsRow(int row, const QModelIndex&) const
{
    const TItemInformation& item = source.getEntries()[row];
    const bool lies = (showInventory && item.inventoryAmount > 0) || (showStash && item.stashAmount > 0) ||
                      (showDepot && item.depotAmount > 0) || (showInbox && item.inboxAmount > 0) ||
                      (showStoreInbox && item.storeInboxAmount > 0);
    return lies && item.name.contains(nameFilter, Qt::CaseInsensitive);
}

bool TItemSummaryModelSortFilterProxy::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const auto& items = source.getEntries();
    return items[left.row()].name.compare(items[right.row()].name, Qt::CaseInsensitive) < 0;
}

}
