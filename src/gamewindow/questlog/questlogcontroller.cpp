#include "gamewindow/questlog/questlogcontroller.h"

#include "config/characterconfigurationmanager.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "questlog/questloghandlers.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace input;
using namespace questlog;
using T = TQuestLogController;

void TQuestLogController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getQuestLogStorage() : nullptr;
    onQuestLinesChanged();
    if (!storage)
        return;
    follow(storage, &TQuestLogStorage::questLinesChanged, this, &T::onQuestLinesChanged);
    follow(storage, &TQuestLogStorage::questLinePartsChanged, this, &T::onQuestLinePartsChanged);
    follow(storage, &TQuestLogStorage::trackedQuestFlagsChanged, this, &T::trackingChanged);
    follow(gameSession->getCharacterConfigurationManager(),
           &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this,
           &T::onCharacterConfigurationLoaded);
}

void TQuestLogController::ensureItemCreated()
{
    createItems("qrc:/qml/QuestlogDialog.qml");
}

void TQuestLogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, on(EGameActionType::ShowQuestlog, &TQuestLogController::showDialog));
}

void TQuestLogController::showDialog()
{
    ensureItemCreated();
    show();
    if (!storage)
        return;
    storage->clearQuestLines();
    isLoading = true;
    emit questLinesChanged();
    gameSession->getQuestLogProtocolMessageHandler()->requestQuestLog();
}

void TQuestLogController::onQuestLinesChanged()
{
    std::vector<TQuestLineData> lines = storage ? storage->getQuestLines() : std::vector<TQuestLineData>();
    std::ranges::sort(lines, {}, &TQuestLineData::name);
    isLoading = false;
    questLines.clear();
    for (const TQuestLineData& line : lines) {
        TQmlQuestLine shown;
        shown.questLineId = line.questLineId;
        shown.name = line.name;
        shown.displayText = line.isCompleted ? qtTrId("quest_line_completed").arg(line.name) : line.name;
        shown.isCompleted = line.isCompleted;
        questLines.append(QVariant::fromValue(shown));
    }
    emit questLinesChanged();
}

void TQuestLogController::questLineDetailsRequest(int questLineId)
{
    parts.clear();
    arePartsLoading = gameSession != nullptr;
    emit selectedQuestLinePartsChanged();
    selectedQuestLineId = questLineId;
    if (gameSession)
        gameSession->getQuestLogProtocolMessageHandler()->requestQuestLine(questLineId);
}

void TQuestLogController::onQuestLinePartsChanged(const TQuestLineData& questLine)
{
    if (questLine.questLineId != selectedQuestLineId)
        return;
    arePartsLoading = false;
    std::vector<TQuestLinePartData> sorted = questLine.parts;
    std::ranges::sort(sorted, {}, &TQuestLinePartData::name);
    parts.clear();
    for (const TQuestLinePartData& part : sorted) {
        TQmlQuestLinePart shown;
        shown.questflagId = part.questflagId;
        shown.name = part.name;
        shown.description = part.description;
        parts.append(QVariant::fromValue(shown));
    }
    emit selectedQuestLinePartsChanged();
}

void TQuestLogController::selectedQuestflag(int questflagId)
{
    if (std::exchange(selectedQuestflagId, quint16(questflagId)) != questflagId)
        emit trackingChanged();
}

bool TQuestLogController::isTracked() const
{
    return storage && std::ranges::any_of(storage->getTrackedQuestflags(), [this](const auto& questflag) {
               return questflag.questflagId == selectedQuestflagId;
           });
}

void TQuestLogController::setTrackingOfQuestflag(bool track)
{
    emit publishGameAction(
        makeGameAction<TGameActionChangeTrackedQuestflags>(std::vector{selectedQuestflagId}, !track));
}

void TQuestLogController::questTrackerButtonPressed()
{
    emit publishGameAction(makeGameAction<TGameActionToggleWidget>(shared::EWidgetType::QuestTracker));
}

void TQuestLogController::onCharacterConfigurationLoaded()
{
    std::vector<quint16> remembered;
    for (const TTrackedQuestflagData& questflag : storage->getTrackedQuestflags())
        remembered.push_back(questflag.questflagId);
    emit publishGameAction(makeGameAction<TGameActionChangeTrackedQuestflags>(remembered, false));
}

}
