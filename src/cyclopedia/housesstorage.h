#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "cyclopedia/mapitems.h"
#include "cyclopedia/staticdata.h"

#include <map>
#include <memory>
#include <optional>
#include <QObject>

namespace velmo::shared {
class IClockService;
}

namespace velmo::cyclopedia {

/// Unknown until the server has told it.
enum class EHouseState {
    Auctioned = 0,
    Unoccupied = 1,
    Rented = 2,
    TransferPending = 3,
    MoveOutPending = 4,
    /// No house is in it; it serves filters.
    AllStates = 5,
    Unknown = 6
};

// Points in time are seconds since 1970. An error code says why the player can't do something now; 0 for what is
// possible.

struct THouseAuctionInformation {
    /// Empty when nobody has bid.
    QString highestBidderName;
    bool isOwnLimitSet = false;
    THouseActionErrorCode bidErrorCode = 0;
    quint32 end = 0;
    qint64 highestBid = 0;
    qint64 ownBidLimit = 0;
    /// In seconds, when the server told it. Negative when it was over.
    qint64 timeUntilEnd = 0;
};

/// Also while a transfer or a move-out is pending.
struct THouseRentalInformation {
    QString renterName;
    quint32 paidUntil = 0;
    bool isOwnHouse = false;
    THouseActionErrorCode moveOutErrorCode = 0;
    THouseActionErrorCode transferErrorCode = 0;
};

struct THouseTransferInformation {
    quint32 time = 0;
    QString newOwnerName;
    bool hasNewOwnerAccepted = false;
    qint64 price = 0;
    bool isOfferedToMe = false;
    THouseActionErrorCode acceptErrorCode = 0;
    THouseActionErrorCode rejectErrorCode = 0;
    THouseActionErrorCode cancelErrorCode = 0;
};

struct THouseMoveOutInformation {
    quint32 time = 0;
    THouseActionErrorCode cancelErrorCode = 0;
};

struct THouseInformation {
    TStaticHouseInformation staticPart;
    EHouseState state = EHouseState::Unknown;
    /// Otherwise it is about to be renovated.
    bool isRentable = true;
    // Each of them is there in the states that it belongs to, and empty in others.
    std::optional<THouseAuctionInformation> auction = {};
    std::optional<THouseRentalInformation> rental = {};
    std::optional<THouseTransferInformation> transfer = {};
    std::optional<THouseMoveOutInformation> moveOut = {};

    /// May be rich text; the renter's name is escaped in it.
    QString getStateText() const;
};

/// What the character has, as far as limits and waiting times need it.
struct TCharacterHousesInformation {
    /// When the character may bid again.
    quint32 nextBidTime = 0;
    int bidCount = 0;
    int houseCount = 0;
    int guildHallCount = 0;
};

struct THousesLimits {
    int bids = 0;
    int houses = 0;
    int guildHalls = 0;
};

/// All houses of the world with what the server has told of them. The client asks for a town at a time, and forgets the
/// states when nobody looks at them any more.
class THousesStorage : public QObject {
    Q_OBJECT

public:
    explicit THousesStorage(std::shared_ptr<shared::IClockService> clock);

    const std::vector<THouseInformation>& getHouseInformationList();
    /// Sorted, each once.
    QStringList getTownNames();
    /// A house of unknown state for an unknown id.
    THouseInformation getHouseInformation(THouseID id);
    TCharacterHousesInformation getCharacterHousesInformation() const { return characterHouses; }
    THousesLimits getHousesLimits() const { return limits; }
    /// How the encyclopedia's map marks it.
    worldmap::EHouseMarkerKind getHouseMarkerKind(THouseID id) const;
    /// What a rent of the static data is multiplied by.
    double getRentAdjustmentFactor() const { return rentAdjustmentFactor; }

    void setCharacterHousesInformation(const TCharacterHousesInformation& information);
    void setHousesLimits(const THousesLimits& newLimits);
    void setRentAdjustmentFactor(double factor);
    /// Other houses count as NotAuctionable. The kinds may come before the houses themselves are known.
    void setHouseMarkerKinds(std::map<THouseID, worldmap::EHouseMarkerKind> kinds) { markerKinds = std::move(kinds); }

    // The setters of single houses tell nobody; endHouseUpdate does, if beginHouseUpdate was called before. For an
    // unknown id they do nothing.
    void beginHouseUpdate() { isUpdating = true; }
    void endHouseUpdate();
    void setHouseRentable(THouseID id, bool isRentable);
    void setHouseUnoccupied(THouseID id);
    /// Reckons the time until its end.
    void setHouseAuctioned(THouseID id, THouseAuctionInformation auction);
    void setHouseRented(THouseID id, const THouseRentalInformation& rental);
    // These two follow upon setHouseRented, and throw std::runtime_error for a house in any other state.
    void setHouseTransferPending(THouseID id, const THouseTransferInformation& transfer);
    void setHouseMoveOutPending(THouseID id, const THouseMoveOutInformation& moveOut);
    /// All states are unknown afterwards.
    void resetHouseStates();

signals:
    void houseInformationChanged();
    void characterHousesInfoChanged();
    void housesLimitsChanged();
    void rentAdjusmentPercentChanaged();

private:
    std::vector<THouseInformation>& allHouses();
    THouseInformation* find(THouseID id);
    /// Null for an unknown house, else it is in this state and has no details yet.
    THouseInformation* enterState(THouseID id, EHouseState state);
    THouseInformation* findRented(THouseID id, const char* errorText);

    const std::shared_ptr<shared::IClockService> clock;
    std::vector<THouseInformation> houses;
    std::map<THouseID, worldmap::EHouseMarkerKind> markerKinds;
    TCharacterHousesInformation characterHouses;
    THousesLimits limits;
    double rentAdjustmentFactor = 1;
    bool isUpdating = false;
};

}
