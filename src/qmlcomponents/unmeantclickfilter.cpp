#include "qmlcomponents/unmeantclickfilter.h"

#include "qmlcomponents/markerquickitems.h"

#include <algorithm>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QQuickWindow>
#include <QStyleHints>

namespace velmo::qmlcomponents {

using namespace std::chrono_literals;

TUnmeantClickFilter& TUnmeantClickFilter::of(QQuickWindow& window)
{
    auto* filter = window.findChild<TUnmeantClickFilter*>({}, Qt::FindDirectChildrenOnly);
    return filter ? *filter : *new TUnmeantClickFilter(window);
}

TUnmeantClickFilter::TUnmeantClickFilter(QQuickWindow& window) : QObject(&window), window(window)
{
    // A list of choices watches the window as well, and would close before the press is judged.
    QCoreApplication::instance()->installEventFilter(this);
}

void TUnmeantClickFilter::startle(QQuickItem& item)
{
    newcomer = &item;
    surprise.setRemainingTime(400ms);
}

bool TUnmeantClickFilter::isSecondClick(const QMouseEvent& press) const
{
    const QStyleHints& hints = *QGuiApplication::styleHints();
    const QPointF way = press.windowPos() - place;
    return press.button() == button && press.timestamp() - time < ulong(hints.mouseDoubleClickInterval()) &&
           std::max(std::abs(way.x()), std::abs(way.y())) <= hints.mouseDoubleClickDistance();
}

bool TUnmeantClickFilter::eventFilter(QObject* watched, QEvent* event)
{
    if (watched != &window)
        return false;

    switch (event->type()) {
    case QEvent::ShortcutOverride:
        // What is clicked after a key is meant for what the key has done. The press itself doesn't come here when the
        // game has taken it for a hotkey.
        if (!static_cast<const QKeyEvent&>(*event).isAutoRepeat())
            button = Qt::NoButton;
        return false;
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseButtonRelease:
        return !isMeant(static_cast<const QMouseEvent&>(*event));
    default:
        return false;
    }
}

bool TUnmeantClickFilter::isMeant(const QMouseEvent& event)
{
    const bool isHeldBack = heldBack.testFlag(event.button());
    switch (event.type()) {
    case QEvent::MouseButtonRelease:
        heldBack.setFlag(event.button(), false);
        // Who has taken the press may have let the release pass.
        if (!isHeldBack && event.button() == button && !mustStay) {
            clicked = whatIsClicked();
            mustStay = clicked;
        }
        return !isHeldBack;
    case QEvent::MouseButtonPress:
        // Without a time it is no press of the player's, but the rest of one that has closed a tooltip.
        if (event.timestamp() == 0)
            return true;
        heldBack.setFlag(event.button(),
                         isStartled() || (isSecondClick(event) && mustStay && !isClickedItemReached(event)));
        if (!heldBack.testFlag(event.button()))
            notePress(event);
        return !heldBack.testFlag(event.button());
    default:
        return !isHeldBack;
    }
}

void TUnmeantClickFilter::noteTakenPress(const QMouseEvent& press)
{
    notePress(press);
    dropSecondClick();
}

void TUnmeantClickFilter::dropSecondClick()
{
    clicked.clear();
    mustStay = true;
}

void TUnmeantClickFilter::notePress(const QMouseEvent& press)
{
    button = press.button();
    time = press.timestamp();
    place = press.windowPos();
    mustStay = false;
    itemsAtPlace.clear();
    findItemAtPoint(place, {window.contentItem()}, [this](QQuickItem& item) {
        if (item.acceptedMouseButtons().testFlag(button))
            itemsAtPlace.emplace_back(&item);
        return false;
    });
}

QQuickItem* TUnmeantClickFilter::whatIsClicked() const
{
    QQuickItem* const item = window.mouseGrabberItem();
    // Who clicks beside a menu to close it may well mean what lies there next.
    if (!item || item->property("mouseShieldVisible").isValid())
        return nullptr;
    if (item->inherits("QQuickAbstractButton"))
        return item;
    // In a list, another row may have come under the mouse.
    QQuickItem* around = item;
    while (around && !around->inherits("QQuickFlickable"))
        around = around->parentItem();
    return around ? around : item;
}

bool TUnmeantClickFilter::isClickedItemReached(const QMouseEvent& press) const
{
    const auto belongsToClicked = [this](const QQuickItem& item) {
        return &item == clicked || clicked->isAncestorOf(&item);
    };
    // Some items take the mouse but let every press pass. Those that lay above before are no obstacle.
    const auto decides = [&](const QQuickItem& item) {
        return item.acceptedMouseButtons().testFlag(press.button()) &&
               (belongsToClicked(item) ||
                std::find(itemsAtPlace.begin(), itemsAtPlace.end(), &item) == itemsAtPlace.end());
    };
    const QQuickItem* const first =
        clicked ? findItemAtPoint(press.windowPos(), {window.contentItem()}, decides) : nullptr;
    return first && belongsToClicked(*first);
}

}
