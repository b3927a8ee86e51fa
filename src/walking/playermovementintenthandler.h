#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <memory>
#include <optional>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::config {
class TClientOptions;
class TSidebarOptions;
struct TPlayerMovementIntentHandlerConfiguration;
}
namespace velmo::input {
class IGameAction;
class TPlayerMovementIntent;
}
namespace velmo::minimap {
class IWaypointCostProvider;
}

namespace velmo::walking {

class IWalkingWorld;
enum class EPathResult;

/// Walks the player's character as its player wants: it repeats the direction of a held key, and goes to a clicked
/// field a few steps at a time. Each step is paced by its own duration, and onto free ground shown at once; what the
/// server then says corrects it.
class TPlayerMovementIntentHandler : public QObject {
    Q_OBJECT

public:
    TPlayerMovementIntentHandler(std::shared_ptr<config::TPlayerMovementIntentHandlerConfiguration> configuration,
                                 std::shared_ptr<config::TClientOptions> clientOptions,
                                 std::shared_ptr<shared::IClockService> clock, std::shared_ptr<IWalkingWorld> world,
                                 std::shared_ptr<config::TSidebarOptions> sidebarOptions);
    ~TPlayerMovementIntentHandler() override;

    /// Nobody walks without one.
    void setWaypointCostProvider(std::shared_ptr<minimap::IWaypointCostProvider> provider);
    void setMovementIntent(std::shared_ptr<input::TPlayerMovementIntent> intent);
    /// To be called in every frame.
    void updateMovement();
    /// Forgets where the character is going. The server may still let it take the steps that were sent.
    void clearAutoWalk();
    /// Likewise, before the server is asked to cancel everything. It answers that with a stop, which doesn't concern a
    /// walk that begins meanwhile.
    void cancelWalk();

public slots:
    /// The world has a player's character now. Where it stands is told afterwards.
    void onPlayerCreatureAdded();
    void onPlayerPositionUpdated(const velmo::worldmap::TWorldMapCoordinate& position);
    /// The server has ended the walk, by itself or because it was asked to. A new one that was waiting begins.
    void onServerStop();
    /// The server refused a step and says how the character stands.
    void onSnapBack(velmo::worldmap::ECreatureLookDirection facing);

signals:
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);

    void sendGoNorth();
    void sendGoNorthEast();
    void sendGoEast();
    void sendGoSouthEast();
    void sendGoSouth();
    void sendGoSouthWest();
    void sendGoWest();
    void sendGoNorthWest();
    void sendGoPath(std::vector<velmo::worldmap::ECreatureMoveDirection> path);
    void sendRotateNorth();
    void sendRotateEast();
    void sendRotateSouth();
    void sendRotateWest();
    void sendStop();

private:
    struct TTarget {
        worldmap::TWorldMapCoordinate field;
        bool stepOntoTarget = false;
        bool allowDiagonalStep = false;
    };
    enum class EWalkRequest { NothingToSend, PathReady, StopFirst };

    bool isRepetitionDue() const;
    void walkInDirection(worldmap::ECreatureMoveDirection direction);
    void walkTo(const TTarget& destination);
    EWalkRequest setWalkTarget(const TTarget& destination);
    bool isBlocked(const worldmap::TWorldMapCoordinate& field) const;
    bool mayIgnoreBlockedNeighbour(const worldmap::TWorldMapCoordinate& field) const;

    /// Whether there is a way to be sent.
    bool computePath();
    /// To the target.
    EPathResult findPathFrom(const worldmap::TWorldMapCoordinate& start);
    void sendCurrentPath();
    void prepareManualWalk();
    void predictNextPathStep();
    bool advanceWhenStepFinished();
    qint64 calculateStepDelay(const worldmap::TWorldMapExtent& step) const;
    void onStepObserved(const worldmap::TWorldMapExtent& step);
    bool restartAfterSnapBack(worldmap::ECreatureLookDirection facing);
    void resetMovement();

    bool isPathWalked() const { return pathIndex >= path.size(); }
    /// Where the character will be when the server has confirmed the step in flight.
    worldmap::TWorldMapCoordinate predictedPlayerPosition() const;

    const std::shared_ptr<config::TPlayerMovementIntentHandlerConfiguration> configuration;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<shared::IClockService> clock;
    const std::shared_ptr<IWalkingWorld> world;
    const std::shared_ptr<config::TSidebarOptions> sidebarOptions;
    std::shared_ptr<minimap::IWaypointCostProvider> waypointCostProvider;

    std::shared_ptr<input::TPlayerMovementIntent> currentIntent;
    /// Of the held key.
    std::optional<worldmap::ECreatureMoveDirection> repeatedDirection;
    int repeatCount = 0;
    /// All times are milliseconds of the clock.
    qint64 lastRepetitionTime = 0;

    std::optional<TTarget> target;
    std::vector<worldmap::ECreatureMoveDirection> path;
    std::size_t pathIndex = 0;
    /// The server must end the old path before a new one is sent.
    bool waitingForStop = false;
    /// How many answers to earlier stops and cancels may still come. They don't concern a path that was sent since.
    int awaitedStops = 0;

    /// Foreseen, but not yet confirmed by the server. No step at all when there is none.
    worldmap::TWorldMapExtent stepInFlight;
    /// The next one may follow when the last one has been shown.
    bool stepCompleted = false;
    qint64 nextStepTime = 0;

    std::optional<worldmap::TWorldMapCoordinate> lastKnownPosition;
    std::optional<worldmap::TWorldMapCoordinate> stalledPosition;
    int stallCount = 0;
};

}
