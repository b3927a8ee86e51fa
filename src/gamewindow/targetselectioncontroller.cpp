#include "gamewindow/targetselectioncontroller.h"

#include "gamewindow/dialogstackcontroller.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameaction.h"
#include "qmlcomponents/markerquickitems.h"

#include <QGuiApplication>

namespace velmo::gamewindow {

namespace EGameActionType = input::EGameActionType;
using qmlcomponents::TTargetSelectionQuickItem;

/// Of the root item, which shows a hint meanwhile.
constexpr char ChoosingProperty[] = "choosingTarget";

bool TTargetSelectionEventFilter::eventFilter(QObject* watched, QEvent* event)
{
    // What passes here comes by again for the item that gets it.
    if (!watched->isWindowType())
        return false;

    switch (event->type()) {
    case QEvent::KeyPress:
        return static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape;
    case QEvent::KeyRelease:
        if (const auto& key = *static_cast<QKeyEvent*>(event); key.key() != Qt::Key_Escape || key.isAutoRepeat())
            return false;
        emit targetSelectionFinished();
        return true;
    case QEvent::MouseButtonRelease:
        return onRelease(*static_cast<QMouseEvent*>(event));
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
        // The second of two quick presses is told as both, in this order.
        belongsToStart = event->type() == QEvent::MouseButtonDblClick;
        return true;
    default:
        return false;
    }
}

bool TTargetSelectionEventFilter::onRelease(const QMouseEvent& mouse)
{
    if (std::exchange(belongsToStart, false))
        return true;

    const bool wasHeld = buttonsHeldAtStart.testFlag(mouse.button());
    buttonsHeldAtStart.setFlag(mouse.button(), false);

    if (mouse.button() == Qt::LeftButton) {
        QQuickItem* const item = qmlcomponents::findTopmostItemAtPoint(
            mouse.windowPos(), rootItem->childItems(), TTargetSelectionQuickItem::staticMetaObject.className());
        if (auto* const target = qobject_cast<TTargetSelectionQuickItem*>(item)) {
            const QPointF local = target->mapFromScene(mouse.windowPos());
            emit target->targetSelected(int(local.x()), int(local.y()));
        }
    }
    emit targetSelectionFinished();
    return !wasHeld;
}

TTargetSelectionController::TTargetSelectionController(QQuickItem* rootItem) : QObject(rootItem), filter(rootItem, this)
{
    connect(&filter, &TTargetSelectionEventFilter::targetSelectionFinished, this,
            &TTargetSelectionController::onTargetSelectionFinished, Qt::QueuedConnection);
}

void TTargetSelectionController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    if (!action || action->getType() != EGameActionType::StartTargetSelection)
        return;
    const auto& dialogs = TDialogStackController::instance;
    if (dialogs && dialogs->hasOpenDialogs()) {
        onTargetSelectionFinished();
        return;
    }
    // The click on a dialog's button would choose whatever lies behind it.
    if (dialogs && !dialogWatch) {
        dialogWatch = connect(dialogs.get(), &TDialogStackController::dialogVisible, this, [this](bool visible) {
            if (visible)
                onTargetSelectionFinished();
        });
    }
    // First, since a drag that ends takes the crosshair away.
    emit started();
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->setCrosshairMode(true);
    filter.buttonsHeldAtStart = QGuiApplication::mouseButtons();
    qApp->installEventFilter(&filter);
    parent()->setProperty(ChoosingProperty, true);
}

void TTargetSelectionController::onTargetSelectionFinished()
{
    disconnect(std::exchange(dialogWatch, {}));
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->setCrosshairMode(false);
    qApp->removeEventFilter(&filter);
    parent()->setProperty(ChoosingProperty, false);
    emit publishGameAction(input::makeGameAction<input::TGameActionSimple>(EGameActionType::TargetSelectionFinished));
    if (const auto dialogs = TDialogStackController::instance)
        dialogs->comeBack();
}

}
