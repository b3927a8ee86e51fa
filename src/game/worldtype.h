#pragma once

namespace velmo::game {

/// How far players may fight each other.
enum class EWorldType { Unknown = -1, OpenPvP, OptionalPvP, HardcorePvP, RetroOpenPvP, RetroHardcorePvP };

enum class EWorldTournamentType { None, Regular, RestrictedStore };

}
