#pragma once

/// The pages of dialogs that game actions open; the first one is where a dialog begins.
namespace velmo::input {

enum class EOptionsPage { Controls, Hotkeys };
enum class EPreyPage { PreyCreatures, HuntingTasks };
enum class ECyclopediaPage { Items, Bestiary, Character, Charms, Map, Houses };
enum class ESocialPage { FriendList, Invites, AccountSearch, Badges, Configuration, JoinTeam, AssembleTeam };
enum class ETournamentPage { Information, Leaderboard };

}
