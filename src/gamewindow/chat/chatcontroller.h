#pragma once

#include "gamewindow/chat/chatchannelcontroller.h"
#include "gamewindow/chat/chatchanneltabcontroller.h"
#include "gamewindow/chat/chatinputline.h"
#include "gamewindow/chat/chatmemory.h"
#include "gamewindow/chat/openchatchanneldialogcontroller.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/messagedialogcontroller.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::gamewindow {

/// Drives Chat.qml: joins the tabs, the two panes, the input line and the chat's small dialogs. It outlives game
/// sessions.
class TChatController : public QObject {
    Q_OBJECT
    /// Each is true for a second after something of its kind was held back.
    Q_PROPERTY(bool messageIgnoredFlash READ messageIgnoredFlash NOTIFY flashesChanged)
    Q_PROPERTY(bool exivaSuppressedFlash READ exivaSuppressedFlash NOTIFY flashesChanged)
    Q_PROPERTY(bool exivaOptionsAvailable READ exivaOptionsAvailable NOTIFY exivaOptionsAvailableChanged)
    /// A chat::EChatMode.
    Q_PROPERTY(int chatMode READ chatMode NOTIFY chatModeChanged)

public:
    TChatController(int maxInputHistoryLength, QQuickItem* dialogParent, QQuickItem* chatItem, QQmlEngine* qmlEngine,
                    std::shared_ptr<config::TClientOptions> clientOptions,
                    std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                    std::shared_ptr<chat::TChatModeManager> chatModeManager);
    ~TChatController() override;

    void setGameSession(std::shared_ptr<game::IGameSession> session);

    bool messageIgnoredFlash() const { return messageIgnoredTimer.isActive(); }
    bool exivaSuppressedFlash() const { return exivaSuppressedTimer.isActive(); }
    bool exivaOptionsAvailable() const;
    int chatMode() const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void openChannelsFromConfig() { memory.joinChannels(); }
    void saveOpenChannels() { memory.save(); }
    void onMessageFiltered() { flash(messageIgnoredTimer); }

    // See TChatInputLine.
    void sendCurrentChatInput() { inputLine.sendWritten(); }
    QString sendChatMessage(const QString& text, int speechVolume) { return inputLine.sendTyped(text, speechVolume); }
    void sendKeyword(const QString& keyword) { inputLine.sendKeyword(keyword); }
    QString getOlderChatInputHistoryEntry() { return inputLine.olderEntry(); }
    QString getNewerChatInputHistoryEntry() { return inputLine.newerEntry(); }

    void requestChannelList();
    void openWhiteBlacklistDialog();
    void openExivaOptionsDialog();
    void onChatModeButtonClicked();
    void onChatInputClicked();
    void onSecondaryChannelClicked(int mouseButton, int keyboardModifiers);
    /// A row outside the tabs clears the secondary view.
    void onSelectTabAsSecondaryChannel(int row) { showInSecondaryView(tabs.identifierAt(row)); }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void selectAllChatInput();
    void flashesChanged();
    void exivaOptionsAvailableChanged();
    void chatModeChanged();

private:
    void connectParts();
    void detachSession();
    void attachSession();
    void setItemProperty(const char* name, QObject* object);
    void flash(QTimer& timer);

    /// Does nothing for an action without a payload::TChatView.
    void handleViewAction(const input::IGameAction& action);
    void closeCurrentChannel();
    void toggleServerLogInCurrentChannel();

    void publishChannelAction(int type, const chat::TChatChannelIdentifierPointer& identifier);
    void onChatChannelTabClicked(const chat::TChatChannelIdentifierPointer& identifier, int mouseButton,
                                 int keyboardModifiers);
    bool mayComeForward(const chat::TChatChannelIdentifierPointer& identifier) const;
    void showInSecondaryView(const chat::TChatChannelIdentifierPointer& identifier);
    void askForName(TGenericEnterTextDialogController& dialog, const chat::TChatChannelIdentifierPointer& channel);
    void moderateWaitingChannel(int type, const QString& name);
    void appendToTextLog(const std::shared_ptr<chat::TChatChannel>& channel);
    void showMessage(const QString& caption, const QString& text);

    void selectAllText();
    void copySelectedText();

    const QPointer<QQuickItem> chatItem;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    const std::shared_ptr<chat::TChatModeManager> chatModeManager;

    TChatChannelController mainView;
    TChatChannelController secondaryView;
    TChatChannelTabController tabs;
    TChatInputLine inputLine;
    TChatMemory memory;
    TOpenChatChannelDialogController openChannelDialog;
    TGenericEnterTextDialogController inviteDialog;
    TGenericEnterTextDialogController excludeDialog;
    TSelfClosingMessageDialog messageDialog;
    /// The one for which a name was asked last; empty after the "OK" to that.
    std::optional<quint16> waitingChannelId;

    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<chat::TChatChannelStorage> channels;
    shared::TQtConnectionManager sessionConnections;

    QTimer messageIgnoredTimer;
    QTimer exivaSuppressedTimer;
};

}
