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

/// A refusal doesn't say what it is about, and what is granted often has no answer: so a refusal is taken to be about
/// the player's last act.
EPlayerAct playerActOf(int gameActionType);

}
