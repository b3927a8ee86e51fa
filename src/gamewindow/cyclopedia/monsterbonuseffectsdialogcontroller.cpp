#include "gamewindow/cyclopedia/monsterbonuseffectsdialogcontroller.h"

#include "appearances/outfitappearanceinstance.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "cyclopedia/staticdata.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "input/gameactions.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "store/storeopenparameters.h"

#include <tuple>

namespace velmo::gamewindow {

using namespace cyclopedia;
using namespace input;
using store::TStoreOpenParameters;
using T = TMonsterBonusEffectsDialogController;

TQmlMonsterBonusEffect::TQmlMonsterBonusEffect(TMonsterBonusEffect bonusEffect, const TPurse& purse)
    : effect(std::move(bonusEffect))
    , isAffordable(effect.isUnlocked ? purse.gold >= qint64(effect.removalCost)
                                     : purse.bonusPoints >= effect.unlockCost)
{
}

void TQmlMonsterBonusEffect::setSpriteInfo(const TQmlMonsterRace::TSpriteInfo& spriteInfo)
{
    monsterAppearanceInstance = spriteForQml(spriteInfo);
    emit monsterAppearanceInstanceChanged();
}

QString TQmlMonsterBonusEffect::imageSource() const
{
    return shared::monsterBonusEffectImageUrl(effect.id);
}

QString TQmlMonsterBonusEffect::resourceCostString() const
{
    return shared::formatAbbreviatedNumberAlternatives(effect.isUnlocked ? effect.removalCost : effect.unlockCost);
}

TMonsterBonusEffectsDialogController::TMonsterBonusEffectsDialogController(const TCyclopediaServices& services)
    : question(services.qmlEngine, services.dialogParent)
{
}

void TMonsterBonusEffectsDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    sessionConnections.disconnectAll();
    session = newSession;
    question.setGameSession(session);
    setTemporarySelectedMonsterRaceID(0);
    setTemporarySelectedMonsterIndex(0);
    setUnassignedMonstersNameFilter({});
    onMonsterBonusEffectsChanged();
    onFullyUnlockedMonsterRaceInformationChanged();
    if (!session)
        return;

    const auto storage = session->getMonsterBonusEffectStorage();
    sessionConnections.follow(storage, &TMonsterBonusEffectStorage::bonusEffectsChanged, this,
                              &T::onMonsterBonusEffectsChanged);
    sessionConnections.follow(storage, &TMonsterBonusEffectStorage::bonusPointsChanged, this, &T::onPurseChanged);
    sessionConnections.follow(storage, &TMonsterBonusEffectStorage::remainingNumberOfAssignableBonusEffectsChanged,
                              this, &T::onRemainingNumberOfAssignableBonusEffectsChanged);
    sessionConnections.follow(session->getPlayerData(), &game::TPlayerData::playerDataChanged, this,
                              &T::onPurseChanged);
    const auto races = session->getMonsterRaceStorage();
    sessionConnections.follow(races, &TMonsterRaceStorage::monsterAppearanceInstanceChanged, this,
                              &T::onMonsterAppearanceInstanceChanged);
    sessionConnections.follow(races, &TMonsterRaceStorage::fullyUnlockedMonsterRaceInformationChanged, this,
                              &T::onFullyUnlockedMonsterRaceInformationChanged);
}

void TMonsterBonusEffectsDialogController::setPremiumTimeStorage(
    const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    premiumConnections.disconnectAll();
    premiumTime = storage;
    premiumConnections.follow(premiumTime, &game::TPremiumTimeStorage::premiumTimeChanged, this,
                              &T::qmlStoreButtonTooltipChanged);
}

// As a tab

void TMonsterBonusEffectsDialogController::showDialogTab()
{
    if (session)
        session->getCyclopediaProtocolMessageHandler()->requestMonsterClassifications();
}

void TMonsterBonusEffectsDialogController::hideDialogTab()
{
    selectedBonusEffect = NoBonusEffect;
    question.close();
}

TCyclopediaDialogContext TMonsterBonusEffectsDialogController::captureContext() const
{
    return TMonsterBonusEffectCyclopediaContext{selectedBonusEffect, selectedMonsterIndex};
}

void TMonsterBonusEffectsDialogController::restoreContext(const TCyclopediaDialogContext& cyclopediaContext)
{
    const auto& context = contextOf<TMonsterBonusEffectCyclopediaContext>(cyclopediaContext);
    if (std::exchange(selectedBonusEffect, context.bonusEffectId) != context.bonusEffectId)
        emit qmlSelectedBonusEffectIdChanged();
    setTemporarySelectedMonsterIndex(context.monsterIndex);
}

// Charms

TQmlMonsterBonusEffect::TPurse TMonsterBonusEffectsDialogController::purseOfPlayer() const
{
    if (!session)
        return {};
    return {session->getMonsterBonusEffectStorage()->getBonusPoints(), session->getPlayerData()->totalGoldBalance()};
}

void TMonsterBonusEffectsDialogController::onMonsterBonusEffectsChanged()
{
    purse = purseOfPlayer();
    TQmlRows<TQmlMonsterBonusEffect> newEffects;
    if (session) {
        for (const TMonsterBonusEffect& effect : session->getMonsterBonusEffectStorage()->getAllBonusEffects()) {
            newEffects.push_back(std::make_unique<TQmlMonsterBonusEffect>(effect, purse));
            showCreatureOf(*newEffects.back());
        }
    }
    std::ranges::stable_sort(newEffects, {}, [](const auto& effect) {
        return std::tuple(!effect->unlocked(), effect->getEffect().unlockCost, effect->name());
    });
    releaseLater(std::exchange(effects, std::move(newEffects)));
    holdLooks();
    emit qmlMonsterBonusEffectsChanged();
    emit qmlStoreButtonTooltipChanged();
}

void TMonsterBonusEffectsDialogController::onPurseChanged()
{
    if (purseOfPlayer() != purse)
        onMonsterBonusEffectsChanged();
}

void TMonsterBonusEffectsDialogController::onRemainingNumberOfAssignableBonusEffectsChanged()
{
    emit qmlStoreButtonTooltipChanged();
    emit qmlMonsterBonusEffectsChanged();
}

bool TMonsterBonusEffectsDialogController::canAssignMoreBonusEffects() const
{
    return session && session->getMonsterBonusEffectStorage()->getRemainingNumberOfAssignableBonusEffects() != 0;
}

int TMonsterBonusEffectsDialogController::selectedBonusEffectId() const
{
    const auto selected = std::ranges::find(effects, int(selectedBonusEffect), &TQmlMonsterBonusEffect::id);
    return selected == effects.end() ? 0 : int(selected - effects.begin());
}

void TMonsterBonusEffectsDialogController::setSelectedBonusEffectId(int index)
{
    if (index < 0 || index >= int(effects.size()))
        return;
    const quint8 id = effects[size_t(index)]->getEffect().id;
    if (std::exchange(selectedBonusEffect, id) != id)
        emit qmlSelectedBonusEffectIdChanged();
}

// Creatures

void TMonsterBonusEffectsDialogController::onFullyUnlockedMonsterRaceInformationChanged()
{
    TQmlRows<TQmlMonsterInfo> newMonsters;
    if (session) {
        for (const auto& [id, race] : session->getMonsterRaceStorage()->getFullyUnlockedMonsterRaces()) {
            const bool isFree = !race.details4 || !race.details4->isBonusEffectAssigned;
            if (isFree && findStaticMonsterInformation(id).name.contains(nameFilter, Qt::CaseInsensitive))
                newMonsters.push_back(std::make_unique<TQmlMonsterInfo>(id, monsterRaceName(id)));
        }
    }
    std::ranges::stable_sort(newMonsters, {}, &TQmlMonsterInfo::name);
    const bool hasChoice = selectedMonsterIndex >= 0 && selectedMonsterIndex < int(monsters.size());
    const int chosenRace = hasChoice ? monsters[size_t(selectedMonsterIndex)]->id : 0;
    releaseLater(std::exchange(monsters, std::move(newMonsters)));
    holdLooks();
    emit qmlMonsterInfosChanged();
    if (hasChoice) {
        // The creature stays chosen, wherever it stands now; one that is gone leaves the choice to the first.
        const auto chosen = std::ranges::find(monsters, chosenRace, &TQmlMonsterInfo::id);
        setTemporarySelectedMonsterIndex(chosen == monsters.end() ? 0 : int(chosen - monsters.begin()));
    }

    for (const auto& effect : effects)
        showCreatureOf(*effect);
    if (selectedRace != 0 && session) {
        selectedOutfit =
            spriteForQml(session->getMonsterRaceStorage()->getFullyUnlockedMonsterSpriteInfo(selectedRace));
        emit qmlTemporarySelectedMonsterOutfitChanged();
    }
}

void TMonsterBonusEffectsDialogController::showCreatureOf(TQmlMonsterBonusEffect& effect)
{
    if (effect.assigned())
        effect.setSpriteInfo(
            session->getMonsterRaceStorage()->getFullyUnlockedMonsterSpriteInfo(effect.getEffect().assignedRace));
}

void TMonsterBonusEffectsDialogController::holdLooks()
{
    shownLooks.clear();
    if (!session)
        return;
    for (const auto& [id, race] : session->getMonsterRaceStorage()->getFullyUnlockedMonsterRaces()) {
        const bool isAssigned =
            std::ranges::count(effects, int(id), &TQmlMonsterBonusEffect::assignedMonsterRaceID) > 0;
        if (isAssigned || id == selectedRace)
            shownLooks.push_back(race.appearance);
    }
}

void TMonsterBonusEffectsDialogController::onMonsterAppearanceInstanceChanged(
    TMonsterRaceID race, const TQmlMonsterRace::TSpriteInfo& spriteInfo)
{
    for (const auto& effect : effects) {
        if (effect->getEffect().assignedRace == race)
            effect->setSpriteInfo(spriteInfo);
    }
    if (race == selectedRace) {
        selectedOutfit = spriteForQml(spriteInfo);
        emit qmlTemporarySelectedMonsterOutfitChanged();
    }
}

QString TMonsterBonusEffectsDialogController::findMonsterNameByRaceID(int race) const
{
    return session ? monsterRaceName(TMonsterRaceID(race)) : QString();
}

void TMonsterBonusEffectsDialogController::setTemporarySelectedMonsterRaceID(int race)
{
    if (std::exchange(selectedRace, TMonsterRaceID(race)) == race)
        return;
    if (session)
        selectedOutfit =
            spriteForQml(session->getMonsterRaceStorage()->getFullyUnlockedMonsterSpriteInfo(selectedRace));
    holdLooks();
    emit qmlTemporarySelectedMonsterOutfitChanged();
}

void TMonsterBonusEffectsDialogController::setTemporarySelectedMonsterIndex(int index)
{
    if (std::exchange(selectedMonsterIndex, index) != index)
        emit qmlTemporarySelectedMonsterIndexChanged();
}

void TMonsterBonusEffectsDialogController::setUnassignedMonstersNameFilter(const QString& value)
{
    if (std::exchange(nameFilter, value) == value)
        return;
    emit qmlUnassignedMonstersNameFilterChanged();
    onFullyUnlockedMonsterRaceInformationChanged();
}

// Changes

void TMonsterBonusEffectsDialogController::unlockBonusEffect(int id)
{
    selectedBonusEffect = quint8(id);
    question.askToUnlock(selectedBonusEffect);
}

void TMonsterBonusEffectsDialogController::clearBonusEffect(int id)
{
    selectedBonusEffect = quint8(id);
    question.askToTakeBack(selectedBonusEffect);
}

void TMonsterBonusEffectsDialogController::assignBonusEffectToMonster(int id, int race)
{
    selectedBonusEffect = quint8(id);
    question.askToAssign(selectedBonusEffect, TMonsterRaceID(race));
}

// The limit, and the way to lift it

TMonsterBonusEffectsDialogController::ELimit TMonsterBonusEffectsDialogController::assignmentLimit() const
{
    constexpr quint8 Unlimited = TMonsterBonusEffectStorage::UnlimitedAssignments;
    if (session && session->getMonsterBonusEffectStorage()->getRemainingNumberOfAssignableBonusEffects() == Unlimited)
        return ELimit::None;
    return premiumTime && premiumTime->isPremium() ? ELimit::OfPremium : ELimit::OfFreeAccount;
}

QString TMonsterBonusEffectsDialogController::remainingAssignments() const
{
    // Without charms, the server has not yet told how many. Those of the last time may still be shown.
    if (!session || session->getMonsterBonusEffectStorage()->getAllBonusEffects().empty() ||
        assignmentLimit() == ELimit::None)
        return {};
    const int remaining = session->getMonsterBonusEffectStorage()->getRemainingNumberOfAssignableBonusEffects();
    return remaining > 0 ? qtTrId("monster_bonus_effects_remaining_unassigned_bonus_effects", remaining).arg(remaining)
                         : qtTrId("monster_bonus_effects_no_more_remaining_unassigned_bonus_effects");
}

QString TMonsterBonusEffectsDialogController::storeButtonTooltip() const
{
    const QString remaining = remainingAssignments();
    if (remaining.isEmpty())
        return {};
    return remaining + '\n' +
           (assignmentLimit() == ELimit::OfPremium ? qtTrId("monster_bonus_effects_no_cyclopedia_improved_charms")
                                                   : qtTrId("monster_bonus_effects_no_premium_tooltip"));
}

void TMonsterBonusEffectsDialogController::onStoreButtonClicked()
{
    constexpr int CharmExpansion = 3;
    emit publishGameAction(makeGameAction<TGameActionOpenStore>(
        assignmentLimit() == ELimit::OfFreeAccount ? TStoreOpenParameters::atPremiumTime()
                                                   : TStoreOpenParameters::atOfferType(CharmExpansion)));
}

}
