#include "game/gameprotocolmessagehandler.h"

#include "appearances/appearanceinstancefactory.h"
#include "creatures/creaturemovementspeedcalculator.h"
#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"

namespace velmo::game {

using namespace protobuf::protocol;

namespace {

enum EWireDeathType { DiedUnderAdventurersBlessing = 1, DiedWithoutPenalty = 2 };
constexpr quint32 FairFight = 100;
constexpr int InspectedObject = 0;

template <typename Message>
void readSpeedFormula(const Message& message, creatures::TCreatureMovementSpeedCalculator& calculator)
{
    calculator.setSpeedFormula(message.speed_formula_a(), message.speed_formula_b(), message.speed_formula_c());
    calculator.setServerBeat(quint16(message.server_beat()));
}

EWorldTournamentType readTournamentType(qint32 type)
{
    if (type < int(EWorldTournamentType::None) || type > int(EWorldTournamentType::RestrictedStore))
        throw std::runtime_error(
            QStringLiteral("EWorldTournamentType %1 couldn't be converted").arg(type).toStdString());
    return EWorldTournamentType(type);
}

EDeathType readDeathType(const GameserverMessageDead& message)
{
    if (message.death_type() == DiedUnderAdventurersBlessing)
        return EDeathType::AdventurersBlessing;
    if (message.death_type() == DiedWithoutPenalty)
        return EDeathType::NoPenalty;
    const bool wasUnfair = message.has_regular_death_value() && message.regular_death_value() < FairFight;
    return wasUnfair ? EDeathType::Unfair : EDeathType::Regular;
}

}

TGameProtocolMessageHandler::TGameProtocolMessageHandler(
    std::shared_ptr<creatures::TCreatureMovementSpeedCalculator> speedCalculator,
    std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
    std::shared_ptr<shared::IClockService> clock)
    : speedCalculator(std::move(speedCalculator)), factory(std::move(factory)), clock(std::move(clock))
{
}

void TGameProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TGameProtocolMessageHandler::handleLoginSuccessMessage,
            &TGameProtocolMessageHandler::handleSessionDumpStartMessage,
            &TGameProtocolMessageHandler::handleInspectionListMessage);
}

void TGameProtocolMessageHandler::receiveLiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TGameProtocolMessageHandler::handlePendingStateEnteredMessage,
            &TGameProtocolMessageHandler::handleDeadMessage);
}

void TGameProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TGameProtocolMessageHandler::sendEnterWorldMessage,
         &TGameProtocolMessageHandler::sendInspectObject);
}

void TGameProtocolMessageHandler::handleLoginSuccessMessage(const GameserverMessageLoginSuccess& message)
{
    readSpeedFormula(message, *speedCalculator);
    emit settingHintsFromServer(message.setting_hints());
    emit canReportBugsSettingReceived(message.can_report_bugs());
    emit worldTypeReceived(EWorldType(protocol::convertProtobufWorldType(message.world_type())));
    emit worldTournamentTypeRecieved(readTournamentType(message.world_tournament_type()));
    emit loginSuccess();
}

void TGameProtocolMessageHandler::handleSessionDumpStartMessage(const GameserverMessageSessionDumpStart& message)
{
    readSpeedFormula(message, *speedCalculator);
}

void TGameProtocolMessageHandler::handlePendingStateEnteredMessage(const GameserverMessagePendingStateEntered&)
{
    if (enterWorldOnPendingState)
        emitSendEnterWorldMessage();
}

void TGameProtocolMessageHandler::emitSendEnterWorldMessage()
{
    enterWorldOnPendingState = true;
    emit expectDisconnect(false);
    emit sendEnterWorldMessage({});
}

void TGameProtocolMessageHandler::handleDeadMessage(const GameserverMessageDead& message)
{
    enterWorldOnPendingState = false;
    const EDeathType type = readDeathType(message);
    const auto fairness = TFairFightFactor(type == EDeathType::Unfair ? message.regular_death_value() : 0);
    emit expectDisconnect(true);
    emit requestOpenDeathDialog(type, fairness, message.death_flag());
}

void TGameProtocolMessageHandler::handleInspectionListMessage(const GameserverMessageInspectionList& message)
{
    std::vector<TInspectObjectData> objects;
    for (const InspectObjectInformation& entry : message.entries())
        objects.push_back(readInspectedObject(entry, *factory, clock->nowMilliseconds()));
    if (objects.empty())
        return;

    const auto window = EInspectionListWindow(message.inspection_value());
    if (message.inspection_type() == InspectedObject)
        emit inspectObjectDataReceived(objects, window);
    else if (window == EInspectionListWindow::InspectObjectDialog)
        emit requestOpenInspectPlayerDialog(objects);
}

}
