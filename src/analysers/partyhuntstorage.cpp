#include "analysers/partyhuntstorage.h"

#include <utility>

namespace velmo::cyclopedia {

void TPartyHuntStorage::setPartyHuntData(std::vector<TPartyMemberData> newMembers, const TNames& names)
{
    if (newMembers.empty())
        memberNames.clear();
    else if (!names.empty())
        memberNames = names;

    const auto previous = std::exchange(members, std::move(newMembers));
    recalculateTotals();
    if (members != previous)
        emit partyHuntDataChanged();
}

void TPartyHuntStorage::recalculateTotals()
{
    gain = waste = 0;
    for (TPartyMemberData& member : members) {
        const auto name = memberNames.find(member.characterID);
        member.name = name == memberNames.end() ? qtTrId("dummy_unknown") : name->second;
        member.balance = qint64(member.gain - member.waste);
        gain += member.gain;
        waste += member.waste;
    }
}

void TPartyHuntStorage::setLootType(int type)
{
    if (std::exchange(lootType, type) != type)
        emit lootTypeChanged();
}

void TPartyHuntStorage::setSessionStart(qint64 start)
{
    if (std::exchange(sessionStart, start) != start)
        emit sessionStartChanged();
}

void TPartyHuntStorage::setPartyLeaderID(quint32 id)
{
    if (std::exchange(partyLeaderID, id) != id)
        emit partyLeaderIDChanged();
}

void TPartyHuntStorage::setPlayerInParty(bool isInParty, qint64 now)
{
    // An invitation to the next party doesn't prolong the hunt.
    if (std::exchange(playerIsInParty, isInParty) == isInParty && partyStateChangeTime != 0)
        return;
    partyStateChangeTime = now;
    emit playerPartyStateChanged();
}

void TPartyHuntStorage::clear()
{
    setPartyHuntData({}, {});
    setLootType(MarketPrices);
    setSessionStart(0);
    setPartyLeaderID(0);
    partyStateChangeTime = 0;
}

}
