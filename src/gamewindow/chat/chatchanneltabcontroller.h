#pragma once

#include "chat/chatchannelidentifier.h"
#include "shared/awaitedanswers.h"

#include <QAbstractListModel>
#include <QTimer>

namespace velmo::chat {
class TChatChannelStorage;
}

namespace velmo::gamewindow {

/// The tabs of the chat: one for each channel, in an order that the player can change. One of them is the current one;
/// the others tell when something new is written in them. A channel that the player has asked for becomes the current
/// one as soon as it opens, that of the villagers when the one answers whom he has clicked, and others that open do if
/// they may.
/// Rows outside the list are passed over.
class TChatChannelTabController : public QAbstractListModel {
    Q_OBJECT
    Q_PROPERTY(int currentRowId READ currentRowId NOTIFY currentRowIdChanged)
    /// To whom the player writes already, while his conversation with him is still opening.
    Q_PROPERTY(QString awaitedPartner READ awaitedPartner NOTIFY awaitedPartnerChanged)
    /// The news in the tabs that are scrolled out on that side.
    Q_PROPERTY(ETabHighlight leftButtonHighlight READ leftButtonHighlight NOTIFY buttonHighlightsChanged)
    Q_PROPERTY(ETabHighlight rightButtonHighlight READ rightButtonHighlight NOTIFY buttonHighlightsChanged)

public:
    /// News flash for a second and stay marked until they are read.
    enum ETabHighlight { Normal, Current, Flashing, Marked };
    Q_ENUM(ETabHighlight)
    enum ERole { ChannelNameRole = Qt::UserRole + 1, TabHighlightRole };

    /// Is asked about channels that the player hasn't asked for.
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
    /// The player has asked for the channel: he is taken to it now, or as soon as it opens.
    void goTo(const chat::TChatChannelIdentifierPointer& identifier);
    /// The player has clicked a villager. The first answer leads to NPCs, unless he goes to another tab or speaks
    /// before. A typed greeting is mostly meant for a friend, and heard by villagers as well: they only light up their
    /// tab.
    void awaitVillager();
    void forgetVillager() { endOfGreeting = {}; }
    /// The server has refused something. What names the channel is probably about it; if not, that still comes forward.
    void doubtAwaitedChannel(const QString& refusal);
    /// Empty when it has come, when the player has gone elsewhere, and when it may never come.
    chat::TChatChannelIdentifierPointer awaitedConversation() const;
    QString awaitedPartner() const;
    /// For a channel that is read elsewhere.
    void clearNews(const chat::TChatChannelIdentifierPointer& identifier);

    /// A row outside the list stands for the room beside the tabs.
    Q_INVOKABLE void onChannelTabClicked(int row, int mouseButton, int keyboardModifiers);
    Q_INVOKABLE void setNumberOfHiddenTabs(int left, int right);
    /// Makes it the current one, too.
    Q_INVOKABLE void moveTab(int sourceRow, int targetRow);

public slots:
    /// The player's choice. With a row outside the list, no tab is the current one.
    void onMakeChannelWithRowIdCurrent(int row);
    void onMakeNextChannelCurrent() { stepCurrentRow(1); }
    void onMakePreviousChannelCurrent() { stepCurrentRow(-1); }

signals:
    void currentRowIdChanged();
    void awaitedPartnerChanged();
    void buttonHighlightsChanged();
    void currentChatChannelChanged(velmo::chat::TChatChannelIdentifierPointer identifier);
    /// Before its neighbour becomes the current one.
    void currentChatChannelRemoved();
    void chatChannelTabClicked(velmo::chat::TChatChannelIdentifierPointer identifier, int mouseButton,
                               int keyboardModifiers);

private:
    struct TTab {
        chat::TChatChannelIdentifierPointer identifier;
        std::unique_ptr<QTimer> flashTimer;
        bool hasNews = false;
    };
    /// The server knows the names of channels and characters better than who has asked for them.
    struct TIsChannel {
        bool operator()(const chat::TChatChannelIdentifierPointer& asked,
                        const chat::TChatChannelIdentifierPointer& opened) const;
    };

    void makeCurrent(int row);
    /// What the player has asked for counts, and the villager whom he has clicked; of other channels, those that may.
    bool comesForward(const chat::TChatChannelIdentifierPointer& identifier, bool mayComeUnasked);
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
    /// The last one may be wanted; the others stay behind when they come.
    shared::TAwaitedAnswers<chat::TChatChannelIdentifierPointer, TIsChannel> awaited{
        [this] { emit awaitedPartnerChanged(); }};
    bool isAwaitedInDoubt = false;
    QDeadlineTimer endOfGreeting;
    int currentRow = -1;
    int hiddenLeft = 0;
    int hiddenRight = 0;
    bool makeNewTabsCurrent = false;
};

}
