#pragma once

#include <QObject>

namespace velmo::qmlcomponents {

/// Numbers of the game that QML documents can call by name. Only enumerations; never instantiated.
class TVelmoEnumsQmlType : public QObject {
    Q_OBJECT

public:
    enum class ECyclopediaMapSelectionType { SelectionTypeArea, SelectionTypeSubArea, SelectionTypePassage };
    Q_ENUM(ECyclopediaMapSelectionType)

    enum class EAntialiasingMode {
        AntialiasingModeNone,
        AntialiasingModeAntialiasing,
        AntialiasingModeRetro,
        _EAntialiasingMode_AfterLast
    };
    Q_ENUM(EAntialiasingMode)

    enum class ECreatureLookDirection { NORTH, EAST, SOUTH, WEST, _ECreatureLookDirection_AfterLast };
    Q_ENUM(ECreatureLookDirection)

    enum class ETournamentPhase {
        TournamentPhaseNone = -1,
        TournamentPhaseRegistration,
        TournamentPhaseRunning,
        TournamentPhaseFinished
    };
    Q_ENUM(ETournamentPhase)

    enum class ETournamentTicketPurchaseState {
        TournamentTicketPurchaseStateNoTicket,
        TournamentTicketPurchaseStatePending,
        TournamentTicketPurchaseStateRegularPurchased,
        TournamentTicketPurchaseStateRestrictedPurchased
    };
    Q_ENUM(ETournamentTicketPurchaseState)

    enum class ETournamentPossibleTicketAction {
        TournamentPossibleTicketActionNoAction,
        TournamentPossibleTicketActionCanBuyAndConfigureTicket,
        TournamentPossibleTicketActionCanConfigureTicket,
        _ETournamentPossibleTicketAction_AfterLast
    };
    Q_ENUM(ETournamentPossibleTicketAction)

    enum class ETournamentServerType {
        TournamentServerTypeNoTournamentWorld,
        TournamentServerTypeRegular,
        TournamentServerTypeRestrictedStore,
        TournamentServerTypeUnknown
    };
    Q_ENUM(ETournamentServerType)

    enum class ETournamentTicketConfigurationState { Reconfigure, BuyRestrictedStore, BuyRegular, RedeemVoucher };
    Q_ENUM(ETournamentTicketConfigurationState)

    enum EWorldType {
        WorldTypeOpenPvP,
        WorldTypeOptionalPvp,
        WorldTypeHardcorePvP,
        WorldTypeRetroOpenPvP,
        WorldTypeRetroHardcorePvP
    };
    Q_ENUM(EWorldType)

    enum class EHouseState {
        HouseStateAuctioned,
        HouseStateUnoccupied,
        HouseStateRented,
        HouseStateTransferPending,
        HouseStateMoveOutPending,
        HouseStateAllStates,
        HouseStateUnknown,
        _EHouseState_AfterLast
    };
    Q_ENUM(EHouseState)

    enum class EHousSortOrder {
        HouseSortByName,
        HouseSortBySize,
        HouseSortByRent,
        HouseSortByBid,
        HouseSortByAuctionEnd,
        _EHousSortOrder_AfterLast
    };
    Q_ENUM(EHousSortOrder)

    enum class EHouseType { HouseTypeHouseOrFlat, HouseTypeGuildHall, _EHouseType_AfterLast };
    Q_ENUM(EHouseType)

    enum class EHouseAction {
        HouseActionNone = -1,
        HouseActionBid = 1,
        HouseActionMoveOut,
        HouseActionTransfer,
        HouseActionCancelMoveOut,
        HouseActionCancelTransfer,
        HouseActionAcceptTransfer,
        HouseActionRejectTransfer,
        _EHouseAction_AfterLast
    };
    Q_ENUM(EHouseAction)

    enum class ETournamentPlaytimeType {
        TournamentPlaytimeTypeDailyOnly,
        TournamentPlaytimeTypeEntireOnly,
        TournamentPlaytimeTypeDailyAndEntire,
        _ETournamentPlaytimeType_AfterLast
    };
    Q_ENUM(ETournamentPlaytimeType)

    enum class EDailyRewardState {
        DailyRewardStateCollected,
        DailyRewardStateNotCollected,
        DailyRewardStateNotAvailable,
        _EDailyRewardState_AfterLast
    };
    Q_ENUM(EDailyRewardState)

    enum class EDailyRewardStreakState {
        AlreadyCollected,
        Expired,
        Running,
        Frozen,
        NeverCollected,
        _EDailyRewardStreakState_AfterLast
    };
    Q_ENUM(EDailyRewardStreakState)

    enum ETeamFinderStatus {
        TeamFinderStatusNotInTeam,
        TeamFinderStatusRequest,
        TeamFinderStatusInvited,
        TeamFinderStatusAccepted,
        TeamFinderStatusRejected,
        _TeamFinderStatus_AfterLast
    };
    Q_ENUM(ETeamFinderStatus)

    enum class EYesNoWarning { Yes, No, Warning };
    Q_ENUM(EYesNoWarning)

    enum class EOutfitSource { OutfitSourceStandard, OutfitSourceQuest, OutfitSourceStore };
    Q_ENUM(EOutfitSource)

    enum class EOutfitType { OutfitTypeOwned, OutfitTypeStoreSold, OutfitTypeUnavailableGoldenOutfit };
    Q_ENUM(EOutfitType)
};

}
