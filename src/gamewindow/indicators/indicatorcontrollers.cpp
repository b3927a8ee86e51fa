#include "gamewindow/indicators/indicatorcontrollers.h"

#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using config::EClientOption;

namespace {

QLatin1String latencyStateOf(const network::TConnectionStatus& status)
{
    constexpr qint64 MediumLatency = 200;
    constexpr qint64 HighLatency = 500;
    if (!status.isMeasured)
        return QLatin1String("measuring");
    if (status.roundTripMilliseconds < MediumLatency)
        return QLatin1String("low");
    return QLatin1String(status.roundTripMilliseconds < HighLatency ? "medium" : "high");
}

}

void TIndicatorControllerBase::setIndicatorItem(QObject* item)
{
    if (indicatorItem)
        indicatorItem->setProperty("controller", QVariant::fromValue<QObject*>(nullptr));
    indicatorItem = item;
    if (item)
        item->setProperty("controller", QVariant::fromValue<QObject*>(this));
}

void TFPSLatencyIndicatorController::update(const game::IGameSession& session, double framesPerSecond)
{
    using T = TFPSLatencyIndicatorController;
    const auto follow = [this](auto& shown, auto value, void (T::*changed)()) {
        if (std::exchange(shown, value) != value)
            emit(this->*changed)();
    };
    const network::TConnectionStatus status = session.getConnectionStatus();
    follow(frameRate, framesPerSecond, &T::currentFrameRateChanged);
    follow(latency, int(status.roundTripMilliseconds), &T::currentLatencyChanged);
    follow(latencyState, latencyStateOf(status), &T::currentLatencyStateChanged);
    follow(optimizedConnectionStability,
           clientOptions->getBoolOption(EClientOption::ConnectionStabilityOptimizationEnabled),
           &T::optimizedConnectionStabilityChanged);
}

void TFPSLatencyIndicatorController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    if (!action || action->getType() != input::EGameActionType::ToggleFPSLagIndicator)
        return;
    visible = !visible;
    emit visibilityChanged();
}

TDailyRemainingTournamentPlaytimeIndicatorController::TDailyRemainingTournamentPlaytimeIndicatorController(
    std::shared_ptr<config::TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
    connect(this->clientOptions.get(),
            &config::TClientOptions::dailyRemainingTournamentPlaytimeIndicatorControllerOptionsChanged, this,
            &TDailyRemainingTournamentPlaytimeIndicatorController::visibilityChanged);
}

void TDailyRemainingTournamentPlaytimeIndicatorController::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    gameSession = std::move(session);
    playerData = gameSession ? gameSession->getPlayerData() : nullptr;
    sessionConnections.follow(playerData, &game::TPlayerData::playerDataChanged, this,
                              &TDailyRemainingTournamentPlaytimeIndicatorController::remainingTimeChanged);
    sessionConnections.follow(gameSession, &game::IGameSession::worldTournamentTypeSet, this,
                              &TDailyRemainingTournamentPlaytimeIndicatorController::visibilityChanged);
    emit visibilityChanged();
    emit remainingTimeChanged();
}

bool TDailyRemainingTournamentPlaytimeIndicatorController::isVisible() const
{
    return gameSession && gameSession->getWorldTournamentType() != game::EWorldTournamentType::None &&
           clientOptions->getBoolOption(EClientOption::ShowDailyRemainingTournamentPlaytimeIndicator);
}

int TDailyRemainingTournamentPlaytimeIndicatorController::getRemainingDailySeconds() const
{
    return playerData ? shared::withinInt(playerData->dailyRemainingTournamentPlaytime().count()) : 0;
}

int TDailyRemainingTournamentPlaytimeIndicatorController::getRemainingEntireSeconds() const
{
    return playerData ? shared::withinInt(playerData->entireRemainingTournamentPlaytime().count()) : 0;
}

int TDailyRemainingTournamentPlaytimeIndicatorController::getTournamentPlaytimeType() const
{
    return playerData ? int(playerData->tournamentPlaytimeType()) : 0;
}

bool TDailyRemainingTournamentPlaytimeIndicatorController::countsOnlyFights() const
{
    return playerData && playerData->playtimeReductionOnActiveBattleSign();
}

}
