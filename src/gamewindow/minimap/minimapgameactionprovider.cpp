#include "gamewindow/minimap/minimapgameactionprovider.h"

#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "minimap/minimapmarkerstorage.h"

namespace velmo::minimap {

using namespace input;

namespace {

TGameActionList actionsOfEveryField(const worldmap::TWorldMapCoordinate& field,
                                    const worldmap::TWorldMapCoordinate& walkTarget)
{
    const auto walk = makeTargetCoordinateMovementAction(walkTarget, false);
    TGameActionList actions = {walk};
    addGameAction<TGameActionSmartClick>(actions, walk);
    addGameAction<TGameActionTeleportToCoordinate>(actions, field);
    addGameAction<TGameActionContextMenu>(actions);
    return actions;
}

}

TGameActionList TMinimapGameActionProvider::getGameActionsForCoordinate(const worldmap::TWorldMapCoordinate& field,
                                                                        const worldmap::TWorldMapCoordinate& walkTarget)
{
    TGameActionList actions = actionsOfEveryField(field, walkTarget);
    addGameAction<TGameActionShowDialogCreateMinimapMarker>(actions, field);
    return actions;
}

TGameActionList TMinimapGameActionProvider::getGameActionsForMarker(const TMinimapMarker& marker,
                                                                    const worldmap::TWorldMapCoordinate& walkTarget)
{
    TGameActionList actions = actionsOfEveryField(marker.coordinate, walkTarget);
    addGameAction<TGameActionShowDialogEditMinimapMarker>(
        actions, payload::TMarker{marker.coordinate, marker.symbol, marker.description, marker.lastModified});
    addGameAction<TGameActionDeleteMinimapMarker>(actions, marker.coordinate);
    return actions;
}

}
