#include "gamewindow/tutorial/tutorialoverlaycontroller.h"

#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "keyboard/eventfiltermanager.h"
#include "qmlcomponents/markerquickitems.h"
#include "shared/rectangles.h"

#include <cmath>
#include <set>

namespace velmo::gamewindow {

using namespace input;

namespace {

/// The rest of a row that has been scrolled out of its list lies below something else.
QRectF cutByParents(QRectF place, const QQuickItem& marker, const QQuickItem* overlayItem)
{
    for (const QQuickItem* parent = marker.parentItem(); parent; parent = parent->parentItem()) {
        if (parent->clip())
            place &= parent->mapRectToItem(overlayItem, parent->clipRect());
    }
    return place;
}

}

TTutorialOverlayController::TTutorialOverlayController(
    QQmlEngine* engine, QQuickItem* overlayItem, QQuickItem* rootItem,
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager)
    : TDialogControllerBase(engine, overlayItem), rootItem(rootItem), eventFilterManager(std::move(eventFilterManager))
{
    using TCursor = TMouseCursorController;
    if (const auto& cursor = TCursor::instance)
        cursor->setRegionCursor(TCursor::TutorialOverlay, TCursor::DefaultRefused);
}

TTutorialOverlayController::~TTutorialOverlayController() = default;

void TTutorialOverlayController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    using T = TTutorialOverlayController;
    // clang-format off
    act(pGameAction, this
        , on(EGameActionType::RemoveAllTutorialMarkers, [this] { removeHints(); })
        , on(EGameActionType::AddHintAtTutorialMarker, &T::addHint)
        , on(EGameActionType::AddMouseTrailHintAtTutorialMarker, &T::setMouseTrail)
        , on(EGameActionType::ChangeTutorialModeEnabled, &T::changeTutorialMode)
    );
    // clang-format on
}

void TTutorialOverlayController::addHint(const payload::TMarkerHint& hint)
{
    markerHints[hint.markerId] = {hint.htmlText, hint.textAnchor, hint.showBorder};
    updateOverlayItems();
}

void TTutorialOverlayController::setMouseTrail(const payload::TMouseTrail& trail)
{
    mouseTrailSourceMarker = trail.sourceMarkerId;
    mouseTrailDestinationMarker = trail.destinationMarkerId;
    mouseTrailAnimationType = trail.animationType;
    updateOverlayItems();
}

void TTutorialOverlayController::removeHints()
{
    markerHints.clear();
    mouseTrailSourceMarker = mouseTrailDestinationMarker = 0;
    mouseTrailAnimationType = TTutorialOverlayMouseTrailAnimationController::NoAnimation;
    updateOverlayItems();
}

void TTutorialOverlayController::changeTutorialMode(const payload::TEnabled& mode)
{
    if (mode.enabled)
        activate();
    else
        deactivate();
}

void TTutorialOverlayController::activate()
{
    if (active)
        return;
    active = true;
    ensureItemCreated();
    eventFilterManager->setTutorialOverlayOpen(true);
}

void TTutorialOverlayController::deactivate()
{
    if (!active)
        return;
    active = false;
    mouseTrail.reset();
    mouseFilters.clear();
    overlayItems.clear();
    eventFilterManager->setTutorialOverlayOpen(false);
    onMouseFilterAreaExited();
}

void TTutorialOverlayController::ensureItemCreated()
{
    if (parentItem && !mouseTrail)
        mouseTrail = std::make_unique<TTutorialOverlayMouseTrailAnimationController>(qmlEngine, parentItem);
}

void TTutorialOverlayController::onMouseFilterAreaEntered()
{
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->onTutorialOverlayEntered();
}

void TTutorialOverlayController::onMouseFilterAreaExited()
{
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->onTutorialOverlayExited();
}

void TTutorialOverlayController::updateOverlayItems()
{
    if (!active || !parentItem || !rootItem)
        return;
    updateMouseFilters(updateMarkedPlaces());
    updateHints();
}

std::vector<QRectF> TTutorialOverlayController::updateMarkedPlaces()
{
    std::vector<QRectF> freeAreas{{rootItem->position(), rootItem->size()}};
    std::set<int> found;
    for (const auto* marker : qmlcomponents::findTutorialMarkerItems(rootItem)) {
        const QPointF corner = marker->mapToItem(parentItem, QPointF());
        const QRectF place =
            cutByParents({{std::floor(corner.x()), std::floor(corner.y())}, marker->size()}, *marker, parentItem);
        if (place.isEmpty())
            continue;
        shared::subtractRect(freeAreas, place);

        found.insert(marker->markerID());
        auto& item = overlayItems[marker->markerID()];
        if (!item)
            item = std::make_unique<TTutorialOverlayItemController>(qmlEngine, parentItem);
        item->setGeometry(place);
    }
    std::erase_if(overlayItems, [&](const auto& entry) { return !found.contains(entry.first); });
    return freeAreas;
}

void TTutorialOverlayController::updateMouseFilters(const std::vector<QRectF>& areas)
{
    removeMouseFiltersFrom(areas.size());
    while (mouseFilters.size() < areas.size()) {
        mouseFilters.push_back(std::make_unique<TTutorialOverlayMouseFilterController>(qmlEngine, parentItem));
        connect(mouseFilters.back()->getItem(), SIGNAL(entered()), SLOT(onMouseFilterAreaEntered()));
        connect(mouseFilters.back()->getItem(), SIGNAL(exited()), SLOT(onMouseFilterAreaExited()));
    }
    for (size_t i = 0; i < areas.size(); ++i)
        mouseFilters[i]->setGeometry(areas[i]);
}

void TTutorialOverlayController::removeMouseFiltersFrom(size_t index)
{
    while (mouseFilters.size() > index) {
        // An item that goes doesn't say that the mouse has left it.
        if (mouseFilters.back()->containsMouse())
            onMouseFilterAreaExited();
        mouseFilters.pop_back();
    }
}

void TTutorialOverlayController::updateHints()
{
    const auto itemAt = [this](int marker) {
        const auto found = overlayItems.find(marker);
        return found == overlayItems.end() ? nullptr : found->second.get();
    };
    for (const auto& [marker, item] : overlayItems) {
        const auto hint = markerHints.find(marker);
        item->setHint(hint == markerHints.end() ? TTutorialMarkerHint() : hint->second);
    }
    if (mouseTrail)
        mouseTrail->updateAnimation(itemAt(mouseTrailSourceMarker), itemAt(mouseTrailDestinationMarker),
                                    mouseTrailAnimationType);
}

}
