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

/// Keeps the chat from one login to the next, in the client options: whether it is on, which public channels are open,
/// and whether that of the loot is.
class TChatMemory : public QObject {
    Q_OBJECT

public:
    TChatMemory(std::shared_ptr<config::TClientOptions> clientOptions,
                std::shared_ptr<chat::TChatModeManager> chatModeManager, TChatChannelTabController& tabs);

    /// To be called when the tabs show the session's channels.
    void attachSession(std::shared_ptr<game::IGameSession> session);
    /// Saves first, so it is to be called before the tabs lose the session's channels.
    void detachSession();

    void joinChannels();
    /// Writes what is open into the options. Does nothing before the channels have been joined, or in a recording.
    void save();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    /// The channel belongs into the second pane.
    void openedBeside(const velmo::chat::TChatChannelIdentifierPointer& identifier);

private:
    void loadChatMode();
    void joinChannel(const chat::TChatChannelIdentifierPointer& identifier);
    void onChannelOpened(const chat::TChatChannelIdentifierPointer& opened);

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<chat::TChatModeManager> chatModeManager;
    TChatChannelTabController& tabs;

    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<chat::TChatChannelStorage> channels;
    shared::TQtConnectionManager sessionConnections;
    bool hasJoined = false;
    /// What it has written itself is no reason to join anything.
    config::TChatOptions saved;
    /// Those in the options that the server has yet to open.
    std::vector<quint16> unopenedChannels;

    /// While it runs, new tabs stay behind.
    QTimer newTabTimer;
    QTimer characterTrackingTimer;
};

}
