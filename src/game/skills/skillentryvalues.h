#pragma once

#include "game/skills/skillswidgetentrydata.h"

namespace velmo::cyclopedia {
class IExperiencePerHourProvider;
}

/// Experience and skills as the skills widget and the status bar both show them.
namespace velmo::game {

/// 0 for a level that is reached.
qint64 remainingExperienceToLevel(quint16 level, qint64 experience);

/// While experience is gained, the tooltip also tells how long the next level will take.
TSkillsWidgetEntryValues experienceEntryValues(const IPlayerDataProvider& player,
                                               const cyclopedia::IExperiencePerHourProvider* rate);
/// Of the magic level, a way of fighting or fishing.
TSkillsWidgetEntryValues skillEntryValues(const IPlayerDataProvider& player, ESkillType type);
/// Empty for a type without an icon.
QString skillIconSource(ESkillType type);

TSkillsWidgetEntryData::EValueColorType valueColorOf(int value, int base);
/// "220 = 200 +20", and what loyalty adds. Empty for a value that is its base.
QString loyaltyBonusText(int value, int baseValue, int loyaltyValue);

}
