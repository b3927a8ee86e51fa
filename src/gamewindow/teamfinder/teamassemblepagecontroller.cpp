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
    messageDialog.setCloseOnButtonClick(true);
}

void TTeamAssemblePageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    messageDialog.close();
    TTeamPageControllerBase::setGameSession(session);
    members.showMembers({}, {});
    settings.reset();
    knownParameters = {};
    unchangedParameters = enteredParameters();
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
    // What was entered for a team and never sent isn't in force.
    if (assemblyStarted())
        loadSettings();
    onTeamParametersChanged();
    onTeamMembersChanged();
    answers.ask();
    onOwnTeamUpdateAvailable();
}

void TTeamAssemblePageController::hideDialogTab()
{
    TTeamPageControllerBase::hideDialogTab();
    answers.forget();
    messageDialog.close();
}

void TTeamAssemblePageController::onTeamParametersChanged()
{
    // The server tells the same again whenever somebody applies, and answers an update late; what the player is
    // changing meanwhile stays.
    const TTeamParameters& parameters = storage->getTeamParameters();
    const bool isNew = std::exchange(knownParameters, parameters) != parameters;
    const bool isRefused = std::exchange(isTeamUnconfirmed, false) && !assemblyStarted();
    if (isNew && assemblyStarted())
        settings.follow(unchangedParameters, parameters);
    else if (isNew && !isRefused && enteredParameters() == unchangedParameters)
        loadSettings();
    answers.receive();
    emit assemblyStartedChanged();
}

void TTeamAssemblePageController::loadSettings()
{
    if (assemblyStarted())
        settings.loadFromParameters(storage->getTeamParameters());
    else
        settings.reset();
    unchangedParameters = enteredParameters();
}

TTeamParameters TTeamAssemblePageController::enteredParameters() const
{
    TTeamParameters parameters;
    settings.toParameters(parameters);
    return parameters;
}

void TTeamAssemblePageController::onTeamMembersChanged()
{
    members.showMembers(storage->getMembers(), ownName());
    if (assemblyStarted())
        leavePlaceForAccepted();
}

void TTeamAssemblePageController::leavePlaceForAccepted()
{
    constexpr quint16 NotGiven = TTeamParameters::NotGiven;
    TTeamParameters expected = unchangedParameters;
    if (expected.teamSize == NotGiven || expected.freeSlots == NotGiven)
        return;
    const int mostFree = std::max(expected.teamSize - std::max(members.countAccepted(), 1), 0);
    if (expected.freeSlots <= mostFree)
        return;
    expected.freeSlots = quint16(mostFree);
    settings.follow(unchangedParameters, expected);
    // The server may see it differently.
    knownParameters = {};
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
    unchangedParameters = enteredParameters();
    messages->publishTeamSettings(parameters);
    isTeamUnconfirmed = true;
}

void TTeamAssemblePageController::onUpdateTeamSettingsClicked()
{
    if (!messages || !areSettingsValid())
        return;
    TTeamParameters parameters = storage->getTeamParameters();
    settings.toParameters(parameters);
    unchangedParameters = enteredParameters();
    messages->updateTeamSettings(parameters);
}

void TTeamAssemblePageController::onUnlistTeamClicked()
{
    isTeamUnconfirmed = false;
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
