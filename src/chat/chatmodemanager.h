#pragma once

#include <memory>
#include <QObject>

namespace velmo::input {
class IGameAction;
}

namespace velmo::chat {
Q_NAMESPACE

enum class EChatMode { Off, On, TemporarilyOn };
Q_ENUM_NS(EChatMode)

/// Says for the whole client whether letters go to the chat's input line or to hotkeys and movement. It
/// outlives game sessions, but the temporary mode ends with them.
class TChatModeManager : public QObject {
    Q_OBJECT

public:
    EChatMode getChatMode() const { return chatMode; }
    /// Also temporarily: the hotkeys for the chat on are in force.
    bool isOn() const { return chatMode != EChatMode::Off; }
    void setChatMode(EChatMode mode);

    void toggleChatMode();
    void leaveTemporaryChatMode();
    void switchOnChatMode();

public slots:
    void handleGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);
    void onCurrentGamesessionDisconnected();

signals:
    void chatModeChanged();

private:
    void switchChatMode(EChatMode requested);

    EChatMode chatMode = EChatMode::Off;
};

}
