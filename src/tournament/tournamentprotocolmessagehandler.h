#pragma once

#include "input/gameaction.h"
#include "network/messagequeuefwd.h"
#include "tournament/tournamentstorages.h"

namespace velmo::tournament {

/// Fills the storages of the tournament with what the server tells, and carries the requests of its dialogs to the
/// server.
class TTournamentProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    static constexpr int EntriesPerPage = 20;

    TTournamentProtocolMessageHandler(std::shared_ptr<TTournamentInformationStorage> information,
                                      std::shared_ptr<TTournamentLeaderboardStorage> leaderboard,
                                      std::shared_ptr<TTournamentLeaderboardWidgetStorage> widget)
        : information(std::move(information)), leaderboard(std::move(leaderboard)), widget(std::move(widget))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void requestInformation();
    /// Pages count from 1. Without a name the server chooses the world.
    void requestLeaderboardPage(const QString& world, int page);
    /// The page with this character.
    void searchLeaderboardCharacter(const QString& character, const QString& world);
    void requestOwnLeaderboardPage();
    // The rows of the sidebar widget, which the server sends as long as it is wanted.
    void subscribeOwnRankUpdates(bool subscribe);
    void subscribeTopTenUpdates(bool subscribe);
    void sendTicketAction(ETicketAction action, const QString& region, int vocation, const QString& startingLocation);
    void claimReward(quint8 rewardId);

    void handleTournamentInformationMessage(const protobuf::protocol::GameserverMessageTournamentInformation& message);
    void handleTournamentLeaderboardMessage(const protobuf::protocol::GameserverMessageTournamentLeaderboard& message);
    void handleMessageMessage(const protobuf::protocol::GameserverMessageMessage& message);
    void handleResourceBalanceMessage(const protobuf::protocol::GameserverMessageResourceBalance& message);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void sendTournamentLeaderboard(const velmo::protobuf::protocol::GameclientMessageTournamentLeaderboard& message);
    void sendSubscribeToUpdates(const velmo::protobuf::protocol::GameclientMessageSubscribeToUpdates& message);
    void sendTournamentInformation(const velmo::protobuf::protocol::GameclientMessageTournamentInformation& message);
    void sendTournamentTicketAction(const velmo::protobuf::protocol::GameclientMessageTournamentTicketAction& message);
    void sendClaimTournamentReward(const velmo::protobuf::protocol::GameclientMessageClaimTournamentReward& message);
    void requestShowTournamentMessage(const QString& text);

private:
    void subscribe(int topic, bool on);

    const std::shared_ptr<TTournamentInformationStorage> information;
    const std::shared_ptr<TTournamentLeaderboardStorage> leaderboard;
    const std::shared_ptr<TTournamentLeaderboardWidgetStorage> widget;
};

}
