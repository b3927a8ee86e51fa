#pragma once

#include "tournament/tournamentrecords.h"

namespace velmo::protobuf::protocol {
class GameserverMessageTournamentLeaderboard;
class TournamentCharacterData;
class TournamentInfoPhaseData;
class TournamentInfoPurchaseData;
class TournamentInfoServerConfigurationData;
class TournamentInfoTicketConfigurationData;
}

/// The records of the server's messages, turned into the tournament's own. Numbers that the protocol doesn't know
/// throw.
namespace velmo::tournament {

TTournamentPurchaseData convertPurchaseData(const protobuf::protocol::TournamentInfoPurchaseData& data);
TTournamentPhaseData convertPhaseData(const protobuf::protocol::TournamentInfoPhaseData& data);
TTournamentConfigurationData
convertConfiguration(const protobuf::protocol::TournamentInfoServerConfigurationData& data);
TTournamentInfoTicketConfigurationData
convertTicketConfiguration(const protobuf::protocol::TournamentInfoTicketConfigurationData& data);
TTournamentCharacterData convertCharacter(const protobuf::protocol::TournamentCharacterData& data);

/// The rows with what their ranks win, if the message tells it.
std::vector<TTournamentLeaderboardEntry>
convertLeaderboardEntries(const protobuf::protocol::GameserverMessageTournamentLeaderboard& message);

/// Of a "reward_set" in the order of the document; a value that isn't there is 0. None for a damaged document.
std::vector<TTournamentReward> readRewards(const QByteArray& json);

}
