#include "gamewindow/widgets/sidebarwidgetsmanager.h"

#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "gamewindow/widgets/widgetslot.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

#include <QScopedValueRollback>

namespace velmo::gamewindow {

using namespace input;

namespace {

constexpr int NarrowestMapWidth = 240;

std::shared_ptr<IGameAction> makeRestoreAction(TSidebarID sidebar, const config::TSidebarWidgetEntry& entry)
{
    switch (entry.widgetType) {
    case EWidgetType::BattleList:
        return makeGameAction<TGameActionOpenSecondaryBattleListInSpecificSidebar>(sidebar, quint8(entry.instance));
    case EWidgetType::Container:
        return makeGameAction<TGameActionOpenContainerInSpecificSidebar>(sidebar, quint8(entry.instance));
    default:
        return makeGameAction<TGameActionToggleWidget>(entry.widgetType, sidebar);
    }
}

}

TSidebarWidgetsManager::TSidebarWidgetsManager(TWidgetServices widgetServices, TWidgetCatalog catalog)
    : services(std::move(widgetServices))
{
    connect(services.sidebarManager.get(), &TSidebarManager::widgetConfigurationChanged, this,
            &TSidebarWidgetsManager::saveCurrentOpenWidgets);

    for (const TToggledWidgetKind& kind : catalog.toggled) {
        TWidgetSlot* const slot = addSlot(kind.create);
        toggledWidgets.emplace(kind.type, TToggledWidget{kind, slot});
        connect(slot, &TWidgetSlot::closeRequested, this, [this, type = kind.type] { closeWidget(type, true); });
    }
    for (const TRequestedWidgetKind& kind : catalog.requested) {
        TWidgetSlot* slot = requestedWidgets.emplace_back(kind, addSlot(kind.create)).slot;
        connect(slot, &TWidgetSlot::closeRequested, slot,
                [slot, saves = kind.savesOptionsWhenClosed] { slot->close(saves); });
    }
    for (const auto& createGroup : catalog.groups)
        addGroup(createGroup(services));
    if (const auto& premium = services.premiumTimeStorage)
        connect(premium.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
                &TSidebarWidgetsManager::closePremiumWidgets);

    connect(this, &TSidebarWidgetsManager::widgetVisible, this,
            [this](EWidgetType type) { tellWidgets(&TSidebarWidgetControllerBase::onWidgetVisible, type); });
    connect(this, &TSidebarWidgetsManager::widgetHidden, this,
            [this](EWidgetType type) { tellWidgets(&TSidebarWidgetControllerBase::onWidgetHidden, type); });
}

TSidebarWidgetsManager::~TSidebarWidgetsManager() = default;

TWidgetSlot* TSidebarWidgetsManager::addSlot(TCreateWidget create)
{
    TWidgetSlot* slot = widgetSlots.emplace_back(std::make_unique<TWidgetSlot>(std::move(create), services)).get();
    connect(slot, &TWidgetSlot::publishGameAction, this, &TSidebarWidgetsManager::publishGameAction);
    return slot;
}

void TSidebarWidgetsManager::addGroup(std::unique_ptr<TSidebarWidgetGroup> group)
{
    using T = TSidebarWidgetsManager;
    connect(group.get(), &TSidebarWidgetGroup::publishGameAction, this, &T::publishGameAction);
    connect(group.get(), &TSidebarWidgetGroup::widgetVisible, this, &T::widgetVisible);
    connect(group.get(), &TSidebarWidgetGroup::widgetHidden, this, &T::widgetHidden);
    connect(group.get(), &TSidebarWidgetGroup::widgetRemoved, this, &T::saveCurrentOpenWidgets);
    groups.push_back(std::move(group));
}

void TSidebarWidgetsManager::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    configuration.reset();
    gameSession = std::move(session);

    for (TRequestedWidget& widget : requestedWidgets) {
        widget.slot->close(false);
        listenToRequests(widget);
    }
    for (const auto& group : groups)
        group->setGameSession(gameSession);
    closeToggledWidgets();
    services.sidebarManager->setNumberOfSidebars(ESidebarSide::Right, 1);
    services.sidebarManager->setNumberOfSidebars(ESidebarSide::Left, 0);

    configuration = gameSession ? gameSession->getCharacterConfigurationManager() : nullptr;
    if (!configuration)
        return;
    const auto restore = &TSidebarWidgetsManager::restoreSidebarConfigurationFromOptions;
    sessionConnections.follow(configuration, &config::TCharacterConfigurationManager::configurationLoadedForCharacter,
                              this, restore);
    sessionConnections.follow(gameSession->getSidebarOptions(),
                              &config::TSidebarOptions::sidebarWidgetsManagerOptionsChanged, this, restore);
}

void TSidebarWidgetsManager::listenToRequests(TRequestedWidget& widget)
{
    widget.requests = std::make_unique<TWidgetRequests>();
    connect(widget.requests.get(), &TWidgetRequests::close, widget.slot, &TWidgetSlot::closeRequested);
    connect(widget.requests.get(), &TWidgetRequests::open, this, [this, &widget] {
        if (!widget.slot->widget() || widget.kind.isReplacedByNewRequest)
            widget.slot->open(gameSession, shared::AnySidebar);
    });
    if (gameSession)
        widget.kind.listen(*gameSession, widget.requests.get());
}

void TSidebarWidgetsManager::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this,
        [this](const TGameActionToggleWidget& toggle) { toggleWidget(toggle.widgetType, toggle.sidebar); });
    for (const auto& slot : widgetSlots) {
        if (slot->widget())
            slot->widget()->handleGameAction(action);
    }
    for (const auto& group : groups)
        group->handleGameAction(action);
}

void TSidebarWidgetsManager::triggerUpdate()
{
    for (const auto& group : groups)
        group->triggerUpdate();
    for (const auto& slot : widgetSlots) {
        if (slot->widget())
            slot->widget()->triggerUpdate();
    }
}

TSidebarWidgetControllerBase* TSidebarWidgetsManager::findWidget(EWidgetType type) const
{
    const auto found = toggledWidgets.find(type);
    return found == toggledWidgets.end() ? nullptr : found->second.slot->widget();
}

bool TSidebarWidgetsManager::canToggle(EWidgetType type) const
{
    return toggledWidgets.contains(type) ||
           std::ranges::any_of(groups, [type](const auto& group) { return group->canToggle(type); });
}

void TSidebarWidgetsManager::tellWidgets(void (TSidebarWidgetControllerBase::*what)(EWidgetType), EWidgetType type)
{
    for (const auto& slot : widgetSlots) {
        if (slot->widget())
            (slot->widget()->*what)(type);
    }
}

void TSidebarWidgetsManager::toggleWidget(EWidgetType type, TSidebarID targetSidebar)
{
    if (findWidget(type)) {
        closeWidget(type, true);
    } else if (const auto wanted = toggledWidgets.find(type);
               wanted != toggledWidgets.end() && !isForOtherWorlds(wanted->second.kind)) {
        wanted->second.slot->open(gameSession, targetSidebar);
        for (const auto& [openType, open] : toggledWidgets) {
            if (open.slot->widget())
                findWidget(type)->onWidgetVisible(openType);
        }
        emit widgetVisible(type);
    }
}

bool TSidebarWidgetsManager::isForOtherWorlds(const TToggledWidgetKind& kind) const
{
    return kind.isForTournamentWorlds && gameSession &&
           gameSession->getWorldTournamentType() == game::EWorldTournamentType::None;
}

void TSidebarWidgetsManager::closeWidget(EWidgetType type, bool saveOptions)
{
    toggledWidgets.at(type).slot->close(saveOptions);
    saveCurrentOpenWidgets();
    emit widgetHidden(type);
}

void TSidebarWidgetsManager::closeToggledWidgets()
{
    for (const auto& [type, widget] : toggledWidgets)
        closeWidget(type, false);
}

void TSidebarWidgetsManager::closePremiumWidgets()
{
    if (services.premiumTimeStorage->isPremium())
        return;
    for (const auto& [type, widget] : toggledWidgets) {
        if (widget.kind.closesWhenPremiumEnds && widget.slot->widget())
            closeWidget(type, false);
    }
}

TSidebarWidgetsManager::TLayout TSidebarWidgetsManager::collectOpenWidgets() const
{
    std::vector<TSidebarWidgetGroup::TOpenWidget> open;
    for (const auto& [type, widget] : toggledWidgets) {
        if (widget.slot->widget())
            open.push_back({type, 0, widget.slot->widget()});
    }
    for (const auto& group : groups)
        std::ranges::copy(group->openWidgets(), std::back_inserter(open));
    std::ranges::sort(open, {}, [](const auto& entry) { return entry.widget->identifier(); });

    TLayout layout{{}, quint8(services.sidebarManager->numberOfSidebars(ESidebarSide::Left))};
    for (const TSidebarID sidebar : services.sidebarManager->sidebarIds()) {
        auto& entries = layout.openWidgetsOrderPerSidebar.emplace_back();
        for (const auto& [type, instance, widget] : open) {
            if (widget->parentSidebarId() == sidebar)
                entries.push_back({type, instance});
        }
    }
    return layout;
}

void TSidebarWidgetsManager::saveCurrentOpenWidgets()
{
    // Before the character's files are read, the empty sidebars would replace the default layout.
    if (!restoringConfiguration && configuration && configuration->isConfigurationLoaded())
        gameSession->getSidebarOptions()->setSidebarWidgetsManagerOptions(collectOpenWidgets());
}

void TSidebarWidgetsManager::savePendingChanges()
{
    for (const auto& slot : widgetSlots) {
        if (slot->widget())
            slot->widget()->saveWidgetOptions();
    }
    for (const auto& group : groups) {
        for (const TSidebarWidgetGroup::TOpenWidget& open : group->openWidgets())
            open.widget->saveWidgetOptions();
    }
    saveCurrentOpenWidgets();
}

void TSidebarWidgetsManager::restoreSidebarConfigurationFromOptions()
{
    if (restoringConfiguration || !configuration)
        return;
    // A layout that was saved comes back here.
    const TLayout stored = gameSession->getSidebarOptions()->getSidebarWidgetsManagerOptions();
    if (stored == collectOpenWidgets())
        return;

    const QScopedValueRollback restoring(restoringConfiguration, true);
    for (const auto& group : groups)
        group->beginRestore();
    closeToggledWidgets();
    openSidebarsFor(stored);

    const std::vector<TSidebarID> sidebars = services.sidebarManager->sidebarIds();
    std::vector<config::TSidebarWidgetEntry> restored;
    for (std::size_t i = 0; i < std::min(sidebars.size(), stored.openWidgetsOrderPerSidebar.size()); ++i) {
        for (const config::TSidebarWidgetEntry& entry : stored.openWidgetsOrderPerSidebar[i]) {
            // Some files name a widget twice. The second toggle would close it.
            if (std::ranges::count(restored, entry) == 0)
                emit publishGameAction(makeRestoreAction(sidebars[i], entry));
            restored.push_back(entry);
        }
    }
    for (const auto& group : groups)
        group->endRestore();
}

void TSidebarWidgetsManager::openSidebarsFor(const TLayout& layout)
{
    int total = std::max(int(layout.openWidgetsOrderPerSidebar.size()), 1);
    const qreal width = services.gameWindowItem->width();
    if (width > 0 && width < qreal(total) * TSidebarManager::SidebarWidth + NarrowestMapWidth)
        total = 1;
    const int left = layout.leftSidebarCount < total ? layout.leftSidebarCount : 0;
    services.sidebarManager->setNumberOfSidebars(ESidebarSide::Right, total - left);
    services.sidebarManager->setNumberOfSidebars(ESidebarSide::Left, left);
}

}
