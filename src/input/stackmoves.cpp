#include "input/stackmoves.h"

#include "input/gameactioncontext.h"
#include "input/gameactions.h"

namespace velmo::input {

std::shared_ptr<IGameAction> chooseMoveOrSplitStackAction(const std::shared_ptr<TGameActionMoveObject>& move,
                                                          Qt::KeyboardModifiers modifiers, bool moveAllByDefault)
{
    if (move->count <= 1 || move->locationContext->compareGameActionContexts(*move->targetLocationContext))
        return move;
    if (modifiers.testFlag(Qt::ShiftModifier)) {
        move->count = 1;
        return move;
    }
    if (modifiers.testFlag(Qt::ControlModifier) != moveAllByDefault)
        return move;
    return makeGameAction<TGameActionShowSplitStackDialog>(move);
}

}
