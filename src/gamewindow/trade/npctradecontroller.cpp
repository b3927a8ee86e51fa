#include "gamewindow/trade/npctradecontroller.h"

#include "appearances/appearancesmanager.h"
#include "config/sidebaroptions.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "qmlcomponents/texthelperqmlservice.h"
#include "shared/numbers.h"
#include "shared/text/texts.h"
#include "trade/npctradeprotocolmessagehandler.h"
#include "trade/purchase.h"

namespace velmo::trade {

QString TQmlTradableGood::priceAndWeight() const
{
    return qtTrId("npc_trade_item_price_and_weight")
        .arg(shared::formatNumberWithSeparators(row.good.price(row.direction)), shared::formatWeight(row.good.weight));
}

}

namespace velmo::gamewindow {

using namespace trade;
using config::TNpcTradeOptions;
using shared::formatNumberWithSeparators;

TNPCTradeController::TNPCTradeController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowQuickItem, engine)
{
    rebuildTimer.setSingleShot(true);
    connect(&rebuildTimer, &QTimer::timeout, this, &TNPCTradeController::rebuild);
    createWidgetItem(QStringLiteral("qrc:/qml/npctrade.qml"));
}

TNPCTradeController::~TNPCTradeController()
{
    destroyWidgetItem();
}

void TNPCTradeController::onGameSessionChanged()
{
    using T = TNPCTradeController;
    storage = gameSession ? gameSession->getNPCTradeStorage() : nullptr;
    if (!storage)
        return;

    follow(storage, &TNPCTradeStorage::traderInventoryChanged, this, &T::onTraderInventoryChanged);
    follow(storage, &TNPCTradeStorage::playerInventoryChanged, this, &T::onTraderInventoryChanged);
    follow(storage, &TNPCTradeStorage::tradeCurrencyChanged, this, &T::currencyChanged);
    // Only for gold there are backpacks.
    follow(storage, &TNPCTradeStorage::tradeCurrencyChanged, this, &T::selectedGoodChanged);
    follow(storage, &TNPCTradeStorage::tradeCurrencyChanged, this, &T::onAvailableCurrencyBalanceMightHaveChagned);
    follow(storage, &TNPCTradeStorage::questFlagCurrencyBalanceChanged, this,
           &T::onAvailableCurrencyBalanceMightHaveChagned);
    follow(gameSession->getPlayerData(), &game::TPlayerData::playerDataChanged, this,
           &T::onAvailableCurrencyBalanceMightHaveChagned);
    follow(gameSession->getObjectAppearanceInstanceInfoStorage(),
           &container::TObjectAppearanceInstanceInfoStorage::objectInfosChanged, this,
           &T::onAvailableCurrencyBalanceMightHaveChagned);
    follow(sidebarOptions, &config::TSidebarOptions::npcTradeOptionsChanged, this, &T::onWidgetOptionsChanged);
    rebuild();
    emit currencyChanged();
    onAvailableCurrencyBalanceMightHaveChagned();
}

void TNPCTradeController::onWidgetOptionsChanged()
{
    applySizeOptions(sidebarOptions->getNpcTradeOptions());
    // Backpacks are part of the price.
    emit selectedGoodChanged();
}

void TNPCTradeController::saveWidgetOptions()
{
    if (!sidebarOptions)
        return;
    TNpcTradeOptions options = sidebarOptions->getNpcTradeOptions();
    static_cast<config::TSidebarWidgetOptions&>(options) = sizeOptions();
    sidebarOptions->setNpcTradeOptions(options);
}

void TNPCTradeController::onRequestClose()
{
    if (storage)
        gameSession->getNPCTradeProtocolMessageHandler()->closeTrade();
    emit widgetClosed();
}

// Money

QString TNPCTradeController::bankBalance() const
{
    return storage ? formatNumberWithSeparators(gameSession->getPlayerData()->bankGoldBalance()) : QStringLiteral("-");
}

QString TNPCTradeController::inventoryBalance() const
{
    return storage ? formatNumberWithSeparators(gameSession->getPlayerData()->inventoryGoldBalance())
                   : QStringLiteral("-");
}

QString TNPCTradeController::totalBalance() const
{
    return qmlcomponents::TTextHelperQmlService().formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(
        availableBalance());
}

int TNPCTradeController::currencyTypeId() const
{
    if (currencyIsGold())
        return appearances::specialMeaningAppearanceIds.goldCoin;
    const auto* const currency = storage ? storage->currencyAs<TObjectTypeCurrency>() : nullptr;
    return currency ? currency->typeId : 0;
}

QString TNPCTradeController::currencyName() const
{
    if (!storage)
        return {};
    if (const auto* const points = storage->currencyAs<TQuestFlagCurrency>())
        return points->name;
    const auto* const type = gameSession->getAppearancesManager()->findObjectType(quint16(currencyTypeId()));
    return type ? shared::capitalizeWords(type->name) : QString();
}

qint64 TNPCTradeController::availableBalance() const
{
    if (!storage)
        return 0;
    if (currencyIsGold())
        return std::max<qint64>(0, gameSession->getPlayerData()->totalGoldBalance());
    if (storage->currencyAs<TQuestFlagCurrency>())
        return std::max(0, storage->questFlagCurrencyBalance());
    const auto* const type = gameSession->getAppearancesManager()->findObjectType(quint16(currencyTypeId()));
    if (!type || type->liquidcontainer || type->liquidpool)
        return 0;
    return gameSession->getObjectAppearanceInstanceInfoStorage()->getInventoryCount(container::makeObjectKey(*type, 0));
}

void TNPCTradeController::onAvailableCurrencyBalanceMightHaveChagned()
{
    emit currencyBalanceChanged();
    if (const qint64 balance = availableBalance(); std::exchange(lastBalance, balance) != balance)
        rebuildTimer.start();
}

// The list

TPurchase TNPCTradeController::purchaseOf(const TNPCTradeGood& good) const
{
    return {good.buyPrice, good.weight, good.object->getAppearanceType().cumulative,
            currencyIsGold() && sidebarOptions->getNpcTradeOptions().buyWithBackpacks};
}

int TNPCTradeController::maximumAmount(const TNPCTradeGood& good) const
{
    if (!isPlayerBuying())
        return std::min<int>(storage->sellableAmount(good.typeId()), LargestTradeAmount);
    const bool ignoresCapacity = sidebarOptions->getNpcTradeOptions().ignoreCapacity;
    return purchaseOf(good).limit(availableBalance(),
                                  ignoresCapacity ? std::nullopt : std::optional(storage->freeCapacity()));
}

void TNPCTradeController::rebuild()
{
    if (!storage)
        return;
    std::vector<TRow> newRows;
    for (const TNPCTradeGood& good : storage->traderGoods())
        newRows.push_back({good, storage->direction(), maximumAmount(good)});
    if (newRows == rows && !rows.empty())
        return;

    const TRow* const selected = rowAt(selectedIndex);
    const auto isSelected = [&](const TRow& row) {
        return selected && row.good == selected->good && row.direction == selected->direction;
    };
    const auto found = std::ranges::find_if(newRows, isSelected);
    selectedIndex = found == newRows.end() ? -1 : int(found - newRows.begin());
    rows = std::move(newRows);

    TQmlRows<TQmlTradableGood> newObjects;
    for (const TRow& row : rows)
        newObjects.push_back(std::make_unique<TQmlTradableGood>(row));
    showRows(rowObjects, std::move(newObjects), this, &TNPCTradeController::traderInventoryChanged);
    emit selectedGoodChanged();
}

const TNPCTradeController::TRow* TNPCTradeController::rowAt(int index) const
{
    return storage && index >= 0 && index < std::ssize(rows) ? &rows[size_t(index)] : nullptr;
}

void TNPCTradeController::switchTo(ETradeDirection direction)
{
    select(-1);
    if (storage)
        storage->setDirection(direction);
}

void TNPCTradeController::select(int row)
{
    if (std::exchange(selectedIndex, row) != row)
        emit selectedGoodChanged();
}

void TNPCTradeController::traderGoodsSelected(int row)
{
    if (row != selectedIndex)
        setAmountPreselected(1);
    select(row);
}

void TNPCTradeController::setAmountPreselected(int count)
{
    if (std::exchange(amount, count) != count)
        emit amountPreselectedChange();
}

// Trading

const TNPCTradeController::TRow* TNPCTradeController::rowToTrade(int count) const
{
    return count >= 1 && count <= LargestTradeAmount ? rowAt(selectedIndex) : nullptr;
}

QString TNPCTradeController::buyOrSellPrice(int count) const
{
    const TRow* const row = rowToTrade(count);
    if (!row)
        return QStringLiteral("0");
    const bool isBought = row->direction == ETradeDirection::Buy;
    return formatNumberWithSeparators(isBought ? purchaseOf(row->good).totalPrice(count)
                                               : qint64(count) * row->good.sellPrice);
}

void TNPCTradeController::buyOrSellSelectedGoods(int count)
{
    const TRow* const row = rowToTrade(count);
    if (!row)
        return;
    const auto handler = gameSession->getNPCTradeProtocolMessageHandler();
    const TNpcTradeOptions& options = sidebarOptions->getNpcTradeOptions();
    if (row->direction == ETradeDirection::Sell)
        return handler->sellGood(*row->good.object, quint8(count), !options.sellEquipped);
    handler->buyGood(*row->good.object, quint8(count), options.ignoreCapacity, purchaseOf(row->good).withBackpacks);
    setAmountPreselected(count);
}

void TNPCTradeController::lookSelectedGoods()
{
    if (const TRow* const row = rowAt(selectedIndex))
        gameSession->getNPCTradeProtocolMessageHandler()->lookAtGood(*row->good.object);
}

// The menu

void TNPCTradeController::contextMenuRequested(int row)
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !storage)
        return;
    menu->clearEntries();
    if (const TRow* const clicked = rowAt(row))
        addMenuEntriesFor(clicked->good);
    addOptionEntries();
    menu->showAtCursor();
}

/// The entries keep their good, since the list may change while the menu is open.
void TNPCTradeController::addMenuEntriesFor(const TNPCTradeGood& good)
{
    TContextMenuController& menu = *TContextMenuController::instance;
    connect(menu.addEntry(qtTrId("context_look")), &TContextMenuEntryItem::triggered, this, [this, good] {
        if (storage)
            gameSession->getNPCTradeProtocolMessageHandler()->lookAtGood(*good.object);
    });
    connect(menu.addEntry(qtTrId("context_inspect_object")), &TContextMenuEntryItem::triggered, this, [this, good] {
        const auto place = std::make_shared<input::TLocationNpcTradeGameActionContext>(good.object);
        emit publishGameAction(input::makeGameAction<input::TGameActionInspectObject>(place));
    });
    menu.addSeparator();
}

template <typename TValue>
void TNPCTradeController::addOptionEntry(const QString& text, TValue TNpcTradeOptions::*option, TValue checkedAt,
                                         TValue chosen)
{
    TContextMenuEntryItem* const entry = TContextMenuController::instance->addEntry(text);
    entry->checkable = true;
    entry->checked = sidebarOptions->getNpcTradeOptions().*option == checkedAt;
    connect(entry, &TContextMenuEntryItem::triggered, this, [this, option, chosen] {
        if (!sidebarOptions)
            return;
        TNpcTradeOptions options = sidebarOptions->getNpcTradeOptions();
        options.*option = chosen;
        sidebarOptions->setNpcTradeOptions(options);
    });
}

void TNPCTradeController::addOptionEntries()
{
    const bool isBuying = isPlayerBuying();
    const auto addOrder = [&](const QString& text, int order) {
        addOptionEntry(text, isBuying ? &TNpcTradeOptions::sortOrderBuy : &TNpcTradeOptions::sortOrderSell, order,
                       order);
    };
    const auto addSwitch = [&](const QString& text, bool TNpcTradeOptions::*option) {
        addOptionEntry(text, option, true, !(sidebarOptions->getNpcTradeOptions().*option));
    };

    addOrder(qtTrId("npc_trade_sort_name"), EGoodsOrder::Name);
    addOrder(qtTrId("npc_trade_sort_price"), EGoodsOrder::Price);
    if (isBuying)
        addOrder(qtTrId("npc_trade_sort_weight"), EGoodsOrder::Weight);
    else
        addOrder(qtTrId("npc_trade_sort_amount"), EGoodsOrder::OwnedAmount);
    TContextMenuController::instance->addSeparator();

    if (!isBuying)
        return addSwitch(qtTrId("npc_trade_sell_equipped"), &TNpcTradeOptions::sellEquipped);
    if (currencyIsGold())
        addSwitch(qtTrId("npc_trade_buy_backpacks"), &TNpcTradeOptions::buyWithBackpacks);
    addSwitch(qtTrId("npc_trade_ignore_capacity"), &TNpcTradeOptions::ignoreCapacity);
}

}
