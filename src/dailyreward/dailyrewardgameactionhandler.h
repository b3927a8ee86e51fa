#pragma once

#include "dailyreward/dailyrewardrecords.h"

namespace velmo::game {
class TPlayerData;
}

namespace velmo::dailyreward {

class TDailyRewardProtocolMessageHandler;
class TDailyRewardStorage;

/// Asks the server for the reward wall, the history and the reward that the player collects. Beginners are refused the
/// wall.
class TDailyRewardGameActionHandler : public QObject {
    Q_OBJECT

public:
    TDailyRewardGameActionHandler(std::shared_ptr<TDailyRewardProtocolMessageHandler> messageHandler,
                                  std::shared_ptr<const game::TPlayerData> playerData,
                                  std::shared_ptr<const TDailyRewardStorage> storage);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void requestOpenRewardWall();
    void requestHistory();
    void collectFixedItems() { collect({}); }
    void collect(const TPickedItems& picked);

    std::shared_ptr<TDailyRewardProtocolMessageHandler> messageHandler;
    std::shared_ptr<const game::TPlayerData> playerData;
    std::shared_ptr<const TDailyRewardStorage> storage;
};

}
