#include "gamewindow/store/storedialogcontroller.h"

#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "gamewindow/store/qmlstorecategory.h"
#include "gamewindow/store/qmlstoreoffer.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/web/velmourltools.h"
#include "store/dynamicallyloadedimagemanager.h"
#include "store/storedescriptionmanager.h"
#include "store/storeprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace input;
using namespace store;
using T = TStoreDialogController;
using THandler = TStoreProtocolMessageHandler;

namespace {

using enum TStoreOpenParameters::EOrigin;

constexpr std::chrono::milliseconds TimeUntilOfferCountsAsViewed(2000);

constexpr std::pair<EStoreSortOrder, const char*> SortOrders[] = {
    {EStoreSortOrder::Popularity, QT_TRID_NOOP("store_sort_popularity")},
    {EStoreSortOrder::Name, QT_TRID_NOOP("store_sort_name")},
    {EStoreSortOrder::Newness, QT_TRID_NOOP("store_sort_newest")},
};

TQmlStoreCategory::TRows createCategories(const std::vector<TStoreCategory>& categories)
{
    TQmlStoreCategory::TRows result;
    for (const TStoreCategory& category : categories)
        result.push_back(std::make_unique<TQmlStoreCategory>(category.name, category.imageIdentifiers,
                                                             createCategories(category.subcategories)));
    return result;
}

}

TStoreDialogController::TStoreDialogController(std::shared_ptr<TDynamicallyLoadedImageManager> imageManager,
                                               std::shared_ptr<config::TClientOptions> clientOptions,
                                               QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem)
    , imageManager(std::move(imageManager))
    , clientOptions(std::move(clientOptions))
    , descriptions(std::make_shared<TStoreDescriptionManager>())
    , searchResultCategory(std::make_unique<TQmlStoreCategory>(qtTrId("store_search_result_catergory_name")))
    , purchaseFlow(this->imageManager, descriptions, this->clientOptions, qmlEngine, parentItem)
    , searchDialog(qmlEngine, parentItem)
    , features(this->imageManager)
    , coinHistory(qmlEngine, parentItem)
    , selectedCategoryName(HomeCategory)
{
    viewEventTimer.setSingleShot(true);
    viewEventTimer.setInterval(TimeUntilOfferCountsAsViewed);
    connect(&viewEventTimer, &QTimer::timeout, this, &T::onViewEventTimeoutElapsed);

    connect(&coinHistory, &TCoinHistory::publishGameAction, this, &T::publishGameAction);
    connect(&coinHistory, &TCoinHistory::transactionPageChanged, this, [this] { setSelectedCategoryName({}); });
    connect(&purchaseFlow, &TStorePurchaseFlow::publishGameAction, this, &T::publishGameAction);
    connect(&purchaseFlow, &TStorePurchaseFlow::purchaseBegins, this, [this](TOfferID offerId) {
        if (!viewEventSent)
            sendViewEvents(offerId);
    });
    connect(&purchaseFlow, &TStorePurchaseFlow::purchaseSent, this, &T::onPurchaseSent);
    connect(&purchaseFlow, &TStorePurchaseFlow::purchaseAnswered, this, &T::onPurchaseAnswered);
}

TStoreDialogController::~TStoreDialogController()
{
    destroyItems();
}

void TStoreDialogController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getStoreStorage() : nullptr;
    handler = gameSession ? gameSession->getStoreProtocolMessageHandler() : nullptr;
    descriptions->setGameSession(gameSession);
    purchaseFlow.setGameSession(gameSession);
    features.setStore(storage, handler);
    coinHistory.setStore(storage, handler);

    follow(handler, &THandler::requestOpenStoreDialog, this, &T::showDialog);
    follow(handler, &THandler::storeImageBaseUrlChanged, this, &T::onStoreImageBaseUrlChanged);
    follow(handler, &THandler::requestTransactionHistoryErrorNotification, this, &T::onTransactionHistoryError);

    follow(storage, &TStoreStorage::offersChanged, this, &T::onOffersChanged);
    follow(storage, &TStoreStorage::homePageChanged, this, &T::onHomePageChanged);
    follow(storage, &TStoreStorage::searchResultsChanged, this, &T::onSearchResultsChanged);
    follow(storage, &TStoreStorage::emptySearchResultReceived, this, &T::onEmptySearchResultReceived);
    follow(storage, &TStoreStorage::sortOrderChanged, this, &T::selectedSortOrderIndexChanged);
    follow(storage, &TStoreStorage::activeFilterTagChanged, this, &T::onActiveFilterTagChanged);
}

void TStoreDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, on(EGameActionType::CloseStorePurchaseDialog, [this] { purchaseFlow.endWaiting(); }));
}

void TStoreDialogController::onStoreImageBaseUrlChanged(const QUrl& url)
{
    const QUrl secureUrl = shared::withSecureScheme(url);
    const bool isOfTheWeb = QStringList{"http", "https"}.contains(secureUrl.scheme());
    imageManager->setBaseUrl(isOfTheWeb ? secureUrl : QUrl());
}

// Opening and closing

void TStoreDialogController::showDialog()
{
    onCategoriesChanged();
    if (!contentItem) {
        ensureItemCreated();
        show();
        openTime.start();
    }
    handler->setRefreshAfterPurchaseEnabled(true);
}

void TStoreDialogController::close()
{
    descriptions->clearDescriptions();
    viewEventTimer.stop();
    viewEventSent = false;
    pendingOfferId = 0;
    purchaseFlow.closeDialogs();
    searchDialog.close();
    coinHistory.closeDetails();

    if (storage) {
        storage->setCategoriesReceived(false);
        storage->setSortOrder(EStoreSortOrder::Popularity);
    }
    if (handler) {
        if (openTime.isValid())
            handler->sendStoreClosedEvent(openTime.elapsed() / 1000);
        handler->setRefreshAfterPurchaseEnabled(false);
    }
    openTime.invalidate();

    destroyItems();
    // They go after the document that reads them.
    selectedOfferIndex = -1;
    replaceOffers({});
    releaseLater(std::exchange(categories, {}));
    coinHistory.clear();
    TSessionDialog::close();
}

// Categories and pages

QList<QObject*> TStoreDialogController::getCategoryList() const
{
    return listOf(categories);
}

void TStoreDialogController::onCategoriesChanged()
{
    TQmlStoreCategory::TRows newCategories = createCategories(storage->getCategories());
    newCategories.insert(newCategories.begin(), std::make_unique<TQmlStoreCategory>(HomeCategory));
    if (storeCategoryTreesDiffer(newCategories, categories))
        showRows(categories, std::move(newCategories), this, &T::categoryListChanged);
}

void TStoreDialogController::selectCategory(const QString& CategoryName)
{
    if (handler)
        handler->requestStoreOffers(CategoryName == HomeCategory
                                        ? TStoreOpenParameters{.origin = StoreItself}
                                        : TStoreOpenParameters::atCategory(CategoryName, StoreItself));
}

void TStoreDialogController::requestSearch(const QString& SearchString)
{
    if (handler)
        handler->requestStoreOffers(TStoreOpenParameters::atSearch(SearchString, StoreItself));
}

void TStoreDialogController::requestJumpToOfferWithID(int QmlOfferID)
{
    if (handler)
        handler->requestStoreOffers(TStoreOpenParameters::atOffer(TOfferID(QmlOfferID), StoreItself));
}

void TStoreDialogController::setSelectedCategoryName(const QString& name)
{
    if (std::exchange(selectedCategoryName, name) != name)
        emit selectedCategoryChanged();
}

void TStoreDialogController::onHomePageChanged()
{
    setSelectedCategoryName(HomeCategory);
    rebuildOffers();
    features.takeFromHomePage();
}

void TStoreDialogController::onOffersChanged(TOfferID preselected)
{
    setSelectedCategoryName(storage->getCurrentCategory()->name);
    showOffersFrom(preselected);
}

void TStoreDialogController::onActiveFilterTagChanged()
{
    rebuildOffers(firstChosenOffer);
}

void TStoreDialogController::onSearchResultsChanged(bool moreResultsAvailable)
{
    setSelectedCategoryName(searchResultCategory->getName());
    showOffersFrom(0);
    if (moreResultsAvailable && !handler->isSearchRefreshedAfterPurchase())
        searchDialog.showMessage(qtTrId("store_information"),
                                 qtTrId("store_search_result_more_results_available").arg(storage->getSearchText()),
                                 createOkMessageDialogButtons());
}

void TStoreDialogController::onEmptySearchResultReceived()
{
    handler->requestStoreOffers({});
    if (!handler->isSearchRefreshedAfterPurchase())
        searchDialog.showMessage(qtTrId("store_information"),
                                 qtTrId("store_search_result_empty").arg(storage->getSearchText()),
                                 createOkMessageDialogButtons());
}

// The offers of a page

void TStoreDialogController::showOffersFrom(TOfferID preselected)
{
    const TOfferID pending = std::exchange(pendingOfferId, 0);
    firstChosenOffer = preselected ? preselected : pending;
    rebuildOffers(firstChosenOffer);
}

void TStoreDialogController::rebuildOffers(TOfferID selected)
{
    TQmlRows<TQmlStoreOffer> newOffers;
    for (const TStoreOffer& offer : storage->filteredOffers())
        newOffers.push_back(std::make_unique<TQmlStoreOffer>(offer, descriptions));
    replaceOffers(std::move(newOffers));

    const auto found =
        std::ranges::find_if(offers, [&](const auto& offer) { return offer->getOffer().contains(selected); });
    const int index = offers.empty() ? -1 : found == offers.end() ? 0 : int(found - offers.begin());
    if (std::exchange(selectedOfferIndex, index) != index)
        emit selectedOfferIndexChanged();
    watchSelectedOffer();
}

QList<QObject*> TStoreDialogController::getAvailableOffers() const
{
    return listOf(offers);
}

void TStoreDialogController::replaceOffers(TQmlRows<TQmlStoreOffer> newOffers)
{
    offers.swap(newOffers);
    emit filterTagsChanged();
    emit selectedFilterTagIndexChanged();
    emit availableOffersChanged();
    releaseLater(std::move(newOffers));
}

void TStoreDialogController::setSelectedOfferIndex(int index)
{
    if (index < 0 || index >= int(offers.size()))
        return;
    if (std::exchange(selectedOfferIndex, index) != index)
        emit selectedOfferIndexChanged();
    if (pendingOfferId)
        pendingOfferId = getSelectedOfferId();
    watchSelectedOffer();
}

const TStoreOffer* TStoreDialogController::getSelectedOffer() const
{
    return selectedOfferIndex < 0 || selectedOfferIndex >= int(offers.size())
               ? nullptr
               : &offers[size_t(selectedOfferIndex)]->getOffer();
}

TOfferID TStoreDialogController::getSelectedOfferId() const
{
    const TStoreOffer* const offer = getSelectedOffer();
    return offer && !offer->quantities.empty() ? offer->quantities.front().offerId : 0;
}

QStringList TStoreDialogController::getSortOrderModel()
{
    QStringList texts;
    for (const auto& [order, text] : SortOrders)
        texts += qtTrId(text);
    return texts;
}

int TStoreDialogController::getSelectedSortOrderIndex() const
{
    const auto* const row =
        std::ranges::find(SortOrders, storage ? storage->getSortOrder() : EStoreSortOrder::Popularity,
                          [](const auto& r) { return r.first; });
    return row == std::end(SortOrders) ? 0 : int(row - SortOrders);
}

void TStoreDialogController::setSelectedSortOrderIndex(int index)
{
    if (!storage || index < 0 || index >= int(std::size(SortOrders)))
        return;
    const EStoreSortOrder order = SortOrders[index].first;
    storage->setSortOrder(order);
    handler->sendSortOrderSelectedEvent(order);
    rebuildOffers();
}

QStringList TStoreDialogController::getFilterTagsModel() const
{
    QStringList texts = {qtTrId("store_filter_tag_all")};
    if (storage)
        for (const QString& tag : storage->getFilterTags())
            texts += qtTrId("store_filter_tag").arg(tag);
    return texts;
}

int TStoreDialogController::getSelectedFilterTagIndex() const
{
    // Without an active tag indexOf gives -1, and the first row stands for all.
    return storage ? storage->getFilterTags().indexOf(storage->getActiveFilterTag()) + 1 : 0;
}

void TStoreDialogController::setSelectedFilterTagIndex(int index)
{
    if (!storage || index < 0 || index > storage->getFilterTags().size())
        return;
    firstChosenOffer = 0;
    const QString tag = index == 0 ? QString() : storage->getFilterTags()[index - 1];
    storage->setActiveFilterTag(tag);
    if (!tag.isEmpty())
        handler->sendFilterTagSelectedEvent(tag);
    // Also when this filter was on already.
    setSelectedOfferIndex(0);
}

// What the player looks at

void TStoreDialogController::watchSelectedOffer()
{
    viewEventSent = false;
    viewEventTimer.start();
}

void TStoreDialogController::onViewEventTimeoutElapsed()
{
    const TStoreOffer* const offer = getSelectedOffer();
    const bool isOfferPage = !selectedCategoryName.isEmpty() && selectedCategoryName != HomeCategory;
    if (!offer || offer->quantities.empty() || viewEventSent || !isOfferPage)
        return;
    sendViewEvents(offer->quantities.front().offerId);
    viewEventSent = true;
}

void TStoreDialogController::sendViewEvents(TOfferID offerId)
{
    if (const TStoreOffer* const offer = storage ? storage->findOfferContaining(offerId) : nullptr)
        for (const TStoreOfferQuantity& quantity : offer->quantities)
            handler->sendOfferViewedEvent(quantity.offerId);
}

void TStoreDialogController::onPurchaseSent()
{
    viewEventSent = false;
    viewEventTimer.stop();
    storage->setKeepActiveFilterTag(true);
}

void TStoreDialogController::onPurchaseAnswered(bool succeeded)
{
    pendingOfferId = getSelectedOfferId();
    if (!succeeded)
        storage->setKeepActiveFilterTag(false);
}

// Buttons

void TStoreDialogController::buyOffer(int QmlOfferID)
{
    purchaseFlow.buyOffer(TOfferID(QmlOfferID));
}

void TStoreDialogController::tryOutfitForCurrentOffer()
{
    using enum TStoreVisualisation::EKind;
    constexpr int TryOutfit = 1;
    constexpr int TryMount = 3;

    const TStoreOffer* const offer = getSelectedOffer();
    if (!offer || offer->tryOn == TStoreOffer::ETryOn::No)
        return;
    const auto* const look = offers[size_t(selectedOfferIndex)]->getVisualisation();
    const auto kind = offer->visualisation.kind;
    if (kind != Mount && kind != Outfit && kind != OutfitsOfBothGenders)
        return;
    emit publishGameAction(makeGameAction<TGameActionRequestOutfitsFromServer>(
        offer->tryOn == TStoreOffer::ETryOn::Outfit ? TryOutfit : TryMount,
        quint16(kind == OutfitsOfBothGenders ? look->appearanceTypeForGenderToShow() : look->appearanceTypeID())));
}

void TStoreDialogController::requestTransferCredits()
{
    purchaseFlow.giveCoinsAway();
}

void TStoreDialogController::requestTradeCharacter()
{
    emit publishGameAction(makeGameAction<TGameActionOpenTradeCharacterDialog>());
}

void TStoreDialogController::openGetCoinsUrl()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenGetCoinsUrl));
}

// The history

void TStoreDialogController::onTransactionHistoryError(const QString& message)
{
    purchaseFlow.showInformation(qtTrId("store_history_error"), message);
    coinHistory.stopWaiting();
}

// For documents

QObject* TStoreDialogController::getImageManager() const
{
    return imageManager.get();
}

QObject* TStoreDialogController::getSearchResultCategory() const
{
    return searchResultCategory.get();
}

bool TStoreDialogController::getSmoothTextureFiltering() const
{
    return clientOptions->isSmoothFilteringEnabled();
}

}
