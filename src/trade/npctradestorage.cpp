#include "trade/npctradestorage.h"

#include "appearances/objectappearanceinstance.h"
#include "config/sidebaroptions.h"
#include "container/inventorycontainer.h"
#include "game/playerdata.h"

namespace velmo::trade {

quint16 TNPCTradeGood::typeId() const
{
    return object->getAppearanceType().id;
}

bool TNPCTradeGood::operator==(const TNPCTradeGood& other) const
{
    return std::tie(name, sellPrice, buyPrice, weight) ==
               std::tie(other.name, other.sellPrice, other.buyPrice, other.weight) &&
           appearances::makeObjectInstanceKey(*object) == appearances::makeObjectInstanceKey(*other.object);
}

TNPCTradeStorage::TNPCTradeStorage(std::shared_ptr<game::TPlayerData> playerData,
                                   std::shared_ptr<container::TInventoryContainer> inventory,
                                   std::shared_ptr<config::TSidebarOptions> sidebarOptions)
    : playerData(playerData), inventory(inventory), sidebarOptions(sidebarOptions), name(qtTrId("dummy_unknown"))
{
    using T = TNPCTradeStorage;
    if (inventory)
        connect(inventory.get(), &container::TInventoryContainer::inventoryChanged, this,
                &T::onEquippedItemsHaveChanged);
    if (sidebarOptions)
        connect(sidebarOptions.get(), &config::TSidebarOptions::npcTradeOptionsChanged, this,
                &T::onNPCTradeOptionsChanged);
    if (playerData) {
        connect(playerData.get(), &game::TPlayerData::playerDataChanged, this, &T::onPlayerDataChanged);
        capacity = playerData->freeCapacity();
    }
}

void TNPCTradeStorage::setTraderOffer(const QString& traderName, std::vector<TNPCTradeGood> newGoods)
{
    name = traderName;
    tradeDirection = ETradeDirection::Buy;
    goods = std::move(newGoods);
    sortGoods();
    emit traderInventoryChanged();
}

std::vector<TNPCTradeGood> TNPCTradeStorage::traderGoods() const
{
    std::vector<TNPCTradeGood> traded;
    std::ranges::copy_if(goods, std::back_inserter(traded),
                         [this](const TNPCTradeGood& good) { return good.price(tradeDirection) != 0; });
    return traded;
}

void TNPCTradeStorage::setDirection(ETradeDirection direction)
{
    if (std::exchange(tradeDirection, direction) == direction)
        return;
    sortGoods();
    emit traderInventoryChanged();
}

void TNPCTradeStorage::setPlayerGoods(const std::map<quint16, quint8>& goodsByType)
{
    if (std::exchange(playerGoods, goodsByType) == goodsByType)
        return;
    sortGoods();
    emit playerInventoryChanged();
}

quint8 TNPCTradeStorage::sellableAmount(quint16 typeId) const
{
    const auto owned = playerGoods.find(typeId);
    if (owned == playerGoods.end() || !sidebarOptions)
        return 0;
    const bool keepsWorn = inventory && !sidebarOptions->getNpcTradeOptions().sellEquipped;
    // The two counts come in messages of their own, so for a moment more may be worn than is owned.
    return quint8(std::max(0, owned->second - (keepsWorn ? inventory->countObjectsOfType(typeId) : 0)));
}

void TNPCTradeStorage::setCurrency(const TTradeCurrency& currency)
{
    if (std::exchange(tradeCurrency, currency) != currency)
        emit tradeCurrencyChanged();
}

void TNPCTradeStorage::setQuestFlagCurrencyBalance(int balance)
{
    if (std::exchange(questFlagBalance, balance) != balance)
        emit questFlagCurrencyBalanceChanged();
}

void TNPCTradeStorage::onEquippedItemsHaveChanged()
{
    sortGoods();
    emit playerInventoryChanged();
}

void TNPCTradeStorage::onPlayerDataChanged()
{
    const int free = playerData->freeCapacity();
    if (std::exchange(capacity, free) != free && tradeDirection == ETradeDirection::Buy)
        emit traderInventoryChanged();
}

void TNPCTradeStorage::onNPCTradeOptionsChanged()
{
    sortGoods();
    emit traderInventoryChanged();
}

void TNPCTradeStorage::sortGoods()
{
    if (!sidebarOptions)
        return;
    const config::TNpcTradeOptions& options = sidebarOptions->getNpcTradeOptions();
    const int order = tradeDirection == ETradeDirection::Buy ? options.sortOrderBuy : options.sortOrderSell;
    if (order < EGoodsOrder::Name || order > EGoodsOrder::OwnedAmount)
        return;

    const auto rank = [&](const TNPCTradeGood& good) -> qint64 {
        switch (order) {
        case EGoodsOrder::Price:
            return good.price(tradeDirection);
        case EGoodsOrder::Weight:
            return good.weight;
        case EGoodsOrder::OwnedAmount:
            return -sellableAmount(good.typeId());
        default:
            return 0;
        }
    };
    std::ranges::sort(goods, [&](const TNPCTradeGood& a, const TNPCTradeGood& b) {
        return std::tuple(rank(a), a.name.compare(b.name, Qt::CaseInsensitive), a.typeId()) <
               std::tuple(rank(b), 0, b.typeId());
    });
}

}
