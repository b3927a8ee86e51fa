#include "gamewindow/depot/depotsearchwidgetcontroller.h"

#include "appearances/appearancesmanager.h"
#include "config/sidebaroptions.h"
#include "container/depotsearchdetailliststorage.h"
#include "game/igamesession.h"
#include "gameactions/containergameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/draganddropcontroller.h"
#include "gamewindow/objectlists/qmlobjectcategory.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "keyboard/eventfiltermanager.h"
#include "shared/numbers.h"

#include <QCoreApplication>

namespace velmo::gamewindow {

using namespace input;
using appearances::TAppearanceType;
using container::TDepotSearchDetailListStorage;
using keyboard::TEventFilterManager;

namespace {

constexpr int LeastSlots = 32;
constexpr std::array StorageLocations = {TDepotSearchWidgetController::Depot, TDepotSearchWidgetController::Stash,
                                         TDepotSearchWidgetController::Inbox};

/// All that can lie in a depot, whether the market trades it or not. Of a thing with several states only the one under
/// which all are counted.
std::vector<TAppearanceType> storableTypes(const appearances::TAppearancesManager& appearancesManager)
{
    std::vector<TAppearanceType> types;
    appearancesManager.forEachAppearanceType([&](const TAppearanceType& type) {
        const bool isStorable = type.take || type.objectCategory != appearances::EObjectCategory::None;
        if (isStorable && type.cyclopediaType.value_or(type.id) == type.id)
            types.push_back(type);
        return true;
    });
    return types;
}

}

TDepotSearchWidgetController::TDepotSearchWidgetController(std::shared_ptr<TMouseInputToGameActionMapper> mapper,
                                                           std::shared_ptr<TEventFilterManager> filters,
                                                           const std::shared_ptr<config::TClientOptions>& clientOptions,
                                                           QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowItem, engine)
    , mouseMapper(std::move(mapper))
    , eventFilterManager(std::move(filters))
    , resultModel({.abbreviateCounts = true}, clientOptions)
    , stashModel({}, clientOptions)
    , objectsModel(clientOptions, LeastSlots)
    , slotInput(*this, contextmenus::ObjectOutsideWindows, mouseMapper, clientOptions)
{
    using T = TDepotSearchWidgetController;
    stashModel.setAcceptWithoutFilter(true);
    slotInput.setAcceptsDrops(false);
    connect(&slotInput, &TObjectSlotInput::publishGameAction, this, &T::publishGameAction);
    connect(this, &T::storageLocationChanged, this, &T::showFoundObjects);
    connect(&clickedOutsideFilter, &TClickedOutsideEventFilter::clickedOutside, this, &T::onClickedOutside);
    connect(eventFilterManager.get(), &TEventFilterManager::requestDialogFocus, this, &T::releaseFocus);

    createWidgetItem("qrc:/qml/DepotSearchWidget.qml");
    slotInput.listenTo(widgetQuickItem());
    clickedOutsideFilter.setWatchedItem(widgetQuickItem());
}

TDepotSearchWidgetController::~TDepotSearchWidgetController()
{
    releaseFocus();
    destroyWidgetItem();
}

void TDepotSearchWidgetController::onGameSessionChanged()
{
    using T = TDepotSearchWidgetController;
    detailList = gameSession ? gameSession->getDepotSearchDetailListStorage() : nullptr;
    if (gameSession) {
        const auto player = gameSession->getPlayerData();
        const auto prices = gameSession->getItemPriceStorage();
        const auto tracking = gameSession->getItemTrackingStorage();
        resultModel.setDataSources(player, prices, tracking, gameSession->getObjectCountStorage());
        resultModel.setTypes(storableTypes(*gameSession->getAppearancesManager()));
        stashModel.setDataSources(player, prices, tracking, detailList->getStashCountStorage());
        objectsModel.setDataSources(prices);
        follow(detailList, &TDepotSearchDetailListStorage::detailListChanged, this, &T::onDetailListChanged);
        follow(sidebarOptions, &config::TSidebarOptions::depotSearchWidgetOptionsChanged, this,
               &T::onWidgetOptionsChanged);
    } else {
        resultModel.setTypes({});
        resultModel.clearDataSources();
        stashModel.clearDataSources();
        objectsModel.setDataSources(nullptr);
    }
    onDetailListChanged();
}

void TDepotSearchWidgetController::onWidgetOptionsChanged()
{
    const config::TDepotSearchWidgetOptions options = sidebarOptions->getDepotSearchWidgetOptions();
    resultModel.setShowLockerOnly(options.showLockerOnly);
    emit showLockerOnlyChanged();
    applySizeOptions(options);
}

void TDepotSearchWidgetController::saveWidgetOptions()
{
    if (sidebarOptions)
        sidebarOptions->setDepotSearchWidgetOptions({sizeOptions(), showLockerOnly()});
}

void TDepotSearchWidgetController::onRequestClose()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::DepotSearchClosed));
    emit widgetClosed();
    if (gameSession)
        gameSession->getObjectCountStorage()->clearObjectCounts();
}

// The form

QList<QObject*> TDepotSearchWidgetController::categories() const
{
    return getMarketCategoryList();
}

void TDepotSearchWidgetController::requestCategorySelect(int category, bool byLevel, bool byVocation, bool oneHanded,
                                                         bool twoHanded, bool lockerOnly)
{
    resultModel.setCategoryFilter(category, {byLevel, byVocation, oneHanded, twoHanded}, lockerOnly);
    saveWidgetOptions();
}

void TDepotSearchWidgetController::requestNameSelect(const QString& name, bool byLevel, bool byVocation, bool oneHanded,
                                                     bool twoHanded, bool lockerOnly)
{
    resultModel.setTextFilter(name, {byLevel, byVocation, oneHanded, twoHanded}, lockerOnly);
    saveWidgetOptions();
}

void TDepotSearchWidgetController::requestItemChosen(int typeId)
{
    requestItemSelect(typeId);
    requestSearch();
}

void TDepotSearchWidgetController::onSearchedItemClicked(int typeId, int mouseButton, int keyboardModifiers)
{
    if (gameSession) {
        resolveTypeClick(gameSession->getContainerGameActionProvider()->getGameActionsForObjectType(quint16(typeId)),
                         {EInputContext::DepotSearchResult, mouseButton, keyboardModifiers});
    }
}

void TDepotSearchWidgetController::resolveTypeClick(const TGameActionList& actions, const TClick& click)
{
    const TGameActionList menuEntries = arrangeGameActionsForContextMenu(actions, contextmenus::ObjectType);
    const auto chosen = mouseMapper->defaultGameActionFor(click.context, Qt::MouseButton(click.mouseButton),
                                                          Qt::KeyboardModifiers(click.keyboardModifiers), actions);
    if (chosen && chosen->getType() == EGameActionType::ContextMenu && !menuEntries.empty())
        releaseFocus();
    if (const auto action = resolveClick(*mouseMapper, click, actions, menuEntries))
        emit publishGameAction(action);
}

void TDepotSearchWidgetController::requestSearch()
{
    if (selectedTypeId != 0)
        emit publishGameAction(makeGameAction<TGameActionRequestSearchTypeInDepot>(selectedTypeId));
}

void TDepotSearchWidgetController::requestRefresh()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenDepotSearch));
}

// What was found

void TDepotSearchWidgetController::onDetailListChanged()
{
    const quint16 previousTypeId = std::exchange(detailTypeId, detailList ? detailList->getTypeID() : 0);
    std::vector<TAppearanceType> stashed;
    if (detailList) {
        for (const auto& [typeId, count] : detailList->getStashCounts()) {
            if (const TAppearanceType* type = findType(typeId))
                stashed.push_back(*type);
        }
    }
    stashModel.setTypes(std::move(stashed));

    // A new search begins where there is something to see.
    if (detailTypeId != previousTypeId) {
        const auto filled = std::ranges::find_if(StorageLocations, [this](int at) { return totalCount(at) > 0; });
        storageLocation = filled == StorageLocations.end() ? Depot : *filled;
    }
    emit storageLocationChanged();
    emit detailListDataChanged();

    if (showDetailList())
        releaseFocus();
    else
        focusSearchFieldSoon();
}

void TDepotSearchWidgetController::showFoundObjects()
{
    objectsModel.setEntries(foundObjects());
    slotInput.onObjectsChanged();
}

void TDepotSearchWidgetController::onLevelUpClicked()
{
    requestRefresh();
    if (detailList)
        detailList->clearDetailList();
}

const TAppearanceType* TDepotSearchWidgetController::findType(quint16 typeId) const
{
    return gameSession ? gameSession->getAppearancesManager()->findObjectType(typeId) : nullptr;
}

QString TDepotSearchWidgetController::detailListObjectName() const
{
    const TAppearanceType* type = findType(detailTypeId);
    return type ? type->name : QString();
}

bool TDepotSearchWidgetController::isAppearanceAllowedToRetrieve() const
{
    const TAppearanceType* type = findType(detailTypeId);
    return type && !type->container;
}

quint32 TDepotSearchWidgetController::totalCount(int location) const
{
    if (!detailList)
        return 0;
    if (location == Stash)
        return quint32(detailList->getStashCountEntries());
    return location == Depot ? detailList->getDepotCount() : detailList->getInboxCount();
}

QVariantList TDepotSearchWidgetController::totalCounts() const
{
    return {totalCount(Depot), totalCount(Stash), totalCount(Inbox)};
}

QStringList TDepotSearchWidgetController::totalCountStrings() const
{
    QStringList texts;
    for (const int location : StorageLocations)
        texts.append(shared::formatAbbreviatedNumberAlternatives(totalCount(location)));
    return texts;
}

container::TObjects TDepotSearchWidgetController::foundObjects() const
{
    if (!detailList || showsStash())
        return {};
    return storageLocation == Inbox ? detailList->getInboxObjects() : detailList->getDepotObjects();
}

container::TObjectPointer TDepotSearchWidgetController::objectIn(int slot) const
{
    const container::TObjects objects = foundObjects();
    return slot >= 0 && slot < std::ssize(objects) ? objects[slot] : nullptr;
}

TGameActionList TDepotSearchWidgetController::actionsFor(int slot) const
{
    using container::EDepotSearchList;
    if (!gameSession || showsStash())
        return {};
    return gameSession->getContainerGameActionProvider()->getGameActionsForDepotSearchItem(
        storageLocation == Inbox ? EDepotSearchList::Inbox : EDepotSearchList::Depot, slot);
}

void TDepotSearchWidgetController::requestRetrieveFromDepotInbox()
{
    using payload::TDepotItem;
    if (isAppearanceAllowedToRetrieve()) {
        emit publishGameAction(makeGameAction<TGameActionDepotSearchRetrieve>(
            detailTypeId, storageLocation == Inbox ? TDepotItem::FromInbox : TDepotItem::FromDepot));
    }
}

void TDepotSearchWidgetController::requestRetrieveFromStash(int typeId)
{
    if (const quint32 count = detailList ? detailList->getStashCountStorage()->getObjectCount(quint16(typeId)) : 0) {
        emit publishGameAction(makeGameAction<TGameActionStashOpenRetrieveDialog>(
            std::make_shared<TGameActionStashRetrieve>(quint16(typeId), count, payload::TStashItem::FromDepotSearch)));
    }
}

void TDepotSearchWidgetController::onStashEntryClicked(int mouseButton, int keyboardModifiers)
{
    if (gameSession) {
        resolveTypeClick(gameSession->getContainerGameActionProvider()->getGameActionsForStashType(
                             detailTypeId, payload::TStashItem::FromDepotSearch),
                         {EInputContext::StashDialog, mouseButton, keyboardModifiers});
    }
}

void TDepotSearchWidgetController::onDroppedOnStashEntry()
{
    TDragAndDropController* drags = TDragAndDropController::of(*qmlEngine());
    const auto move = drags ? drags->takeDragPayload() : nullptr;
    // What lies on the ground is stowed only by moving it onto the stash itself.
    if (move && move->locationContext->getLocationType() != IGameActionContext::WorldMapCoordinateWithStackPosition) {
        emit publishGameAction(makeGameAction<TGameActionStashOpenStowStackDialog>(
            std::make_shared<TGameActionStashStowStack>(move->locationContext, move->objectContext, move->count)));
    }
}

// The keyboard

void TDepotSearchWidgetController::hide()
{
    releaseFocus();
    TSidebarWidgetControllerBase::hide();
}

void TDepotSearchWidgetController::show()
{
    TSidebarWidgetControllerBase::show();
    focusSearchFieldSoon();
}

void TDepotSearchWidgetController::focusSearchFieldSoon()
{
    // A new widget is not yet in its sidebar.
    QTimer::singleShot(0, this, [this] {
        if (showDetailList() || !isMaximized() || !widgetQuickItem() || !widgetQuickItem()->isVisible())
            return;
        takeFocus();
        if (holdsKeyboard)
            emit setFocusToSearchField();
    });
}

void TDepotSearchWidgetController::takeFocus()
{
    if (eventFilterManager->isDialogOpen())
        return;
    // Comes back as releaseFocus, which has nothing to release yet.
    eventFilterManager->setDialogOpen(true, TEventFilterManager::DepotSearch);
    holdsKeyboard = true;
    QCoreApplication::instance()->installEventFilter(&clickedOutsideFilter);
    emit focusChanged();
}

void TDepotSearchWidgetController::onClickedOutside()
{
    // That list may reach out of the widget, and closes without a choice when it loses the keyboard.
    if (!widgetQuickItem()->property("showsCategories").toBool())
        releaseFocus();
}

void TDepotSearchWidgetController::releaseFocus()
{
    if (!std::exchange(holdsKeyboard, false))
        return;
    QCoreApplication::instance()->removeEventFilter(&clickedOutsideFilter);
    eventFilterManager->setDialogOpen(false, TEventFilterManager::DepotSearch);
    emit focusChanged();
}

}
