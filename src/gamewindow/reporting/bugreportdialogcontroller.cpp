#include "gamewindow/reporting/bugreportdialogcontroller.h"

#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/guardedcall.h"

namespace velmo::gamewindow {

using reporting::EBugClassification;
using worldmap::TWorldMapCoordinate;

namespace {

/// In the order of EBugClassification.
constexpr const char* ClassificationKeys[] = {
    QT_TRID_NOOP("bugreport_type_map"),
    QT_TRID_NOOP("bugreport_type_typo"),
    QT_TRID_NOOP("bugreport_type_technical"),
    QT_TRID_NOOP("bugreport_type_other"),
};

EBugClassification classificationAt(int index)
{
    return index >= 0 && index < std::ssize(ClassificationKeys) ? EBugClassification(index) : EBugClassification::Other;
}

}

void TBugReportDialogController::onGameSessionChanged()
{
    canReportBugs = false;
    if (gameSession)
        follow(gameSession->getGameProtocolMessageHandler(),
               &game::TGameProtocolMessageHandler::canReportBugsSettingReceived, this,
               &TBugReportDialogController::onCanReportBugsSettingReceived);
}

void TBugReportDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input;
    using namespace EGameActionType;
    const auto refuse = [this] {
        emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(qtTrId("bugreport_not_authorised")));
    };
    if (!canReportBugs)
        return act(action, this, on(ReportBug, refuse), on(ReportMapBug, refuse), on(ReportTypo, refuse));
    act(
        action, this, on(ReportBug, &TBugReportDialogController::showReportOtherDialog),
        [this](const TGameActionReportMapBug& bug) { showReportMapBugDialog(bug.coordinate); },
        [this](const TGameActionReportTypo& typo) { showReportTypoDialog(typo.speaker, typo.text); });
}

void TBugReportDialogController::close()
{
    subject = {};
    TDialogControllerBase::close();
}

QStringList TBugReportDialogController::getClassifications() const
{
    QStringList names;
    for (const char* key : ClassificationKeys)
        names += qtTrId(key);
    return names;
}

void TBugReportDialogController::requestSendBugReport(int classificationIndex, const QString& comment)
{
    if (const auto handler = gameSession ? gameSession->getBugReportProtocolMessageHandler() : nullptr) {
        subject.classification = classificationAt(classificationIndex);
        subject.reportedCoordinate = placeOfBug();
        shared::callGuarded(this, [&] { handler->sendReport(subject, comment); });
    }
    close();
}

void TBugReportDialogController::showReportMapBugDialog(const TWorldMapCoordinate& coordinate)
{
    showFor({EBugClassification::Map, coordinate, {}, {}});
}

void TBugReportDialogController::showReportTypoDialog(const QString& speakerName, const QString& text)
{
    showFor({EBugClassification::Typo, {0, 0, 0}, speakerName, text});
}

void TBugReportDialogController::showFor(const reporting::TBugSubject& newSubject)
{
    if (!closeAndSurvive())
        return;
    subject = newSubject;
    ensureItemCreated();
    show();
}

TWorldMapCoordinate TBugReportDialogController::placeOfBug() const
{
    const auto creatures = gameSession->getCreatureStorage();
    const auto player = creatures ? creatures->getPlayerCreature() : nullptr;
    const bool hasPlace = subject.reportedCoordinate != TWorldMapCoordinate(0, 0, 0);
    return hasPlace || !player ? subject.reportedCoordinate : player->getPosition();
}

}
