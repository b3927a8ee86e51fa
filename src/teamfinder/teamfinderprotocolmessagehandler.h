#pragma once

#include "network/messagequeuefwd.h"
#include "teamfinder/teamfinderdata.h"

#include <memory>
#include <QObject>

namespace velmo::chat {
class TWhiteBlacklist;
}
namespace velmo::protobuf::protocol {
class TeamFinderSettings;
}

namespace velmo::teamfinder {

class TTeamFinderStorage;

TTeamParameters convertTeamFinderSettingsFromProtobuf(const protobuf::protocol::TeamFinderSettings& settings);
protobuf::protocol::TeamFinderSettings convertTeamFinderSettingsToProtobuf(const TTeamParameters& parameters);

/// The messages about teams, in both directions. Who is ignored and wants to join the player's team is rejected without
/// a question.
class TTeamFinderProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TTeamFinderProtocolMessageHandler(std::shared_ptr<TTeamFinderStorage> storage)
        : storage(std::move(storage))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;
    /// Without one, nobody is ignored.
    void setWhiteBlacklist(std::shared_ptr<chat::TWhiteBlacklist> list) { whiteBlacklist = std::move(list); }

    // The leader's team
    void requestOwnTeam();
    /// Free places that aren't given follow from a size above 1, and a size that isn't given from the free places.
    void publishTeamSettings(TTeamParameters parameters);
    /// The server's answer brings the change.
    void updateTeamSettings(const TTeamParameters& parameters);
    void unlistTeam();
    void sendMemberStatus(quint32 characterId, ETeamFinderStatus status);

    // The teams of others
    void requestTeamList();
    void joinTeam(quint32 teamId);
    void leaveTeam(quint32 teamId);

public slots:
    void
    handleTeamFinderTeamLeaderMessage(const velmo::protobuf::protocol::GameserverMessageTeamFinderTeamLeader& message);
    void
    handleTeamFinderTeamMemberMessage(const velmo::protobuf::protocol::GameserverMessageTeamFinderTeamMember& message);

signals:
    void sendTeamFinderAssembleTeam(const velmo::protobuf::protocol::GameclientMessageTeamFinderAssembleTeam& message);
    void sendTeamFinderJoinTeam(const velmo::protobuf::protocol::GameclientMessageTeamFinderJoinTeam& message);
    // There is news to ask for.
    void ownTeamUpdateAvailable();
    void teamLisUpdateAvailable();
    /// The list that was asked for is in the storage; it may be the same as before.
    void teamListReceived();

private:
    const std::shared_ptr<TTeamFinderStorage> storage;
    std::shared_ptr<chat::TWhiteBlacklist> whiteBlacklist;
};

}
