#include "gamewindow/statusbar/statusbarcontroller.h"

#include "analysers/progressstorage.h"
#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/statusbarstorage.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/skills/xpboost.h"
#include "gamewindow/statusbar/statusdisplayswitches.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using game::ESkillType;
using game::TStatusbarStorage;
using EPosition = TStatusbarStorage::EPosition;
using EStyle = TStatusbarStorage::EStyle;
using TEntry = game::TSkillsWidgetEntryData;

namespace {

template <typename Value>
struct TChoice {
    Value value;
    const char* textKey;
};

constexpr TChoice<EPosition> Positions[] = {
    {EPosition::Top, QT_TRID_NOOP("statusbar_position_top")},
    {EPosition::Left, QT_TRID_NOOP("statusbar_position_left")},
    {EPosition::Right, QT_TRID_NOOP("statusbar_position_right")},
    {EPosition::Bottom, QT_TRID_NOOP("statusbar_position_bottom")},
};

constexpr TChoice<EStyle> Styles[] = {
    {EStyle::Default, QT_TRID_NOOP("statusbar_style_default")},
    {EStyle::Compact, QT_TRID_NOOP("statusbar_style_compact")},
    {EStyle::Large, QT_TRID_NOOP("statusbar_style_large")},
    {EStyle::Parallel, QT_TRID_NOOP("statusbar_style_parallel")},
};

/// In the order of the bar and of its menu.
constexpr TChoice<ESkillType> Skills[] = {
    {ESkillType::Experience, QT_TRID_NOOP("statusbar_show_level")},
    {ESkillType::MagicLevel, QT_TRID_NOOP("statusbar_show_magic_level")},
    {ESkillType::AxeFighting, QT_TRID_NOOP("statusbar_show_axe_fighting")},
    {ESkillType::ClubFighting, QT_TRID_NOOP("statusbar_show_club_fighting")},
    {ESkillType::DistanceFighting, QT_TRID_NOOP("statusbar_show_distance_fighting")},
    {ESkillType::FistFighting, QT_TRID_NOOP("statusbar_show_fist_fighting")},
    {ESkillType::Shielding, QT_TRID_NOOP("statusbar_show_shielding")},
    {ESkillType::SwordFighting, QT_TRID_NOOP("statusbar_show_sword_fighting")},
    {ESkillType::Fishing, QT_TRID_NOOP("statusbar_show_fishing")},
};

/// An entry for each choice but the current one.
template <typename Value>
void addOtherChoices(TContextMenuController& menu, const auto& choices, Value current, TStatusbarStorage* settings,
                     void (TStatusbarStorage::*choose)(Value))
{
    for (const TChoice<Value>& choice : choices) {
        if (choice.value != current) {
            QObject::connect(menu.addEntry(qtTrId(choice.textKey)), &TContextMenuEntryItem::triggered, settings,
                             [=] { (settings->*choose)(choice.value); });
        }
    }
}

void addSkillSwitches(TContextMenuController& menu, TStatusbarStorage* settings)
{
    for (const auto& skill : Skills) {
        TContextMenuEntryItem* entry = menu.addEntry(qtTrId(skill.textKey));
        entry->checkable = true;
        entry->checked = settings->isShown(skill.value);
        QObject::connect(entry, &TContextMenuEntryItem::toggled, settings,
                         [=](bool shown) { settings->setShown(skill.value, shown); });
    }
}

}

TStatusBarController::TStatusBarController(std::shared_ptr<config::TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
    for (const auto& skill : Skills) {
        TEntry* const entry = entries.emplace_back(new TEntry(skill.value));
        entry->setParent(this);
        entry->setIconTooltip(entry->getCaption());
    }
    connect(&playerStatesSource, &TPlayerStatusController::playerStatesChanged, this,
            &TStatusBarController::playerStatesChanged);
    connect(this->clientOptions.get(), &config::TClientOptions::statusBarEnabledChanged, this,
            &TStatusBarController::placeIfEnabled);
}

void TStatusBarController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    sessionConnections.disconnectAll();
    playerStatesSource.setGameSession(session);
    playerData = session ? session->getPlayerData() : nullptr;
    settings = session ? session->getStatusbarStorage() : nullptr;
    updater.playerData = playerData;
    updater.experiencePerHourProvider = session ? session->getProgressStorage() : nullptr;

    if (session) {
        sessionConnections.follow(playerData, &game::TPlayerData::playerDataChanged, this,
                                  &TStatusBarController::onPlayerDataChanged);
        sessionConnections.follow(settings, &TStatusbarStorage::configurationChangedFromUserInput, this,
                                  &TStatusBarController::applySettings);
        sessionConnections.follow(session->getCharacterConfigurationManager(),
                                  &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this,
                                  &TStatusBarController::placeIfEnabled);
    }
    applySettings();
    onPlayerDataChanged();
}

/// A character that has never had the bar gets it at the top.
void TStatusBarController::placeIfEnabled()
{
    if (settings && settings->getPosition() == EPosition::Off &&
        clientOptions->getBoolOption(config::EClientOption::StatusBarEnabled))
        settings->setPosition(EPosition::Top);
}

void TStatusBarController::applySettings()
{
    std::vector<TEntry*> shown;
    std::ranges::copy_if(entries, std::back_inserter(shown),
                         [this](const TEntry* entry) { return settings && settings->isShown(entry->getType()); });
    if (std::exchange(shownEntries, shown) != shown) {
        updateShownEntries();
        emit skillsChanged();
    }

    const auto style = settings ? DialogStyle(settings->getStyle()) : Default;
    if (std::exchange(dialogStyle, style) != style)
        emit dialogStyleChanged();
    const auto anchor = settings ? DialogAnchor(settings->getPosition()) : Invalid;
    if (std::exchange(dialogAnchor, anchor) != anchor)
        emit dialogAnchorChanged();
}

void TStatusBarController::onPlayerDataChanged()
{
    TSupplies now;
    if (playerData) {
        now = {{playerData->hitPoints(), playerData->maxHitPoints()},
               {playerData->mana(), playerData->maxMana()},
               {playerData->manaShield(), playerData->maxManaShield()}};
    }
    if (std::exchange(supplies, now) != now)
        emit hitpiontManaValuesChanged();

    const bool hasShield = playerData && playerData->showManaShield();
    if (std::exchange(showManaShield, hasShield) != hasShield)
        emit showManaShieldChanged();
    updateShownEntries();
}

void TStatusBarController::updateShownEntries()
{
    for (TEntry* entry : shownEntries) {
        updater.updateEntry(*entry);
        if (entry->getType() == ESkillType::Experience) {
            entry->setAdditionalValueString(shared::formatNumberWithSeparators(playerData->level()));
            entry->setShowButton(playerData->storeXpBoostButtonVisible());
        }
    }
}

QObject* TStatusBarController::getXpSkill() const
{
    return settings && settings->isShown(ESkillType::Experience) ? entries.front() : nullptr;
}

/// Without the experience.
QList<QObject*> TStatusBarController::shownSkills() const
{
    QList<QObject*> skills(shownEntries.begin(), shownEntries.end());
    skills.removeOne(entries.front());
    return skills;
}

QList<QObject*> TStatusBarController::getSkillList() const
{
    const QList<QObject*> skills = shownSkills();
    return skills.mid(0, skills.size() / 2 * 2);
}

QObject* TStatusBarController::getRemainingSkill() const
{
    const QList<QObject*> skills = shownSkills();
    return skills.size() % 2 == 1 ? skills.last() : nullptr;
}

void TStatusBarController::requestContextMenu()
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !settings)
        return;

    menu->clearEntries();
    addOtherChoices(*menu, Positions, settings->getPosition(), settings.get(), &TStatusbarStorage::setPosition);
    menu->addSeparator();
    addOtherChoices(*menu, Styles, settings->getStyle(), settings.get(), &TStatusbarStorage::setStyle);
    menu->addSeparator();
    addSkillSwitches(*menu, settings.get());
    menu->addSeparator();
    addStatusDisplaySwitches(*menu, *clientOptions);
    menu->showAtCursor();
}

void TStatusBarController::onClickedOpenStoreXPBoost()
{
    emit publishGameAction(makeOpenXpBoostsAction());
}

}
