#pragma once

#include "input/mouseinputtogameactionmapper.h"

namespace velmo::gamewindow {

/// A click as QML tells it.
struct TClick {
    input::EInputContext context;
    int mouseButton;
    int keyboardModifiers;
};

/// The one among the actions that the control scheme gives to the click, for the caller to publish. When that is the
/// context menu, this opens it with the entries, and nothing is left to publish.
std::shared_ptr<input::IGameAction> resolveClick(const input::TMouseInputToGameActionMapper& mouseMapper, TClick click,
                                                 const input::TGameActionList& actions,
                                                 const input::TGameActionList& menuEntries);

}
