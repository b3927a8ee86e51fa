#include "gamewindow/cyclopedia/housesmodel.h"

#include "shared/text/texts.h"
#include "shared/text/timetexts.h"

#include <QDateTime>
#include <utility>

namespace velmo::gamewindow {

using namespace cyclopedia;
using T = THousesModel;

namespace {

const THouseAuctionInformation NoAuction;
const THouseRentalInformation NoRental;
const THouseTransferInformation NoTransfer;
const THouseMoveOutInformation NoMoveOut;

const THouseAuctionInformation& auctionOf(const THouseInformation& house)
{
    return house.auction ? *house.auction : NoAuction;
}

const THouseRentalInformation& rentalOf(const THouseInformation& house)
{
    return house.rental ? *house.rental : NoRental;
}

const THouseTransferInformation& transferOf(const THouseInformation& house)
{
    return house.transfer ? *house.transfer : NoTransfer;
}

const THouseMoveOutInformation& moveOutOf(const THouseInformation& house)
{
    return house.moveOut ? *house.moveOut : NoMoveOut;
}

/// With a shorter form for narrow places.
QString dateTexts(quint32 time)
{
    return formatHouseDate(time) + shared::ListSeparator +
           shared::formatServerDateTimeShort(QDateTime::fromSecsSinceEpoch(time));
}

struct THouseRole {
    T::ERole role;
    const char* name;
    QVariant (*value)(const THouseInformation& house, const THousesModel& model);
};

using THouse = const THouseInformation&;
using TModel = const THousesModel&;

/// In the order of ERole, by which they are found.
constexpr THouseRole Roles[] = {
    {T::HouseId, "houseId", [](THouse house, TModel) -> QVariant { return house.staticPart.houseId; }},
    {T::Name, "name", [](THouse house, TModel) -> QVariant { return house.staticPart.name; }},
    {T::Size, "size", [](THouse house, TModel) -> QVariant { return int(house.staticPart.size); }},
    {T::MaxBeds, "maxBeds", [](THouse house, TModel) -> QVariant { return int(house.staticPart.beds); }},
    {T::Rent, "rent", [](THouse house, TModel model) -> QVariant { return model.rentOf(house); }},
    {T::State, "state", [](THouse house, TModel) -> QVariant { return int(house.state); }},
    {T::Town, "town", [](THouse house, TModel) -> QVariant { return house.staticPart.town; }},
    {T::Description, "description", [](THouse house, TModel) -> QVariant { return house.staticPart.description; }},
    {T::IsGuildHall, "isGuildHall", [](THouse house, TModel) -> QVariant { return house.staticPart.isGuildHall; }},
    {T::IsShop, "isShop", [](THouse house, TModel) -> QVariant { return house.staticPart.isShop; }},
    {T::IsRentable, "isRentable", [](THouse house, TModel) -> QVariant { return house.isRentable; }},
    {T::ShortStatusString, "shortStatusString", [](THouse house, TModel) -> QVariant { return house.getStateText(); }},
    {T::HasBids, "hasBids",
     [](THouse house, TModel) -> QVariant { return !auctionOf(house).highestBidderName.isEmpty(); }},
    {T::HighestBidderName, "highestBidderName",
     [](THouse house, TModel) -> QVariant { return auctionOf(house).highestBidderName; }},
    {T::HighestBid, "highestBid", [](THouse house, TModel) -> QVariant { return auctionOf(house).highestBid; }},
    {T::TimeUntilAuctionEnd, "timeUntilAuctionEnd",
     [](THouse house, TModel) -> QVariant { return auctionOf(house).timeUntilEnd; }},
    {T::TimeUntilAuctionEndString, "timeUntilAuctionEndString",
     [](THouse house, TModel) -> QVariant { return shared::formatDurationShort(auctionOf(house).timeUntilEnd); }},
    {T::AuctionEndString, "auctionEndString",
     [](THouse house, TModel) -> QVariant { return formatHouseDate(auctionOf(house).end); }},
    {T::AuctionEndStringMulti, "auctionEndStringMulti",
     [](THouse house, TModel) -> QVariant { return dateTexts(auctionOf(house).end); }},
    {T::OwnLimitSet, "ownLimitSet", [](THouse house, TModel) -> QVariant { return auctionOf(house).isOwnLimitSet; }},
    {T::OwnBidLimit, "ownBidLimit", [](THouse house, TModel) -> QVariant { return auctionOf(house).ownBidLimit; }},
    {T::DisableBidReasonString, "disableBidReasonString",
     [](THouse house, TModel model) -> QVariant {
         return getBidErrorText(auctionOf(house).bidErrorCode, model.characterHouses, model.limits,
                                house.staticPart.isGuildHall);
     }},
    {T::RenterName, "renterName", [](THouse house, TModel) -> QVariant { return rentalOf(house).renterName; }},
    {T::PaidUntilString, "paidUntilString",
     [](THouse house, TModel) -> QVariant { return formatHouseDate(rentalOf(house).paidUntil); }},
    {T::PaidUntilStringMulti, "paidUntilStringMulti",
     [](THouse house, TModel) -> QVariant { return dateTexts(rentalOf(house).paidUntil); }},
    {T::IsOwnHouse, "isOwnHouse", [](THouse house, TModel) -> QVariant { return rentalOf(house).isOwnHouse; }},
    {T::DisableMoveOutReasonString, "disableMoveOutReasonString",
     [](THouse house, TModel) -> QVariant { return getOwnHouseErrorText(rentalOf(house).moveOutErrorCode); }},
    {T::DisableTransferReasonString, "disableTransferReasonString",
     [](THouse house, TModel) -> QVariant { return getOwnHouseErrorText(rentalOf(house).transferErrorCode); }},
    {T::TransferTimestampString, "transferTimestampString",
     [](THouse house, TModel) -> QVariant { return formatHouseDate(transferOf(house).time); }},
    {T::TransferTimestampStringMulti, "transferTimestampStringMulti",
     [](THouse house, TModel) -> QVariant { return dateTexts(transferOf(house).time); }},
    {T::NewOwnerName, "newOwnerName", [](THouse house, TModel) -> QVariant { return transferOf(house).newOwnerName; }},
    {T::HasNewOwnerAccepted, "hasNewOwnerAccepted",
     [](THouse house, TModel) -> QVariant { return transferOf(house).hasNewOwnerAccepted; }},
    {T::TransferPrice, "transferPrice", [](THouse house, TModel) -> QVariant { return transferOf(house).price; }},
    {T::IsHouseOfferedToMe, "isHouseOfferedToMe",
     [](THouse house, TModel) -> QVariant { return transferOf(house).isOfferedToMe; }},
    {T::DisableAcceptTransferReasonString, "disableAcceptTransferReasonString",
     [](THouse house, TModel) -> QVariant { return getIncomingTransferErrorText(transferOf(house).acceptErrorCode); }},
    {T::DisableRejectTransferReasonString, "disableRejectTransferReasonString",
     [](THouse house, TModel) -> QVariant { return getIncomingTransferErrorText(transferOf(house).rejectErrorCode); }},
    {T::DisableCancelTransferReasonString, "disableCancelTransferReasonString",
     [](THouse house, TModel) -> QVariant { return getOwnHouseErrorText(transferOf(house).cancelErrorCode); }},
    {T::MoveOutTimestampString, "moveOutTimestampString",
     [](THouse house, TModel) -> QVariant { return formatHouseDate(moveOutOf(house).time); }},
    {T::MoveOutTimestampStringMulti, "moveOutTimestampStringMulti",
     [](THouse house, TModel) -> QVariant { return dateTexts(moveOutOf(house).time); }},
    {T::DisableCancelMoveOutReasonString, "disableCancelMoveOutReasonString",
     [](THouse house, TModel) -> QVariant { return getOwnHouseErrorText(moveOutOf(house).cancelErrorCode); }},
};

/// The text of a numbered series.
QString errorText(const char* series, int code, int lastCode)
{
    if (code == 0)
        return {};
    return code < 0 || code > lastCode ? qtTrId("error_code_internal")
                                       : qtTrId((QByteArray(series) + QByteArray::number(code)).constData());
}

/// What can be bid for comes first.
int houseStateSortRank(EHouseState state)
{
    switch (state) {
    case EHouseState::Auctioned:
        return 0;
    case EHouseState::Rented:
    case EHouseState::TransferPending:
    case EHouseState::MoveOutPending:
        return 1;
    case EHouseState::Unoccupied:
        return 2;
    default:
        return 3;
    }
}

/// Numbers in names would be sorted by their digits in the C locale.
QLocale sortingLocale()
{
    return QLocale() == QLocale::c() ? QLocale(QLocale::English) : QLocale();
}

}

QString getBidErrorText(int code, const TCharacterHousesInformation& character, const THousesLimits& limits,
                        bool isGuildHall)
{
    enum { TooSoon = 4, TooManyHouses = 12, TooManyBids = 13, LastCode = 22 };

    const QString text = errorText("houses_error_message_bid", code, LastCode);
    switch (code) {
    case TooSoon:
        return text.arg(formatHouseDate(character.nextBidTime));
    case TooManyHouses:
        return isGuildHall ? text.arg(formatHouseAmount(character.guildHallCount), formatHouseAmount(limits.guildHalls))
                           : text.arg(formatHouseAmount(character.houseCount), formatHouseAmount(limits.houses));
    case TooManyBids:
        return text.arg(formatHouseAmount(character.bidCount), formatHouseAmount(limits.bids));
    default:
        return text;
    }
}

QString getOwnHouseErrorText(int code)
{
    constexpr int LastCode = 26;
    return errorText("houses_error_message_own_house", code, LastCode);
}

QString getIncomingTransferErrorText(int code)
{
    constexpr int LastCode = 16;
    return errorText("houses_error_message_incoming_transfer", code, LastCode);
}

QString formatHouseAmount(int count)
{
    return QStringLiteral("%1 %2").arg(QString::number(count),
                                       count == 1 ? qtTrId("houses_amount_singular") : qtTrId("houses_amount_plural"));
}

QString formatHouseDate(quint32 time)
{
    return shared::formatServerDateTime(QDateTime::fromSecsSinceEpoch(time));
}

quint32 THousesModel::rentOf(const THouseInformation& house) const
{
    return quint32(house.staticPart.rent * rentAdjustmentFactor);
}

void THousesModel::setRentAdjustmentFactor(double factor)
{
    rentAdjustmentFactor = factor;
    if (!entries.empty())
        emit dataChanged(index(0), index(rowCount() - 1), {Rent});
}

QHash<int, QByteArray> THousesModel::roleNames() const
{
    QHash<int, QByteArray> names;
    for (const THouseRole& role : Roles)
        names[role.role] = role.name;
    return names;
}

QVariant THousesModel::dataForEntry(const THouseInformation& house, int role) const
{
    const int place = role - HouseId;
    return place >= 0 && place < std::ssize(Roles) ? Roles[place].value(house, *this) : QVariant();
}

THousesSortProxyModel::THousesSortProxyModel(QObject* parent) : QSortFilterProxyModel(parent), collator(sortingLocale())
{
    collator.setNumericMode(true);
    collator.setCaseSensitivity(Qt::CaseInsensitive);
    setSourceModel(&model);
    sort(0);
}

template <typename TValue>
void THousesSortProxyModel::set(TValue& member, const TValue& value, void (THousesSortProxyModel::*changed)())
{
    if (std::exchange(member, value) == value)
        return;
    invalidate();
    emit(this->*changed)();
}

void THousesSortProxyModel::setTownFilter(const QString& town)
{
    set(townFilter, town, &THousesSortProxyModel::townFilterChanged);
}

void THousesSortProxyModel::setStateFilter(EHouseState state)
{
    set(stateFilter, state, &THousesSortProxyModel::stateFilterChanged);
}

void THousesSortProxyModel::setHouseTypeFilter(EHouseType type)
{
    set(houseTypeFilter, type, &THousesSortProxyModel::houseTypeFilterChanged);
}

void THousesSortProxyModel::setSortOrder(EHousSortOrder order)
{
    set(sortOrder, order, &THousesSortProxyModel::sortOrderChanged);
}

bool THousesSortProxyModel::filterAcceptsRow(int row, const QModelIndex&) const
{
    const THouseInformation& house = model.getHouses()[std::size_t(row)];
    const bool wantsGuildHalls = houseTypeFilter == EHouseType::HouseTypeGuildHall;
    return passesTown(house) && house.staticPart.isGuildHall == wantsGuildHalls && passesState(house.state);
}

bool THousesSortProxyModel::passesTown(const THouseInformation& house) const
{
    if (townFilter.isEmpty())
        return true;
    if (townFilter.compare(qtTrId("houses_my_houses_town_name"), Qt::CaseInsensitive) == 0)
        return rentalOf(house).isOwnHouse || auctionOf(house).isOwnLimitSet || transferOf(house).isOfferedToMe;
    return townFilter.compare(house.staticPart.town, Qt::CaseInsensitive) == 0;
}

bool THousesSortProxyModel::passesState(EHouseState state) const
{
    if (stateFilter == EHouseState::Auctioned)
        return state == EHouseState::Auctioned;
    if (stateFilter == EHouseState::Rented)
        return houseStateSortRank(state) == houseStateSortRank(EHouseState::Rented);
    return true;
}

bool THousesSortProxyModel::lessThan(const QModelIndex& leftIndex, const QModelIndex& rightIndex) const
{
    const THouseInformation& left = model.getHouses()[std::size_t(leftIndex.row())];
    const THouseInformation& right = model.getHouses()[std::size_t(rightIndex.row())];
    const auto byName = [&] { return collator.compare(left.staticPart.name, right.staticPart.name) < 0; };
    const auto less = [&](auto leftValue, auto rightValue) {
        return leftValue != rightValue ? leftValue < rightValue : byName();
    };

    switch (sortOrder) {
    case EHousSortOrder::HouseSortBySize:
        return less(left.staticPart.size, right.staticPart.size);
    case EHousSortOrder::HouseSortByRent:
        return less(model.rentOf(left), model.rentOf(right));
    case EHousSortOrder::HouseSortByBid:
    case EHousSortOrder::HouseSortByAuctionEnd:
        break;
    default:
        return byName();
    }

    if (left.state != EHouseState::Auctioned || right.state != EHouseState::Auctioned)
        return less(houseStateSortRank(left.state), houseStateSortRank(right.state));
    const THouseAuctionInformation& leftAuction = auctionOf(left);
    const THouseAuctionInformation& rightAuction = auctionOf(right);
    const bool leftHasNoBids = leftAuction.highestBidderName.isEmpty();
    const bool rightHasNoBids = rightAuction.highestBidderName.isEmpty();
    if (leftHasNoBids || rightHasNoBids)
        return less(leftHasNoBids, rightHasNoBids);
    return sortOrder == EHousSortOrder::HouseSortByBid ? less(rightAuction.highestBid, leftAuction.highestBid)
                                                       : less(leftAuction.timeUntilEnd, rightAuction.timeUntilEnd);
}

}
