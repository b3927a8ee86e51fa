#include "cyclopedia/bestiarytracker.h"

#include "cyclopedia/staticdata.h"
#include "network/messageconnections.h"
#include "shared/text/texts.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"

#include <algorithm>

namespace velmo::cyclopedia {

using namespace protobuf::protocol;

bool TBestiaryTrackerStorage::isTracked(TMonsterRaceID race) const
{
    return std::ranges::count(trackedMonsters, race, &TBestiaryTrackerEntry::raceId) > 0;
}

void TBestiaryTrackerStorage::setTrackedMonsters(std::vector<TBestiaryTrackerEntry> monsters)
{
    trackedMonsters = std::move(monsters);
    emit trackedMonstersChanged();
    emit canTrackMoreMonstersChanged();
}

void TBestiaryTrackerProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TBestiaryTrackerProtocolMessageHandler::handleBestiaryTrackerMessage);
}

void TBestiaryTrackerProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TBestiaryTrackerProtocolMessageHandler::sendTrackBestiaryRace);
}

void TBestiaryTrackerProtocolMessageHandler::handleBestiaryTrackerMessage(
    const GameserverMessageBestiaryTracker& message)
{
    std::vector<TBestiaryTrackerEntry> monsters;
    for (const BestiaryTrackerEntry& entry : message.entries()) {
        const auto race = TMonsterRaceID(entry.race_id());
        monsters.push_back({.raceId = race,
                            .name = shared::capitalizeWords(findStaticMonsterInformation(race).name),
                            .currentKills = entry.kill_count(),
                            .killsForDetails1 = quint16(entry.kills_for_details_1()),
                            .killsForDetails2 = quint16(entry.kills_for_details_2()),
                            .killsForDetails3 = quint16(entry.kills_for_details_3()),
                            .isFullyUnlocked = entry.fully_unlocked()});
    }
    storage->setTrackedMonsters(std::move(monsters));
}

void TBestiaryTrackerProtocolMessageHandler::trackBestiaryRace(TMonsterRaceID race, bool track)
{
    GameclientMessageTrackBestiaryRace message;
    message.set_race_id(race);
    message.set_track(track);
    emit sendTrackBestiaryRace(message);
}

}
