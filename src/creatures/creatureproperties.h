#pragma once

#include <QtGlobal>

/// What the server tells about a creature in numbers of its own.
namespace velmo::creatures {

enum class ECreatureType : quint8 { Player, Monster, Npc, Summon };

enum class EVocation : quint8 { None, Knight, Paladin, Sorcerer, Druid };

/// The shield beside a creature, as the player sees it. The three pairs after Leader share experience; they differ in
/// the shield only.
enum class EPartyFlag : quint8 {
    None,
    /// Has invited the player. If it is his own flag, he has invited others.
    Host,
    Invited,
    Member,
    Leader,
    SharingMember,
    SharingLeader,
    IdleSharingMember,
    IdleSharingLeader,
    BlockedSharingMember,
    BlockedSharingLeader,
    OtherParty
};

/// The speech category of a character whom a player has hired.
inline constexpr quint8 HirelingSpeechCategory = 7;

/// One of the further signs beside a creature's name. Players and other creatures have a strip of pictures each.
struct TCreatureIcon {
    enum class EKind : quint8 { Player, Creature };

    EKind kind = EKind::Player;
    /// 0 is none.
    quint8 icon = 0;
    /// Written beside the picture.
    quint16 number = 0;

    bool operator==(const TCreatureIcon&) const = default;
};

}
