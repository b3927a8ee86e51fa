#include "gamewindow/friends/socialdialogcontroller.h"

#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/friends/friendsbadgespagecontroller.h"
#include "gamewindow/friends/friendsconfigurationpagecontroller.h"
#include "gamewindow/friends/friendsfriendlistpagecontroller.h"
#include "gamewindow/friends/friendsinvitespagecontroller.h"
#include "gamewindow/teamfinder/teamassemblepagecontroller.h"
#include "gamewindow/teamfinder/teamjoinpagecontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace input;
using T = TSocialDialogController;
using std::make_unique;

namespace {

/// In the order of ESocialPage.
constexpr T::EDialogTab TabsByPage[] = {T::FriendList,           T::Invites,  T::AccountSearch, T::Badges,
                                        T::FriendsConfiguration, T::JoinTeam, T::AssembleTeam};

}

TSocialDialogController::TSocialDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                 QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), errorDialog(qmlEngine, parentItem)
{
    errorDialog.setCloseOnButtonClick(true);
    add(FriendList, make_unique<TFriendsFriendListPageController>(qmlEngine, parentItem));
    add(Invites, make_unique<TFriendsInvitesPageController>());
    accountSearch = add(AccountSearch, make_unique<TFriendsAccountSearchPageController>(std::move(clientOptions),
                                                                                        qmlEngine, parentItem));
    add(Badges, make_unique<TFriendsBadgesPageController>());
    add(FriendsConfiguration, make_unique<TFriendsConfigurationPageController>());
    teamPages = {add(JoinTeam, make_unique<TTeamJoinPageController>()),
                 add(AssembleTeam, make_unique<TTeamAssemblePageController>(qmlEngine, parentItem))};

    connect(accountSearch, &TFriendsAccountSearchPageController::showBackButton, this, &T::onShowBackButton);
    connect(this, &T::backButtonClicked, accountSearch, &TFriendsAccountSearchPageController::onBackButtonPressed);
}

TSocialDialogController::~TSocialDialogController()
{
    destroyItems();
}

template <typename TPage>
TPage* T::add(EDialogTab tab, std::unique_ptr<TPage> page)
{
    TPage& added = tabs.add(tab, std::move(page));
    connect(&added, &TPage::publishGameAction, this, &T::publishGameAction);
    return &added;
}

void T::onGameSessionChanged()
{
    errorDialog.close();
    tabs.forEach([this](IDialogTabPage& page) { page.setGameSession(gameSession); });
    if (!gameSession)
        return;

    using friends::TFriendsProtocolMessageHandler;
    const auto handler = gameSession->getFriendsProtocolMessageHandler();
    follow(handler, &TFriendsProtocolMessageHandler::cannotUseFriendSystemError, this, &T::onCannotUseFriendSystem);
    follow(handler, &TFriendsProtocolMessageHandler::genericFriendSystemError, this, &T::onFriendSystemError);
}

void T::setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    if (premiumTimeStorage)
        premiumTimeStorage->disconnect(this);
    premiumTimeStorage = storage;
    accountSearch->getCharacterInfo()->setPremiumTimeStorage(storage);
    for (TTeamPageControllerBase* page : teamPages)
        page->setPremiumTimeStorage(storage);
    if (storage)
        connect(storage.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this, &T::premiumTimeChanged);
    emit premiumTimeChanged();
}

void T::setStaticMapData(const std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage>& storage)
{
    for (TTeamPageControllerBase* page : teamPages)
        page->setStaticMapData(storage);
}

bool T::hasPremium() const
{
    return premiumTimeStorage && premiumTimeStorage->isPremium();
}

void T::onCannotUseFriendSystem()
{
    onFriendSystemError(qtTrId("friends_function_not_available"));
    close();
}

void T::onFriendSystemError(const QString& text)
{
    errorDialog.showMessage(qtTrId("error"), text, createOkMessageDialogButtons());
}

// Opening and tabs

void T::ensureItemCreated()
{
    createItems("qrc:/qml/SocialDialog.qml");
}

void T::showDialog(EDialogTab Tab)
{
    if (!closeAndSurvive())
        return;
    ensureItemCreated();
    switchTab(Tab);
    show();
}

void T::close()
{
    switchTab(NoTabInitialState);
    TSessionDialog::close();
}

void T::onBecameTopDialog()
{
    if (tabs.current() == AccountSearch && accountSearch->showsCharacterInfo())
        accountSearch->refreshCurrentCharacterInfo();
}

void T::requestTabSwitch(EDialogTab NewTab)
{
    if (NewTab == tabs.current())
        return;
    switchTab(NewTab);
    emit buttonVisibleChanged();
}

void T::switchTab(EDialogTab tab)
{
    tabs.show(tab);
    emit dialogTabChanged();
}

void T::onShowBackButton(bool Value)
{
    if (std::exchange(backButtonVisible, Value) != Value)
        emit buttonVisibleChanged();
}

void T::onRefreshButtonClicked()
{
    if (gameSession && hasPremium())
        gameSession->getTeamFinderProtocolMessageHandler()->requestTeamList();
}

void T::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    act(pGameAction, this,
        on(EGameActionType::OpenSocialDialog,
           [this](const payload::TPage<ESocialPage>& wanted) { showDialog(TabsByPage[int(wanted.page)]); }),
        on(EGameActionType::FriendsDialogSearchAccount, [this] { switchTab(AccountSearch); }));
    accountSearch->handleGameAction(pGameAction);
}

}
