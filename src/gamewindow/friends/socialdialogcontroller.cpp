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
using std::make_unique;

TSocialDialogController::TSocialDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                 QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), errorDialog(qmlEngine, parentItem)
{
    add(FriendList, make_unique<TFriendsFriendListPageController>(qmlEngine, parentItem));
    add(Invites, make_unique<TFriendsInvitesPageController>());
    accountSearch = add(AccountSearch, make_unique<TFriendsAccountSearchPageController>(std::move(clientOptions),
                                                                                        qmlEngine, parentItem));
    add(Badges, make_unique<TFriendsBadgesPageController>());
    add(FriendsConfiguration, make_unique<TFriendsConfigurationPageController>());
    teamPages = {add(JoinTeam, make_unique<TTeamJoinPageController>()),
                 add(AssembleTeam, make_unique<TTeamAssemblePageController>(qmlEngine, parentItem))};

    connect(accountSearch, &TFriendsAccountSearchPageController::showBackButton, this,
            &TSocialDialogController::onShowBackButton);
    connect(this, &TSocialDialogController::backButtonClicked, accountSearch,
            &TFriendsAccountSearchPageController::onBackButtonPressed);
}

TSocialDialogController::~TSocialDialogController()
{
    destroyItems();
}

template <typename TPage>
TPage* TSocialDialogController::add(EDialogTab tab, std::unique_ptr<TPage> page)
{
    TPage& added = tabs.add(tab, std::move(page));
    connect(&added, &TPage::publishGameAction, this, &TSocialDialogController::publishGameAction);
    return &added;
}

void TSocialDialogController::onGameSessionChanged()
{
    errorDialog.close();
    tabs.forEach([this](IDialogTabPage& page) { page.setGameSession(gameSession); });
    if (!gameSession)
        return;

    using friends::TFriendsProtocolMessageHandler;
    const auto handler = gameSession->getFriendsProtocolMessageHandler();
    follow(handler, &TFriendsProtocolMessageHandler::cannotUseFriendSystemError, this,
           &TSocialDialogController::onCannotUseFriendSystem);
    follow(handler, &TFriendsProtocolMessageHandler::genericFriendSystemError, this,
           &TSocialDialogController::onFriendSystemError);
}

void TSocialDialogController::setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    if (premiumTimeStorage)
        premiumTimeStorage->disconnect(this);
    premiumTimeStorage = storage;
    accountSearch->getCharacterInfo()->setPremiumTimeStorage(storage);
    for (TTeamPageControllerBase* page : teamPages)
        page->setPremiumTimeStorage(storage);
    if (storage)
        connect(storage.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
                &TSocialDialogController::premiumTimeChanged);
    emit premiumTimeChanged();
}

void TSocialDialogController::setStaticMapData(
    const std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage>& storage)
{
    for (TTeamPageControllerBase* page : teamPages)
        page->setStaticMapData(storage);
}

bool TSocialDialogController::hasPremium() const
{
    return premiumTimeStorage && premiumTimeStorage->isPremium();
}

void TSocialDialogController::onCannotUseFriendSystem()
{
    onFriendSystemError(qtTrId("friends_function_not_available"));
    close();
}

void TSocialDialogController::onFriendSystemError(const QString& text)
{
    errorDialog.showMessage(qtTrId("error"), text, createOkMessageDialogButtons());
}

// Opening and tabs

void TSocialDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/SocialDialog.qml");
}

void TSocialDialogController::showDialog(EDialogTab Tab)
{
    if (!closeAndSurvive())
        return;
    ensureItemCreated();
    switchTab(Tab);
    show();
}

void TSocialDialogController::close()
{
    switchTab(NoTabInitialState);
    TSessionDialog::close();
}

void TSocialDialogController::onBecameTopDialog()
{
    if (tabs.current() == AccountSearch && accountSearch->showsCharacterInfo())
        accountSearch->refreshCurrentCharacterInfo();
}

void TSocialDialogController::requestTabSwitch(EDialogTab NewTab)
{
    if (NewTab == tabs.current())
        return;
    switchTab(NewTab);
    emit buttonVisibleChanged();
}

void TSocialDialogController::switchTab(EDialogTab tab)
{
    tabs.show(tab);
    emit dialogTabChanged();
}

void TSocialDialogController::onShowBackButton(bool Value)
{
    if (std::exchange(backButtonVisible, Value) != Value)
        emit buttonVisibleChanged();
}

void TSocialDialogController::onRefreshButtonClicked()
{
    if (gameSession && hasPremium())
        gameSession->getTeamFinderProtocolMessageHandler()->requestTeamList();
}

void TSocialDialogController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    // In the order of ESocialPage.
    static constexpr EDialogTab TabsByPage[] = {FriendList,           Invites,  AccountSearch, Badges,
                                                FriendsConfiguration, JoinTeam, AssembleTeam};
    act(pGameAction, this,
        on(EGameActionType::OpenSocialDialog,
           [this](const payload::TPage<ESocialPage>& wanted) { showDialog(TabsByPage[int(wanted.page)]); }),
        on(EGameActionType::FriendsDialogSearchAccount, [this] { switchTab(AccountSearch); }));
    accountSearch->handleGameAction(pGameAction);
}

}
