#pragma once

#include "input/gameaction.h"
#include "network/messagequeuefwd.h"
#include "prey/preyhuntingtaskstorage.h"

namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::protobuf::protocol {
class NameAndOutfit;
}

namespace velmo::prey {

/// Puts what the server tells of preys and hunting tasks into their storages, and sends what the player decides.
/// Numbers that no enumeration has end a message with an exception; what came before them stays. An unknown state of a
/// hunting task is passed over.
class TPreyProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TPreyProtocolMessageHandler(std::shared_ptr<TPreyStorage> preys, std::shared_ptr<TPreyHuntingTaskStorage> tasks,
                                std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void sendBonusReroll(TPreyId slot);
    void sendListReroll(TPreyId slot);
    void sendSelectMonsterFromList(TPreyId slot, int index);
    void sendFreezeAndShowBestiaryMonsters(TPreyId slot);
    void sendSelectMonsterFromBestiary(TPreyId slot, quint16 raceId);
    void sendChangeAutoPreyExtendType(TPreyId slot, EPreyAutomaticExtendType type);

    void sendHuntingTaskListReroll(TPreyId slot);
    void sendHuntingTaskRaceSelection(TPreyId slot);
    void sendHuntingTaskStartHunt(TPreyId slot, quint16 raceId, bool bigHuntAmountSelected);
    void sendHuntingTaskCancelHunt(TPreyId slot);
    void sendHuntingTaskRewardReroll(TPreyId slot);
    void sendHuntingTaskClaimReward(TPreyId slot);

    void handlePreyTimeLeftMessage(const protobuf::protocol::GameserverMessagePreyTimeLeft& message);
    void handlePreyDataMessage(const protobuf::protocol::GameserverMessagePreyData& message);
    void handlePreyPricesMessage(const protobuf::protocol::GameserverMessagePreyPrices& message);
    void handleResourceBalanceMessage(const protobuf::protocol::GameserverMessageResourceBalance& message);
    void handleShowMessageDialogMessage(const protobuf::protocol::GameserverMessageShowMessageDialog& message);
    void handlePreyHuntingTaskDataMessage(const protobuf::protocol::GameserverMessagePreyHuntingTaskData& message);
    void
    handlePreyHuntingTaskBaseDataMessage(const protobuf::protocol::GameserverMessagePreyHuntingTaskBaseData& message);

signals:
    void sendPreyAction(const velmo::protobuf::protocol::GameclientMessagePreyAction& message);
    void sendPreyHuntingTaskAction(const velmo::protobuf::protocol::GameclientMessagePreyHuntingTaskAction& message);
    /// Of the server, about a prey or a hunting task.
    void requestShowMessageDialog(const QString& text);

private:
    TPreyMonsterInfo createMonsterInfo(const protobuf::protocol::NameAndOutfit& creature) const;
    /// Each feature marks what the other one hunts.
    void markCommonRaces();

    const std::shared_ptr<TPreyStorage> preys;
    const std::shared_ptr<TPreyHuntingTaskStorage> tasks;
    const std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory;
};

/// Sends what the player has decided on the page of the preys.
class TPreyGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TPreyGameActionHandler(std::shared_ptr<TPreyProtocolMessageHandler> messageHandler)
        : messageHandler(std::move(messageHandler))
    {
    }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    const std::shared_ptr<TPreyProtocolMessageHandler> messageHandler;
};

}
