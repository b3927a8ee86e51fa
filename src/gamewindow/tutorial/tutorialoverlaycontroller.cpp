#include "gamewindow/tutorial/tutorialoverlaycontroller.h"

#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "keyboard/eventfiltermanager.h"
#include "qmlcomponents/markerquickitems.h"
#include "shared/rectangles.h"

#include <cmath>
#include <QQuickWindow>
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
    connect(&this->eventFilterManager->discardAllFilter(),
            &keyboard::TDiscardAllKeyboardInputAndSignalEscapePressedEventFilter::keyDiscarded, this,
            &TTutorialOverlayController::onKeyDiscarded);
}

TTutorialOverlayController::~TTutorialOverlayController() = default;

void TTutorialOverlayController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    using T = TTutorialOverlayController;
    // clang-format off
    act(pGameAction, this
        , on(EGameActionType::RemoveAllTutorialMarkers, [this] { removeHints(); })
        , on(EGameActionType::AddGUITutorialMarker, &T::noteMarker)
        , on(EGameActionType::AddHintAtTutorialMarker, &T::addHint)
        , on(EGameActionType::AddMouseTrailHintAtTutorialMarker, &T::setMouseTrail)
        , on(EGameActionType::ChangeTutorialModeEnabled, &T::changeTutorialMode)
        // Nothing else shows that a thing has been dropped in a wrong place.
        , on(EGameActionType::MoveObject, [this] { insistOnHint(); })
    );
    // clang-format on
}

void TTutorialOverlayController::noteMarker(const payload::TObject& marker)
{
    const auto* word = dynamic_cast<const TLocationNPCChatKeywordGameActionContext*>(marker.locationContext.get());
    if (!word)
        return;
    markedWord = word->keyword;
    eventFilterManager->setWritingInTutorial(true);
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
    eventFilterManager->setWritingInTutorial(false);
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
    eventFilterManager->setWritingInTutorial(false);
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

void TTutorialOverlayController::insistOnHint()
{
    const auto first = std::ranges::find_if(overlayItems, [](const auto& entry) { return entry.second->hasText(); });
    if (first != overlayItems.end())
        first->second->insist();
}

void TTutorialOverlayController::onKeyDiscarded(int key)
{
    if (!active)
        return;
    const bool endsLine = key == Qt::Key_Return || key == Qt::Key_Enter;
    if (!endsLine || !eventFilterManager->discardAllFilter().letsWrite || !sendMarkedWord())
        insistOnHint();
}

bool TTutorialOverlayController::sendMarkedWord()
{
    QQuickItem* const line = rootItem && rootItem->window() ? rootItem->window()->activeFocusItem() : nullptr;
    if (!line)
        return false;
    const bool isRight = line->property("text").toString().trimmed().compare(markedWord, Qt::CaseInsensitive) == 0;
    // Other words would push the marked one out of the chat.
    line->setProperty("text", isRight ? markedWord : QString());
    if (isRight)
        emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::PressEnterInChat));
    return isRight;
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
        connect(mouseFilters.back()->getItem(), SIGNAL(clicked(QQuickMouseEvent*)), SLOT(insistOnHint()));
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
