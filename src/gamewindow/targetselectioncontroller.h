#pragma once

#include <memory>
#include <QObject>

class QMouseEvent;
class QQuickItem;

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Keeps clicks and Escape from the window while a target is chosen, and tells the VelmoTargetSelection under the
/// left button where it was released.
class TTargetSelectionEventFilter : public QObject {
    Q_OBJECT

public:
    /// The window has seen their press, so it gets their release, too.
    Qt::MouseButtons buttonsHeldAtStart;

    TTargetSelectionEventFilter(QQuickItem* rootItem, QObject* parent) : QObject(parent), rootItem(rootItem) {}

    bool eventFilter(QObject* watched, QEvent* event) override;

signals:
    void targetSelectionFinished();

private:
    /// True when the release is consumed.
    bool onRelease(const QMouseEvent& mouse);

    QQuickItem* const rootItem;
    /// The button went down as the second half of the double click that started the choice.
    bool belongsToStart = false;
};

/// Lets the player choose a target with the crosshair when a game action asks for one, and says when that is over,
/// with a target or without; a dialog that opens ends it. The owner of the chosen item publishes the target itself.
/// Whoever asks while a target is being chosen gets it, and nobody who has asked before.
class TTargetSelectionController : public QObject {
    Q_OBJECT

public:
    /// The targets lie inside the root item, which owns the controller.
    explicit TTargetSelectionController(QQuickItem* rootItem);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void started();

private:
    void onTargetSelectionFinished();

    TTargetSelectionEventFilter filter;
    QMetaObject::Connection dialogWatch;
};

}
