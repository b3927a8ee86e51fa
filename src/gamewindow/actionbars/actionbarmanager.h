#pragma once

#include "config/hotkeyoptions.h"

#include <array>
#include <memory>
#include <QPointer>

class QQmlEngine;
class QQuickItem;

namespace velmo::chat {
class TChatModeManager;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class IGameAction;
}
namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

class TActionBarController;
struct TActionBarServices;

/// Makes and removes the two action bars as the options say, and holds the lock that they share.
class TActionBarManager : public QObject {
    Q_OBJECT
    Q_PROPERTY(int actionBarCount READ getActionBarCount NOTIFY numberOfActionBarsChanged)
    Q_PROPERTY(bool locked READ isLocked NOTIFY lockedChanged)

public:
    /// The container is the item of HorizontalActionBarContainer.qml.
    TActionBarManager(QQuickItem* containerItem, QQmlEngine* engine, QQuickItem* gameWindowQuickItem,
                      std::shared_ptr<config::TClientOptions> options,
                      std::shared_ptr<chat::TChatModeManager> chatModeManager,
                      std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager);
    ~TActionBarManager() override;

    void setGameSession(std::shared_ptr<game::IGameSession> newSession);
    /// At most once a frame, with its time in milliseconds of the session's clock.
    void updateCooldowns(qint64 frameTime);

    // Bars have the numbers 1 and 2; others are ignored.
    void showActionBar(int number);
    void hideActionBar(int number);
    /// Null while it is hidden.
    TActionBarController* findActionBar(int number) const;

    int getActionBarCount() const;
    bool isLocked() const;

public slots:
    /// Shows the bars that the options name, and hides the others.
    void restoreLastAktionBarConfiguration();
    void onLockButtonClicked();
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void numberOfActionBarsChanged();
    void lockedChanged();

private:
    static bool isBarNumber(int number) { return number >= 1 && number <= config::NumberOfActionBars; }

    const QPointer<QQuickItem> containerItem;
    const std::unique_ptr<const TActionBarServices> services;
    std::shared_ptr<game::IGameSession> session;
    /// Children.
    std::array<TActionBarController*, config::NumberOfActionBars> bars = {};
};

}
