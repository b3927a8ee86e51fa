#pragma once

#include "dailyreward/dailyrewardrecords.h"
#include "network/messagequeuefwd.h"

namespace velmo::appearances {
class TAppearancesManager;
}

namespace velmo::dailyreward {

class TDailyRewardStorage;

/// Fills the storage of the daily rewards and sends what the player wants of them. It also tells whether the character
/// is in a resting area, where the bonuses of its reward streak work.
class TDailyRewardProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TDailyRewardProtocolMessageHandler(std::shared_ptr<TDailyRewardStorage> storage,
                                       std::shared_ptr<const appearances::TAppearancesManager> appearances)
        : storage(std::move(storage)), appearances(std::move(appearances))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void requestOpenRewardWall();
    void requestDailyRewardHistory();
    void collectDailyReward(bool useInstantRewardAccess, const TDailyRewardItemWithCountList& objects = {});

public slots:
    void handleRestingAreaStateMessage(const velmo::protobuf::protocol::GameserverMessageRestingAreaState& message);
    // The next three throw std::invalid_argument for a value without a meaning, and nothing has changed then. Only an
    // unknown state of the streak counts as frozen.
    void handleOpenRewardWallMessage(const velmo::protobuf::protocol::GameserverMessageOpenRewardWall& message);
    void handleDailyRewardBasicMessage(const velmo::protobuf::protocol::GameserverMessageDailyRewardBasic& message);
    void handleDailyRewardHistoryMessage(const velmo::protobuf::protocol::GameserverMessageDailyRewardHistory& message);
    void handleCloseRewardWallMessage(const velmo::protobuf::protocol::GameserverMessageCloseRewardWall& message);
    void handleResourceBalanceMessage(const velmo::protobuf::protocol::GameserverMessageResourceBalance& message);
    void handleDailyRewardCollectionStateMessage(
        const velmo::protobuf::protocol::GameserverMessageDailyRewardCollectionState& message);
    void handleShowMessageDialogMessage(const velmo::protobuf::protocol::GameserverMessageShowMessageDialog& message);

signals:
    void restingAreaStateChanged(bool InRestingArea, bool HasBonus, const QString& BonusText);
    void sendOpenRewardWall(const velmo::protobuf::protocol::GameclientMessageOpenRewardWall& OpenRewardWallMessage);
    void sendDailyRewardHistory(
        const velmo::protobuf::protocol::GameclientMessageDailyRewardHistory& DailyRewardHistoryMessage);
    void sendCollectDailyReward(
        const velmo::protobuf::protocol::GameclientMessageCollectDailyReward& CollectDailyRewardMessage);
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void publish(int gameActionType);

    std::shared_ptr<TDailyRewardStorage> storage;
    std::shared_ptr<const appearances::TAppearancesManager> appearances;
};

}
