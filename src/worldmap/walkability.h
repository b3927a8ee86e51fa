#pragma once

namespace velmo::worldmap {

/// Whether the player can step onto a field.
enum class EWalkability {
    Free,
    Blocked,
    /// The server may allow the step, but it isn't shown before: no ground, another player, a locked door.
    Restricted
};

}
