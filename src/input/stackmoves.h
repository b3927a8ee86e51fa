#pragma once

#include "input/gameaction.h"

#include <Qt>

namespace velmo::input {

class TGameActionMoveObject;

/// What is to be published for a move that has its target: the move itself, or the question for the amount. Shift moves
/// one object; Ctrl swaps asking and moving the whole stack.
std::shared_ptr<IGameAction> chooseMoveOrSplitStackAction(const std::shared_ptr<TGameActionMoveObject>& move,
                                                          Qt::KeyboardModifiers modifiers, bool moveAllByDefault);

}
