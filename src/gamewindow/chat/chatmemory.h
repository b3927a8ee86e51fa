#pragma once

#include "chat/chatchannelidentifier.h"
#include "config/clientoptionrecords.h"
#include "shared/qtconnectionmanager.h"

#include <QTimer>

namespace velmo::chat {
class TChatChannelStorage;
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

namespace velmo::gamewindow {

class TChatChannelTabController;

/// Keeps the chat from one login to the next, in the client options: whether it is on, which channels are open, and
/// which of them stands beside the others. They are joined again without taking the player away from his tab.
class TChatMemory : public QObject {
    Q_OBJECT

public:
    TChatMemory(std::shared_ptr<config::TClientOptions> clientOptions,
                std::shared_ptr<chat::TChatModeManager> chatModeManager, TChatChannelTabController& tabs);

    /// Once the tabs have those of the session.
    void attachSession(std::shared_ptr<game::IGameSession> session);
    /// Saves the chat, if its channels have been joined. Before the tabs lose theirs.
    void detachSession();

    void joinChannels();
    /// Writes what is open into the options. Does nothing before the channels have been joined.
    void save();
    /// While it asks the server for the channels.
    bool isAsking() const { return isAskingNow; }
    /// Whether the server has yet to open the channel.
    bool awaits(const chat::TChatChannelIdentifierPointer& identifier) const;

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    /// The channel is open and belongs into the second pane.
    void openedBeside(const velmo::chat::TChatChannelIdentifierPointer& identifier);

private:
    void loadChatMode();
    void joinChannel(const chat::TChatChannelIdentifierPointer& identifier);
    void onChannelOpened(const chat::TChatChannelIdentifierPointer& opened);
    void showBesideIfAwaited(const chat::TChatChannelIdentifierPointer& opened);
    /// Null while there is no second pane.
    chat::TChatChannelIdentifierPointer channelBeside() const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<chat::TChatModeManager> chatModeManager;
    TChatChannelTabController& tabs;

    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<chat::TChatChannelStorage> channels;
    shared::TQtConnectionManager sessionConnections;
    bool hasJoined = false;
    /// What it has written itself is no reason to join anything.
    config::TChatOptions saved;
    bool isAskingNow = false;
    /// Those that the last session left open and that the server has yet to open.
    std::vector<quint16> unopenedChannels;
    /// The name of the channel that the last session left in the second pane, until it is open.
    QString awaitedBeside;

    /// While it runs, new tabs stay behind.
    QTimer newTabTimer;
    QTimer characterTrackingTimer;
};

}
