#include "gamewindow/analysers/huntingsessionwidgetcontroller.h"

#include "analysers/gainwastestorage.h"
#include "analysers/huntingsessionstorage.h"
#include "analysers/impactstorage.h"
#include "analysers/progressstorage.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"
#include "shared/time/clockservice.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using shared::formatAbbreviatedNumberAlternatives;
using shared::formatNumberWithSeparators;
using T = THuntingSessionWidgetController;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getHuntingSessionAnalyserWidgetOptions,
                                       &config::TSidebarOptions::setHuntingSessionAnalyserWidgetOptions,
                                       &config::TSidebarOptions::huntingSessionAnalyserWidgetOptionsChanged};

}

/// All 0 without a session.
struct THuntingSessionWidgetController::TFigures {
    qint64 seconds = 0;
    qint64 experience = 0;
    qint64 experiencePerHour = 0;
    qint64 gain = 0;
    qint64 waste = 0;
    quint32 damage = 0;
    quint32 damagePerHour = 0;
    quint32 healing = 0;
    quint32 healingPerHour = 0;
};

QStringList TCountedThingsModel::lines() const
{
    QStringList texts;
    for (const TCountedThing& thing : entries)
        texts << thing.text;
    return texts;
}

THuntingSessionWidgetController::THuntingSessionWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    lootRefreshTimer.setSingleShot(true);
    connect(&lootRefreshTimer, &QTimer::timeout, this, &T::refreshLootedItems);
    createWidgetItem("qrc:/qml/HuntingSessionWidget.qml");
}

void THuntingSessionWidgetController::onGameSessionChanged()
{
    TAnalyserWidgetControllerBase::onGameSessionChanged();
    if (gameSession) {
        const auto gainWaste = gameSession->getGainWasteStorage();
        const auto impact = gameSession->getImpactStorage();
        const auto hunt = gameSession->getHuntingSessionStorage();
        follow(gainWaste, &TGainWasteStorage::lootedItemsChanged, &lootRefreshTimer, qOverload<>(&QTimer::start));
        follow(gainWaste, &TGainWasteStorage::lootedItemsMetricsChanged, this, &T::gainOrWasteChanged);
        follow(gainWaste, &TGainWasteStorage::wastedItemsMetricsChanged, this, &T::gainOrWasteChanged);
        follow(impact, &TImpactStorage::damageDataChanged, this, &T::damageOrHealingChanged);
        follow(impact, &TImpactStorage::healingDataChanged, this, &T::damageOrHealingChanged);
        follow(hunt, &THuntingSessionStorage::sessionLengthChanged, this, &T::sessionLengthChanged);
        follow(hunt, &THuntingSessionStorage::killedMonstersChanged, this, &T::refreshKilledMonsters);
        // Once a second; the experience's own storage tells of each frame.
        follow(hunt, &THuntingSessionStorage::experienceChanged, this, &T::experienceChanged);
    }
    refreshLootedItems();
    refreshKilledMonsters();
    emit gainOrWasteChanged();
    emit sessionLengthChanged();
    emit damageOrHealingChanged();
    emit experienceChanged();
}

THuntingSessionWidgetController::TFigures THuntingSessionWidgetController::figures() const
{
    if (!gameSession)
        return {};
    const auto progress = gameSession->getProgressStorage();
    const auto gainWaste = gameSession->getGainWasteStorage();
    const auto impact = gameSession->getImpactStorage();
    return {.seconds = gameSession->getHuntingSessionStorage()->sessionLength() / 1000,
            .experience = progress->getAccumulatedExperience(),
            .experiencePerHour = qint64(progress->getExperiencePerHour()),
            .gain = qint64(gainWaste->lootedTotal()),
            .waste = qint64(gainWaste->wastedTotal()),
            .damage = impact->sessionDamageSum(),
            .damagePerHour = impact->recentDamageSum(),
            .healing = impact->sessionHealingSum(),
            .healingPerHour = impact->recentHealingSum()};
}

QString THuntingSessionWidgetController::sessionLengthString() const
{
    return shared::formatHoursMinutes(figures().seconds) + QLatin1Char('h');
}

QString THuntingSessionWidgetController::accumulatedXpString() const
{
    return formatAbbreviatedNumberAlternatives(figures().experience);
}

QString THuntingSessionWidgetController::xpPerHourString() const
{
    return formatAbbreviatedNumberAlternatives(figures().experiencePerHour);
}

QString THuntingSessionWidgetController::gainString() const
{
    return formatAbbreviatedNumberAlternatives(figures().gain);
}

QString THuntingSessionWidgetController::wasteString() const
{
    return formatAbbreviatedNumberAlternatives(figures().waste);
}

qlonglong THuntingSessionWidgetController::gainWasteSum() const
{
    return figures().gain - figures().waste;
}

QString THuntingSessionWidgetController::gainWasteSumString() const
{
    return formatAbbreviatedNumberAlternatives(gainWasteSum());
}

QString THuntingSessionWidgetController::damageString() const
{
    return formatAbbreviatedNumberAlternatives(figures().damage);
}

QString THuntingSessionWidgetController::damagePerHourString() const
{
    return formatAbbreviatedNumberAlternatives(figures().damagePerHour);
}

QString THuntingSessionWidgetController::healingString() const
{
    return formatAbbreviatedNumberAlternatives(figures().healing);
}

QString THuntingSessionWidgetController::healingPerHourString() const
{
    return formatAbbreviatedNumberAlternatives(figures().healingPerHour);
}

void THuntingSessionWidgetController::refreshLootedItems()
{
    std::vector<TCountedThing> things;
    if (gameSession) {
        for (const TGainWasteItemRecord& item : gameSession->getGainWasteStorage()->getLootedItems())
            things.push_back({item.typeId,
                              {},
                              item.count,
                              qtTrId("huntinganalyser_item").arg(QString::number(item.count), item.name)});
    }
    loot.setEntries(std::move(things));
    emit lootedItemsChanged();
}

void THuntingSessionWidgetController::refreshKilledMonsters()
{
    std::vector<TCountedThing> monsters;
    if (gameSession) {
        for (const auto& [name, count] : gameSession->getHuntingSessionStorage()->getKilledMonsters())
            monsters.push_back(
                {0, name, quint32(count), qtTrId("huntinganalyser_monster").arg(QString::number(count), name)});
    }
    kills.setEntries(std::move(monsters));
    emit killedMonstersChanged();
}

void THuntingSessionWidgetController::requestConfigurationContextMenu()
{
    using namespace input;
    beginMenu();
    addMenuAction(qtTrId("huntinganalyser_reset_session"), [this] {
        emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::ResetHuntingSession));
    });
    addMenuSeparator();
    addMenuAction(qtTrId("huntinganalyser_copy_data"), [this] { copyToClipboard(clipboardLines()); });
    showMenu();
}

QStringList THuntingSessionWidgetController::clipboardLines() const
{
    if (!gameSession)
        return {};

    const TFigures shown = figures();
    const auto line = [](const QString& label, qint64 number) {
        return QStringLiteral("%1 %2").arg(label, formatNumberWithSeparators(number));
    };
    const auto linesOr = [](const TCountedThingsModel& things, const QString& nothing) {
        const QStringList lines = things.lines();
        return lines.isEmpty() ? QStringList(nothing) : lines;
    };
    const qint64 now = gameSession->getClockService()->currentDateTime().toSecsSinceEpoch();
    return QStringList{
               qtTrId("huntinganalyser_session_time")
                   .arg(shared::formatDateTime(quint32(now - shown.seconds), true),
                        shared::formatDateTime(quint32(now), true)),
               QStringLiteral("%1 %2").arg(qtTrId("huntinganalyser_sessionlength"), sessionLengthString()),
               line(qtTrId("huntinganalyser_xpgain"), shown.experience),
               line(qtTrId("huntinganalyser_xp_per_hour"), shown.experiencePerHour),
               line(qtTrId("huntinganalyser_gain"), shown.gain),
               line(qtTrId("huntinganalyser_waste"), shown.waste),
               line(qtTrId("huntinganalyser_gain_waste_sum"), shown.gain - shown.waste),
               line(qtTrId("huntinganalyser_damage"), shown.damage),
               line(qtTrId("huntinganalyser_dph"), shown.damagePerHour),
               line(qtTrId("huntinganalyser_healing"), shown.healing),
               line(qtTrId("huntinganalyser_hph"), shown.healingPerHour),
               qtTrId("huntinganalyser_killed_monsters"),
           } +
           linesOr(kills, qtTrId("huntinganalyser_no_kills")) + QStringList(qtTrId("huntinganalyser_looted_items")) +
           linesOr(loot, qtTrId("huntinganalyser_no_loot"));
}

}
