#pragma once

#include "world/player.h"

/// The marks of a creature; some depend on who looks. The numbers are the protocol's.
namespace localworld {

enum class ESkull : quint8 { None = 0, White = 3, Red = 4 };
enum class EPartyMark : quint8 {
    None = 0,
    Host = 1,
    Guest = 2,
    Member = 3,
    Leader = 4,
    SharingMember = 5,
    SharingLeader = 6,
    OtherParty = 11
};
enum EInspectionMark : quint8 { MayInspectViewer = 1, LetsViewerInspect = 4, AsksToInspect = 8 };

inline constexpr int KillsForRedSkull = 3;

ESkull skullOf(const TCreature& creature);
ESpeechMark speechMark(const TPlayer& viewer, const TCreature& creature);
EPartyMark partyMark(const TPlayer& viewer, const TCreature& creature);
quint8 inspectionMarks(const TPlayer& viewer, const TCreature& creature);

}
