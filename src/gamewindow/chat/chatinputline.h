#pragma once

#include "gamewindow/chat/chataddressee.h"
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
                   const TChatChannelController& mainView, TChatChannelTabController& tabs);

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
    /// One of these.
    void showEarlier(const QString& line);
    void onTextChanged();
    /// Who begins a line after a received one probably answers that, unless he was in their conversation meanwhile.
    void onPrivateMessageAdded(const QString& partner, bool isReceived);
    /// The player has gone to the channel, or has asked for it. What he is writing comes along; the address that a
    /// private message has left behind stays where it was.
    void goTo(const chat::TChatChannelIdentifierPointer& channel);
    /// What is half written was meant for those of a channel that closes, and not for whoever reads the next one.
    void putAside();
    /// Gives up what the chat was switched on for.
    void abandon();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void passwordHeldBack();

private:
    /// Kind and name. The identifier with which the player asks for a channel is another object than that of its tab.
    using TChannelKey = std::pair<chat::EChatChannelIdentifierType, QString>;
    static TChannelKey keyOf(const chat::TChatChannelIdentifierPointer& channel);

    void setText(const QString& text);
    /// Without a password.
    QString written() const { return revealsPassword(text()) ? QString() : text(); }
    /// Meant for those who read it here, whoever was to read what stood there.
    void beginWith(const QString& text);
    /// For the arrow keys.
    void remember(const QString& line);
    bool revealsPassword(const QString& line) const;
    /// The current one, or the conversation that the player has just asked for.
    chat::TChatChannelIdentifierPointer channelInMind() const;
    /// For whom a line is meant that begins now.
    chat::TChatChannelIdentifierPointer answeredChannel() const;
    /// Where plain text goes; empty for the local chat.
    chat::TChatChannelIdentifierPointer addressedChannel() const;
    /// NPCs don't hear what is written in a channel, so what only they understand is said aloud then.
    chat::TChatChannelIdentifierPointer addressedChannelFor(const QString& hotkeyText) const;
    /// Reads the line as a typed one, and keeps plain text to itself if there is an objection. Returns what the line
    /// shows next.
    QString send(const QString& line, chat::ESpeechVolume volume, const chat::TChatChannelIdentifierPointer& channel,
                 QString objection = {});

    const QPointer<QQuickItem> chatItem;
    const std::shared_ptr<chat::TChatModeManager> chatModeManager;
    const TChatChannelController& mainView;
    TChatChannelTabController& tabs;
    TChatInputHistory history;
    TChatAddressee addressee;
    chat::TChatChannelIdentifierPointer lastChannel;
    /// Whose partner has written last. Empty once the player was there, or was asked whom he means.
    chat::TChatChannelIdentifierPointer unansweredConversation;
    /// Those that private messages have left behind in other channels.
    std::map<TChannelKey, QString> addresses;
    std::shared_ptr<game::IGameSession> gameSession;
};

}
