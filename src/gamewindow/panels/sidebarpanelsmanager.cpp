#include "gamewindow/panels/sidebarpanelsmanager.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/inventory/playerinventoryandstatuscontroller.h"
#include "gamewindow/minimap/minimapcontroller.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "gamewindow/panels/hitpointmanabarcontroller.h"
#include "gamewindow/panels/premiumpanelcontroller.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "gamewindow/widgets/sidebarwidgetsmanager.h"

namespace velmo::gamewindow {

TSidebarPanelsManager::TSidebarPanelsManager(
    std::shared_ptr<TSidebarManager> sidebarManager, const std::shared_ptr<config::TClientOptions>& clientOptions,
    const std::shared_ptr<input::TMouseInputToGameActionMapper>& mouseInputMapper, QQuickItem* dialogPlaceholder)
    : sidebarManager(std::move(sidebarManager))
{
    using T = TSidebarPanelsManager;
    QQmlEngine* const engine = this->sidebarManager->qmlEngine();

    minimapPanel = std::make_unique<TMinimapController>(mouseInputMapper);
    addPanel(Minimap, *minimapPanel, "qrc:/qml/MinimapPanel.qml");
    connect(minimapPanel.get(), &TMinimapController::publishGameAction, this, &T::publishGameAction);

    inventoryPanel = std::make_unique<TPlayerInventoryAndStatusController>(clientOptions, mouseInputMapper);
    addPanel(InventoryAndStatus, *inventoryPanel, "qrc:/qml/inventory.qml");
    connect(inventoryPanel.get(), &TPlayerInventoryAndStatusController::publishGameAction, this, &T::publishGameAction);

    hitpointManabarPanel = std::make_unique<THitpointManabarController>(clientOptions);
    addPanel(HitpointsAndMana, *hitpointManabarPanel, "qrc:/qml/HitpointsManaPanel.qml");

    buttonBarPanel = std::make_unique<TButtonBarController>(clientOptions, engine, dialogPlaceholder);
    addPanel(ButtonBar, *buttonBarPanel, "qrc:/qml/ButtonBarPanel.qml");
    connect(buttonBarPanel.get(), &TButtonBarController::publishGameAction, this, &T::publishGameAction);

    premiumPanel = std::make_unique<TPremiumPanelController>();
    premiumPanel->createPanelItem("qrc:/qml/PremiumPanel.qml", engine);
    this->sidebarManager->addPanel(premiumPanel.get());
    connect(premiumPanel.get(), &TPremiumPanelController::isVisibleChanged, this, &T::premiumPanelIsVisibleChanged);

    connect(this->sidebarManager.get(), &TSidebarManager::panelConfigurationChanged, this, &T::saveCurrentOpenPanels);
}

TSidebarPanelsManager::~TSidebarPanelsManager() = default;

void TSidebarPanelsManager::addPanel(EPanelKind kind, TSidebarPanelControllerBase& panel, const QString& documentUrl)
{
    panel.createPanelItem(documentUrl, sidebarManager->qmlEngine());
    sidebarManager->addPanel(&panel);
    orderedPanels[kind] = &panel;
}

void TSidebarPanelsManager::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    connections.disconnectAll();
    sidebarOptions = session ? session->getSidebarOptions() : nullptr;
    connections.follow(sidebarOptions, &config::TSidebarOptions::sidebarPanelsManagerOptionsChanged, this,
                       &TSidebarPanelsManager::reorderPanelsFromOptions);
    reorderPanelsFromOptions();

    minimapPanel->setGameSession(session);
    inventoryPanel->setGameSession(session);
    hitpointManabarPanel->setGameSession(session);
    premiumPanel->setGameSession(session);
    buttonBarPanel->connectToGameSession(session);
}

void TSidebarPanelsManager::setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                                               const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers)
{
    minimapPanel->setMinimapStorages(tiles, markers);
}

void TSidebarPanelsManager::setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    premiumPanel->setPremiumTimeStorage(storage);
    buttonBarPanel->connectToPremiumTimeStorage(storage);
}

void TSidebarPanelsManager::connectToSidebarWidgetsManager(const TSidebarWidgetsManager& widgets)
{
    buttonBarPanel->addWidgetButtons([&](shared::EWidgetType type) { return widgets.canToggle(type); });
    connect(&widgets, &TSidebarWidgetsManager::widgetVisible, buttonBarPanel.get(),
            &TButtonBarController::onWidgetVisible);
    connect(&widgets, &TSidebarWidgetsManager::widgetHidden, buttonBarPanel.get(),
            &TButtonBarController::onWidgetHidden);
}

void TSidebarPanelsManager::triggerUpdate()
{
    inventoryPanel->updateMouseCursorForCurrentSlot();
}

void TSidebarPanelsManager::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    minimapPanel->handleGameAction(pGameAction);
    inventoryPanel->handleGameAction(pGameAction);
    premiumPanel->handleGameAction(pGameAction);
    buttonBarPanel->handleGameAction(pGameAction);
}

void TSidebarPanelsManager::reorderPanelsFromOptions()
{
    if (!sidebarOptions)
        return;

    auto unplaced = orderedPanels;
    for (const int kind : sidebarOptions->getSidebarPanelsOrder())
        if (const auto panel = unplaced.extract(kind))
            sidebarManager->renumberPanel(panel.mapped());
    for (const auto& [kind, panel] : unplaced)
        sidebarManager->renumberPanel(panel);
    sidebarManager->renumberPanel(premiumPanel.get());
}

void TSidebarPanelsManager::saveCurrentOpenPanels()
{
    if (!sidebarOptions)
        return;

    std::vector<int> order;
    for (const auto& [kind, panel] : orderedPanels)
        order.push_back(kind);
    std::ranges::sort(order, {}, [this](int kind) { return orderedPanels.at(kind)->identifier(); });
    sidebarOptions->setSidebarPanelsOrder(order);
    // An order that stays the same isn't announced, though a panel may now stand below the premium panel.
    sidebarManager->renumberPanel(premiumPanel.get());
}

}
