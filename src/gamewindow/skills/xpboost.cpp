#include "gamewindow/skills/xpboost.h"

#include "input/gameactions.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

std::shared_ptr<input::IGameAction> makeOpenXpBoostsAction()
{
    constexpr int XpBoostCategoryType = 1;
    return input::makeGameAction<input::TGameActionOpenStore>(
        store::TStoreOpenParameters::atCategoryType(XpBoostCategoryType));
}

}
