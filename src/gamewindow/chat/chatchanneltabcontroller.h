#pragma once

#include "chat/chatchannelidentifier.h"

#include <QAbstractListModel>
#include <QTimer>

namespace velmo::chat {
class TChatChannelStorage;
}

namespace velmo::gamewindow {

/// The tabs of the chat: one for each channel, in an order that the player can change. One of them is the current one;
/// the others tell when something new is written in them, unless the second pane shows it. A channel that opens, also
/// once more, becomes the current one if it may.
class TChatChannelTabController : public QAbstractListModel {
    Q_OBJECT
    Q_PROPERTY(int currentRowId READ currentRowId NOTIFY currentRowIdChanged)
    /// The news in the tabs that are scrolled out on that side.
    Q_PROPERTY(ETabHighlight leftButtonHighlight READ leftButtonHighlight NOTIFY buttonHighlightsChanged)
    Q_PROPERTY(ETabHighlight rightButtonHighlight READ rightButtonHighlight NOTIFY buttonHighlightsChanged)

public:
    /// News flash for a second and stay marked until they are read.
    enum ETabHighlight { Normal, Current, Flashing, Marked };
    Q_ENUM(ETabHighlight)
    enum ERole { ChannelNameRole = Qt::UserRole + 1, TabHighlightRole };

    using TMayComeForward = std::function<bool(const chat::TChatChannelIdentifierPointer&)>;

    explicit TChatChannelTabController(TMayComeForward mayComeForward) : mayComeForward(std::move(mayComeForward)) {}

    /// Without a storage there are no tabs.
    void setChatChannelStorage(std::shared_ptr<chat::TChatChannelStorage> newStorage);
    void setMakeNewTabsCurrent(bool make) { makeNewTabsCurrent = make; }

    int rowCount(const QModelIndex& /*parent*/ = {}) const override { return int(tabs.size()); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    /// -1 when there is none.
    int currentRowId() const { return currentRow; }
    chat::TChatChannelIdentifierPointer identifierAt(int row) const
    {
        return hasRow(row) ? tabs[row].identifier : nullptr;
    }
    chat::TChatChannelIdentifierPointer currentIdentifier() const { return identifierAt(currentRow); }
    ETabHighlight leftButtonHighlight() const { return newsInRows(0, hiddenLeft); }
    ETabHighlight rightButtonHighlight() const { return newsInRows(rowCount() - hiddenRight, rowCount()); }
    /// The player sees this channel now.
    void clearNews(const chat::TChatChannelIdentifierPointer& identifier);

    /// A row outside the list stands for the room beside the tabs.
    Q_INVOKABLE void onChannelTabClicked(int row, int mouseButton, int keyboardModifiers);
    Q_INVOKABLE void setNumberOfHiddenTabs(int left, int right);
    /// A tab that has moved becomes the current one.
    Q_INVOKABLE void moveTab(int sourceRow, int targetRow);

public slots:
    /// With a row outside the list, no tab is the current one.
    void onMakeChannelWithRowIdCurrent(int row);
    void onMakeNextChannelCurrent() { stepCurrentRow(1); }
    void onMakePreviousChannelCurrent() { stepCurrentRow(-1); }

signals:
    void currentRowIdChanged();
    void buttonHighlightsChanged();
    void currentChatChannelChanged(velmo::chat::TChatChannelIdentifierPointer identifier);
    void chatChannelTabClicked(velmo::chat::TChatChannelIdentifierPointer identifier, int mouseButton,
                               int keyboardModifiers);

private:
    struct TTab {
        chat::TChatChannelIdentifierPointer identifier;
        std::unique_ptr<QTimer> flashTimer;
        bool hasNews = false;
    };

    void onAddNewChatChannelTab(const chat::TChatChannelIdentifierPointer& identifier);
    void onMakeChannelWithChatChannelIdentifierCurrent(const chat::TChatChannelIdentifierPointer& identifier);
    void onChatChannelRemoved(const chat::TChatChannelIdentifierPointer& identifier);
    void onEntryAddedToChatChannel(const chat::TChatChannelIdentifierPointer& identifier);

    bool hasRow(int row) const { return row >= 0 && row < rowCount(); }
    int rowOf(const chat::TChatChannelIdentifierPointer& identifier) const;
    void appendTab(const chat::TChatChannelIdentifierPointer& identifier);
    void stepCurrentRow(int step);
    ETabHighlight highlightOf(int row) const;
    ETabHighlight newsInRows(int first, int end) const;
    void announceHighlight(int row);

    const TMayComeForward mayComeForward;
    std::vector<TTab> tabs;
    std::shared_ptr<chat::TChatChannelStorage> storage;
    int currentRow = -1;
    int hiddenLeft = 0;
    int hiddenRight = 0;
    bool makeNewTabsCurrent = false;
};

}
