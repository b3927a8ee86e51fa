#pragma once

namespace velmo::shared {

/// Why a screenshot is taken.
enum class EScreenshotEvent {
    // The server tells of these, by the same numbers.
    Achievement = 1,
    BestiaryEntryCompleted,
    BestiaryEntryUnlocked,
    BossDefeated,
    DeathPvE,
    DeathPvP,
    LevelUp,
    PlayerKillAssist,
    PlayerKill,
    PlayerAttacking,
    TreasureFound,
    SkillUp,

    // The client notices these.
    HighestDamageDealt = 50,
    HighestHealingDone,
    ValuableLoot,
    LowHealth,

    /// Kept in case something happens in the next seconds.
    BacklogFrame = 100,
    Hotkey
};

}
