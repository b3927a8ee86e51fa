#pragma once

#include "teamfinder/teamfinderdata.h"

#include <memory>

namespace velmo::cyclopedia {
class TCyclopediaMapStaticDataStorage;
}

namespace velmo::teamfinder {

/// "Boss", "Hunt" ...
QString teamFinderActivityTypeText(int type);

/// Finds the names of bosses, quests and parts of the world.
class TTeamfinderActivityNameResolver {
public:
    explicit TTeamfinderActivityNameResolver(
        std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage> staticMapData)
        : staticMapData(std::move(staticMapData))
    {
    }

    /// Empty without an activity, and for one that the client's data don't know.
    QString activityName(const TTeamActivity& activity) const;
    /// Further words for a part of the world.
    QString activityAlias(const TTeamActivity& activity) const;

private:
    std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage> staticMapData;
};

}
