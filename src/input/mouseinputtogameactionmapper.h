#pragma once

#include "input/gameactionlists.h"

#include <map>
#include <Qt>

namespace velmo::input {

/// The kind of view that was clicked.
enum class EInputContext {
    GameMap,
    BattleList,
    PartyList,
    ObjectSlot,
    ChatText,
    ChatTab,
    Minimap,
    VipList,
    StashDialog,
    CyclopediaMap,
    DepotSearchResult,
    /// In a mapping only: every view that has no row of its own for the click.
    Any
};

/// What a click starts: the first of the types for which the view offers an action.
struct TMouseInputMapping {
    /// Matches every combination, none included.
    static constexpr auto AnyModifiers =
        Qt::KeyboardModifiers(Qt::ShiftModifier | Qt::ControlModifier | Qt::AltModifier);

    EInputContext context;
    Qt::MouseButton button;
    Qt::KeyboardModifiers modifiers;
    std::vector<int> gameActionTypes;
};

/// Decides by the player's control scheme which game action a mouse click starts.
class TMouseInputToGameActionMapper {
public:
    using TMappings = std::vector<TMouseInputMapping>;

    /// The first scheme is in force at once. A number keeps its first mappings.
    void registerControlScheme(quint8 scheme, const TMappings& mappings);

    /// Takes a registered scheme as it is; its loot scheme must be applied again.
    void selectControlScheme(quint8 scheme);

    /// Puts quick loot on the right click (0), Shift and the right click (1) or the left click (2), but only in the
    /// classic control scheme.
    void applyLootScheme(int lootScheme);

    std::vector<int> gameActionTypesFor(EInputContext context, Qt::MouseButton button,
                                        Qt::KeyboardModifiers modifiers) const;

    /// Null when none of the available actions fits.
    std::shared_ptr<IGameAction> defaultGameActionFor(EInputContext context, Qt::MouseButton button,
                                                      Qt::KeyboardModifiers modifiers,
                                                      const TGameActionList& availableActions) const;

private:
    quint8 currentControlScheme = 0;
    TMappings activeMappings;
    std::map<quint8, TMappings> controlSchemes;
};

}
