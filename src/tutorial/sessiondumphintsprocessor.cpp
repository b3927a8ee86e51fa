#include "tutorial/sessiondumphintsprocessor.h"

#include "input/gameactions.h"
#include "tutorial/sessiondumphintcondition.h"
#include "tutorial/sessiondumphints.h"

namespace velmo::tutorial {

using namespace input;

TSessiondumpHintsProcessor::TSessiondumpHintsProcessor(std::shared_ptr<TSessiondumpHints> hints)
    : hints(std::move(hints))
{
    updateCurrentHint();
}

void TSessiondumpHintsProcessor::updateCurrentHint()
{
    currentHint = hints->getFirstUnfinishedHint();
}

void TSessiondumpHintsProcessor::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    if (!pGameAction)
        return;
    if (pGameAction->getType() == EGameActionType::SessiondumpSkipTo) {
        hints->finishHintsBefore(dynamic_cast<const TGameActionSessiondumpSkipTo&>(*pGameAction).targetTime);
        updateCurrentHint();
    } else if (currentHint && currentHint->getHintType() == ESessiondumpHintType::Condition) {
        static_cast<TSessiondumpHintCondition&>(*currentHint).handleGameAction(*pGameAction);
    }
}

}
