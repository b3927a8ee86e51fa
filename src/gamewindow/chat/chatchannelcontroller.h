#pragma once

#include "chat/chatchannel.h"
#include "gamewindow/chat/chatline.h"
#include "input/gameaction.h"
#include "shared/text/texts.h"

#include <QAbstractListModel>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class TMouseInputToGameActionMapper;
}

namespace velmo::gamewindow {

/// One channel as the rows of a list, the newest first, with a selection that can span several of them. It copies
/// nothing: a line is formatted when a view asks for it, so a full channel costs no more than the lines that are seen.
/// What a view says of a row outside the list is passed over.
class TChatChannelController : public QAbstractListModel {
    Q_OBJECT
    Q_PROPERTY(QString channelName READ channelName NOTIFY chatChannelPropertyChanged)
    Q_PROPERTY(bool writesToLocalChat READ writesToLocalChat NOTIFY chatChannelPropertyChanged)

public:
    enum ERole { ChatTextRole = Qt::UserRole + 1, SelectionStartRole, SelectionEndRole, TutorialMarkerRole };

    TChatChannelController(std::shared_ptr<config::TClientOptions> clientOptions,
                           std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper, bool isSecondary);

    void setGameSession(std::shared_ptr<game::IGameSession> session) { gameSession = std::move(session); }
    void setChatChannel(std::shared_ptr<chat::TChatChannel> newChannel);
    const std::shared_ptr<chat::TChatChannel>& getChatChannel() const { return channel; }
    /// Empty without a channel.
    chat::TChatChannelIdentifierPointer getIdentifier() const { return channel ? channel->getIdentifier() : nullptr; }
    QString channelName() const
    {
        return channel ? shared::shownName(channel->getIdentifier()->displayName()) : QString();
    }
    /// Also true where nobody can write.
    bool writesToLocalChat() const;

    int rowCount(const QModelIndex& /*parent*/ = {}) const override { return int(afterLastId - firstId); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;
    QString plainTextAt(int row) const { return plainTextOfChatLine(richText(idOf(row))); }

    // Positions count the characters of a line as it is shown.
    Q_INVOKABLE void startNewSelection(int row, int position);
    Q_INVOKABLE void updateSelection(int row, int position);
    Q_INVOKABLE void selectTextPassage(int row, int start, int end);
    Q_INVOKABLE void selectAll();
    bool hasSelection() const { return anchor != cursor; }
    /// The oldest line first.
    QString selectedText() const;
    void copySelectionToClipboard();

    Q_INVOKABLE void onChannelClicked(int row, int mouseButton, int keyboardModifiers);

signals:
    void scrollViewToEnd();
    void chatChannelPropertyChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    /// An end of the selection. It names the line by its id, and so stays in place while rows come and go.
    struct TTextPoint {
        chat::TChatEntryID id = 0;
        int position = 0;

        auto operator<=>(const TTextPoint&) const = default;
    };

    void onChatChannelControllerOptionsChanged();
    void onIdRangeChanged(chat::TChatEntryID newFirstId, chat::TChatEntryID newAfterLastId);

    bool hasRow(int row) const { return row >= 0 && row < rowCount() && idOf(row) >= channel->firstId(); }
    chat::TChatEntryID idOf(int row) const { return afterLastId - 1 - row; }
    QString richText(chat::TChatEntryID id) const { return formatChatLine(channel->entryAt(id), format); }
    /// From the first character to behind the last.
    std::pair<int, int> selectedRange(chat::TChatEntryID id) const;
    void select(TTextPoint newAnchor, TTextPoint newCursor);
    QVariant tutorialMarkerOf(chat::TChatEntryID id) const;
    void announceAllRows(const QVector<int>& roles);

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    const bool isSecondary;
    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<chat::TChatChannel> channel;
    /// The ids that the views know of.
    chat::TChatEntryID firstId = 0;
    chat::TChatEntryID afterLastId = 0;
    TChatLineFormat format;
    TTextPoint anchor;
    TTextPoint cursor;
};

}
