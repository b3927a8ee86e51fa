#include "gamewindow/teamfinder/teamassemblepagecontroller.h"

#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/contextmenucontroller.h"
#include "teamfinder/teamactivitynames.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"
#include "teamfinder/teamfinderstorage.h"

namespace velmo::gamewindow {

using namespace teamfinder;
using T = TTeamAssemblePageController;

TTeamAssemblePageController::TTeamAssemblePageController(QQmlEngine* qmlEngine, QQuickItem* dialogParent)
    : messageDialog(qmlEngine, dialogParent)
{
}

void TTeamAssemblePageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    messageDialog.close();
    TTeamPageControllerBase::setGameSession(session);
    members.showMembers({}, {});
    loadSettings();
    emit assemblyStartedChanged();
}

void TTeamAssemblePageController::showDialogTab()
{
    if (activities.rowCount() == 0)
        activities.setActivities(allActivities(staticMapData));
    connections.disconnectAll();
    if (!storage)
        return;
    connections.follow(storage, &TTeamFinderStorage::teamParametersChanged, this, &T::onTeamParametersChanged);
    connections.follow(storage, &TTeamFinderStorage::membersChanged, this, &T::onTeamMembersChanged);
    connections.follow(messages, &TTeamFinderProtocolMessageHandler::ownTeamUpdateAvailable, this,
                       &T::onOwnTeamUpdateAvailable);
    // What was entered and never sent isn't in force.
    loadSettings();
    onTeamParametersChanged();
    onTeamMembersChanged();
    setLoading(true);
    onOwnTeamUpdateAvailable();
}

void TTeamAssemblePageController::hideDialogTab()
{
    TTeamPageControllerBase::hideDialogTab();
    messageDialog.close();
}

void TTeamAssemblePageController::onTeamParametersChanged()
{
    // The server tells them again whenever somebody applies, joins or leaves. Nothing but the free slots differs then,
    // and what the player is changing meanwhile stays.
    const TTeamParameters& told = storage->getTeamParameters();
    if (std::exchange(loadedParameters.freeSlots, told.freeSlots) != told.freeSlots)
        settings.setFreeSlots(told.freeSlots);
    if (loadedParameters != told)
        loadSettings();
    setLoading(false);
    emit assemblyStartedChanged();
}

void TTeamAssemblePageController::loadSettings()
{
    loadedParameters = storage ? storage->getTeamParameters() : TTeamParameters();
    settings.reset();
    settings.setIncludeParty(false);
    if (assemblyStarted())
        settings.loadFromParameters(loadedParameters);
}

void TTeamAssemblePageController::onTeamMembersChanged()
{
    members.showMembers(storage->getMembers(), ownName());
}

void TTeamAssemblePageController::onOwnTeamUpdateAvailable()
{
    messages->requestOwnTeam();
}

bool TTeamAssemblePageController::assemblyStarted() const
{
    return storage && storage->getTeamParameters().activity.index() != None;
}

QString TTeamAssemblePageController::activityName() const
{
    if (!assemblyStarted() || !staticMapData)
        return {};
    const TTeamActivity& activity = storage->getTeamParameters().activity;
    return QStringLiteral("%1: %2").arg(teamFinderActivityTypeText(int(activity.index())),
                                        TTeamfinderActivityNameResolver(staticMapData).activityName(activity));
}

bool TTeamAssemblePageController::isInParty() const
{
    const auto player = gameSession ? gameSession->getPlayerCreature().lock() : nullptr;
    return player && player->isPartyMember();
}

uint TTeamAssemblePageController::getLeaderlevel() const
{
    constexpr uint LowestLevel = 2;
    return gameSession ? gameSession->getPlayerData()->level() : LowestLevel;
}

bool TTeamAssemblePageController::areSettingsValid()
{
    const QStringList errors = settings.validate(members.countAccepted());
    if (!errors.isEmpty())
        messageDialog.showMessage(qtTrId("error"), errors.join("\n"), createOkMessageDialogButtons());
    return errors.isEmpty();
}

void TTeamAssemblePageController::onStartAssembleTeamClicked(int ActivityRowIndex)
{
    const TActivity* const chosen = activities.activityAt(ActivityRowIndex);
    if (!messages || !chosen || !areSettingsValid())
        return;
    TTeamParameters parameters{.activity = chosen->activity};
    settings.toParameters(parameters);
    messages->publishTeamSettings(parameters);
}

void TTeamAssemblePageController::onUpdateTeamSettingsClicked()
{
    if (!messages || !areSettingsValid())
        return;
    TTeamParameters parameters = storage->getTeamParameters();
    settings.toParameters(parameters);
    messages->updateTeamSettings(parameters);
}

void TTeamAssemblePageController::onUnlistTeamClicked()
{
    if (messages)
        messages->unlistTeam();
}

void TTeamAssemblePageController::onEditMemberStatusClicked(uint CharacterID, uint CurrentStatus)
{
    const auto menu = TContextMenuController::instance;
    if (!messages || !menu)
        return;

    menu->clearEntries();
    for (const auto& [status, text] : {std::pair(TeamFinderStatusAccepted, qtTrId("temfinder_accept")),
                                       {TeamFinderStatusInvited, qtTrId("temfinder_invite")},
                                       {TeamFinderStatusRejected, qtTrId("temfinder_reject")}}) {
        if (uint(status) == CurrentStatus)
            continue;
        connect(menu->addEntry(text), &TContextMenuEntryItem::triggered, messages.get(),
                [handler = messages.get(), CharacterID, status = status] {
                    handler->sendMemberStatus(CharacterID, status);
                });
    }
    menu->showAtCursor();
}

}
