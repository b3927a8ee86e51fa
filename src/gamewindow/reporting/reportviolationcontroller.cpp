#include "gamewindow/reporting/reportviolationcontroller.h"

#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "reporting/ruleviolationprotocolmessagehandler.h"
#include "shared/chatmessagemode.h"
#include "shared/guardedcall.h"
#include "shared/time/clockservice.h"

#include <stdexcept>

namespace velmo::gamewindow {

using namespace input;
using reporting::EReportKind;
using reporting::TRuleViolationProtocolMessageHandler;

namespace {

constexpr int SecondsToWaitForConfirmation = 600;

}

TReportViolationController::TReportViolationController(std::shared_ptr<shared::IClockService> clock,
                                                       QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), clock(std::move(clock))
{
}

void TReportViolationController::onGameSessionChanged()
{
    if (gameSession)
        follow(gameSession->getRuleViolationProtocolMessageHandler(),
               &TRuleViolationProtocolMessageHandler::ruleViolationReportConfirmed, this,
               &TReportViolationController::onRuleViolationReportConfirmedByServer);
}

void TReportViolationController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    using namespace EGameActionType;
    using payload::TCharacter;
    const auto reportName = [this](const TCharacter& reported) {
        showFor({EReportKind::CharacterName, reported.characterName});
    };
    const auto reportBot = [this](const TCharacter& reported) { showFor({EReportKind::Bot, reported.characterName}); };
    act(
        action, this, on(ReportName, reportName), on(ReportBot, reportBot),
        [this](const TGameActionReportStatement& report) {
            showFor({EReportKind::Statement, report.characterName, report.statementText, quint32(report.statementId)});
        },
        [this](const TGameActionReportHireling& hireling) {
            showFor({.kind = EReportKind::HirelingName, .name = hireling.name, .hirelingId = hireling.creatureId});
        });
}

QString TReportViolationController::getDialogType() const
{
    switch (subject.kind) {
    case EReportKind::CharacterName:
        return "name";
    case EReportKind::Statement:
        return "statement";
    case EReportKind::Bot:
        return "bot";
    case EReportKind::HirelingName:
        return "hireling";
    }
    return {};
}

QStringList TReportViolationController::getRuleViolationReasons() const
{
    QStringList names;
    for (const auto& reason : ruleViolationReasonsForDialogType(subject.kind))
        names += reason.name;
    return names;
}

void TReportViolationController::submitReport(const QString& comment, const QString& translation)
{
    shared::callGuarded(this, [&] {
        if (const auto handler = gameSession ? gameSession->getRuleViolationProtocolMessageHandler() : nullptr) {
            // Throws without a reason, so that the dialog stays.
            handler->sendReport(subject.kind, selectedReason.id, subject.name, comment,
                                subject.kind == EReportKind::Bot ? QString() : translation, subject.statementId,
                                subject.hirelingId);
            lastReportTime = clock->currentDateTime();
        }
        close();
    });
}

void TReportViolationController::selectReportReason(int modelIndex)
{
    const auto reasons = ruleViolationReasonsForDialogType(subject.kind);
    if (modelIndex < 0 || modelIndex >= std::ssize(reasons))
        return;
    selectedReason = reasons[modelIndex];
    emit selectedReportReasonChanged();
}

void TReportViolationController::showFor(const TSubject& newSubject)
{
    if (isTooSoon()) {
        tellTooSoon();
        return;
    }
    if (!closeAndSurvive())
        return;
    subject = newSubject;
    selectedReason = {};
    ensureItemCreated();
    show();
}

bool TReportViolationController::isTooSoon() const
{
    return lastReportTime.isValid() && lastReportTime.secsTo(clock->currentDateTime()) < SecondsToWaitForConfirmation;
}

void TReportViolationController::tellTooSoon()
{
    const QColor color = chat::chatChannelColorForMessageMode(chat::EChatmessageMode::Status);
    for (const auto place : {EGameActionType::AddServerLogMessage, EGameActionType::AddBeneathMiddleMessage})
        emit publishGameAction(
            makeGameAction<TGameActionAddTextMessage>(place, qtTrId("new_report_too_soon_error"), color));
}

}
