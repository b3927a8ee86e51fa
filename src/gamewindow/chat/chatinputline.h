#pragma once

#include "gamewindow/chat/chatinput.h"
#include "input/gameactionpayloads.h"

#include <QPointer>
#include <QQuickItem>

namespace velmo::chat {
class TChatModeManager;
}
namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

class TChatChannelController;
class TChatChannelTabController;

/// The line of Chat.qml in which the player writes: what stands there, what he wrote before, and where it goes. Hotkeys
/// and keywords are sent from here, too.
class TChatInputLine : public QObject {
    Q_OBJECT

public:
    /// The view and the tabs say to whom the player writes, and have to outlive the line.
    TChatInputLine(QQuickItem* chatItem, int maxHistoryLength, std::shared_ptr<chat::TChatModeManager> chatModeManager,
                   const TChatChannelController& mainView, const TChatChannelTabController& tabs);

    /// May be empty. Nothing that was written in the last game stays.
    void setGameSession(std::shared_ptr<game::IGameSession> session);

    QString text() const;
    QString selectedText() const;
    /// More than the address that a private message leaves behind.
    bool isPlayerWriting() const { return hasWords(text()); }

    void sendWritten();
    /// The volume is -1 to whisper and 1 to yell. Returns what the line shows next.
    QString sendTyped(const QString& typed, int speechVolume);
    /// Says the word to the NPCs, whatever tab is current.
    void sendKeyword(const QString& keyword);
    void takeHotkeyText(const input::payload::TChatInput& hotkey);

    QString olderEntry() { return history.older(written()); }
    QString newerEntry() { return history.newer(written()); }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void passwordHeldBack();

private:
    void setText(const QString& text);
    /// Empty when it reveals the password.
    QString written() const { return revealsPassword(text()) ? QString() : text(); }
    bool revealsPassword(const QString& line) const;
    /// Where plain text goes; empty for the local chat.
    chat::TChatChannelIdentifierPointer addressedChannel() const;
    /// Reads the line as a typed one, and keeps it for the arrow keys, unless it reveals the password. Returns what the
    /// line shows next.
    QString send(const QString& line, chat::ESpeechVolume volume, const chat::TChatChannelIdentifierPointer& channel);

    const QPointer<QQuickItem> chatItem;
    const std::shared_ptr<chat::TChatModeManager> chatModeManager;
    const TChatChannelController& mainView;
    const TChatChannelTabController& tabs;
    TChatInputHistory history;
    std::shared_ptr<game::IGameSession> gameSession;
};

}
