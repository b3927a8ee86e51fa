#pragma once

#include "gamewindow/dialogtabs.h"
#include "gamewindow/friends/friendsaccountsearchpagecontroller.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"

#include <array>

namespace velmo::cyclopedia {
class TCyclopediaMapStaticDataStorage;
}
namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

class TTeamPageControllerBase;

/// Friends, invitations, other accounts, and teams: "SocialDialogController". Each of its tabs is a page with a
/// controller of its own; a new one needs an EDialogTab, a property, a line in the constructor and two places in
/// SocialDialog.qml.
class TSocialDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(EDialogTab dialogTab READ getDialogTab NOTIFY dialogTabChanged)
    Q_PROPERTY(QObject* friendListController READ getFriendListController CONSTANT)
    Q_PROPERTY(QObject* invitesController READ getInvitesController CONSTANT)
    Q_PROPERTY(QObject* accountSearchController READ getAccountSearchController CONSTANT)
    Q_PROPERTY(QObject* badgesController READ getBadgesController CONSTANT)
    Q_PROPERTY(QObject* configurationController READ getConfigurationController CONSTANT)
    Q_PROPERTY(QObject* joinTeamController READ getJoinTeamController CONSTANT)
    Q_PROPERTY(QObject* assembleTeamController READ getAssembleTeamController CONSTANT)
    Q_PROPERTY(bool backButtonVisible MEMBER backButtonVisible NOTIFY buttonVisibleChanged)
    Q_PROPERTY(bool refreshButtonVisible READ isRefreshButtonVisible NOTIFY dialogTabChanged)
    Q_PROPERTY(bool hasPremium READ hasPremium NOTIFY premiumTimeChanged)

public:
    enum EDialogTab {
        NoTabInitialState,
        FriendList,
        Invites,
        AccountSearch,
        Badges,
        FriendsConfiguration,
        JoinTeam,
        AssembleTeam
    };
    Q_ENUM(EDialogTab)

    /// As friends::EFriendGroup.
    enum EFriendGroup { NoFriend, Contact, Friend, CloseFriend };
    Q_ENUM(EFriendGroup)

    TSocialDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                            QQuickItem* parentItem);
    ~TSocialDialogController() override;

    void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage);
    /// Tells the teams where one can hunt.
    void setStaticMapData(const std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage>& storage);
    void ensureItemCreated() override;
    void close() override;
    void onBecameTopDialog() override;

    EDialogTab getDialogTab() const { return tabs.current(); }
    // Null for a page that doesn't exist.
    QObject* getFriendListController() const { return tabs.pageOf(FriendList); }
    QObject* getInvitesController() const { return tabs.pageOf(Invites); }
    QObject* getAccountSearchController() const { return tabs.pageOf(AccountSearch); }
    QObject* getBadgesController() const { return tabs.pageOf(Badges); }
    QObject* getConfigurationController() const { return tabs.pageOf(FriendsConfiguration); }
    QObject* getJoinTeamController() const { return tabs.pageOf(JoinTeam); }
    QObject* getAssembleTeamController() const { return tabs.pageOf(AssembleTeam); }
    bool isRefreshButtonVisible() const { return tabs.current() == JoinTeam; }
    bool hasPremium() const;

    Q_INVOKABLE void requestClose() { close(); }
    Q_INVOKABLE void requestTabSwitch(velmo::gamewindow::TSocialDialogController::EDialogTab NewTab);
    Q_INVOKABLE void signalBackButtonClicked() { emit backButtonClicked(); }

public slots:
    void showDialog(velmo::gamewindow::TSocialDialogController::EDialogTab Tab);
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onShowBackButton(bool Value);
    void onRefreshButtonClicked();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void dialogTabChanged();
    void buttonVisibleChanged();
    void premiumTimeChanged();
    void backButtonClicked();

private:
    void onGameSessionChanged() override;
    template <typename TPage>
    TPage* add(EDialogTab tab, std::unique_ptr<TPage> page);
    void switchTab(EDialogTab tab);
    void onCannotUseFriendSystem();
    void onFriendSystemError(const QString& text);

    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    TDialogTabs<EDialogTab> tabs;
    TFriendsAccountSearchPageController* accountSearch = nullptr;
    std::array<TTeamPageControllerBase*, 2> teamPages{};
    TSelfClosingMessageDialog errorDialog;
    bool backButtonVisible = false;
};

}
