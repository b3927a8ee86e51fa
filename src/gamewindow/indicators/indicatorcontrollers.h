#pragma once

#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

#include <QObject>
#include <QPointer>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
class TPlayerData;
}

namespace velmo::gamewindow {

/// Drives a line in the corner of the map. The item belongs to the game window, and has no controller before and after.
class TIndicatorControllerBase : public QObject {
public:
    ~TIndicatorControllerBase() override { setIndicatorItem(nullptr); }

    void setIndicatorItem(QObject* item);

private:
    QPointer<QObject> indicatorItem;
};

/// The frame rate and the latency, which a hotkey shows and hides.
class TFPSLatencyIndicatorController : public TIndicatorControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool visible MEMBER visible NOTIFY visibilityChanged FINAL)
    Q_PROPERTY(QString currentFrameRate READ getCurrentFrameRate NOTIFY currentFrameRateChanged FINAL)
    Q_PROPERTY(int currentLatency MEMBER latency NOTIFY currentLatencyChanged FINAL)
    Q_PROPERTY(QString currentLatencyState READ getCurrentLatencyState NOTIFY currentLatencyStateChanged FINAL)
    Q_PROPERTY(bool optimizedConnectionStability MEMBER optimizedConnectionStability NOTIFY
                   optimizedConnectionStabilityChanged FINAL)

public:
    explicit TFPSLatencyIndicatorController(std::shared_ptr<config::TClientOptions> clientOptions)
        : clientOptions(std::move(clientOptions))
    {
    }

    /// Once a frame.
    void update(const game::IGameSession& session, double framesPerSecond);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

    QString getCurrentFrameRate() const { return QString::number(frameRate, 'f', 2); }
    /// "measuring", "low", "medium" or "high".
    QString getCurrentLatencyState() const { return latencyState; }

signals:
    void visibilityChanged();
    void currentFrameRateChanged();
    void currentLatencyChanged();
    void currentLatencyStateChanged();
    void optimizedConnectionStabilityChanged();

private:
    const std::shared_ptr<config::TClientOptions> clientOptions;
    bool visible = false;
    double frameRate = 0;
    /// In milliseconds.
    int latency = 0;
    QLatin1String latencyState{"low"};
    bool optimizedConnectionStability = false;
};

/// How long the character may still play, on tournament worlds only.
class TDailyRemainingTournamentPlaytimeIndicatorController : public TIndicatorControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool visible READ isVisible NOTIFY visibilityChanged FINAL)
    Q_PROPERTY(int remainingDailySeconds READ getRemainingDailySeconds NOTIFY remainingTimeChanged FINAL)
    Q_PROPERTY(int remainingEntireSeconds READ getRemainingEntireSeconds NOTIFY remainingTimeChanged FINAL)
    Q_PROPERTY(int tournamentPlaytimeType READ getTournamentPlaytimeType NOTIFY remainingTimeChanged FINAL)
    Q_PROPERTY(bool playtimeReductionOnActiveBattleSign READ countsOnlyFights NOTIFY remainingTimeChanged FINAL)

public:
    explicit TDailyRemainingTournamentPlaytimeIndicatorController(
        std::shared_ptr<config::TClientOptions> clientOptions);

    void setGameSession(std::shared_ptr<game::IGameSession> session);

    bool isVisible() const;
    int getRemainingDailySeconds() const;
    int getRemainingEntireSeconds() const;
    int getTournamentPlaytimeType() const;
    bool countsOnlyFights() const;

signals:
    void visibilityChanged();
    void remainingTimeChanged();

private:
    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<game::TPlayerData> playerData;
    shared::TQtConnectionManager sessionConnections;
};

}
