#pragma once

#include <memory>
#include <QMimeData>
#include <QPointer>
#include <QQuickItem>

namespace velmo::input {
class TGameActionMoveObject;
}

namespace velmo::gamewindow {

/// Turns the mouse events of a drag into drag events for the VelmoObjectDropArea under the cursor. It posts them, so
/// they arrive after the mouse event, and it consumes nothing.
class TDragAndDropControllerEventFilter : public QObject {
    Q_OBJECT

public:
    TDragAndDropControllerEventFilter(QQuickItem* rootItem, QObject* parent);

    bool eventFilter(QObject* watched, QEvent* event) override;
    /// Ends the drag, after a drop or without one.
    void finish();

signals:
    void dragAndDropEventFilterFinished();
    /// The object is dropped on an area.
    void dragAndDropConfirmed(Qt::KeyboardModifiers KeyboardModifiers);
    void dragAndDropMouseCursorPositionChanged(const QPointF& scenePosition);

private:
    void moveTo(const QMouseEvent& mouse);
    void drop(const QMouseEvent& mouse);
    void leaveDropArea();
    template <class Event>
    void postToDropArea(const QMouseEvent& mouse);

    QQuickItem* const rootItem;
    QMimeData marker;
    QPointer<QQuickItem> dropArea;
};

/// Carries an object from the item where its drag began to a drop area, and shows it beside the cursor. The source
/// gives a move without a target; the owner of the drop area takes it and decides what comes of it. A dialog that opens
/// ends the drag.
class TDragAndDropController : public QObject {
    Q_OBJECT

public:
    static constexpr char ContextProperty[] = "velmoDragAndDropController";

    /// Null before the game window exists.
    static TDragAndDropController* of(const QQmlEngine& engine);

    /// The drop areas lie inside the root item. The preview has the properties of an object description.
    TDragAndDropController(QQuickItem* rootItem, QQuickItem* previewItem, QObject* parent = nullptr);

    /// The source item has the mouse; it loses it when the drag ends, so that it sees no click.
    void startDrag(QObject* source, std::shared_ptr<input::TGameActionMoveObject> move);
    /// For a source whose object is gone. Does nothing unless this move is still carried.
    void cancelDrag(const input::TGameActionMoveObject& move);
    /// Once for each drag, while the drop is handled.
    std::shared_ptr<input::TGameActionMoveObject> takeDragPayload();
    Qt::KeyboardModifiers dropKeyboardModifiers() const { return dropModifiers; }

public slots:
    /// Without a drop. Does nothing while nothing is dragged.
    void endDrag();
    void onDragAndDropEventFilterFinished();
    void onDragAndDropConfirmed(Qt::KeyboardModifiers modifiers) { dropModifiers = modifiers; }
    void onDragAndDropMousePositionChanged(const QPointF& scenePosition);

private:
    void showPreview(int typeId, int liquidType);
    void releaseSource();

    QQuickItem* const previewItem;
    TDragAndDropControllerEventFilter filter;
    std::shared_ptr<input::TGameActionMoveObject> payload;
    QPointer<QQuickItem> sourceItem;
    Qt::KeyboardModifiers dropModifiers;
    QMetaObject::Connection dialogWatch;
};

}
