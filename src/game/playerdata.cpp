#include "game/playerdata.h"

#include "game/blessings.h"
#include "input/gameactions.h"
#include "shared/checkedlookup.h"
#include "shared/screenshotevent.h"

namespace velmo::game {

using namespace std::chrono_literals;

namespace {

using enum ESkillType;
constexpr ESkillType Skills[] = {MagicLevel,        Shielding,           DistanceFighting, ClubFighting,
                                 SwordFighting,     AxeFighting,         FistFighting,     Fishing,
                                 CriticalHitChance, CriticalExtraDamage, LifeLeechChance,  LifeLeechAmount,
                                 ManaLeechChance,   ManaLeechAmount};

/// Falling below it alive is an event for automatic screenshots.
constexpr int LowHitPointsPercent = 4;

}

TPlayerData::TPlayerData()
{
    for (const ESkillType type : Skills)
        learned.skills[type] = {};

    changeTimer.setSingleShot(true);
    connect(&changeTimer, &QTimer::timeout, this, &TPlayerData::announceChanges);
    playtimeReductionTimer.setInterval(1s);
    connect(&playtimeReductionTimer, &QTimer::timeout, this,
            &TPlayerData::onAutomaticRemainingTournamentPlaytimeReductionTimerBeat);
}

void TPlayerData::scheduleAnnouncement()
{
    if (!changeTimer.isActive())
        changeTimer.start();
}

void TPlayerData::announceChanges()
{
    emit playerDataChanged();

    const quint8 percent = hitPointsPercent();
    const bool hasFallen = percent < std::exchange(previousHitPointsPercent, percent);
    if (hasFallen && percent < LowHitPointsPercent && hitPoints() > 0)
        emit publishGameAction(
            input::makeGameAction<input::TGameActionTakeAutomaticScreenshot>(int(shared::EScreenshotEvent::LowHealth)));
}

void TPlayerData::setExperience(qint64 value)
{
    const qint64 before = progress.experience;
    if (change(progress.experience, value) && before != 0)
        emit experienceGainedOrLost(value - before);
}

TSkillValue TPlayerData::skill(ESkillType type) const
{
    return shared::checkedLookup(learned.skills, type);
}

void TPlayerData::setSkill(ESkillType type, const TSkillValue& value)
{
    change(shared::checkedLookup(learned.skills, type), value);
}

void TPlayerData::clearKnownSpells()
{
    learned.spells.clear();
    scheduleAnnouncement();
}

void TPlayerData::addKnownSpell(quint8 spellId)
{
    learned.spells.insert(spellId);
    scheduleAnnouncement();
}

void TPlayerData::setSpeedAndBaseSpeed(quint16 value, quint16 baseValue)
{
    setSpeed(value);
    setBaseSpeed(baseValue);
}

void TPlayerData::setPlayerStates(const std::vector<EPlayerState>& states)
{
    change(body.states, states);
    updateCountdown();
}

bool TPlayerData::hasPlayerState(EPlayerState state) const
{
    return std::ranges::find(body.states, state) != body.states.end();
}

bool TPlayerData::hasAdventurersBlessing() const
{
    return blessed.blessings.contains(AdventurersBlessing);
}

qint64 TPlayerData::totalGoldBalance() const
{
    return qint64(quint64(gold.bank) + quint64(gold.inventory));
}

// The time to play in a tournament

void TPlayerData::setTournamentPlaytime(ETournamentPlaytimeType type, std::chrono::seconds daily,
                                        std::chrono::seconds entire)
{
    if (change(playtime, {type, daily, entire}))
        updateCountdown();
}

void TPlayerData::setPlaytimeReductionOnActiveBattleSign(bool onlyInFights)
{
    countsOnlyFights = onlyInFights;
    updateCountdown();
}

void TPlayerData::updateCountdown()
{
    const bool hasTimeLeft = playtime.daily > 0s || playtime.entire > 0s;
    if (!hasTimeLeft || (countsOnlyFights && !isFighting()))
        playtimeReductionTimer.stop();
    else if (!playtimeReductionTimer.isActive())
        playtimeReductionTimer.start();
}

void TPlayerData::onAutomaticRemainingTournamentPlaytimeReductionTimerBeat()
{
    using enum ETournamentPlaytimeType;
    TPlaytime left = playtime;
    if (left.daily > 0s)
        --left.daily;
    if (left.entire > 0s && (left.type == EntireOnly || (left.type == DailyAndEntire && left.daily > 0s)))
        --left.entire;
    setTournamentPlaytime(left.type, left.daily, left.entire);
}

}
