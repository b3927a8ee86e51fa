#include "gamewindow/analysers/progresswidgetcontroller.h"

#include "analysers/huntingsessionstorage.h"
#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "game/skills/skillentryvalues.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using cyclopedia::TProgressStorage;
using shared::formatNumberWithSeparators;
using T = TProgressWidgetController;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getProgressAnalyserWidgetOptions,
                                       &config::TSidebarOptions::setProgressAnalyserWidgetOptions,
                                       &config::TSidebarOptions::progressAnalyserWidgetOptionsChanged};

constexpr qint64 GaugeInterval = 50;
constexpr qint64 GraphInterval = 10'000;
constexpr double LongestTimeInMinutes = 6000;

/// When it is time, and then notes that.
bool isDue(qint64& lastUpdate, qint64 interval, qint64 now)
{
    if (std::abs(now - lastUpdate) < interval)
        return false;
    lastUpdate = now;
    return true;
}

}

TProgressWidgetController::TProgressWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    connect(this, &TAnalyserWidgetControllerBase::premiumTimeChanged, this, &T::optionsChanged);
    createWidgetItem("qrc:/qml/ProgressWidget.qml");
}

void TProgressWidgetController::onGameSessionChanged()
{
    TAnalyserWidgetControllerBase::onGameSessionChanged();
    storage = gameSession ? gameSession->getProgressStorage() : nullptr;
    if (storage) {
        follow(storage, &TProgressStorage::experienceDataChanged, this, &T::onExperienceInProgressStorageChanged);
        follow(storage, &TProgressStorage::experienceDataReset, this, &T::updateXPGraphData);
        follow(storage, &TProgressStorage::optionsChanged, this, &T::optionsChanged);
        // Once a second, together with the hunting session's widget, which shows the same.
        follow(gameSession->getHuntingSessionStorage(), &cyclopedia::THuntingSessionStorage::experienceChanged, this,
               &T::experienceDataChangedForTexts);
        updateXPGraphData();
    }
    emit optionsChanged();
    emit experienceDataChangedForTexts();
    emit experienceDataChangedForGauge();
}

void TProgressWidgetController::onExperienceInProgressStorageChanged()
{
    const qint64 now = gameSession->getCurrentTime();
    if (isDue(lastGaugeUpdate, GaugeInterval, now))
        emit experienceDataChangedForGauge();
    if (isDue(lastGraphUpdate, GraphInterval, now))
        updateXPGraphData();
}

void TProgressWidgetController::updateXPGraphData()
{
    history = graphPoints(storage->getExperienceGraph(graphMaximum), cyclopedia::GraphPoints);
    emit experienceDataChangedForGraph();
}

QString TProgressWidgetController::xpGaugeTargetValueString() const
{
    return storage ? formatNumberWithSeparators(qRound64(xpGaugeTargetValue())) : QString();
}

QString TProgressWidgetController::accumulatedXpString() const
{
    return formatNumberWithSeparators(storage ? storage->getAccumulatedExperience() : 0);
}

QString TProgressWidgetController::xpPerHourString() const
{
    return formatNumberWithSeparators(storage ? qRound64(storage->getExperiencePerHour()) : 0);
}

qint64 TProgressWidgetController::remainingExperienceForNextLevel() const
{
    const auto player = gameSession ? gameSession->getPlayerData() : nullptr;
    return player ? game::remainingExperienceToLevel(quint16(player->level() + 1), player->experience()) : 0;
}

QString TProgressWidgetController::experiencePointsNeededForNextLevel() const
{
    return formatNumberWithSeparators(remainingExperienceForNextLevel());
}

double TProgressWidgetController::playerLevelProgress() const
{
    const auto player = gameSession ? gameSession->getPlayerData() : nullptr;
    return player ? player->levelPercent() / 100.0 : 0;
}

QString TProgressWidgetController::timeToNextLevel() const
{
    const double perMinute = storage ? storage->getExperiencePerMinute() : 0;
    if (perMinute <= 0)
        return QStringLiteral("-");
    const double minutes = double(remainingExperienceForNextLevel()) / perMinute;
    return minutes < LongestTimeInMinutes ? shared::formatMinutesShort(qint64(minutes)) : QStringLiteral("-");
}

void TProgressWidgetController::appendXPGaugeContextMenuEntries()
{
    if (isPremium()) {
        addMenuAction(qtTrId("progress_set_gauge_target"), [this] {
            askForNumber(qtTrId("progress_gaugetarget_caption"), qtTrId("progress_gaugetarget_description"),
                         xpGaugeTargetValue(),
                         [this](int target) { storage->setExperienceGaugeTargetValue(std::max(target, 1) / 3600.0); });
        });
    }
    addPremiumMenuSwitch(qtTrId("progress_show_gauge"), isGaugeVisible(),
                         [this](bool shown) { storage->setDesiredExperienceGaugeVisible(shown); });
}

void TProgressWidgetController::appendXPGraphContextMenuEntries()
{
    addPremiumMenuSwitch(qtTrId("progress_show_graph"), isGraphVisible(),
                         [this](bool shown) { storage->setDesiredXPGraphVisible(shown); });
}

void TProgressWidgetController::onShowContextMenu()
{
    if (!storage)
        return;
    beginMenu();
    addMenuAction(qtTrId("progress_reset"), [this] { storage->reset(); });
    addMenuSeparator();
    appendXPGaugeContextMenuEntries();
    appendXPGraphContextMenuEntries();
    showMenu();
}

void TProgressWidgetController::onShowXPGaugeContextMenu()
{
    if (!storage)
        return;
    beginMenu();
    appendXPGaugeContextMenuEntries();
    showMenu();
}

void TProgressWidgetController::onShowXPGraphContextMenu()
{
    if (!storage)
        return;
    beginMenu();
    appendXPGraphContextMenuEntries();
    showMenu();
}

}
