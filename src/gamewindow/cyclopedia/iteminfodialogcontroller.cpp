#include "gamewindow/cyclopedia/iteminfodialogcontroller.h"

#include "analysers/itemtrackingstorage.h"
#include "analysers/partyhuntstorage.h"
#include "appearances/appearancesmanager.h"
#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/itempricestorage.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/objectlists/qmlobjectcategory.h"
#include "input/gameactions.h"
#include "quickloot/quicklootblackwhiteliststorage.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/texts.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace input;
using appearances::TNpcTradeData;
using shared::formatNumberWithSeparators;
using T = TItemInfoDialogController;

namespace {

TAppearanceTypeRestrictions restrictionsOf(const TItemInfoCyclopediaContext& context)
{
    return {context.filterByLevel, context.filterByVocation, context.onlyOneHandWeapons, context.onlyTwoHandWeapons};
}

QString currencyName(const TNpcTradeData& trader, const appearances::TAppearancesManager& types)
{
    if (!trader.currency)
        return qtTrId("iteminfo_npcdata_common_currency");
    const auto* const typeId = std::get_if<quint16>(&*trader.currency);
    const auto* const type = typeId ? types.findObjectType(*typeId) : nullptr;
    return qtTrId("iteminfo_npcdata_other_currency")
        .arg(typeId ? shared::capitalizeWords(type ? type->name : QString()) : std::get<QString>(*trader.currency));
}

/// The best price first; equal ones by place and name. Nobody is listed who doesn't trade the thing this way.
template <typename TIsBetter>
QStringList tradeLines(std::vector<TNpcTradeData> traders, quint32 TNpcTradeData::*price, const TIsBetter& isBetter,
                       const appearances::TAppearancesManager& types)
{
    std::erase_if(traders, [&](const TNpcTradeData& trader) { return trader.*price == 0; });
    std::ranges::sort(traders, [&](const TNpcTradeData& left, const TNpcTradeData& right) {
        if (left.*price != right.*price)
            return isBetter(left.*price, right.*price);
        return std::tie(left.locations, left.name) < std::tie(right.locations, right.name);
    });
    QStringList lines;
    for (const TNpcTradeData& trader : traders) {
        const QString place =
            trader.locations.size() == 1 ? trader.locations.front() : qtTrId("iteminfo_npc_multiple_locations");
        lines += qtTrId("iteminfo_npcdata")
                     .arg(formatNumberWithSeparators(trader.*price), currencyName(trader, types), trader.name, place);
    }
    return lines;
}

}

TItemInfoDialogController::TItemInfoDialogController(const TCyclopediaServices& services)
    : appearancesManager(services.appearancesManager)
    , clientOptions(services.clientOptions)
    , items({.countByTypeId = true}, services.clientOptions)
{
    inspectTimer.setSingleShot(true);
    connect(&inspectTimer, &QTimer::timeout, this, &T::onInspectRequestTimeoutReached);
    // With premium more things can be tracked, and the player's own prices count.
    connect(this, &T::premiumTimeChanged, this, &T::trackingChanged);
    connect(this, &T::premiumTimeChanged, this, &T::lootValueChanged);
    sinceInspectRequest.start();
}

void TItemInfoDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    hideDialogTab();
    session = newSession;
    items.setTypes(session ? appearancesManager->marketAppearanceTypes() : std::vector<appearances::TAppearanceType>());
}

void TItemInfoDialogController::setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    premiumTime = storage;
}

// As a tab

void TItemInfoDialogController::showDialogTab()
{
    hideDialogTab();
    if (premiumTime) {
        connections.follow(premiumTime, &game::TPremiumTimeStorage::premiumTimeChanged, this, &T::premiumTimeChanged);
        emit premiumTimeChanged();
    }
    if (!session)
        return;

    connections.follow(session->getGameProtocolMessageHandler(),
                       &game::TGameProtocolMessageHandler::inspectObjectDataReceived, this,
                       &T::onInspectObjectDataReceived);
    connections.follow(session->getCharacterConfigurationManager(),
                       &config::TCharacterConfigurationManager::configurationChangedFromUserInput, this,
                       &T::onCharacterConfigurationChanged);
    connections.follow(session->getItemPriceStorage(), &cyclopedia::TItemPriceStorage::valuesChanged, this,
                       &T::lootValueChanged);
    onCharacterConfigurationChanged();
    items.setDataSources(session->getPlayerData(), session->getItemPriceStorage(), session->getItemTrackingStorage(),
                         nullptr);
}

void TItemInfoDialogController::hideDialogTab()
{
    emit disconnectFromControllerRequest();
    connections.disconnectAll();
    shownFilter = {};
    items.clearFilter();
    items.clearDataSources();
    resetDetails();
}

TCyclopediaDialogContext TItemInfoDialogController::captureContext() const
{
    TItemInfoCyclopediaContext context = shownFilter;
    context.typeId = selectedItem;
    return context;
}

void TItemInfoDialogController::restoreContext(const TCyclopediaDialogContext& cyclopediaContext)
{
    const auto context = contextOf<TItemInfoCyclopediaContext>(cyclopediaContext);
    emit filterOptionsUpdateRequest(context.filterByLevel, context.filterByVocation, context.onlyOneHandWeapons,
                                    context.onlyTwoHandWeapons);
    if (context.category != TAppearanceTypeListModelSortFilterProxy::NoCategory) {
        const QList<QObject*> all = categories();
        const auto found = std::ranges::find_if(all, [&](const QObject* category) {
            return static_cast<const TQmlObjectCategory*>(category)->categoryIdentifier() == context.category;
        });
        if (found != all.end())
            emit categoryListSelectionRequest(int(found - all.begin()));
    } else if (!context.nameFilter.isEmpty()) {
        emit setNameFilterRequest(context.nameFilter);
    } else if (context.typeId != 0) {
        selectItemById(context.typeId);
    }
    if (const int row = items.rowOfType(context.typeId); context.typeId != 0 && row >= 0)
        emit itemListSelectionRequest(row);
}

void TItemInfoDialogController::showEntry(const payload::TCyclopediaPage& page)
{
    if (page.typeId != 0)
        selectItemById(page.typeId);
}

// The list

QList<QObject*> TItemInfoDialogController::categories() const
{
    return getMarketCategoryList();
}

void TItemInfoDialogController::requestCategorySelect(int category, bool level, bool vocation, bool oneHand,
                                                      bool twoHands)
{
    shownFilter = {.category = category,
                   .filterByLevel = level,
                   .filterByVocation = vocation,
                   .onlyOneHandWeapons = oneHand,
                   .onlyTwoHandWeapons = twoHands};
    items.setCategoryFilter(category, restrictionsOf(shownFilter), false);
}

void TItemInfoDialogController::requestNameSelect(const QString& name, bool level, bool vocation, bool oneHand,
                                                  bool twoHands)
{
    shownFilter = {.nameFilter = name,
                   .filterByLevel = level,
                   .filterByVocation = vocation,
                   .onlyOneHandWeapons = oneHand,
                   .onlyTwoHandWeapons = twoHands};
    items.setTextFilter(name, restrictionsOf(shownFilter));
}

void TItemInfoDialogController::requestItemSelect(int typeId)
{
    selectItem(quint16(typeId));
}

void TItemInfoDialogController::selectItemById(quint16 typeId)
{
    shownFilter = {};
    items.setTypeIdFilter(typeId);
    selectItem(typeId);
    emit itemListSelectionRequest(0);
}

void TItemInfoDialogController::selectItem(quint16 typeId)
{
    constexpr int MillisecondsBetweenRequests = 500, LeastMilliseconds = 100;
    resetDetails();
    setSelectedItem(typeId);
    if (session && typeId != 0) {
        const int wait = MillisecondsBetweenRequests - int(std::min<qint64>(sinceInspectRequest.elapsed(), 500));
        inspectTimer.start(std::max(wait, LeastMilliseconds));
        readLootValueSource();
    }
    const auto* const type = appearancesManager->findObjectType(typeId);
    if (type && type->getNpcTradeData())
        listTraders(*type->getNpcTradeData());
}

void TItemInfoDialogController::setSelectedItem(quint16 typeId)
{
    if (std::exchange(selectedItem, typeId) == typeId)
        return;
    emit lootValueChanged();
    emit trackingChanged();
    emit itemSelectedChanged();
    emit lootBlackWhitelistChanged();
}

QString TItemInfoDialogController::selectedItemName() const
{
    const auto* const type = appearancesManager->findObjectType(selectedItem);
    return type ? shared::capitalizeWords(type->name) : QString();
}

// Its description and its traders

void TItemInfoDialogController::resetDetails()
{
    game::TInspectObjectData loading;
    loading.details = {{qtTrId("status"), qtTrId("iteminfo_loading_second_column")}};
    setInspectData(std::make_unique<TInspectObjectQMLData>(loading));
    npcSellData.clear();
    npcBuyData.clear();
    emit npcDataChanged();
    setSelectedItem(0);
    inspectTimer.stop();
}

void TItemInfoDialogController::setInspectData(std::unique_ptr<TInspectObjectQMLData> data)
{
    // The old record goes when no document reads it any more.
    const auto old = std::exchange(inspectData, std::move(data));
    emit inspectDataChanged();
}

void TItemInfoDialogController::onInspectRequestTimeoutReached()
{
    if (!session || selectedItem == 0)
        return;
    sinceInspectRequest.restart();
    session->getCyclopediaProtocolMessageHandler()->requestItemInspection(selectedItem);
}

void TItemInfoDialogController::onInspectObjectDataReceived(const std::vector<game::TInspectObjectData>& objects,
                                                            game::EInspectionListWindow window)
{
    if (window == game::EInspectionListWindow::Cyclopedia)
        setInspectData(objects.empty() ? nullptr : std::make_unique<TInspectObjectQMLData>(objects.front()));
}

void TItemInfoDialogController::listTraders(const std::vector<TNpcTradeData>& traders)
{
    npcBuyData = tradeLines(traders, &TNpcTradeData::buyPrice, std::greater(), *appearancesManager);
    npcSellData = tradeLines(traders, &TNpcTradeData::salePrice, std::less(), *appearancesManager);
    emit npcDataChanged();
}

// What it is worth

void TItemInfoDialogController::onCharacterConfigurationChanged()
{
    if (!session || !session->getCharacterConfigurationManager()->isConfigurationLoaded())
        return;
    readLootValueSource();
    emit lootValueChanged();
    emit trackingChanged();
    emit lootBlackWhitelistChanged();
}

void TItemInfoDialogController::readLootValueSource()
{
    const int source = int(session->getItemPriceStorage()->getPrimaryValueSource(selectedItem));
    if (std::exchange(lootValueSource, source) != source)
        emit primaryLootValueSourceChanged();
}

QString TItemInfoDialogController::userDefinedValueString() const
{
    return session && hasItemSelected()
               ? QString::number(session->getItemPriceStorage()->getCustomSalePrice(selectedItem))
               : "0";
}

QString TItemInfoDialogController::marketValueString() const
{
    return session && hasItemSelected()
               ? formatNumberWithSeparators(session->getItemPriceStorage()->getMarketPrice(selectedItem))
               : "0";
}

QString TItemInfoDialogController::lootValueString() const
{
    return session && hasItemSelected()
               ? formatNumberWithSeparators(session->getItemPriceStorage()->getItemValue(selectedItem))
               : "0";
}

QString TItemInfoDialogController::lootValueBackgroundUrlSource() const
{
    if (!session || !hasItemSelected() || clientOptions->getIntOption(config::ColorizeLootStyle) == 0)
        return {};
    const int tier = session->getItemPriceStorage()->getValueTier(selectedItem);
    return tier == 0 ? QString() : shared::containerSlotGlowingBorderImageUrl(tier);
}

void TItemInfoDialogController::requestPrimaryLootValueSelect(int source)
{
    if (!session || !session->getCharacterConfigurationManager()->isConfigurationLoaded())
        return;
    if (session->getItemPriceStorage()->setPrimaryValueSource(selectedItem,
                                                              cyclopedia::TItemPriceStorage::EValueSource(source != 0)))
        tellPartyOfPrice();
    emit lootValueChanged();
}

void TItemInfoDialogController::requestCustomSaleValue(const QString& value)
{
    if (!session || !hasItemSelected() ||
        !session->getItemPriceStorage()->setCustomSalePrice(selectedItem, value.toUInt()))
        return;
    tellPartyOfPrice();
    emit lootValueChanged();
}

void TItemInfoDialogController::tellPartyOfPrice() const
{
    const auto player = session->getPlayerCreature().lock();
    const auto& hunt = session->getPartyHuntStorage();
    if (player && player->isPartyMember() && hunt->getPartyLeaderID() == player->getId() &&
        hunt->getLootType() == cyclopedia::TPartyHuntStorage::LeaderPrices)
        session->getCyclopediaProtocolMessageHandler()->sendPartyHuntItemPrices({selectedItem});
}

bool TItemInfoDialogController::isPremium() const
{
    return premiumTime && premiumTime->isPremium();
}

void TItemInfoDialogController::requestOpenStoreWithPremiumTime()
{
    emit publishGameAction(makeGameAction<TGameActionOpenStore>(store::TStoreOpenParameters::atPremiumTime()));
}

// What happens when it drops

bool TItemInfoDialogController::isTracked() const
{
    return session && session->getItemTrackingStorage()->isItemTracked(selectedItem);
}

bool TItemInfoDialogController::canTrackAdditionalItems() const
{
    if (!session)
        return false;
    const cyclopedia::TItemTrackingStorage& tracking = *session->getItemTrackingStorage();
    return tracking.getTrackedItems().size() < tracking.trackedItemLimit();
}

QString TItemInfoDialogController::getDropListsText() const
{
    if (!session)
        return {};
    const cyclopedia::TItemTrackingStorage& tracking = *session->getItemTrackingStorage();
    const quickloot::TQuickLootBlackWhitelistStorage& looting = *session->getQuickLootBlackWhitelistStorage();
    const QString text = blackWhiteListType() == 0 ? qtTrId("iteminfo_drops_leave") : qtTrId("iteminfo_drops_take");
    return text.arg(std::min(tracking.getTrackedItems().size(), tracking.trackedItemLimit()))
        .arg(tracking.trackedItemLimit())
        .arg(looting.getActiveList().size())
        .arg(looting.MaximumListSize);
}

void TItemInfoDialogController::requestItemTracking(bool track)
{
    if (!session)
        return;
    cyclopedia::TItemTrackingStorage& tracking = *session->getItemTrackingStorage();
    if (track)
        tracking.addTrackedItem(selectedItem);
    else
        tracking.removeTrackedItem(selectedItem);
    emit trackingChanged();
}

bool TItemInfoDialogController::isLootBlackWhitelisted() const
{
    return session && session->getQuickLootBlackWhitelistStorage()->containsObjectType(selectedItem);
}

bool TItemInfoDialogController::canBlackWhitelistAdditionalItems() const
{
    using quickloot::TQuickLootBlackWhitelistStorage;
    return session && session->getQuickLootBlackWhitelistStorage()->getActiveList().size() <
                          TQuickLootBlackWhitelistStorage::MaximumListSize;
}

int TItemInfoDialogController::blackWhiteListType() const
{
    return session ? int(session->getQuickLootBlackWhitelistStorage()->getListType()) : 0;
}

void TItemInfoDialogController::requestItemBlackWhitelisting(bool isListed)
{
    if (!session)
        return;
    if (isListed)
        session->getQuickLootBlackWhitelistStorage()->addObjectType(selectedItem);
    else
        session->getQuickLootBlackWhitelistStorage()->removeObjectType(selectedItem);
}

}
