#include "gamewindow/login/characterinformationmodeldata.h"

#include "shared/colors.h"
#include "shared/text/gametexts.h"

namespace velmo::gamewindow {

using namespace authentication;
using enum ETournamentPhase;
using enum ETournamentServerType;
using enum ETournamentTicketPurchaseState;

namespace {

using TRow = TCharacterInformationModelData;

TRow::ETournamentParticipantState participantState(const TPlaydataWorld& world, ETournamentPhase phase,
                                                   ETournamentTicketPurchaseState ticket)
{
    if (!world.isTournamentWorld())
        return TRow::NoTournament;

    const bool isRegularTicket = ticket == TournamentTicketPurchaseStateRegularPurchased;
    const bool hasTicket = isRegularTicket || ticket == TournamentTicketPurchaseStateRestrictedPurchased;
    const bool ticketFits = hasTicket && isRegularTicket == (world.tournamentServerType == TournamentServerTypeRegular);
    if (phase == TournamentPhaseRegistration)
        return ticketFits  ? TRow::TicketBought
               : hasTicket ? TRow::TicketBoughtForOtherServertype
                           : TRow::NoTicketBought;
    return phase == TournamentPhaseRunning && ticketFits ? TRow::TournamentActive : TRow::NoTournament;
}

QString worldRulesText(const TPlaydataWorld& world, bool isPlayable)
{
    QStringList rules;
    if (isPlayable)
        rules += shared::worldPvpTypeText(world.pvpType);
    if (world.tournamentServerType == TournamentServerTypeRegular)
        rules += qtTrId("tournament_type_regular");
    if (world.tournamentServerType == TournamentServerTypeRestrictedStore)
        rules += qtTrId("tournament_type_restricted_store");
    return rules.join(", ");
}

QString worldColumnText(const TPlaydataWorld& world, bool isPlayable, ETournamentPhase phase)
{
    if (!isPlayable && phase != TournamentPhaseRegistration)
        return qtTrId("characterselection_not_acitve_tournament");
    if (!isPlayable)
        return qtTrId("characterselection_tournament_world") + ' ' + qtTrId("tournament_phase_signup");

    QStringList parts{world.name};
    if (world.isTournamentWorld())
        parts += qtTrId("characterselection_tournament_world");
    if (world.previewState != 0)
        parts += qtTrId("characterselection_experimental_world");
    return parts.join(", ");
}

}

TOutfitQMLInformation::TOutfitQMLInformation(quint16 outfitId, const appearances::TOutfitConfiguration& outfit,
                                             QObject* parent)
    : QObject(parent)
    , id(outfitId)
    , headColor(shared::outfitColorFromIndex(outfit.headColor))
    , torsoColor(shared::outfitColorFromIndex(outfit.torsoColor))
    , legsColor(shared::outfitColorFromIndex(outfit.legsColor))
    , detailColor(shared::outfitColorFromIndex(outfit.detailColor))
    , firstAddOn(outfit.firstAddOn)
    , secondAddOn(outfit.secondAddOn)
{
}

TCharacterInformationModelData::TCharacterInformationModelData(const TPlaydataCharacter& character,
                                                               const TPlaydataWorld& itsWorld, ETournamentPhase phase,
                                                               ETournamentTicketPurchaseState ticket)
    : characterName(character.name)
    , remainingDailySeconds(int(character.remainingDailyPlaytime))
    , remainingEntireSeconds(int(character.remainingEntirePlaytime))
    , tournamentPlaytimeType(character.playtimeType)
    , playtimeReductionOnActiveBattleSign(character.playtimeReductionOnActiveBattleSign)
    , tournamentParticipantState(participantState(itsWorld, phase, ticket))
    , isMainCharacter(character.isMainCharacter)
    , dailyRewardState(character.dailyRewardState)
    , isHidden(character.isHidden)
{
    const bool isPlayable =
        !itsWorld.isTournamentWorld() || (phase == TournamentPhaseRunning && character.isTournamentParticipant);
    level = isPlayable ? QString::number(character.level) : "---";
    vocation = isPlayable ? character.vocation : "---";
    outfit = isPlayable ? new TOutfitQMLInformation(character.outfitId, character.outfit, this)
                        : new TOutfitQMLInformation(0, {}, this);
    world = worldColumnText(itsWorld, isPlayable, phase);
    worldRules = worldRulesText(itsWorld, isPlayable);
}

}
