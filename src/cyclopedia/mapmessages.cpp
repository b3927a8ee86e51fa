#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/housesstorage.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <stdexcept>

namespace velmo::cyclopedia {

using namespace protobuf::protocol;
using worldmap::EHouseMarkerKind;
using worldmap::TWorldMapCoordinate;

namespace {

TWorldMapCoordinate coordinateOf(const Coordinate& message)
{
    return {int(message.x()), int(message.y()), int(message.z())};
}

EMapAreaState areaStateOf(int number)
{
    if (number < int(EMapAreaState::Locked) || number > int(EMapAreaState::Completed))
        throw std::runtime_error("unhandled enum value");
    return EMapAreaState(number);
}

void applyAreaUnlock(TCyclopediaMapStorage& map, const CyclopediaMapDataAreaUnlock& unlock)
{
    std::map<quint16, TMapAreaProgress> progress;
    for (const auto& area : unlock.unlocked_areas())
        progress[quint16(area.area_id())] = {areaStateOf(area.state()), area.progress()};
    map.setAreaAndSubAreaData(std::move(progress), {unlock.first_area_list().begin(), unlock.first_area_list().end()},
                              {unlock.second_area_list().begin(), unlock.second_area_list().end()});
}

void applyRaid(TCyclopediaMapStorage& map, const CyclopediaMapDataRaid& raid)
{
    enum { Begins, Ends };
    if (raid.state() == Begins)
        map.addActiveRaid(coordinateOf(raid.position()));
    else if (raid.state() == Ends)
        map.removeActiveRaid(coordinateOf(raid.position()));
}

void applyViewpoints(TCyclopediaMapStorage& map, const CyclopediaMapDataViewpoints& viewpoints)
{
    map.resetViewpoints(quint16(viewpoints.id()), quint16(viewpoints.value()));
    for (const auto& viewpoint : viewpoints.found()) {
        if (viewpoint.state() != 0 && viewpoint.state() != 1)
            throw std::runtime_error("unhandled enum value");
        map.setViewpoint(coordinateOf(viewpoint.position()), viewpoint.state() == 1);
    }
}

void applyCreatures(TCyclopediaMapStorage& map, const CyclopediaMapDataSubAreaMonsters& subArea)
{
    using EKind = TMapCreatureOccurrence::EKind;
    std::vector<TMapCreatureOccurrence> creatures;
    for (const auto& race : subArea.races()) {
        const bool isKnownKind = race.state() >= EKind::Common && race.state() <= EKind::Dynamic;
        map.setRaceFlag(TMonsterRaceID(race.race_id()), race.known());
        creatures.push_back({TMonsterRaceID(race.race_id()), isKnownKind ? EKind(race.state()) : EKind::Common});
    }
    map.setCreatureOccurrences(quint16(subArea.subarea_id()), std::move(creatures));
}

void applyDonations(TCyclopediaMapStorage& map, const CyclopediaMapDataAreaDonations& message)
{
    std::map<quint16, TMapAreaDonation> donations;
    for (const auto& donation : message.donations())
        donations[quint16(donation.area_id())] = {donation.active(), donation.amount()};
    map.setAreaDonations(std::move(donations));
    map.setAreaDonationThreshold(message.total());
}

THouseRentalInformation rentalOf(const HouseData& house)
{
    THouseRentalInformation rental{QString::fromStdString(house.renter_name()), house.paid_until(),
                                   house.is_own_house()};
    if (rental.isOwnHouse) {
        rental.moveOutErrorCode = THouseActionErrorCode(house.move_out_disable_reason());
        rental.transferErrorCode = THouseActionErrorCode(house.transfer_disable_reason());
    }
    return rental;
}

THouseTransferInformation transferOf(const HouseData& house)
{
    return {house.transfer_time(),
            QString::fromStdString(house.new_owner_name()),
            house.new_owner_accepted(),
            qint64(house.transfer_price()),
            house.offered_to_me(),
            THouseActionErrorCode(house.accept_transfer_disable_reason()),
            THouseActionErrorCode(house.reject_transfer_disable_reason()),
            THouseActionErrorCode(house.cancel_transfer_disable_reason())};
}

THouseAuctionInformation auctionOf(const HouseData& house)
{
    const auto bidder = QString::fromStdString(house.highest_bidder_name());
    return {bidder,
            house.own_limit_set(),
            THouseActionErrorCode(house.bid_disable_reason()),
            house.auction_end(),
            bidder.isEmpty() ? 0 : qint64(house.highest_bid()),
            house.own_limit_set() ? qint64(house.own_bid_limit()) : 0};
}

void applyHouse(THousesStorage& houses, const HouseData& house)
{
    const THouseID id = house.house_id();
    houses.setHouseRentable(id, house.is_rentable());
    switch (EHouseState(house.state())) {
    case EHouseState::Auctioned:
        return houses.setHouseAuctioned(id, auctionOf(house));
    case EHouseState::Unoccupied:
        return houses.setHouseUnoccupied(id);
    case EHouseState::Rented:
        return houses.setHouseRented(id, rentalOf(house));
    case EHouseState::TransferPending:
        houses.setHouseRented(id, rentalOf(house));
        return houses.setHouseTransferPending(id, transferOf(house));
    case EHouseState::MoveOutPending:
        houses.setHouseRented(id, rentalOf(house));
        return houses.setHouseMoveOutPending(
            id, {house.move_out_time(), THouseActionErrorCode(house.cancel_move_out_disable_reason())});
    default:
        return;
    }
}

}

void TCyclopediaProtocolMessageHandler::handleCyclopediaMapMessage(const GameserverMessageCyclopediaMapData& message)
{
    TCyclopediaMapStorage& map = *storages.map;
    if (message.has_area_unlock())
        applyAreaUnlock(map, message.area_unlock());
    else if (message.has_raid())
        applyRaid(map, message.raid());
    else if (const auto& raid = message.imminent_raid(); message.has_imminent_raid())
        map.updateImminentRaid(quint16(raid.first_id()),
                               raid.has_second_id() ? std::optional(quint16(raid.second_id())) : std::nullopt,
                               quint8(raid.value()));

    if (message.has_viewpoints())
        applyViewpoints(map, message.viewpoints());
    for (const auto& passage : message.passages())
        map.setPassage(coordinateOf(passage.position()), {passage.area_ids().begin(), passage.area_ids().end()});
    for (const auto& subArea : message.subarea_monsters())
        applyCreatures(map, subArea);
    if (message.has_monster_knowledge())
        map.setRaceFlag(TMonsterRaceID(message.monster_knowledge().race_id()), message.monster_knowledge().known());
    if (message.has_area_donations())
        applyDonations(map, message.area_donations());
    if (message.has_player_area())
        map.setPlayerArea(quint16(message.player_area().area_id()));
}

void TCyclopediaProtocolMessageHandler::handleCyclopediaStaticHouseDataMessage(
    const GameserverMessageCyclopediaStaticHouseData& message)
{
    THousesStorage& houses = *storages.houses;
    houses.setCharacterHousesInformation(
        {message.character_houses_value_1(), quint8(message.character_houses_value_2()),
         quint8(message.character_houses_value_3()), quint8(message.character_houses_value_4())});
    houses.setHousesLimits(
        {quint8(message.houses_limit_1()), quint8(message.houses_limit_2()), quint8(message.houses_limit_3())});
    std::map<THouseID, EHouseMarkerKind> markers;
    for (const THouseID id : message.cleared_flag_house_ids())
        markers[id] = EHouseMarkerKind::Owned;
    for (const THouseID id : message.set_flag_house_ids())
        markers[id] = EHouseMarkerKind::Auctioned;
    houses.setHouseMarkerKinds(std::move(markers));
    if (staticMapData)
        staticMapData->updateHouseMarkers(storages.houses);
}

void TCyclopediaProtocolMessageHandler::handleCyclopediaCurrentHouseDataMessage(
    const GameserverMessageCyclopediaCurrentHouseData& message)
{
    if (message.houses().empty())
        return;
    THousesStorage& houses = *storages.houses;
    houses.beginHouseUpdate();
    for (const HouseData& house : message.houses())
        applyHouse(houses, house);
    houses.endHouseUpdate();
}

void TCyclopediaProtocolMessageHandler::handleLoginSuccessMessage(const GameserverMessageLoginSuccess& message)
{
    const bool isTournamentWorld = message.world_tournament_type() != 0;
    storages.houses->setRentAdjustmentFactor(isTournamentWorld ? message.tournament_price_percent() / 100.0 : 1.0);
}

}
