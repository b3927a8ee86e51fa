#pragma once

#include "input/gameactionlists.h"

#include <QPoint>

namespace velmo::appearances {
class TWorldMapAppearanceInstance;
}
namespace velmo::input {
class TGenericObjectGameActionProvider;
}

namespace velmo::worldmap {

class TWorldMapPicker;
class TWorldMapStorage;
struct TStackedObject;
struct TWorldMapPickResult;

/// What can be done at a point of the map. Each kind of action has its own object there: a look may mean another thing
/// of the stack than a use or a drag. Of all that a plain click might do, at most one smart click is in the list.
class TWorldMapGameActionProvider {
public:
    TWorldMapGameActionProvider(std::shared_ptr<const TWorldMapPicker> picker,
                                std::shared_ptr<const input::TGenericObjectGameActionProvider> objectProvider);

    void setMapBugReportsAllowed(bool allowed) { mayReportBugs = allowed; }

    /// The point is in world pixels.
    void getGameActions(input::TGameActionList& actions, QPoint point) const;

    /// What should light up while the action is the one that a click would start; null for nothing.
    const appearances::TWorldMapAppearanceInstance*
    findGameActionTargetField(const std::shared_ptr<input::IGameAction>& action,
                              const TWorldMapStorage& worldMap) const;

private:
    void addFieldActions(input::TGameActionList& actions, const TWorldMapPickResult& picked, QPoint point) const;
    input::TGameActionList actionsOn(const TStackedObject& object, const TWorldMapPickResult& picked,
                                     std::span<const int> types) const;

    const std::shared_ptr<const TWorldMapPicker> picker;
    const std::shared_ptr<const input::TGenericObjectGameActionProvider> objectProvider;
    bool mayReportBugs = false;
};

}
