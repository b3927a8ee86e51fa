#include "gamewindow/battlelist/battlelistcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactions.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace input;
using config::TSidebarOptions;

namespace {

constexpr int LongestName = 30;

/// By EBattleListSortCriterion.
constexpr const char* SortTexts[] = {
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_age_ascending"),
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_age_descending"),
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_distance_ascending"),
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_distance_descending"),
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_hitpoints_ascending"),
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_hitpoints_descending"),
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_name_ascending"),
    QT_TRID_NOOP("battlelist_configure_menuentry_sortby_name_descending"),
};

}

TBattleListController::TBattleListController(TBattleListID battleListID, const TBattleListDataModel& model,
                                             std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
                                             std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage,
                                             QQuickItem* gameWindowItem, QQmlEngine* engine, QQuickItem* dialogParent)
    : TSidebarWidgetControllerBase(gameWindowItem, engine)
    , battleListID(battleListID)
    , premiumTimeStorage(std::move(premiumTimeStorage))
    , proxy(model)
    , entryInput(std::move(mouseMapper))
    , renameDialog(qtTrId("battlelist_rename"), qtTrId("battlelist_rename_text"), LongestName, engine, dialogParent)
{
    renameDialog.acceptEmptyText = true;
    connect(&renameDialog, &TGenericEnterTextDialogController::textEntered, this,
            &TBattleListController::onNewNameEntered);
    connect(&entryInput, &TBattleListEntryInput::publishGameAction, this, &TBattleListController::publishGameAction);
    if (this->premiumTimeStorage)
        connect(this->premiumTimeStorage.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
                &TBattleListController::premiumTimeChanged);
    createWidgetItem("qrc:/qml/battlelist.qml");
    entryInput.listenTo(widgetQuickItem());
}

TBattleListController::~TBattleListController()
{
    destroyWidgetItem();
}

QString TBattleListController::unescaped(QString text)
{
    return text.replace("&lt;", "<").replace("&gt;", ">").replace("&quot;", "\"").replace("&amp;", "&");
}

bool TBattleListController::hasPremiumStatus() const
{
    return premiumTimeStorage && premiumTimeStorage->isPremium();
}

void TBattleListController::triggerUpdate()
{
    proxy.restoreOrder();
    if (const int row = proxy.markedRow(); std::exchange(markedRow, row) != row)
        emit markedRowChanged();
    entryInput.updateMouseCursor();
}

// The record

void TBattleListController::onGameSessionChanged()
{
    entryInput.setProvider(gameSession ? gameSession->getBattleListGameActionProvider() : nullptr);
    follow(sidebarOptions, &TSidebarOptions::battleListWidgetOptionsChanged, this,
           &TBattleListController::onThisWidgetOptionsChanged);
}

void TBattleListController::onThisWidgetOptionsChanged(TBattleListID changedList)
{
    if (changedList == battleListID)
        onWidgetOptionsChanged();
}

void TBattleListController::onWidgetOptionsChanged()
{
    const TSidebarOptions::TBattleLists& records = sidebarOptions->getBattleListWidgetOptions();
    if (!records.contains(battleListID)) {
        options = {};
        return saveWidgetOptions();
    }
    options = records.at(battleListID);
    proxy.setOptions(options);
    entryInput.setContext(options.isPartyView ? EInputContext::PartyList : EInputContext::BattleList);
    emit optionsChanged();
    setInitialContentHeightAndMaximized(options.contentHeight, options.contentMaximized);
}

void TBattleListController::saveWidgetOptions()
{
    if (!sidebarOptions)
        return;
    options.contentHeight = maximizedContentHeight();
    options.contentMaximized = isMaximized();
    sidebarOptions->setBattleListWidgetOptions(battleListID, options);
}

void TBattleListController::removeThisBattleListOptionsIfNotSpecialBattleList()
{
    // A save may still be queued, and would bring the record back.
    const auto stored = std::exchange(sidebarOptions, nullptr);
    sessionConnections.disconnectAll();
    if (!stored)
        return;

    stored->removeBattleListWidgetOptions(battleListID);
    if (options.isPrimary)
        stored->setBattleListWidgetOptions(TSidebarOptions::PrimaryBattleList, options);
    else if (options.isPartyView)
        stored->setBattleListWidgetOptions(TSidebarOptions::PartyBattleList, options);
}

void TBattleListController::onRequestClose()
{
    removeThisBattleListOptionsIfNotSpecialBattleList();
    emit widgetClosed();
}

// What the player sets

void TBattleListController::onShowConfigurationMenu()
{
    const auto& menu = TContextMenuController::instance;
    if (!menu)
        return;

    const auto triggered = &TContextMenuEntryItem::triggered;
    menu->clearEntries();
    connect(menu->addEntry(qtTrId("battlelist_rename")), triggered, this, &TBattleListController::requestEditName);
    if (!options.isPartyView) {
        const QString hint = hasPremiumStatus() ? QString() : qtTrId("context_premium_feature");
        connect(menu->addEntry(qtTrId("battlelist_open_secondary"), hint), triggered, this,
                &TBattleListController::requestOpenSecondaryBattleList);
    }
    if (!options.isPartyView && !options.isPrimary)
        connect(menu->addEntry(qtTrId("battlelist_make_primary")), triggered, this,
                &TBattleListController::requestMakePrimary);

    menu->addSeparator();
    for (int criterion = 0; criterion < std::ssize(SortTexts); ++criterion) {
        TContextMenuEntryItem* entry = menu->addEntry(qtTrId(SortTexts[criterion]));
        entry->checkable = true;
        entry->checked = options.sortCriteria.front() == criterion;
        connect(entry, triggered, this, [this, criterion] { sortBy(criterion); });
    }
    menu->showAtCursor();
}

void TBattleListController::sortBy(int criterion)
{
    options.setSortCriterion(criterion);
    saveWidgetOptions();
}

void TBattleListController::onFilterButtonsVisibleClicked()
{
    options.showFilters = !options.showFilters;
    saveWidgetOptions();
}

void TBattleListController::toggleFilter(int filterKey)
{
    if (std::erase(options.hideFilters, filterKey) == 0)
        options.hideFilters.push_back(filterKey);
    saveWidgetOptions();
}

void TBattleListController::requestEditName()
{
    renameDialog.showDialog(unescaped(options.name));
}

void TBattleListController::onNewNameEntered(const QString& enteredName)
{
    options.name = enteredName.toHtmlEscaped();
    saveWidgetOptions();
}

void TBattleListController::requestOpenSecondaryBattleList()
{
    if (hasPremiumStatus())
        emit publishGameAction(makeGameAction<TGameActionOpenSecondaryBattleListInSpecificSidebar>());
    else
        emit publishGameAction(makeGameAction<TGameActionOpenStore>(store::TStoreOpenParameters::atPremiumTime()));
}

void TBattleListController::requestMakePrimary()
{
    emit publishGameAction(makeGameAction<TGameActionMakeBattleListPrimary>(battleListID));
}

}
