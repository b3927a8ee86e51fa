#include "gamewindow/market/marketcontroller.h"

#include "appearances/appearancesmanager.h"
#include "appearances/specialappearances.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/objectlists/qmlobjectcategory.h"
#include "input/gameactions.h"
#include "market/marketprotocolmessagehandler.h"
#include "market/marketstorage.h"
#include "shared/numbers.h"
#include "shared/text/texts.h"
#include "store/storeopenparameters.h"
#include "store/storestorage.h"

namespace velmo::market {

using appearances::EObjectCategory;
using gamewindow::TAppearanceTypeListModelSortFilterProxy;
using input::makeGameAction;
using shared::formatAbbreviatedNumberAlternatives;

namespace {

constexpr char Document[] = "qrc:/qml/market.qml";

/// In the order of TMarketItemDetails::EText.
constexpr const char* DetailKeys[] = {
    "market_stats_armor",          "market_stats_attack",        "market_stats_capacity",
    "market_stats_defence",        "market_stats_description",   "market_stats_expires_after",
    "market_stats_protection",     "market_stats_minimum_level", "market_stats_minimum_magic_level",
    "market_stats_professions",    "market_stats_spell",         "market_stats_skill_boost",
    "market_stats_charges",        "market_stats_weapon_type",   "market_stats_weight",
    "market_stats_imbuement_slots"};
static_assert(std::size(DetailKeys) == TMarketItemDetails::TextCount);

/// Categories that the store sells, too, and its numbers for them.
constexpr std::pair<EObjectCategory, int> StoreCategories[] = {{EObjectCategory::Potions, 3},
                                                               {EObjectCategory::Runes, 4}};

const std::pair<EObjectCategory, int>* findStoreCategory(int category)
{
    const auto* found =
        std::ranges::find(StoreCategories, EObjectCategory(category), &std::pair<EObjectCategory, int>::first);
    return found == std::end(StoreCategories) ? nullptr : found;
}

std::optional<EMarketOfferKind> offerKindOf(const QString& type)
{
    if (type == QLatin1String("buy"))
        return EMarketOfferKind::Buy;
    if (type == QLatin1String("sell"))
        return EMarketOfferKind::Sell;
    qWarning().noquote() << "Invalid offer type" << type;
    return {};
}

QStringList describe(const TMarketItemDetails& details)
{
    QStringList lines;
    for (int text = 0; text < TMarketItemDetails::TextCount; ++text) {
        if (details.texts[text].isEmpty())
            continue;
        const QString line = qtTrId(DetailKeys[text]).arg(details.texts[text]);
        lines += text == TMarketItemDetails::Description ? line + '.' : line;
    }
    return lines;
}

QStringList describe(const TMarketStatistics& statistics)
{
    const auto line = [](const char* key, const QString& value) { return "  " + qtTrId(key).arg(value); };
    const auto number = [](quint32 value) { return shared::formatNumberWithSeparators(value); };
    return {line("market_stats_number_of_transactions", QString::number(statistics.transactions)),
            line("market_stats_highest_price", number(statistics.highestPrice)),
            line("market_stats_average_price", number(statistics.averagePrice())),
            line("market_stats_lowest_price", number(statistics.lowestPrice))};
}

template <class TOrder>
std::vector<TMarketOffer> sortedByEnd(std::vector<TMarketOffer> offers, TOrder order)
{
    std::ranges::stable_sort(offers, order, &TMarketOffer::id);
    return offers;
}

/// Whether the price is a quarter worse than the average for whoever accepts the offer. A few trades make no average.
bool isPriceDubious(const TMarketOffer& offer, const TMarketItemDetails& details)
{
    constexpr quint64 FewestTransactions = 10;
    constexpr int FewestDays = 5;
    const TMarketStatistics& sales = details.sellStatistics;
    const auto tradingDays =
        std::ranges::count_if(sales.days, [](const TMarketDayStatistics& day) { return day.transactions > 0; });
    const quint32 average = sales.averagePrice();
    // The details may still be those of the thing looked at before.
    if (details.objectTypeId != offer.objectTypeId || sales.transactions < FewestTransactions ||
        tradingDays < FewestDays || average == 0)
        return false;
    // The average itself is never far from it.
    const quint32 quarter = std::max(average / 4, 1u);
    return offer.kind == EMarketOfferKind::Buy ? offer.piecePrice <= average - quarter
                                               : offer.piecePrice >= average + quarter;
}

}

TMarketController::TMarketController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                     std::shared_ptr<config::TClientOptions> options)
    : TSessionDialog(qmlEngine, parentItem)
    , clientOptions(std::move(options))
    , itemList({.abbreviateCounts = true, .countByTypeId = true}, clientOptions)
    , messageBox(qmlEngine, parentItem)
{
    connect(clientOptions.get(), &config::TClientOptions::marketOtpionsChanged, this,
            &TMarketController::onMarketOptionsChagend);
    connect(&itemList, &TAppearanceTypeListModelSortFilterProxy::showLockerOnlyChanged, this,
            &TMarketController::onShowLockerOnlyChanged);
    onMarketOptionsChagend();
}

TMarketController::~TMarketController()
{
    destroyItems();
}

void TMarketController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getMarketStorage() : nullptr;
    handler = gameSession ? gameSession->getMarketProtocolMessageHandler() : nullptr;
    messageBox.close();
    if (!storage || !handler) {
        itemList.setTypes({});
        itemList.clearDataSources();
        return;
    }

    using T = TMarketController;
    follow(storage, &TMarketStorage::marketItemDetailsChanged, this, &T::onMarketItemDetailsChanged);
    follow(storage, &TMarketStorage::marketOffersChanged, this, &T::onMarketOffersChanged);
    follow(storage, &TMarketStorage::marketHistoryChanged, this, &T::onMarketHistoryChanged);
    follow(storage, &TMarketStorage::marketOwnOffersChanged, this, &T::onMarketOwnOffersChanged);
    follow(storage, &TMarketStorage::activeOfferCountChanged, this, &T::onActiveOfferCountChanged);
    follow(handler, &TMarketProtocolMessageHandler::requestOpenMarketDialog, this, &T::showDialog);
    follow(handler, &TMarketProtocolMessageHandler::requestCloseMarketDialog, this, &T::close);
    follow(handler, &TMarketProtocolMessageHandler::requestMarketMessageDialog, this, &T::showMarketMessage);
    follow(storage, &TMarketStorage::objectCountsChanged, this, &T::updateLimits);
    follow(gameSession->getPlayerData(), &game::TPlayerData::playerDataChanged, this, &T::updateLimits);
    itemList.setTypes(gameSession->getAppearancesManager()->marketAppearanceTypes());
    itemList.setDataSources(gameSession->getPlayerData(), gameSession->getItemPriceStorage(),
                            gameSession->getItemTrackingStorage(), storage);
}

// The window

void TMarketController::ensureItemCreated()
{
    if (createItems(Document))
        onActiveOfferCountChanged(storage ? storage->getActiveOfferCount() : 0);
}

void TMarketController::showDialog()
{
    // Who is there already is only told what he has.
    if (contentItem)
        return;
    ensureItemCreated();
    show();
}

void TMarketController::updateLimits()
{
    for (const TRows* rows : {&buyOffers, &sellOffers}) {
        for (const auto& row : *rows)
            row->setMaximumAcceptAmount(maximumAcceptAmountOf(row->getOffer()));
    }
    if (!formOfferType.isEmpty())
        onMarketOfferMaximumAmountRequest(formOfferType, formPiecePrice);
}

void TMarketController::onCloseButtonPressed()
{
    if (handler)
        handler->leaveMarket();
    close();
}

void TMarketController::close()
{
    // The document goes before what it shows.
    destroyItems();
    for (TRows* rows :
         {&buyOffers, &sellOffers, &historicBuyOffers, &historicSellOffers, &ownBuyOffers, &ownSellOffers})
        rows->clear();
    selectCategory(TAppearanceTypeListModelSortFilterProxy::NoCategory);
    selectedTypeId = 0;
    hasSearched = false;
    formOfferType.clear();
    itemList.clearFilter();
    if (storage)
        storage->reset();
    TDialogControllerBase::close();
}

void TMarketController::showMarketMessage(const QString& Message)
{
    messageBox.showMessage(qtTrId("market_message_caption"), Message, gamewindow::createOkMessageDialogButtons());
}

void TMarketController::setDocumentProperty(const char* name, const QVariant& value)
{
    if (contentItem)
        contentItem->setProperty(name, value);
}

void TMarketController::onGetCoinsButtonClicked()
{
    emit publishGameAction(makeGameAction<input::TGameActionSimple>(input::EGameActionType::OpenGetCoinsUrl));
}

void TMarketController::onStoreDeeplinkClicked()
{
    const auto* category = findStoreCategory(selectedCategory);
    if (!category)
        return;
    const auto place = store::TStoreOpenParameters::atCategoryType(category->second);
    if (handler)
        handler->leaveMarket();
    closeAndAnswer([&] { emit publishGameAction(makeGameAction<input::TGameActionOpenStore>(place)); });
}

// Choosing an object type

QString TMarketController::getSelectedCategoryName() const
{
    return appearances::getMarketCategoryTextKey(EObjectCategory(selectedCategory));
}

bool TMarketController::getShowStoreDeeplink() const
{
    return findStoreCategory(selectedCategory) != nullptr;
}

QList<QObject*> TMarketController::getCategories() const
{
    return gamewindow::marketCategoryList();
}

void TMarketController::selectCategory(int category)
{
    if (std::exchange(selectedCategory, category) != category)
        emit selectedCategoryChanged();
}

void TMarketController::onMarketCategorySelected(int CategoryIdentifier, bool FilterByLevel, bool FilterByVocation,
                                                 bool OnlyOneHandWeapons, bool OnlyTwoHandWeapons, bool ShowLockerOnly)
{
    hasSearched = true;
    itemList.setCategoryFilter(
        CategoryIdentifier, {FilterByLevel, FilterByVocation, OnlyOneHandWeapons, OnlyTwoHandWeapons}, ShowLockerOnly);
    onShowLockerOnlyChanged();
    selectCategory(CategoryIdentifier);
}

void TMarketController::onMarketFilterSelected(const QString& NameFilter, bool FilterByLevel, bool FilterByVocation,
                                               bool OnlyOneHandWeapons, bool OnlyTwoHandWeapons, bool ShowLockerOnly)
{
    hasSearched = true;
    if (NameFilter.isEmpty())
        onMarketCategoryItemSelected(0);
    itemList.setTextFilter(NameFilter, {FilterByLevel, FilterByVocation, OnlyOneHandWeapons, OnlyTwoHandWeapons},
                           ShowLockerOnly);
    onShowLockerOnlyChanged();
    selectCategory(TAppearanceTypeListModelSortFilterProxy::NoCategory);
}

void TMarketController::onMarketCategoryItemSelected(int AppearanceTypeID)
{
    selectedTypeId = quint16(AppearanceTypeID);
    clearShownItem();
    browseSelectedType();
}

void TMarketController::browseSelectedType()
{
    setDocumentProperty("selectedAppearanceTypeID", selectedTypeId);
    setDocumentProperty("tradePacketSize", packetSizeOf(selectedTypeId));
    if (handler)
        handler->browseMarket(selectedTypeId);
}

int TMarketController::packetSizeOf(quint16 typeId) const
{
    const bool isCoin = typeId != 0 && typeId == appearances::specialMeaningAppearanceIds.velmoCoin;
    const auto purse = isCoin && gameSession ? gameSession->getStoreStorage() : nullptr;
    return purse ? std::max(1, int(purse->getCoinPacketSize())) : 1;
}

void TMarketController::onMarketRefreshOffers()
{
    browseSelectedType();
}

void TMarketController::clearShownItem()
{
    setDocumentProperty("itemFacts", QString());
    setDocumentProperty("itemDetailsModel", QString());
    setDocumentProperty("itemStatisticsModel", QString());
    setDocumentProperty("buyOffersModel", QVariant::fromValue(nullptr));
    setDocumentProperty("sellOffersModel", QVariant::fromValue(nullptr));
}

void TMarketController::onMarketOptionsChagend()
{
    itemList.setShowLockerOnly(clientOptions->getBoolOption(config::EClientOption::MarketShowLockerOnly));
}

void TMarketController::onShowLockerOnlyChanged()
{
    clientOptions->setBoolOption(config::EClientOption::MarketShowLockerOnly, itemList.showLockerOnly());
    emit showLockerOnlyChanged();
}

// What the server tells

void TMarketController::onMarketItemDetailsChanged(const TMarketItemDetails& details)
{
    if (!contentItem)
        return;
    // The offers were asked for elsewhere, as in the menu of an object.
    if (selectedTypeId == 0 && !hasSearched)
        showOnlyType(details.objectTypeId);
    if (details.objectTypeId != selectedTypeId)
        return;

    TMarketItemDetails facts = details;
    facts.texts[TMarketItemDetails::Description].clear();
    setDocumentProperty("itemFacts", describe(facts).join(", "));
    setDocumentProperty("itemDetailsModel", describe(details).join('\n'));
    QStringList statistics{qtTrId("market_buy_offers_nocount")};
    statistics += describe(details.buyStatistics);
    statistics += qtTrId("market_sell_offers_nocount");
    statistics += describe(details.sellStatistics);
    setDocumentProperty("itemStatisticsModel", statistics.join('\n'));
    for (const TRows* rows : {&buyOffers, &sellOffers}) {
        for (const auto& row : *rows)
            row->setIsDubious(isPriceDubious(row->getOffer(), details));
    }
}

void TMarketController::showOnlyType(quint16 typeId)
{
    selectedTypeId = typeId;
    const auto* type = gameSession->getAppearancesManager()->findObjectType(typeId);
    itemList.setTypeIdFilter(type && type->getMarketProperties() ? type->getMarketProperties()->showAsObjectId
                                                                 : typeId);
    setDocumentProperty("selectedAppearanceTypeID", typeId);
    setDocumentProperty("tradePacketSize", packetSizeOf(typeId));
    onMarketOffersChanged(storage->getOffers());
}

void TMarketController::onMarketOffersChanged(const TMarketOfferList& offers)
{
    // The answer for a type may come when the player has already chosen another.
    const auto isOfSelectedType = [this](const TMarketOffer& offer) { return offer.objectTypeId == selectedTypeId; };
    if (!std::ranges::all_of(offers.buyOffers, isOfSelectedType) ||
        !std::ranges::all_of(offers.sellOffers, isOfSelectedType))
        return;
    showOffers("buyOffersModel", buyOffers, offers.buyOffers);
    showOffers("sellOffersModel", sellOffers, offers.sellOffers);
}

void TMarketController::onMarketHistoryChanged(const TMarketOfferList& offers)
{
    showOffers("historicBuyOffersModel", historicBuyOffers, sortedByEnd(offers.buyOffers, std::greater()));
    showOffers("historicSellOffersModel", historicSellOffers, sortedByEnd(offers.sellOffers, std::greater()));
}

void TMarketController::onMarketOwnOffersChanged(const TMarketOfferList& offers)
{
    showOffers("ownBuyOffersModel", ownBuyOffers, sortedByEnd(offers.buyOffers, std::less()));
    showOffers("ownSellOffersModel", ownSellOffers, sortedByEnd(offers.sellOffers, std::less()));
}

void TMarketController::onActiveOfferCountChanged(TActiveOfferCount count)
{
    setDocumentProperty("activeOfferCount", count);
    setDocumentProperty("canCreateNewOffer", count < MostOffers);
}

void TMarketController::showOffers(const char* property, TRows& shown, const std::vector<TMarketOffer>& offers)
{
    if (!contentItem)
        return;
    TRows rows;
    for (const TMarketOffer& offer : offers) {
        rows.push_back(std::make_unique<TDisplayMarketOffer>(offer));
        rows.back()->itemName = nameOfType(offer.objectTypeId);
        rows.back()->setMaximumAcceptAmount(maximumAcceptAmountOf(offer));
        rows.back()->setIsDubious(isPriceDubious(offer, storage->getItemDetails()));
    }
    setDocumentProperty(property, QVariant::fromValue(gamewindow::listOf(rows)));
    gamewindow::releaseLater(std::exchange(shown, std::move(rows)));
}

int TMarketController::maximumAcceptAmountOf(const TMarketOffer& offer) const
{
    const auto gold = quint64(std::max<qint64>(gameSession->getPlayerData()->totalGoldBalance(), 0));
    const quint64 affordable = offer.kind == EMarketOfferKind::Buy ? storage->getObjectCount(offer.objectTypeId)
                               : offer.piecePrice > 0              ? gold / offer.piecePrice
                                                                   : 0;
    return int(std::min({quint64(offer.amount), affordable, quint64(std::numeric_limits<int>::max())}));
}

QString TMarketController::nameOfType(quint16 typeId) const
{
    const auto* type = gameSession->getAppearancesManager()->findObjectType(typeId);
    return type ? shared::capitalizeWords(type->name) : qtTrId("dummy_unknown");
}

// Offers

void TMarketController::onMarketOfferCancel(int OfferTimestamp, int OfferIdentifier)
{
    if (handler)
        handler->cancelOffer({quint32(OfferTimestamp), OfferIdentifier});
}

void TMarketController::onMarketOfferAccept(int OfferTimestamp, int OfferIdentifier, int Amount)
{
    if (handler && Amount > 0)
        handler->acceptOffer({quint32(OfferTimestamp), OfferIdentifier}, quint32(Amount));
}

void TMarketController::onMarketOfferMaximumAmountRequest(const QString& OfferTypeString, int PiecePrice)
{
    formOfferType = OfferTypeString;
    formPiecePrice = PiecePrice;
    const auto kind = offerKindOf(OfferTypeString);
    const quint32 amount =
        storage && kind ? storage->getMaximumOfferAmount(selectedTypeId, *kind, quint32(std::max(PiecePrice, 0))) : 0;
    setDocumentProperty("maximumOfferCreationAmount", amount);
}

void TMarketController::onMarketOfferCreate(const QString& OfferTypeString, int Amount, int PiecePrice,
                                            bool CreateAnonymousOffer)
{
    const auto kind = offerKindOf(OfferTypeString);
    if (handler && kind && Amount > 0 && PiecePrice > 0)
        handler->createOffer(*kind, selectedTypeId, quint32(Amount), quint32(PiecePrice), CreateAnonymousOffer);
}

void TMarketController::onMarketHistoryOpened()
{
    if (handler)
        handler->browseOwnHistory();
}

void TMarketController::onMarketOwnOffersOpened()
{
    if (handler)
        handler->browseOwnOffers();
}

QString TMarketController::getOfferObstacle(const QString& OfferTypeString, int PiecePrice) const
{
    const auto packet = quint32(packetSizeOf(selectedTypeId));
    if (quint64(packet) * quint32(std::max(PiecePrice, 0)) > TMarketStorage::HighestTotalPrice)
        return qtTrId("market_create_price_too_high");
    if (offerKindOf(OfferTypeString) == EMarketOfferKind::Buy)
        return qtTrId("market_create_gold_missing");
    return storage && storage->getObjectCount(selectedTypeId) < packet ? getMissingGoodsText(selectedTypeId)
                                                                       : qtTrId("market_create_fee_missing");
}

QString TMarketController::getMissingGoodsText(int AppearanceTypeID) const
{
    // Coins belong to the account; of all else, what the player carries doesn't count.
    return packetSizeOf(quint16(AppearanceTypeID)) > 1 ? qtTrId("market_create_goods_missing")
                                                       : qtTrId("market_depot_empty");
}

QString TMarketController::getPriceOrProfitMultistring(int Amount, int PiecePrice) const
{
    return formatAbbreviatedNumberAlternatives(qint64(Amount) * PiecePrice);
}

QString TMarketController::getMarketFeeMultistring(int Amount, int PiecePrice) const
{
    return formatAbbreviatedNumberAlternatives(marketFee(quint32(std::max(Amount, 1)), quint32(PiecePrice)));
}

QString TMarketController::getTotalPriceOrProfitMultistring(const QString& OfferTypeString, int Amount,
                                                            int PiecePrice) const
{
    const auto kind = offerKindOf(OfferTypeString);
    if (!kind)
        return {};
    const qint64 fee = marketFee(quint32(std::max(Amount, 1)), quint32(PiecePrice));
    const qint64 price = qint64(Amount) * PiecePrice;
    return formatAbbreviatedNumberAlternatives(*kind == EMarketOfferKind::Buy ? price + fee : price - fee);
}

}
