#include "gamewindow/draganddropcontroller.h"

#include "gamewindow/dialogstackcontroller.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "qmlcomponents/markerquickitems.h"

#include <QCoreApplication>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickWindow>

namespace velmo::gamewindow {

namespace {

constexpr char ObjectMimeType[] = "application/x-move-velmo-object";
constexpr QPointF PreviewOffset(10, 10);

}

TDragAndDropControllerEventFilter::TDragAndDropControllerEventFilter(QQuickItem* rootItem, QObject* parent)
    : QObject(parent), rootItem(rootItem)
{
    marker.setData(ObjectMimeType, {});
}

bool TDragAndDropControllerEventFilter::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::ApplicationStateChange)
        finish();
    // Input comes by again for the item that gets it.
    if (!watched->isWindowType())
        return false;

    switch (event->type()) {
    case QEvent::MouseMove:
        moveTo(*static_cast<QMouseEvent*>(event));
        break;
    case QEvent::MouseButtonRelease:
        if (const auto& mouse = *static_cast<QMouseEvent*>(event); mouse.button() == Qt::LeftButton)
            drop(mouse);
        finish();
        break;
    case QEvent::MouseButtonPress:
        finish();
        break;
    case QEvent::KeyPress:
        if (static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape)
            finish();
        break;
    default:
        break;
    }
    return false;
}

void TDragAndDropControllerEventFilter::moveTo(const QMouseEvent& mouse)
{
    emit dragAndDropMouseCursorPositionChanged(mouse.windowPos());
    QQuickItem* const found = qmlcomponents::findItemWithKeysAtPoint(
        mouse.windowPos(), rootItem->childItems(), QStringLiteral("QQuickDropArea"), {ObjectMimeType});
    if (found == dropArea) {
        postToDropArea<QDragMoveEvent>(mouse);
    } else {
        leaveDropArea();
        dropArea = found;
        postToDropArea<QDragEnterEvent>(mouse);
    }
}

void TDragAndDropControllerEventFilter::drop(const QMouseEvent& mouse)
{
    moveTo(mouse);
    if (!dropArea)
        return;
    emit dragAndDropConfirmed(mouse.modifiers());
    postToDropArea<QDropEvent>(mouse);
    dropArea.clear();
}

void TDragAndDropControllerEventFilter::leaveDropArea()
{
    if (dropArea)
        QCoreApplication::postEvent(dropArea, new QDragLeaveEvent);
    dropArea.clear();
}

void TDragAndDropControllerEventFilter::finish()
{
    leaveDropArea();
    emit dragAndDropEventFilterFinished();
}

template <class Event>
void TDragAndDropControllerEventFilter::postToDropArea(const QMouseEvent& mouse)
{
    if (!dropArea)
        return;
    const QPointF local = dropArea->mapFromScene(mouse.windowPos());
    QCoreApplication::postEvent(dropArea, new Event(QPoint(int(local.x()), int(local.y())), Qt::MoveAction, &marker,
                                                    Qt::LeftButton, mouse.modifiers()));
}

TDragAndDropController* TDragAndDropController::of(const QQmlEngine& engine)
{
    return engine.rootContext()->contextProperty(ContextProperty).value<TDragAndDropController*>();
}

TDragAndDropController::TDragAndDropController(QQuickItem* rootItem, QQuickItem* previewItem, QObject* parent)
    : QObject(parent), previewItem(previewItem), filter(rootItem, this)
{
    using T = TDragAndDropController;
    using TFilter = TDragAndDropControllerEventFilter;
    connect(&filter, &TFilter::dragAndDropEventFilterFinished, this, &T::onDragAndDropEventFilterFinished);
    connect(&filter, &TFilter::dragAndDropConfirmed, this, &T::onDragAndDropConfirmed);
    connect(&filter, &TFilter::dragAndDropMouseCursorPositionChanged, this, &T::onDragAndDropMousePositionChanged);
}

void TDragAndDropController::startDrag(QObject* source, std::shared_ptr<input::TGameActionMoveObject> move)
{
    if (!move)
        return;
    payload = std::move(move);
    sourceItem = qobject_cast<QQuickItem*>(source);

    const auto* const object =
        dynamic_cast<const input::TObjectApperanceTypeGameActionContext*>(payload->objectContext.get());
    const auto* const liquid = dynamic_cast<const input::TLiquidObjectApperanceTypeGameActionContext*>(object);
    showPreview(object ? object->getTypeId() : 0, liquid ? liquid->getLiquidType() : 0);
    previewItem->setVisible(true);
    if (const QWindow* const window = previewItem->window())
        onDragAndDropMousePositionChanged(window->mapFromGlobal(QCursor::pos()));

    // What is dropped on a dialog would fall on whatever lies behind it.
    if (const auto& dialogs = TDialogStackController::instance; dialogs && !dialogWatch) {
        dialogWatch = connect(dialogs.get(), &TDialogStackController::dialogVisible, this, [this](bool visible) {
            if (visible)
                endDrag();
        });
    }
    QCoreApplication::instance()->installEventFilter(&filter);
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->setCrosshairMode(true);
}

void TDragAndDropController::cancelDrag(const input::TGameActionMoveObject& move)
{
    if (payload.get() != &move)
        return;
    payload.reset();
    endDrag();
}

void TDragAndDropController::endDrag()
{
    if (previewItem->isVisible())
        filter.finish();
}

std::shared_ptr<input::TGameActionMoveObject> TDragAndDropController::takeDragPayload()
{
    releaseSource();
    return std::exchange(payload, {});
}

void TDragAndDropController::onDragAndDropEventFilterFinished()
{
    disconnect(std::exchange(dialogWatch, {}));
    QCoreApplication::instance()->removeEventFilter(&filter);
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->setCrosshairMode(false);
    releaseSource();
    showPreview(0, 0);
    previewItem->setVisible(false);
}

void TDragAndDropController::onDragAndDropMousePositionChanged(const QPointF& scenePosition)
{
    previewItem->setPosition(previewItem->parentItem()->mapFromScene(scenePosition + PreviewOffset));
}

void TDragAndDropController::showPreview(int typeId, int liquidType)
{
    // A single one of a stack, and nothing as it hangs on a wall.
    previewItem->setProperty("typeid", typeId);
    previewItem->setProperty("cumulativeCount", 1);
    previewItem->setProperty("liquidType", liquidType);
    previewItem->setProperty("hookDirection", 0);
}

void TDragAndDropController::releaseSource()
{
    // The source may have left the mouse to a mouse area inside it.
    const QQuickWindow* const window = sourceItem ? sourceItem->window() : nullptr;
    if (QQuickItem* const grabber = window ? window->mouseGrabberItem() : nullptr)
        grabber->ungrabMouse();
    sourceItem.clear();
}

}
