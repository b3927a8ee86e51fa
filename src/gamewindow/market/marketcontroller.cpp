#include "gamewindow/market/marketcontroller.h"

#include "appearances/appearancesmanager.h"
#include "appearances/specialappearances.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/loadingtext.h"
#include "gamewindow/objectlists/qmlobjectcategory.h"
#include "input/gameactions.h"
#include "market/marketprotocolmessagehandler.h"
#include "market/marketstorage.h"
#include "qmlcomponents/unmeantkeyfilter.h"
#include "shared/numbers.h"
#include "shared/text/texts.h"
#include "store/storeopenparameters.h"
#include "store/storestorage.h"

#include <QQuickWindow>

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

/// What a type is mostly sold for; 0 after few trades.
quint32 averagePriceOf(quint16 typeId, const TMarketItemDetails& details)
{
    // The details may still be those of the thing looked at before.
    if (details.objectTypeId != typeId)
        return 0;
    const TMarketStatistics& sales = details.sellStatistics;
    constexpr quint64 FewestTransactions = 10;
    constexpr int FewestDays = 5;
    const auto tradingDays =
        std::ranges::count_if(sales.days, [](const TMarketDayStatistics& day) { return day.transactions > 0; });
    return sales.transactions < FewestTransactions || tradingDays < FewestDays ? 0 : sales.averagePrice();
}

/// Whether the price is a quarter worse than the average for whoever accepts such an offer.
bool isPriceDubious(EMarketOfferKind kind, quint32 piecePrice, quint32 average)
{
    if (average == 0)
        return false;
    // The average itself is never far from it.
    const quint32 quarter = std::max(average / 4, 1u);
    return kind == EMarketOfferKind::Buy ? piecePrice <= average - quarter : piecePrice >= average + quarter;
}

bool isPriceDubious(const TMarketOffer& offer, const TMarketItemDetails& details)
{
    return isPriceDubious(offer.kind, offer.piecePrice, averagePriceOf(offer.objectTypeId, details));
}

}

TMarketController::TMarketController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                     std::shared_ptr<config::TClientOptions> options)
    : TRefreshedDialog(qmlEngine, parentItem)
    , clientOptions(std::move(options))
    , itemList({.abbreviateCounts = true, .countByTypeId = true}, clientOptions)
    , messageBox(qmlEngine, parentItem)
    , question(qmlEngine, parentItem)
{
    messageBox.setCloseOnButtonClick(true);
    connect(&question, &gamewindow::TLiveQuestion::answerAwaitedChanged, this,
            &TMarketController::answerAwaitedChanged);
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
    TRefreshedDialog::onGameSessionChanged();
    storage = gameSession ? gameSession->getMarketStorage() : nullptr;
    handler = gameSession ? gameSession->getMarketProtocolMessageHandler() : nullptr;
    messageBox.close();
    question.setGameSession(gameSession);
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
    follow(handler, &TMarketProtocolMessageHandler::sendMarketBrowse, this, &T::onMarketBrowsed);
    const auto onTraded = [this] { answers.ask(); };
    follow(handler, &TMarketProtocolMessageHandler::sendMarketCancel, this, onTraded);
    follow(handler, &TMarketProtocolMessageHandler::sendMarketAccept, this, onTraded);
    follow(handler, &TMarketProtocolMessageHandler::sendMarketCreate, this, onTraded);
    follow(handler, &TMarketProtocolMessageHandler::requestOpenMarketDialog, this, &T::showDialog);
    follow(handler, &TMarketProtocolMessageHandler::requestCloseMarketDialog, this, &T::closeForServer);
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
    if (!answers.receive() || contentItem)
        return;
    ensureItemCreated();
    // Who walks on with letters until the answer comes doesn't mean them for the search field.
    QQuickWindow* const window = contentItem->window();
    show(window && qmlcomponents::TUnmeantKeyFilter::of(*window).isPlayerTyping());
}

void TMarketController::onMarketBrowsed()
{
    // Such a request from elsewhere opens the market.
    if (!contentItem)
        answers.ask();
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
    question.close();
    // The document goes before what it shows.
    destroyItems();
    for (TRows* rows :
         {&buyOffers, &sellOffers, &historicBuyOffers, &historicSellOffers, &ownBuyOffers, &ownSellOffers})
        rows->clear();
    awaitedOffers.forget();
    selectCategory(TAppearanceTypeListModelSortFilterProxy::NoCategory);
    selectedTypeId = 0;
    hasSearched = false;
    formOfferType.clear();
    itemList.clearFilter();
    if (storage)
        storage->reset();
    TRefreshedDialog::close();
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

QString TMarketController::getLoadingText() const
{
    return gamewindow::loadingText(awaitedOffers);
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
    if (!handler || selectedTypeId == 0)
        return;
    awaitedOffers.ask(selectedTypeId);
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
    showOffers("buyOffersModel", buyOffers, {});
    showOffers("sellOffersModel", sellOffers, {});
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
    markDubiousForm();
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
    question.receiveAnswer();
    awaitedOffers.receive(storage->getBrowseTarget());
    // The answer for a type may come when the player has already chosen another. So may what has changed in its offers,
    // for which nobody has asked: awaitedOffers would take it for welcome.
    const auto isOfSelectedType = [this](const TMarketOffer& offer) { return offer.objectTypeId == selectedTypeId; };
    if (!std::ranges::all_of(offers.buyOffers, isOfSelectedType) ||
        !std::ranges::all_of(offers.sellOffers, isOfSelectedType))
        return;
    showOffers("buyOffersModel", buyOffers, offers.buyOffers);
    showOffers("sellOffersModel", sellOffers, offers.sellOffers);
}

void TMarketController::onMarketHistoryChanged(const TMarketOfferList& offers)
{
    awaitedOffers.receive(TMarketStorage::OwnHistory);
    showOffers("historicBuyOffersModel", historicBuyOffers, sortedByEnd(offers.buyOffers, std::greater()));
    showOffers("historicSellOffersModel", historicSellOffers, sortedByEnd(offers.sellOffers, std::greater()));
}

void TMarketController::onMarketOwnOffersChanged(const TMarketOfferList& offers)
{
    awaitedOffers.receive(TMarketStorage::OwnOffers);
    showOffers("ownBuyOffersModel", ownBuyOffers, sortedByEnd(offers.buyOffers, std::less()));
    showOffers("ownSellOffersModel", ownSellOffers, sortedByEnd(offers.sellOffers, std::less()));
    question.receiveAnswer();
    question.update();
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
    // What has changed mostly belongs to another table. Without offers the document still learns that there are none.
    if (!offers.empty() && std::ranges::equal(shown, offers, {}, [](const auto& row) { return row->getOffer(); })) {
        for (const auto& row : shown)
            rate(*row);
        return;
    }
    TRows rows;
    for (const TMarketOffer& offer : offers) {
        rows.push_back(std::make_unique<TDisplayMarketOffer>(offer));
        rows.back()->itemName = nameOfType(offer.objectTypeId);
        rate(*rows.back());
    }
    setDocumentProperty(property, QVariant::fromValue(gamewindow::listOf(rows)));
    gamewindow::releaseLater(std::exchange(shown, std::move(rows)));
}

void TMarketController::rate(TDisplayMarketOffer& row) const
{
    row.setMaximumAcceptAmount(maximumAcceptAmountOf(row.getOffer()));
    row.setIsDubious(isPriceDubious(row.getOffer(), storage->getItemDetails()));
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
    const TMarketOfferID id{quint32(OfferTimestamp), OfferIdentifier};
    question.ask([=, this] { return describeCancelling(id); },
                 [=, this] {
                     if (handler)
                         handler->cancelOffer(id);
                 });
}

gamewindow::TQuestionText TMarketController::describeCancelling(const TMarketOfferID& id) const
{
    for (const TRows* rows : {&ownBuyOffers, &ownSellOffers}) {
        for (const auto& row : *rows) {
            const TMarketOffer& offer = row->getOffer();
            if (offer.id != id)
                continue;
            const QString price = shared::formatNumberWithSeparators(offer.piecePrice);
            const bool isSale = offer.kind == EMarketOfferKind::Sell;
            return {qtTrId("market_cancel_offer"),
                    qtTrId(isSale ? "market_cancel_question_sell" : "market_cancel_question_buy")
                        .arg(shared::formatNumberWithSeparators(offer.amount), row->itemName, price),
                    price};
        }
    }
    return {};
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
    markDubiousForm();
}

void TMarketController::markDubiousForm()
{
    const quint32 average = storage ? averagePriceOf(selectedTypeId, storage->getItemDetails()) : 0;
    const auto isFar = [&](EMarketOfferKind kind) { return isPriceDubious(kind, quint32(formPiecePrice), average); };
    setDocumentProperty("isNewOfferDubious", isFar(EMarketOfferKind::Buy) || isFar(EMarketOfferKind::Sell));
}

QString TMarketController::describeLoss(EMarketOfferKind kind, int amount, int piecePrice) const
{
    const bool isSale = kind == EMarketOfferKind::Sell;
    const QString amountText = shared::formatNumberWithSeparators(amount);
    const QString name = nameOfType(selectedTypeId);
    const quint32 average = averagePriceOf(selectedTypeId, storage->getItemDetails());
    // What would warn others in an offer of the other kind is to the player's disadvantage in this one.
    if (isPriceDubious(isSale ? EMarketOfferKind::Buy : EMarketOfferKind::Sell, quint32(piecePrice), average))
        return qtTrId(isSale ? "market_create_question_cheap" : "market_create_question_dear")
            .arg(shared::formatNumberWithSeparators(piecePrice), shared::formatNumberWithSeparators(average),
                 amountText, name);
    const quint32 fee = marketFee(quint32(amount), quint32(piecePrice));
    if (isSale && qint64(amount) * piecePrice <= fee)
        return qtTrId("market_create_question_fee")
            .arg(shared::formatNumberWithSeparators(fee),
                 shared::formatNumberWithSeparators(qint64(amount) * piecePrice), amountText, name);
    return {};
}

void TMarketController::onMarketOfferCreate(const QString& OfferTypeString, int Amount, int PiecePrice,
                                            bool CreateAnonymousOffer)
{
    const auto kind = offerKindOf(OfferTypeString);
    if (!handler || !kind || Amount <= 0 || PiecePrice <= 0)
        return;
    const auto create = [=, this, typeId = selectedTypeId] {
        if (!handler)
            return;
        handler->createOffer(*kind, typeId, quint32(Amount), quint32(PiecePrice), CreateAnonymousOffer);
        emit offerCreated();
    };
    const QString loss = describeLoss(*kind, Amount, PiecePrice);
    if (loss.isEmpty())
        create();
    else
        question.ask([loss] { return gamewindow::TQuestionText{qtTrId("market_create_caption"), loss}; }, create);
}

void TMarketController::onMarketHistoryOpened()
{
    if (!handler)
        return;
    awaitedOffers.ask(TMarketStorage::OwnHistory);
    handler->browseOwnHistory();
}

void TMarketController::onMarketOwnOffersOpened()
{
    if (!handler)
        return;
    awaitedOffers.ask(TMarketStorage::OwnOffers);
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
