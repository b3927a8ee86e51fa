#include "cyclopedia/housesstorage.h"

#include "shared/text/richtext.h"
#include "shared/time/clockservice.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace velmo::cyclopedia {

namespace {

const QColor AuctionColor(0, 240, 0);

void forgetState(THouseInformation& house)
{
    house.state = EHouseState::Unknown;
    house.auction.reset();
    house.rental.reset();
    house.transfer.reset();
    house.moveOut.reset();
}

}

QString THouseInformation::getStateText() const
{
    if (!isRentable)
        return qtTrId("houses_scheduled_for_renovation");

    switch (state) {
    case EHouseState::Auctioned: {
        QString text = qtTrId("houses_state_auctioned");
        shared::wrapInColorMarkup(text, AuctionColor);
        const bool hasBids = auction && !auction->highestBidderName.isEmpty();
        return hasBids ? text : text + ' ' + qtTrId("houses_state_auctioned_no_bits");
    }
    case EHouseState::Unoccupied:
        return qtTrId("houses_state_unoccupied");
    case EHouseState::Rented:
    case EHouseState::TransferPending:
    case EHouseState::MoveOutPending:
        return qtTrId("houses_state_rented_by") + ' ' + (rental ? rental->renterName.toHtmlEscaped() : QString());
    case EHouseState::Unknown:
        return qtTrId("updating");
    case EHouseState::AllStates:
        break;
    }
    return {};
}

THousesStorage::THousesStorage(std::shared_ptr<shared::IClockService> clock) : clock(std::move(clock)) {}

/// The static data may come later than the session.
std::vector<THouseInformation>& THousesStorage::allHouses()
{
    if (houses.empty())
        for (const TStaticHouseInformation& house : staticHouses())
            houses.push_back({house});
    return houses;
}

THouseInformation* THousesStorage::find(THouseID id)
{
    auto& all = allHouses();
    const auto found =
        std::ranges::find(all, id, [](const THouseInformation& house) { return house.staticPart.houseId; });
    return found == all.end() ? nullptr : &*found;
}

const std::vector<THouseInformation>& THousesStorage::getHouseInformationList()
{
    return allHouses();
}

QStringList THousesStorage::getTownNames()
{
    QStringList towns;
    for (const THouseInformation& house : allHouses())
        towns += house.staticPart.town;
    towns.removeDuplicates();
    towns.sort();
    return towns;
}

THouseInformation THousesStorage::getHouseInformation(THouseID id)
{
    const THouseInformation* const house = find(id);
    return house ? *house : THouseInformation{makeUnknownStaticHouseInformation(id)};
}

worldmap::EHouseMarkerKind THousesStorage::getHouseMarkerKind(THouseID id) const
{
    const auto found = markerKinds.find(id);
    return found == markerKinds.end() ? worldmap::EHouseMarkerKind::NotAuctionable : found->second;
}

void THousesStorage::setCharacterHousesInformation(const TCharacterHousesInformation& information)
{
    characterHouses = information;
    emit characterHousesInfoChanged();
}

void THousesStorage::setHousesLimits(const THousesLimits& newLimits)
{
    limits = newLimits;
    emit housesLimitsChanged();
}

void THousesStorage::setRentAdjustmentFactor(double factor)
{
    if (std::exchange(rentAdjustmentFactor, factor) != factor)
        emit rentAdjusmentPercentChanaged();
}

void THousesStorage::endHouseUpdate()
{
    if (std::exchange(isUpdating, false))
        emit houseInformationChanged();
}

void THousesStorage::setHouseRentable(THouseID id, bool isRentable)
{
    if (auto* const house = find(id))
        house->isRentable = isRentable;
}

THouseInformation* THousesStorage::enterState(THouseID id, EHouseState state)
{
    auto* const house = find(id);
    if (house) {
        forgetState(*house);
        house->state = state;
    }
    return house;
}

void THousesStorage::setHouseUnoccupied(THouseID id)
{
    enterState(id, EHouseState::Unoccupied);
}

void THousesStorage::setHouseAuctioned(THouseID id, THouseAuctionInformation auction)
{
    auction.timeUntilEnd = qint64(auction.end) - clock->currentDateTime().toSecsSinceEpoch();
    if (auto* const house = enterState(id, EHouseState::Auctioned))
        house->auction = std::move(auction);
}

void THousesStorage::setHouseRented(THouseID id, const THouseRentalInformation& rental)
{
    if (auto* const house = enterState(id, EHouseState::Rented))
        house->rental = rental;
}

THouseInformation* THousesStorage::findRented(THouseID id, const char* errorText)
{
    auto* const house = find(id);
    if (house && house->state != EHouseState::Rented)
        throw std::runtime_error(errorText);
    return house;
}

void THousesStorage::setHouseTransferPending(THouseID id, const THouseTransferInformation& transfer)
{
    if (auto* const house = findRented(id, "TransferPending state must extend rented state")) {
        house->state = EHouseState::TransferPending;
        house->transfer = transfer;
    }
}

void THousesStorage::setHouseMoveOutPending(THouseID id, const THouseMoveOutInformation& moveOut)
{
    if (auto* const house = findRented(id, "MoveOutPending state must extend rented state")) {
        house->state = EHouseState::MoveOutPending;
        house->moveOut = moveOut;
    }
}

void THousesStorage::resetHouseStates()
{
    std::ranges::for_each(allHouses(), forgetState);
    emit houseInformationChanged();
}

}
