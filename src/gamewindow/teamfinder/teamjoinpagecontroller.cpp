#include "gamewindow/teamfinder/teamjoinpagecontroller.h"

#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/contextmenucontroller.h"
#include "teamfinder/teamactivitynames.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"
#include "teamfinder/teamfinderstorage.h"

namespace velmo::gamewindow {

using namespace teamfinder;
using T = TTeamJoinPageController;

void TTeamJoinPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    TTeamPageControllerBase::setGameSession(session);
    teams.resetFilter();
}

void TTeamJoinPageController::showDialogTab()
{
    connections.disconnectAll();
    if (!storage)
        return;
    connections.follow(storage, &TTeamFinderStorage::teamsChanged, this, &T::onTeamsChanged);
    connections.follow(messages, &TTeamFinderProtocolMessageHandler::teamLisUpdateAvailable, this,
                       &T::onTeamLisUpdateAvailable);
    connections.follow(messages, &TTeamFinderProtocolMessageHandler::teamListReceived, this,
                       [this] { setLoading(false); });
    const auto player = gameSession->getPlayerData();
    if (const QString name = ownName(); !name.isEmpty())
        teams.setFilterFromPlayer(name, player->level(), int(player->vocation()));
    onTeamsChanged();
    setLoading(true);
    onTeamLisUpdateAvailable();
}

void TTeamJoinPageController::onTeamsChanged()
{
    if (staticMapData)
        teams.setTeams(storage->getTeams(), TTeamfinderActivityNameResolver(staticMapData));
}

void TTeamJoinPageController::onTeamLisUpdateAvailable()
{
    if (messages)
        messages->requestTeamList();
}

void TTeamJoinPageController::onJoinLeaveTeamClicked(uint TeamID, uint CurrentStatus)
{
    const auto menu = TContextMenuController::instance;
    if (!messages || !menu || CurrentStatus == TeamFinderStatusRejected)
        return;

    menu->clearEntries();
    const bool isOutside = CurrentStatus == TeamFinderStatusNotInTeam;
    const auto* const entry = menu->addEntry(isOutside ? qtTrId("temfinder_join") : qtTrId("temfinder_leave"));
    connect(entry, &TContextMenuEntryItem::triggered, messages.get(), [handler = messages.get(), isOutside, TeamID] {
        if (isOutside)
            handler->joinTeam(TeamID);
        else
            handler->leaveTeam(TeamID);
    });
    menu->showAtCursor();
}

}
