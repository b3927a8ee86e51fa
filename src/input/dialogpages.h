#pragma once

/// The pages of dialogs that game actions open. An action that names none opens the first.
namespace velmo::input {

enum class EOptionsPage { Controls, Hotkeys };
enum class EPreyPage { PreyCreatures, HuntingTasks };
enum class ECyclopediaPage { Items, Bestiary, Character, Charms, Map, Houses };
enum class ESocialPage { FriendList, Invites, AccountSearch, Badges, Configuration, JoinTeam, AssembleTeam };
enum class ETournamentPage { Information, Leaderboard };

}
