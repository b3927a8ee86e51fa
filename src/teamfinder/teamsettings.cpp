#include "teamfinder/teamsettings.h"

#include "shared/text/timetexts.h"

#include <QDateTime>
#include <QLocale>

namespace velmo::teamfinder {

void TTeamStartTimeManager::setStartTime(quint32 startTime)
{
    const quint32 newTime = startTime == TTeamParameters::StartsAtOnce ? 0 : startTime;
    if (std::exchange(time, newTime) != newTime)
        emit timeChanged();
}

void TTeamStartTimeManager::setStartImmediately(bool immediately)
{
    if (std::exchange(startImmediately, immediately) != immediately)
        emit timeChanged();
}

void TTeamStartTimeManager::setTime(int Hour, int Minute)
{
    time = 0;
    if (const QTime chosen(Hour, Minute); chosen.isValid()) {
        const QDateTime now = QDateTime::currentDateTime();
        const QDate day = chosen < now.time() ? now.date().addDays(1) : now.date();
        time = quint32(QDateTime(day, chosen).toSecsSinceEpoch());
    }
    emit timeChanged();
}

QString TTeamStartTimeManager::localDateString() const
{
    return time == 0 ? qtTrId("teamfinder_not_time_selected")
                     : QLocale().toString(QDateTime::fromSecsSinceEpoch(time), QStringLiteral("ddd yyyy-MM-dd"));
}

QString TTeamStartTimeManager::localTimeString() const
{
    return time == 0 ? qtTrId("teamfinder_not_time_selected") : shared::formatWeekdayDateTime(time);
}

QString TTeamStartTimeManager::serverTimeString() const
{
    return time == 0 ? qtTrId("teamfinder_not_time_selected") : shared::formatServerTime(time);
}

int TTeamStartTimeManager::hour() const
{
    return time == 0 ? -1 : QDateTime::fromSecsSinceEpoch(time).time().hour();
}

int TTeamStartTimeManager::minute() const
{
    return time == 0 ? -1 : QDateTime::fromSecsSinceEpoch(time).time().minute();
}

void TTeamSettings::setVocationNeeded(EVocationBit vocation, bool needed)
{
    const quint8 mask = parameters.vocationMask;
    set(&TTeamParameters::vocationMask, quint8(needed ? mask | vocation : mask & ~vocation));
}

void TTeamSettings::reset()
{
    parameters = initialParameters();
    startTime.setStartTime(0);
    startTime.setStartImmediately(true);
    emit changed();
}

void TTeamSettings::loadFromParameters(const TTeamParameters& newParameters)
{
    parameters = newParameters;
    parameters.includeParty = false;
    startTime.setStartTime(newParameters.startTime);
    if (newParameters.startTime > TTeamParameters::StartsAtOnce)
        startTime.setStartImmediately(false);
    emit changed();
}

void TTeamSettings::toParameters(TTeamParameters& result) const
{
    const TTeamActivity activity = result.activity;
    result = parameters;
    result.vocationMask &= AllVocations;
    result.startTime = startTime.getStartTime();
    result.activity = activity;
}

QStringList TTeamSettings::validate(int acceptedCount) const
{
    const bool hasSize = parameters.teamSize != TTeamParameters::NotGiven;
    const bool hasFreeSlots = parameters.freeSlots != TTeamParameters::NotGiven;
    QStringList errors;
    if (parameters.maxLevel != 0 && parameters.minLevel > parameters.maxLevel)
        errors << qtTrId("teamfinder_levelrange_error");
    if (hasFreeSlots && hasSize && parameters.teamSize < parameters.freeSlots + std::max(acceptedCount, 1))
        errors << qtTrId("teamfinder_freespots_error");
    if (startTime.getStartTime() == 0)
        errors << qtTrId("teamfinder_starttime_error");
    if (hasSize && parameters.teamSize < acceptedCount)
        errors << qtTrId("teamfinder_teamsize_error");
    return errors;
}

}
