#pragma once

#include <memory>
#include <QObject>

namespace velmo::input {
class IGameAction;
class TGameActionPlayerMovementIntent;
}

namespace velmo::walking {

class TPlayerMovementIntentHandler;

/// Hands the player's movement intents on, and gives up a walk when the player does something that it would disturb.
class TPlayerMovementGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TPlayerMovementGameActionHandler(std::shared_ptr<TPlayerMovementIntentHandler> intentHandler);
    ~TPlayerMovementGameActionHandler() override;

public slots:
    void handleGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);

signals:
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);
    /// The server shall end whatever the character does.
    void sendCancel();

private:
    void startWalking(const input::TGameActionPlayerMovementIntent& movement);

    std::shared_ptr<TPlayerMovementIntentHandler> intentHandler;
};

}
