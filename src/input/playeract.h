#pragma once

namespace velmo::input {

/// What a game action means to the game server.
enum class EPlayerAct {
    /// Nothing: it arranges windows, or the client has published it by itself.
    None,
    /// The player does something that may be refused.
    Refusable,
    /// He uses or says something, which may also open a dialog.
    MayOpenDialog,
};

/// Who waits for a refusal uses TOwnRefusals.
EPlayerAct playerActOf(int gameActionType);

}
