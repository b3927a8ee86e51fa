#include "gamewindow/skills/skillswidgetcontroller.h"

#include "analysers/progressstorage.h"
#include "config/sidebaroptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/skills/xpboost.h"

namespace velmo::gamewindow {

using game::ESkillType;
using TEntry = game::TSkillsWidgetEntryData;

namespace {

using enum ESkillType;

struct TRow {
    ESkillType type{};
    TEntry::ESeparatorType separatorType = TEntry::NONE;
};

constexpr TRow Line{.separatorType = TEntry::SEPARATOR};

// clang-format off
constexpr TRow RowLayout[] = {
    {Level}, {Experience}, {ExperienceGain}, {ExperienceGain, TEntry::XP_BOOST_BUTTON},
    {HitPoints}, {Mana}, {SoulPoints}, {Capacity}, {Speed}, {Food},
    {Stamina}, {DailyRemainingTournamentPlaytime}, {EntireRemainingTournamentPlaytime}, {OfflineTraining},
    Line,
    {MagicLevel}, {FistFighting}, {ClubFighting}, {SwordFighting}, {AxeFighting}, {DistanceFighting},
    {Shielding}, {Fishing},
    Line,
    {CriticalHitChance, TEntry::CAPTION}, {CriticalHitChance}, {CriticalExtraDamage},
    {LifeLeechChance, TEntry::CAPTION}, {LifeLeechChance}, {LifeLeechAmount},
    {ManaLeechChance, TEntry::CAPTION}, {ManaLeechChance}, {ManaLeechAmount},
};
// clang-format on

/// A tournament limits the time to play, and knows no stamina.
bool isShown(ESkillType type, bool isTournament)
{
    if (type == DailyRemainingTournamentPlaytime || type == EntireRemainingTournamentPlaytime)
        return isTournament;
    return type != Stamina || !isTournament;
}

}

TSkillsWidgetController::TSkillsWidgetController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowQuickItem, engine)
{
    for (const auto& [type, separatorType] : RowLayout) {
        TEntry* const row = rows.emplace_back(new TEntry(type, separatorType));
        row->setParent(this);
    }
    applyHiddenBars();

    createWidgetItem("qrc:/qml/skillswidget.qml");
    connect(widgetQuickItem(), SIGNAL(requestContextMenu()), this, SLOT(onRequestContextMenu()));
    connect(widgetQuickItem(), SIGNAL(beforeTooltipShow()), this, SLOT(onBeforeTooltipShow()));
    connect(widgetQuickItem(), SIGNAL(openStoreWithXpBoost()), this, SLOT(onStoreXpBoostButtonClicked()));
}

TSkillsWidgetController::~TSkillsWidgetController()
{
    destroyWidgetItem();
}

void TSkillsWidgetController::setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    premiumConnections.disconnectAll();
    updater.premiumStatusProvider = storage;
    premiumConnections.follow(storage, &game::TPremiumTimeStorage::premiumTimeChanged, this,
                              &TSkillsWidgetController::onPlayerDataChanged);
    onPlayerDataChanged();
}

void TSkillsWidgetController::onGameSessionChanged()
{
    const auto playerData = gameSession ? gameSession->getPlayerData() : nullptr;
    updater.playerData = playerData;
    updater.experiencePerHourProvider = gameSession ? gameSession->getProgressStorage() : nullptr;
    if (!playerData)
        return;

    follow(playerData, &game::TPlayerData::playerDataChanged, this, &TSkillsWidgetController::onPlayerDataChanged);
    follow(sidebarOptions, &config::TSidebarOptions::skillsWidgetOptionsChanged, this,
           &TSkillsWidgetController::onWidgetOptionsChanged);

    onPlayerDataChanged();
}

void TSkillsWidgetController::triggerUpdate()
{
    // A speed that comes with the description of the creature reaches nobody else, and is not announced.
    if (const auto creature = gameSession ? gameSession->getPlayerCreature().lock() : nullptr)
        gameSession->getPlayerData()->setSpeed(creature->getSpeed());
}

void TSkillsWidgetController::onPlayerDataChanged()
{
    const bool isTournament = gameSession && gameSession->getWorldTournamentType() != game::EWorldTournamentType::None;
    for (TEntry* row : rows) {
        row->setEntryVisible(isShown(row->getType(), isTournament));
        updater.updateEntry(*row);
    }
}

void TSkillsWidgetController::onRequestContextMenu()
{
    const auto menu = TContextMenuController::instance;
    if (!menu)
        return;

    const auto addSwitch = [&](const QString& text, bool checked, const std::vector<ESkillType>& types) {
        TContextMenuEntryItem* entry = menu->addEntry(text);
        entry->checkable = true;
        entry->checked = checked;
        connect(entry, &TContextMenuEntryItem::toggled, this,
                [this, types](bool visible) { setProgressBarsVisible(types, visible); });
    };

    menu->clearEntries();
    connect(menu->addEntry(qtTrId("rest_exp_counter")), &TContextMenuEntryItem::triggered, this, [this] {
        if (gameSession)
            gameSession->getProgressStorage()->reset();
    });
    menu->addSeparator();
    std::vector<ESkillType> allBars;
    bool showsAll = true;
    for (const TEntry* row : rows) {
        if (!hasProgressBar(row->getType()))
            continue;
        allBars.push_back(row->getType());
        if (row->isEntryVisible()) {
            addSwitch(row->getCaption(), row->isProgressBarVisible(), {row->getType()});
            showsAll = showsAll && row->isProgressBarVisible();
        }
    }
    menu->addSeparator();
    addSwitch(qtTrId("show_all_skill_bars"), showsAll, allBars);
    menu->showAtCursor();
}

void TSkillsWidgetController::onStoreXpBoostButtonClicked()
{
    emit publishGameAction(makeOpenXpBoostsAction());
}

void TSkillsWidgetController::setProgressBarsVisible(const std::vector<ESkillType>& types, bool visible)
{
    for (const ESkillType type : types) {
        if (visible)
            hiddenBars.erase(int(type));
        else
            hiddenBars.insert(int(type));
    }
    applyHiddenBars();
    saveWidgetOptions();
}

void TSkillsWidgetController::applyHiddenBars()
{
    for (TEntry* row : rows)
        row->setProgressBarShownByUser(!hiddenBars.contains(int(row->getType())));
}

void TSkillsWidgetController::onWidgetOptionsChanged()
{
    const config::TSkillsWidgetOptions options = sidebarOptions->getSkillsWidgetOptions();
    hiddenBars = options.invisibleProgressBars;
    applyHiddenBars();
    applySizeOptions(options);
}

void TSkillsWidgetController::saveWidgetOptions()
{
    if (sidebarOptions)
        sidebarOptions->setSkillsWidgetOptions({sizeOptions(), hiddenBars});
}

}
