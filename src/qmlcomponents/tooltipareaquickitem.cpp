#include "qmlcomponents/tooltipareaquickitem.h"

#include <QCoreApplication>
#include <QCursor>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickWindow>

namespace velmo::qmlcomponents {

namespace {

constexpr int DefaultDelay = 500;
constexpr qreal AboveEverything = 9999;

bool isMouseEvent(QEvent::Type type)
{
    return type == QEvent::MouseMove || type == QEvent::MouseButtonPress || type == QEvent::MouseButtonRelease ||
           type == QEvent::MouseButtonDblClick;
}

}

TTooltipAreaGlobal& TTooltipAreaGlobal::instance()
{
    static TTooltipAreaGlobal global;
    return global;
}

TTooltipAreaQuickItem::TTooltipAreaQuickItem(QQuickItem* parent) : QQuickItem(parent)
{
    delayTimer.setSingleShot(true);
    delayTimer.setInterval(DefaultDelay);
    connect(&delayTimer, &QTimer::timeout, this, &TTooltipAreaQuickItem::onTimerTimeout);
    feelMouse(true);
}

TTooltipAreaQuickItem::~TTooltipAreaQuickItem()
{
    delayTimer.stop();
    if (tooltip)
        hideTooltip();
}

void TTooltipAreaQuickItem::setDelayInMs(int delay)
{
    if (delay == delayInMs())
        return;
    delayTimer.setInterval(delay);
    emit showTooltipDelayMsChanged();
}

void TTooltipAreaQuickItem::setAutoShow(bool autoShow)
{
    if (autoShow == showsByItself)
        return;
    showsByItself = autoShow;
    feelMouse(autoShow);
    emit autoShowChanged();
}

void TTooltipAreaQuickItem::setDelegate(QQmlComponent* delegate)
{
    if (delegate == tooltipDelegate)
        return;
    if (tooltip)
        hideTooltip();
    tooltipDelegate = delegate;
    emit delegateChanged();
}

void TTooltipAreaQuickItem::showTooltip()
{
    emit TTooltipAreaGlobal::instance().closeTooltips();
    if (!window() || !isEnabled() || suppressed)
        return;
    if (!showsByItself)
        feelMouse(true);
    if (!tooltipDelegate)
        return;

    QObject* object = tooltipDelegate->beginCreate(qmlContext(this));
    tooltip = qobject_cast<QQuickItem*>(object);
    if (!tooltip) {
        if (object) {
            tooltipDelegate->completeCreate();
            delete object;
        }
        if (tooltipDelegate->isError())
            qCritical().noquote() << tooltipDelegate->errorString();
        return;
    }

    emit beforeTooltipShow();
    tooltip->setParent(this);
    tooltip->setParentItem(window()->contentItem());
    tooltip->setZ(AboveEverything);
    tooltipDelegate->completeCreate();
    if (tooltipDelegate->isError()) {
        tooltip->deleteLater();
        tooltip = nullptr;
        qCritical().noquote() << tooltipDelegate->errorString();
        return;
    }

    placeTooltip();
    // Only while there is something to close, since the window holds so many areas.
    connections.follow(&TTooltipAreaGlobal::instance(), &TTooltipAreaGlobal::closeTooltips, this,
                       &TTooltipAreaQuickItem::onHideTooltipThroughSignal);
    connections.follow(tooltip, &QQuickItem::widthChanged, this, &TTooltipAreaQuickItem::onTooltipComponentResized);
    connections.follow(tooltip, &QQuickItem::heightChanged, this, &TTooltipAreaQuickItem::onTooltipComponentResized);
    emit tooltipVisibleChanged();
}

void TTooltipAreaQuickItem::hideTooltip()
{
    internalHideTooltip(false);
}

void TTooltipAreaQuickItem::onTimerTimeout()
{
    showTooltip();
}

void TTooltipAreaQuickItem::onHideTooltipThroughSignal()
{
    internalHideTooltip(true);
}

bool TTooltipAreaQuickItem::calculateTooltipPositionAndReturnsIfItContainsCursor()
{
    if (!tooltip || !window())
        return true;
    const QPoint cursor = window()->mapFromGlobal(QCursor::pos());
    const QSize size(int(tooltip->width()), int(tooltip->height()));
    const QPoint position(std::max(std::min(window()->width() - size.width(), cursor.x()), 0),
                          std::max(cursor.y() - size.height(), 0));
    tooltip->setPosition(position);
    return QRect(position, size).contains(cursor, true);
}

void TTooltipAreaQuickItem::internalHideTooltip(bool throughGlobalSignal)
{
    if (tooltip) {
        if (!showsByItself)
            feelMouse(false);
        connections.disconnectAll();
        tooltip->deleteLater();
        tooltip = nullptr;
        releaseMouse();
        emit tooltipVisibleChanged();
    }
    if (!throughGlobalSignal)
        emit TTooltipAreaGlobal::instance().closeTooltips();
}

void TTooltipAreaQuickItem::onTooltipComponentResized()
{
    releaseMouse();
    placeTooltip();
}

bool TTooltipAreaQuickItem::event(QEvent* event)
{
    const bool isMouse = isMouseEvent(event->type());
    if (isMouse || event->type() == QEvent::Wheel) {
        const bool isMove = event->type() == QEvent::MouseMove;
        if (tooltip) {
            const bool heldMouse = cursorCovered;
            if (isMove && boundingRect().contains(static_cast<QMouseEvent*>(event)->localPos())) {
                calculateTooltipPositionAndReturnsIfItContainsCursor();
                handMoveOn(static_cast<QMouseEvent*>(event)->localPos(), *static_cast<QInputEvent*>(event));
            } else {
                hideTooltip();
            }
            if (heldMouse && event->type() == QEvent::MouseButtonPress)
                repeatPress(*static_cast<QMouseEvent*>(event));
        } else if (delayTimer.isActive()) {
            if (isMove)
                delayTimer.start();
            else
                delayTimer.stop();
        }
    }
    return QQuickItem::event(event);
}

bool TTooltipAreaQuickItem::eventFilter(QObject* /*watched*/, QEvent* event)
{
    if (event->type() == QEvent::KeyPress) {
        hideTooltip();
        delayTimer.stop();
    }
    return false;
}

void TTooltipAreaQuickItem::hoverEnterEvent(QHoverEvent* event)
{
    delayTimer.start();
    window()->installEventFilter(this);
    event->ignore();
    emit hoverEnter();
}

void TTooltipAreaQuickItem::hoverMoveEvent(QHoverEvent* event)
{
    // Without a time stamp the mouse hasn't moved: Qt repeats its last place when something else in the window changes.
    if (event->timestamp() != 0) {
        hideTooltip();
        delayTimer.start();
    }
    handMoveOn(event->posF(), *event);
    event->ignore();
}

void TTooltipAreaQuickItem::hoverLeaveEvent(QHoverEvent* event)
{
    hideTooltip();
    delayTimer.stop();
    if (window())
        window()->removeEventFilter(this);
    event->ignore();
    emit hoverLeave();
}

void TTooltipAreaQuickItem::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemEnabledHasChanged && tooltip)
        hideTooltip();
    QQuickItem::itemChange(change, data);
}

void TTooltipAreaQuickItem::feelMouse(bool feel)
{
    setAcceptHoverEvents(feel);
    setAcceptedMouseButtons(feel ? Qt::AllButtons : Qt::NoButton);
}

void TTooltipAreaQuickItem::placeTooltip()
{
    cursorCovered = calculateTooltipPositionAndReturnsIfItContainsCursor();
    if (cursorCovered)
        grabMouse();
}

void TTooltipAreaQuickItem::handMoveOn(const QPointF& position, const QInputEvent& move)
{
    QQuickItem* beneath = parentItem();
    while (beneath && !beneath->acceptHoverEvents())
        beneath = beneath->parentItem();
    if (!beneath)
        return;
    const QPointF place = mapToItem(beneath, position);
    QHoverEvent handedOn(QEvent::HoverMove, place, place, move.modifiers());
    handedOn.setTimestamp(move.timestamp());
    QCoreApplication::sendEvent(beneath, &handedOn);
}

void TTooltipAreaQuickItem::repeatPress(const QMouseEvent& press)
{
    // At once: the release may be waiting already.
    QMouseEvent repeated(press.type(), press.windowPos(), press.windowPos(), press.screenPos(), press.button(),
                         press.buttons(), press.modifiers());
    QCoreApplication::sendEvent(window(), &repeated);
}

void TTooltipAreaQuickItem::releaseMouse()
{
    if (cursorCovered)
        ungrabMouse();
    cursorCovered = false;
}

}
