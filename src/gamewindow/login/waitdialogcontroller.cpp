#include "gamewindow/login/waitdialogcontroller.h"

#include "shared/guardedcall.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace std::chrono_literals;

TWaitDialogController::TWaitDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent)
    : TDialogControllerBase(qmlEngine, parentItem, parent)
{
    waitTimer.setInterval(100ms);
    connect(&waitTimer, &QTimer::timeout, this, &TWaitDialogController::reduceRemainingWaitDuration);
}

TWaitDialogController::~TWaitDialogController()
{
    destroyItems();
}

void TWaitDialogController::showWaitDialog(const QString& caption, const QString& text, const QString& remainingText,
                                           qint64 seconds)
{
    dialogCaption = caption;
    dialogText = text;
    waitText = remainingText;
    totalWaitDuration = remainingWaitDuration = seconds * 1000;
    emit textsChanged();
    emit remainingWaitDurationChanged();

    ensureItemCreated();
    show();
    waitTimer.start();
}

void TWaitDialogController::close()
{
    waitTimer.stop();
    TDialogControllerBase::close();
}

void TWaitDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/WaitDialog.qml");
}

double TWaitDialogController::getFillPercentage() const
{
    return totalWaitDuration > 0 ? double(totalWaitDuration - remainingWaitDuration) / double(totalWaitDuration) : 0;
}

QString TWaitDialogController::getWaitTextWithRemainingDuration() const
{
    return waitText.arg(shared::formatSecondsOrMinutes(remainingWaitDuration));
}

void TWaitDialogController::abortWait()
{
    shared::callGuarded(this, [this] {
        if (closeAndSurvive())
            emit waitAborted();
    });
}

void TWaitDialogController::reduceRemainingWaitDuration()
{
    remainingWaitDuration = std::max<qint64>(0, remainingWaitDuration - waitTimer.interval());
    if (remainingWaitDuration > 0)
        emit remainingWaitDurationChanged();
    else if (closeAndSurvive())
        emit waitTimeElapsed();
}

}
