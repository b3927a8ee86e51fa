#include "gamewindow/cyclopedia/charmquestion.h"

#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "game/igamesession.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using shared::formatNumberWithSeparators;

void TCharmQuestion::askToUnlock(quint8 charm)
{
    if (!gameSession)
        return;
    ask(
        [this, charm] {
            const TMonsterBonusEffect effect = gameSession->getMonsterBonusEffectStorage()->getBonusEffect(charm);
            if (effect.isUnlocked)
                return TQuestionText();
            return TQuestionText{qtTrId("monsters_confirm_unlock_charm_caption"),
                                 qtTrId("monsters_confirm_unlock_charm")
                                     .arg(effect.name, formatNumberWithSeparators(effect.unlockCost))};
        },
        [this, charm] { gameSession->getCyclopediaProtocolMessageHandler()->requestUnlockBonusEffect(charm); });
}

void TCharmQuestion::askToAssign(quint8 charm, TMonsterRaceID race)
{
    if (!gameSession)
        return;
    ask(
        [this, charm] {
            const TMonsterBonusEffect effect = gameSession->getMonsterBonusEffectStorage()->getBonusEffect(charm);
            if (!effect.isUnlocked || effect.assignedRace != 0)
                return TQuestionText();
            return TQuestionText{qtTrId("monsters_confirm_assign_charm_caption"),
                                 qtTrId("monsters_confirm_assign_charm").arg(effect.name)};
        },
        [this, charm, race] {
            gameSession->getCyclopediaProtocolMessageHandler()->requestAssignBonusEffect(charm, race);
        });
}

void TCharmQuestion::askToTakeBack(quint8 charm)
{
    if (!gameSession)
        return;
    ask(
        [this, charm] {
            const TMonsterBonusEffect effect = gameSession->getMonsterBonusEffectStorage()->getBonusEffect(charm);
            if (effect.assignedRace == 0)
                return TQuestionText();
            return TQuestionText{qtTrId("monsters_confirm_unassign_charm_caption"),
                                 qtTrId("monsters_confirm_unassign_charm")
                                     .arg(effect.name, formatNumberWithSeparators(effect.removalCost))};
        },
        [this, charm] { gameSession->getCyclopediaProtocolMessageHandler()->requestUnassignBonusEffect(charm); });
}

}
