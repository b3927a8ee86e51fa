#pragma once

#include "gamewindow/dialogcontrollerbase.h"

#include <QTimer>

namespace velmo::gamewindow {

/// Counts down a time that the player has to wait, as before another try to connect. It closes before it tells how
/// the wait has ended; closed from outside, it tells nothing.
class TWaitDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString dialogCaption READ getDialogCaption NOTIFY textsChanged)
    Q_PROPERTY(QString dialogText READ getDialogText NOTIFY textsChanged)
    Q_PROPERTY(double fillPercentage READ getFillPercentage NOTIFY remainingWaitDurationChanged)
    Q_PROPERTY(
        QString waitTextWithRemainingDuration READ getWaitTextWithRemainingDuration NOTIFY remainingWaitDurationChanged)

public:
    TWaitDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);
    ~TWaitDialogController() override;

    /// The remaining time takes the place of %1 in the last text.
    void showWaitDialog(const QString& caption, const QString& text, const QString& remainingText, qint64 seconds);
    void close() override;
    void ensureItemCreated() override;

    QString getDialogCaption() const { return dialogCaption; }
    QString getDialogText() const { return dialogText; }
    /// From 0 to 1.
    double getFillPercentage() const;
    QString getWaitTextWithRemainingDuration() const;

    Q_INVOKABLE void abortWait();

signals:
    void waitTimeElapsed();
    void waitAborted();
    void remainingWaitDurationChanged();
    void textsChanged();

private:
    void reduceRemainingWaitDuration();

    QString dialogCaption;
    QString dialogText;
    QString waitText;
    // In milliseconds.
    qint64 totalWaitDuration = 0;
    qint64 remainingWaitDuration = 0;
    QTimer waitTimer;
};

}
