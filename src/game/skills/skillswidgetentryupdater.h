#pragma once

#include "game/skills/experiencerates.h"
#include "game/skills/skillswidgetentrydata.h"

#include <memory>

namespace velmo::game {

class IPremiumStatusProvider;

/// Fills rows with a character's values: texts, colours, bars and tooltips.
class TSkillsWidgetEntryUpdater {
public:
    /// Does nothing without player data. A heading only gets the tooltip of its group, and the button of the experience
    /// boost whether it is offered.
    void updateEntry(TSkillsWidgetEntryData& row);

    std::shared_ptr<const IPlayerDataProvider> playerData;
    /// Without one, no row tells how long the next level will take.
    std::shared_ptr<const cyclopedia::IExperiencePerHourProvider> experiencePerHourProvider;
    /// Empty counts as a free account.
    std::shared_ptr<const IPremiumStatusProvider> premiumStatusProvider;

private:
    TSkillsWidgetEntryValues valuesOf(ESkillType type) const;

    shared::TExperienceGainChangeTracker gainChangeTracker;
};

}
