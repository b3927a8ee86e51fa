#include "gamewindow/cyclopedia/monsterdialogcontroller.h"

#include "appearances/appearanceinstancefactory.h"
#include "config/clientoptions.h"
#include "cyclopedia/bestiarytracker.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/itempricestorage.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "cyclopedia/staticdata.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/container/lootvalueimages.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "input/gameactions.h"
#include "quickloot/quicklootblackwhiteliststorage.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using namespace input;
using T = TMonsterDialogController;

namespace {

/// Makes the cards of a page out of its records. False when that page is shown already, or when there is none.
template <typename TCard, typename TRecord, typename TMakeCard>
bool turnTo(TCardPages<TCard>& pages, int page, const std::vector<TRecord>& records, const TMakeCard& makeCard)
{
    constexpr int CardsPerPage = TCardPages<TCard>::CardsPerPage;
    if (page < 1 || page > pages.total || page == pages.current)
        return false;
    TQmlRows<TCard> cards;
    const size_t end = std::min(records.size(), size_t(page) * CardsPerPage);
    for (size_t index = size_t(page - 1) * CardsPerPage; index < end; ++index)
        cards.push_back(makeCard(records[index]));
    releaseLater(std::exchange(pages.cards, std::move(cards)));
    pages.current = page;
    return true;
}

/// Begins with new records, and tells which page to show: the one that waits to be restored, or that of the record.
template <typename TCard, typename TRecords>
int restart(TCardPages<TCard>& pages, const TRecords& records, typename TRecords::const_iterator record)
{
    constexpr int CardsPerPage = TCardPages<TCard>::CardsPerPage;
    pages.current = 0;
    pages.total = (int(records.size()) + CardsPerPage - 1) / CardsPerPage;
    if (pages.total == 0)
        releaseLater(std::exchange(pages.cards, {}));
    if (const int restored = std::exchange(pages.pending, 0))
        return std::clamp(restored, 0, pages.total);
    return record == records.end() ? 1 : int(record - records.begin()) / CardsPerPage + 1;
}

}

TMonsterDialogController::TMonsterDialogController(const TCyclopediaServices& services)
    : clientOptions(services.clientOptions), question(services.qmlEngine, services.dialogParent)
{
    // The server answers with the charms, not with the creature's page.
    connect(&question, &TCharmQuestion::acceptClicked, this, [this] {
        if (session)
            session->getCyclopediaProtocolMessageHandler()->requestMonsterCyclopediaRace(selectedRace);
    });
}

void TMonsterDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    sessionConnections.disconnectAll();
    session = newSession;
    question.setGameSession(session);
    if (!session)
        return;

    const auto storage = session->getMonsterRaceStorage();
    sessionConnections.follow(storage, &TMonsterRaceStorage::monsterClassificationSummaryChanged, this,
                              &T::onMonsterClassificationSummaryChanged);
    sessionConnections.follow(storage, &TMonsterRaceStorage::monsterClassificationMonstersChanged, this,
                              &T::onMonsterRacesChanged);
    sessionConnections.follow(storage, &TMonsterRaceStorage::monsterRaceDetailsChanged, this,
                              &T::onMonsterRaceDetailsChanged);
    sessionConnections.follow(storage, &TMonsterRaceStorage::monsterAppearanceInstanceChanged, this,
                              &T::onMonsterAppearanceInstanceChanged);
    const auto tracker = session->getBestiaryTrackerStorage();
    sessionConnections.follow(tracker, &TBestiaryTrackerStorage::trackedMonstersChanged, this,
                              &T::qmlIsMonsterTrackedChanged);
    sessionConnections.follow(tracker, &TBestiaryTrackerStorage::canTrackMoreMonstersChanged, this,
                              &T::qmlCanTrackMoreMonstersChanged);
    const auto showWorthAgain = [this] {
        if (singleMonster)
            showWorth(*singleMonster);
    };
    sessionConnections.follow(session->getItemPriceStorage(), &TItemPriceStorage::valuesChanged, this, showWorthAgain);
    sessionConnections.follow(clientOptions, &config::TClientOptions::appearanceTypeListModelOptionsChanged, this,
                              showWorthAgain);
}

// As a tab

void TMonsterDialogController::showDialogTab()
{
    if (session)
        session->getMonsterRaceStorage()->clearMonsterRaces();
    requestSwitchBackToClassificationSummary();
    if (session)
        session->getCyclopediaProtocolMessageHandler()->requestMonsterClassifications();
}

void TMonsterDialogController::hideDialogTab()
{
    currentClassification.clear();
    selectedRace = 0;
    selectedBonusEffect = 0;
    classifications.pending = races.pending = 0;
    question.close();
}

TCyclopediaDialogContext TMonsterDialogController::captureContext() const
{
    return TMonsterInfoCyclopediaContext{quint8(dialogState), classifications.current, currentClassification,
                                         searchText,          races.current,           selectedRace};
}

void TMonsterDialogController::restoreContext(const TCyclopediaDialogContext& cyclopediaContext)
{
    const auto& context = contextOf<TMonsterInfoCyclopediaContext>(cyclopediaContext);
    switch (DialogState(context.dialogState)) {
    case DialogState::MonsterClassification:
        classifications.pending = context.classificationPage;
        return requestSwitchBackToClassificationSummary();
    case DialogState::MonsterRaces:
        races.pending = context.racesPage;
        return context.searchText.isEmpty() ? requestClassificationSelection(context.classification)
                                            : requestMonsterSearch(context.searchText);
    case DialogState::SingleMonster:
        return onMonsterRaceClicked(context.raceId);
    }
}

void TMonsterDialogController::showEntry(const payload::TCyclopediaPage& page)
{
    if (page.raceId != 0)
        onMonsterRaceClicked(page.raceId);
}

void TMonsterDialogController::setDialogState(DialogState state)
{
    if (std::exchange(dialogState, state) != state)
        emit qmlDialogStateChanged();
}

// Classes

QList<QObject*> TMonsterDialogController::monsterClassificationSummary() const
{
    return listOf(classifications.cards);
}

void TMonsterDialogController::onMonsterClassificationSummaryChanged()
{
    setDialogState(DialogState::MonsterClassification);
    const auto summary = session ? session->getMonsterRaceStorage()->getMonsterClassificationSummary()
                                 : TMonsterRaceStorage::TClassificationSummary();
    const auto current = std::ranges::find(summary, currentClassification, &TMonsterClassificationSummary::name);
    requestClassificationPageSwitch(restart(classifications, summary, current));
}

void TMonsterDialogController::requestSwitchBackToClassificationSummary()
{
    races.pending = 0;
    onMonsterClassificationSummaryChanged();
}

void TMonsterDialogController::requestClassificationPageSwitch(int newPage)
{
    if (session)
        turnTo(classifications, newPage, session->getMonsterRaceStorage()->getMonsterClassificationSummary(),
               [](const auto& summary) { return std::make_unique<TQmlMonsterClassificationSummary>(summary); });
    emit qmlMonsterClassificationSummaryChanged();
    emit qmlMonsterClassificationPageChanged();
}

void TMonsterDialogController::requestClassificationSelection(const QString& classification)
{
    if (!session)
        return;
    currentClassification = classification;
    searchText.clear();
    session->getCyclopediaProtocolMessageHandler()->requestMonstersOfClassification(classification);
}

void TMonsterDialogController::requestMonsterSearch(const QString& text)
{
    if (!session)
        return;
    currentClassification.clear();
    searchText = text;
    std::vector<TMonsterRaceID> found;
    for (const TStaticMonsterInformation& monster : staticMonsters()) {
        if (monster.name.contains(text, Qt::CaseInsensitive))
            found.push_back(monster.raceId);
    }
    session->getCyclopediaProtocolMessageHandler()->requestMonstersByRaceIds(found);
}

// Races

QList<QObject*> TMonsterDialogController::monsterRaceSummary() const
{
    return listOf(races.cards);
}

void TMonsterDialogController::onMonsterRacesChanged(const TMonsterClassificationID& classification)
{
    currentClassification = classification;
    emit currentClassificationChanged();
    setDialogState(DialogState::MonsterRaces);
    const std::vector<TMonsterRace>& all = session->getMonsterRaceStorage()->getMonsterRaces();
    requestMonsterPageSwitch(restart(races, all, std::ranges::find(all, selectedRace, &TMonsterRace::id)));
}

void TMonsterDialogController::requestMonsterPageSwitch(int newPage)
{
    if (session)
        turnTo(races, newPage, session->getMonsterRaceStorage()->getMonsterRaces(),
               [](const TMonsterRace& race) { return std::make_unique<TQmlMonsterRace>(race); });
    emit qmlMonsterRacesPageChanged();
    emit qmlMonsterRaceSummaryChanged();
}

void TMonsterDialogController::onMonsterRaceClicked(uint race)
{
    if (!session)
        return;
    selectedRace = TMonsterRaceID(race);
    session->getCyclopediaProtocolMessageHandler()->requestMonsterCyclopediaRace(selectedRace);
}

void TMonsterDialogController::requestSwitchBackToRaceSummary()
{
    requestClassificationSelection(currentClassification);
}

void TMonsterDialogController::onMonsterAppearanceInstanceChanged(TMonsterRaceID race,
                                                                  const TQmlMonsterRace::TSpriteInfo& spriteInfo)
{
    const auto card = std::ranges::find(races.cards, race, &TQmlMonsterRace::raceID);
    if (card != races.cards.end())
        (*card)->setSpriteInfo(spriteInfo);
    if (singleMonster && singleMonster->raceID() == race)
        singleMonster->setSpriteInfo(spriteInfo);
}

// One race

void TMonsterDialogController::onMonsterRaceDetailsChanged(const TMonsterRace& race)
{
    selectedRace = race.id;
    currentClassification = race.classification;
    emit currentClassificationChanged();
    const bool isChoosing =
        singleMonster && singleMonster->raceID() == race.id && singleMonster->bonusEffectSelectionEnabled();
    if (race.details4 && race.details4->isBonusEffectAssigned)
        selectedBonusEffect = race.details4->bonusEffect.id;
    else if (!isChoosing)
        selectedBonusEffect = 0;
    releaseLater(std::exchange(singleMonster, makeSingleMonster(race)));
    // Until the player chooses another one, the first charm is offered.
    if (singleMonster->bonusEffectSelectionEnabled())
        requestBonusEffectSwitch(chosenBonusEffect());
    setDialogState(DialogState::SingleMonster);
    emit qmlSingleMonsterChanged();
    emit qmlIsMonsterTrackedChanged();
}

std::unique_ptr<TQmlMonsterRace> TMonsterDialogController::makeSingleMonster(const TMonsterRace& race)
{
    auto monster =
        std::make_unique<TQmlMonsterRace>(race, session->getMonsterBonusEffectStorage()->getAssignableBonusEffects());
    showWorth(*monster);
    if (monster->bonusEffectAssigned())
        monster->setCanAffordUnassignment(canAffordRemoval(race.details4->bonusEffect));
    return monster;
}

void TMonsterDialogController::showWorth(const TQmlMonsterRace& monster) const
{
    TItemPriceStorage* const prices = session->getItemPriceStorage().get();
    for (const TQmlLootOfRarity* const group : monster.getLoot()) {
        for (TQmlLoot* const loot : group->getItems()) {
            const auto type = quint16(loot->appearanceTypeID());
            if (type == 0)
                continue;
            loot->setLootvalueImages(lootvalueImage(ELootStyle::GlowingBorders, type, *clientOptions, prices),
                                     lootvalueImage(ELootStyle::ColoredEdges, type, *clientOptions, prices));
        }
    }
}

bool TMonsterDialogController::clientSettingSmoothFiltering() const
{
    return clientOptions->isSmoothFilteringEnabled();
}

void TMonsterDialogController::requestSwitchToItemInfo(int typeId)
{
    if (session && session->getAppearanceInstanceFactory()
                       ->getAppearanceType(appearances::EAppearanceCategory::Objects, quint16(typeId))
                       .getMarketProperties())
        emit itemInfoDialogRequested(quint16(typeId));
}

void TMonsterDialogController::requestContextMenuForItem(int typeId)
{
    const auto menu = TContextMenuController::instance;
    if (!session || !menu)
        return;
    const auto lootList = session->getQuickLootBlackWhitelistStorage();
    const auto action = makeGameAction<TGameActionToggleBlackWhitelistStatus>(
        lootList->containsObjectType(quint16(typeId)) ? EGameActionType::RemoveFromLootList
                                                      : EGameActionType::AddToLootList,
        quint16(typeId));
    menu->clearEntries();
    connect(menu->addEntry(contextMenuLabel(*action).text), &TContextMenuEntryItem::triggered, this,
            [this, action] { emit publishGameAction(action); });
    menu->showAtCursor();
}

// Tracking

bool TMonsterDialogController::isMonsterTracked() const
{
    return session && singleMonster && session->getBestiaryTrackerStorage()->isTracked(singleMonster->getRace().id);
}

bool TMonsterDialogController::canTrackMoreMonsters() const
{
    return session && session->getBestiaryTrackerStorage()->canTrackMoreMonsters();
}

void TMonsterDialogController::requestOpenBestiaryTrackerWidget()
{
    emit publishGameAction(makeGameAction<TGameActionToggleWidget>(shared::EWidgetType::BestiaryTracker));
}

void TMonsterDialogController::requestToggleBestiaryTracking()
{
    if (session && singleMonster)
        session->getBestiaryTrackerProtocolMessageHandler()->trackBestiaryRace(singleMonster->getRace().id,
                                                                               !isMonsterTracked());
}

// The charm

bool TMonsterDialogController::canAffordRemoval(const TMonsterBonusEffect& effect) const
{
    return session->getPlayerData()->totalGoldBalance() >= qint64(effect.removalCost);
}

void TMonsterDialogController::requestBonusEffectSwitch(int index)
{
    if (!session || !singleMonster) {
        selectedBonusEffect = 0;
        if (singleMonster)
            singleMonster->setCanAffordUnassignment(false);
        return;
    }
    const TMonsterBonusEffectStorage& storage = *session->getMonsterBonusEffectStorage();
    if (singleMonster->bonusEffectAssigned())
        return singleMonster->setCanAffordUnassignment(canAffordRemoval(storage.getBonusEffect(selectedBonusEffect)));
    const std::vector<TMonsterBonusEffect>& assignable = singleMonster->getAssignableEffects();
    if (index >= 0 && index < int(assignable.size()))
        selectedBonusEffect = assignable[size_t(index)].id;
    emit chosenBonusEffectChanged();
}

int TMonsterDialogController::chosenBonusEffect() const
{
    if (!singleMonster)
        return 0;
    const std::vector<TMonsterBonusEffect>& assignable = singleMonster->getAssignableEffects();
    const auto chosen = std::ranges::find(assignable, selectedBonusEffect, &TMonsterBonusEffect::id);
    return chosen == assignable.end() ? 0 : int(chosen - assignable.begin());
}

void TMonsterDialogController::requestAssignBonusEffect()
{
    question.askToAssign(selectedBonusEffect, selectedRace);
}

void TMonsterDialogController::requestUnassignBonusEffect()
{
    question.askToTakeBack(selectedBonusEffect);
}

}
