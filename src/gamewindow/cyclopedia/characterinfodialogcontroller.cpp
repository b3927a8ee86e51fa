#include "gamewindow/cyclopedia/characterinfodialogcontroller.h"

#include "config/clientoptions.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "friends/friendsprotocolmessagehandler.h"
#include "game/blessingsprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "game/playerprotocolmessagehandler.h"
#include "game/premiumtimestorage.h"
#include "game/selectoutfitdialogdata.h"
#include "game/skills/skillswidgetentryupdater.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/outfit/selectoutfitdialogcontroller.h"
#include "gamewindow/skills/xpboost.h"
#include "input/gameactions.h"
#include "shared/guardedcall.h"

#include <QTimer>

namespace velmo::gamewindow {

using namespace cyclopedia;
using game::ESkillType;
using game::TSkillsWidgetEntryData;

namespace {

constexpr quint32 EntriesPerPage = 23;

/// Both main menus lead to their first page. They stand last, so that a page's own category is found before.
constexpr std::pair<TCharacterInfoDialogController::EDialogCategory, ECharacterInfoDataType> Categories[] = {
    {TCharacterInfoDialogController::GeneralStats, ECharacterInfoDataType::GeneralStats},
    {TCharacterInfoDialogController::CombatStats, ECharacterInfoDataType::CombatStats},
    {TCharacterInfoDialogController::Deaths, ECharacterInfoDataType::RecentDeaths},
    {TCharacterInfoDialogController::Kills, ECharacterInfoDataType::RecentPvpKills},
    {TCharacterInfoDialogController::Achievements, ECharacterInfoDataType::Achievements},
    {TCharacterInfoDialogController::Items, ECharacterInfoDataType::ItemSummary},
    {TCharacterInfoDialogController::OutfitsMountsSummonSkins, ECharacterInfoDataType::OutfitsAndMounts},
    {TCharacterInfoDialogController::StorePurchases, ECharacterInfoDataType::StoreSummary},
    {TCharacterInfoDialogController::InspectCharacter, ECharacterInfoDataType::Inspection},
    {TCharacterInfoDialogController::Titles, ECharacterInfoDataType::Titles},
    {TCharacterInfoDialogController::StatsMainMenu, ECharacterInfoDataType::GeneralStats},
    {TCharacterInfoDialogController::BattleMainMenu, ECharacterInfoDataType::RecentDeaths},
};

constexpr ESkillType FirstBlockRows[] = {
    ESkillType::Level, ESkillType::Experience, ESkillType::ExperienceGain,  ESkillType::HitPoints,
    ESkillType::Mana,  ESkillType::SoulPoints, ESkillType::Capacity,        ESkillType::Speed,
    ESkillType::Food,  ESkillType::Stamina,    ESkillType::OfflineTraining,
};
constexpr ESkillType SecondBlockRows[] = {
    ESkillType::MagicLevel,  ESkillType::FistFighting,     ESkillType::ClubFighting, ESkillType::SwordFighting,
    ESkillType::AxeFighting, ESkillType::DistanceFighting, ESkillType::Shielding,    ESkillType::Fishing,
};
/// Every other one begins a group with a caption.
constexpr ESkillType CombatRows[] = {
    ESkillType::CriticalHitChance, ESkillType::CriticalExtraDamage, ESkillType::LifeLeechChance,
    ESkillType::LifeLeechAmount,   ESkillType::ManaLeechChance,     ESkillType::ManaLeechAmount,
};

using TOutfitDialogData = game::TSelectOutfitDialogData;

template <typename TThings>
std::vector<TOutfitDialogData::TEntry> entriesOf(const TThings& things)
{
    std::vector<TOutfitDialogData::TEntry> entries;
    for (const auto& thing : things)
        entries.push_back({.id = quint16(thing.id), .name = thing.name, .storeOfferID = qint32(thing.storeOfferId)});
    return entries;
}

quint16 firstOf(const std::vector<TOutfitDialogData::TEntry>& entries)
{
    return entries.empty() ? 0 : entries.front().id;
}

}

TCharacterInfoDialogController::TCharacterInfoDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                               QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : clientOptions(std::move(clientOptions)), errorDialog(qmlEngine, parentItem)
{
    connect(&errorDialog, &TMessageDialogController::acceptClicked, this,
            &TCharacterInfoDialogController::onErrorMessageOkClicked);
}

TCharacterInfoDialogController::~TCharacterInfoDialogController() = default;

void TCharacterInfoDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    connections.disconnectAll();
    errorDialog.close();
    currentCategory = ECategory::Inspection;
    gameSession = session;
    storage = session ? session->getCharacterInfoStorage() : nullptr;
    achievements.setGameSession(session);
    forgetCharacter();
}

void TCharacterInfoDialogController::setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    premiumStatus = storage;
}

// Showing and choosing

void TCharacterInfoDialogController::setCharacterId(quint32 id, const QString& name)
{
    characterName = name;
    if (std::exchange(characterId, id) == id)
        return;
    forgetCharacter();
}

void TCharacterInfoDialogController::forgetCharacter()
{
    const auto taken = std::move(baseInfo);
    clearViewData();
}

void TCharacterInfoDialogController::showDialogTab(ECategory Category)
{
    if (storage) {
        connections.disconnectAll();
        connections.follow(storage, &TCharacterInfoStorage::infoUpdated, this,
                           &TCharacterInfoDialogController::onCharacterInfoUpdated);
        connections.follow(storage, &TCharacterInfoStorage::errorReceived, this,
                           &TCharacterInfoDialogController::onErrorReceived);
        storage->clear();
        // While another dialog lay on top, the storage has told about its character.
        forgetCharacter();
        gameSession->getCyclopediaProtocolMessageHandler()->requestCharacterInfo(
            characterId, ECategory::BaseInformation, characterName);
    }
    selectCategory(Category, true);
}

void TCharacterInfoDialogController::hideDialogTab()
{
    connections.disconnectAll();
    if (storage)
        storage->clear();
    forgetCharacter();
}

void TCharacterInfoDialogController::setDialogCategory(EDialogCategory Category)
{
    const auto chosen = std::ranges::find(Categories, Category, &std::pair<EDialogCategory, ECategory>::first);
    selectCategory(chosen == std::end(Categories) ? ECategory::GeneralStats : chosen->second, false);
}

TCharacterInfoDialogController::EDialogCategory TCharacterInfoDialogController::getDialogCategory() const
{
    const auto shown = std::ranges::find(Categories, currentCategory, &std::pair<EDialogCategory, ECategory>::second);
    return shown == std::end(Categories) ? GeneralStats : shown->first;
}

void TCharacterInfoDialogController::selectCategory(ECategory category, bool isForced)
{
    if (!isForced && category == currentCategory)
        return;
    currentCategory = category;

    if (storage) {
        if (storage->hasCategoryData(category) && shownPage().current == 1) {
            onCharacterInfoUpdated(category);
        } else {
            storage->clearCategoryData(category);
            requestCategoryPage(category, 1);
        }
    }
    emit dialogCategoryChanged();
    emit dataIsLoadingChanged();
}

void TCharacterInfoDialogController::requestCategoryPage(ECategory category, int page)
{
    if (gameSession)
        gameSession->getCyclopediaProtocolMessageHandler()->requestCharacterInfoPage(characterId, category,
                                                                                     EntriesPerPage, quint32(page));
}

TCharacterInfoDialogController::TPageNumber TCharacterInfoDialogController::shownPage() const
{
    const auto numberOf = [](const auto& list) {
        return list ? TPageNumber{list->currentPage, list->pageCount} : TPageNumber();
    };
    if (storage && currentCategory == ECategory::RecentDeaths)
        return numberOf(storage->getRecentDeaths());
    if (storage && currentCategory == ECategory::RecentPvpKills)
        return numberOf(storage->getRecentKills());
    return {};
}

void TCharacterInfoDialogController::previousPaginatedPage()
{
    if (getCurrentPage() > 1)
        requestCategoryPage(currentCategory, getCurrentPage() - 1);
}

void TCharacterInfoDialogController::nextPaginatedPage()
{
    if (getCurrentPage() < getNumberOfPages())
        requestCategoryPage(currentCategory, getCurrentPage() + 1);
}

TCyclopediaDialogContext TCharacterInfoDialogController::captureContext() const
{
    return TCharacterInfoCyclopediaContext{currentCategory, getCurrentPage()};
}

void TCharacterInfoDialogController::restoreContext(const TCyclopediaDialogContext& CyclopediaContext)
{
    const auto& context = contextOf<TCharacterInfoCyclopediaContext>(CyclopediaContext);
    selectCategory(context.category, false);
    requestCategoryPage(context.category, context.page);
}

bool TCharacterInfoDialogController::isDataLoading() const
{
    return !storage || !storage->hasCategoryData(currentCategory);
}

bool TCharacterInfoDialogController::isSmoothFilteringEnabled() const
{
    return clientOptions && clientOptions->isSmoothFilteringEnabled();
}

// Answers

void TCharacterInfoDialogController::onCharacterInfoUpdated(ECategory category)
{
    emit dataIsLoadingChanged();
    if (category == ECategory::BaseInformation)
        return buildBaseInfo();

    clearViewData();
    if (category == currentCategory)
        buildCurrentPage();
    else
        // The late answer to an earlier choice: what is chosen now may have been there already.
        QTimer::singleShot(0, this, [this] {
            if (!isDataLoading())
                onCharacterInfoUpdated(currentCategory);
        });
}

void TCharacterInfoDialogController::onErrorReceived(ECategory, ECharacterInfoErrorType error)
{
    using enum ECharacterInfoErrorType;
    lastError = error;
    const auto show = [this](const QString& text) {
        errorDialog.showMessage(qtTrId("error"), text, createOkMessageDialogButtons());
    };
    if (error == NoData) {
        show(qtTrId("charinfo_error_no_data"));
        emit errorLoadingCharacter();
    } else if (error == NoPermissionForCharacter) {
        show(qtTrId("charinfo_error_no_permission_for_character"));
        emit noPermissionsToViewCharacter();
    } else if (error == NoPermissionForInspect) {
        show(qtTrId("charinfo_error_no_permission_for_inspect"));
    }
}

void TCharacterInfoDialogController::onErrorMessageOkClicked()
{
    if (lastError == ECharacterInfoErrorType::NoPermissionForInspect)
        emit noPermissionsToInspectCharacter();
}

// The pages

void TCharacterInfoDialogController::clearViewData()
{
    // Documents let go of the old objects with the signal.
    const TPage taken = std::exchange(page, {});
    emit dataModelChanged();
    achievements.reset();
}

void TCharacterInfoDialogController::buildCurrentPage()
{
    switch (currentCategory) {
    case ECategory::GeneralStats:
        buildGeneralStats();
        break;
    case ECategory::CombatStats:
        buildCombatStats();
        break;
    case ECategory::RecentDeaths:
        for (const auto& death : storage->getRecentDeaths()->entries)
            page.deaths.push_back(std::make_unique<TDeathQmlData>(death));
        break;
    case ECategory::RecentPvpKills:
        for (const auto& kill : storage->getRecentKills()->entries)
            page.kills.push_back(std::make_unique<TKillQmlData>(kill));
        break;
    case ECategory::Achievements:
        achievements.rebuildAchievementList();
        achievements.updateAchievementCounters();
        emit achievements.achievementsChanged();
        return;
    case ECategory::ItemSummary:
        page.itemSummary =
            std::make_unique<TItemSummaryModelSortFilterProxy>(clientOptions, gameSession->getItemPriceStorage());
        page.itemSummary->setEntries(*storage->getItemSummary());
        break;
    case ECategory::OutfitsAndMounts:
        page.outfits = std::make_unique<TOutfitMountSummonSkinsListDataModelSortFilterProxy>();
        page.outfits->setEntries(*storage->getOutfitsMountsSummonSkins());
        break;
    case ECategory::StoreSummary:
        page.storePurchases = std::make_unique<TStorePurchasesQmlData>(storage->getStorePurchases());
        break;
    case ECategory::Inspection:
        buildInspection();
        break;
    case ECategory::Titles:
        page.titles = std::make_unique<TCharacterTitlesInfoQmlData>(*storage->getTitles());
        break;
    case ECategory::BaseInformation:
    case ECategory::AccountInformation:
        return;
    }
    emit dataModelChanged();
}

void TCharacterInfoDialogController::buildBaseInfo()
{
    const auto taken = std::exchange(baseInfo, std::make_unique<TCharacterBaseQmlInfo>(
                                                   storage->getBaseInformation().value_or(TCharacterInfoBaseData())));
    hideStaminaOfTournamentCharacter();
    emit dataModelChanged();
}

void TCharacterInfoDialogController::hideStaminaOfTournamentCharacter()
{
    if (!baseInfo || !baseInfo->isTournamentCharacter())
        return;
    for (const auto& row : page.firstBlock)
        if (row->getType() == ESkillType::Stamina)
            row->setEntryVisible(false);
}

void TCharacterInfoDialogController::buildGeneralStats()
{
    const auto statistics = storage->getGeneralStatistics();
    for (const ESkillType type : FirstBlockRows) {
        addRow(page.firstBlock, type, statistics);
        if (type == ESkillType::ExperienceGain) {
            page.firstBlock.push_back(
                std::make_unique<TSkillsWidgetEntryData>(type, TSkillsWidgetEntryData::XP_BOOST_BUTTON));
            page.firstBlock.back()->setShowButton(statistics && statistics->storeXpBoostButtonVisible());
        }
    }
    for (const ESkillType type : SecondBlockRows)
        addRow(page.secondBlock, type, statistics);
    hideStaminaOfTournamentCharacter();

    if (const auto account = storage->getAccountInformation())
        page.accountInfos = std::make_unique<TAccountInfoQmlData>(account);
}

void TCharacterInfoDialogController::buildCombatStats()
{
    const auto statistics = storage->getCombatStatistics();
    page.combatStats = std::make_unique<TCombatStatsQmlData>(statistics);
    for (const ESkillType type : CombatRows) {
        const bool beginsGroup = std::distance(std::begin(CombatRows), std::ranges::find(CombatRows, type)) % 2 == 0;
        if (beginsGroup)
            page.secondBlock.push_back(std::make_unique<TSkillsWidgetEntryData>(type, TSkillsWidgetEntryData::CAPTION));
        addRow(page.secondBlock, type, statistics);
    }
}

void TCharacterInfoDialogController::addRow(TRows& block, ESkillType type,
                                            const std::shared_ptr<const game::IPlayerDataProvider>& statistics) const
{
    game::TSkillsWidgetEntryUpdater updater;
    updater.playerData = statistics;
    updater.premiumStatusProvider = premiumStatus;
    TSkillsWidgetEntryData& row = *block.emplace_back(std::make_unique<TSkillsWidgetEntryData>(type));
    row.setProgressBarShownByUser(true);
    updater.updateEntry(row);
}

void TCharacterInfoDialogController::buildInspection()
{
    if (const auto& objects = *storage->getInspection(); !objects.empty())
        page.inspection = makeCharacterEntries(objects);
}

// What the player does there

void TCharacterInfoDialogController::openStoreWithXpBoostCategory()
{
    shared::callGuarded(this, [this] {
        emit publishGameAction(makeOpenXpBoostsAction());
        emit publishGameAction(
            input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::CloseCyclopedia));
    });
}

void TCharacterInfoDialogController::openBlessingsDialog()
{
    if (gameSession)
        gameSession->getBlessingsProtocolMessageHandler()->sendBlessingsDialogRequest();
}

void TCharacterInfoDialogController::openItemInformation(int TypeID)
{
    shared::callGuarded(this, [&] {
        emit publishGameAction(input::makeGameAction<input::TGameActionOpenCyclopedia>(
            input::payload::TCyclopediaPage{.typeId = quint16(TypeID)}));
    });
}

void TCharacterInfoDialogController::openOutfitDialog(int OutfitID, bool IsOutfit, bool IsMount, bool IsSummonSkin)
{
    const auto owned = storage ? storage->getOutfitsMountsSummonSkins() : nullptr;
    if (!owned || !page.outfits || !(IsOutfit || IsMount || IsSummonSkin))
        return;

    const auto data = std::make_shared<TOutfitDialogData>();
    data->dialogMode = TSelectOutfitDialogController::CharacterInfoShowSelection;
    data->outfits = entriesOf(owned->outfits);
    data->mounts = entriesOf(owned->mounts);
    data->summons = entriesOf(owned->summonSkins);
    for (size_t index = 0; index < data->outfits.size(); ++index)
        data->outfits[index].addOns = owned->outfits[index].addOns;

    data->outfitID = IsOutfit ? quint16(OutfitID) : firstOf(data->outfits);
    data->mountID = !IsOutfit && IsMount ? quint16(OutfitID) : firstOf(data->mounts);
    data->summonID = !IsOutfit && !IsMount ? quint16(OutfitID) : firstOf(data->summons);
    data->isMounted = !IsOutfit;
    const auto worn = std::ranges::find(data->outfits, data->outfitID, &TOutfitDialogData::TEntry::id);
    data->addOns = worn == data->outfits.end() ? 0 : worn->addOns;

    const appearances::TOutfitConfiguration& outfit = page.outfits->getOutfitColors();
    data->outfitHead = outfit.headColor;
    data->outfitBody = outfit.torsoColor;
    data->outfitLegs = outfit.legsColor;
    data->outfitFeet = outfit.detailColor;
    const appearances::TOutfitConfiguration& mount = page.outfits->getMountColors();
    data->mountHead = mount.headColor;
    data->mountBody = mount.torsoColor;
    data->mountLegs = mount.legsColor;
    data->mountFeet = mount.detailColor;
    emit gameSession->getPlayerProtocolMessageHandler()->showSelectOutfitDialog(data);
}

void TCharacterInfoDialogController::setCharacterTitle(uint titleId)
{
    if (gameSession)
        gameSession->getFriendsProtocolMessageHandler()->setCharacterTitle(quint8(titleId));
}

void TCharacterInfoDialogController::resetCharacterTitle()
{
    setCharacterTitle(0);
}

void TCharacterInfoDialogController::showContextMenuForCharacterTitleID(uint CharacerTitleId)
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !gameSession || !page.titles)
        return;

    menu->clearEntries();
    const bool isWorn = CharacerTitleId == page.titles->currentTitleId();
    const auto* const entry = menu->addEntry(isWorn ? qtTrId("charinfo_character_title_context_rest_title")
                                                    : qtTrId("charinfo_character_title_context_set_title"));
    connect(entry, &TContextMenuEntryItem::triggered, this,
            [this, title = isWorn ? 0 : CharacerTitleId] { setCharacterTitle(title); });
    menu->showAtCursor();
}

}
