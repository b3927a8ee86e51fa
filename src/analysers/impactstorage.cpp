#include "analysers/impactstorage.h"

#include "input/gameactions.h"
#include "shared/screenshotevent.h"

namespace velmo::cyclopedia {

using shared::EScreenshotEvent;

namespace {

constexpr int HealingType = 7;
constexpr int RecentSeconds = 60 * 60;
constexpr qint64 UpdateInterval = 401;

constexpr double DefaultTarget = 100;
constexpr double LowestTarget = 0.1;

quint32 readMaximum(const QJsonValue& json)
{
    int maximum = 0;
    config::readValue(json, maximum);
    return quint32(std::max(maximum, 0));
}

}

QJsonObject TImpactStorage::toJson() const
{
    QJsonObject object = config::writeValue(options).toObject();
    object["maxDamageImpact"] = qint64(damage.allTimeMaximum);
    object["maxHealingImpact"] = qint64(healing.allTimeMaximum);
    return object;
}

void TImpactStorage::fromJson(const QJsonObject& object)
{
    options = {.dpsGaugeTargetValue = DefaultTarget, .hpsGaugeTargetValue = DefaultTarget};
    config::readValue(object, options);
    options.dpsGaugeTargetValue = readRateTarget(options.dpsGaugeTargetValue, LowestTarget);
    options.hpsGaugeTargetValue = readRateTarget(options.hpsGaugeTargetValue, LowestTarget);
    damage.allTimeMaximum = readMaximum(object["maxDamageImpact"]);
    healing.allTimeMaximum = readMaximum(object["maxHealingImpact"]);
}

void TImpactStorage::onTimeTick(qint64 now)
{
    if (!active)
        return;
    if (std::abs(now - lastTold) > UpdateInterval)
        onTriggerUpdateImpactData(now);
    if (lastGraphUpdate == 0 || lastGraphUpdate + TGraphRange::of(options.showSessionValues).updateInterval < now)
        onTriggerUpdateImpactGraphsValues(now);
}

void TImpactStorage::reset()
{
    for (TKind* const kind : {&damage, &healing}) {
        kind->seconds.clear();
        kind->session = {};
        kind->recent = {};
        kind->graph = {};
        kind->changed = false;
    }
    sessionStart = lastUpdate = lastTold = lastGraphUpdate = 0;
    active = false;
    emit damageDataChanged();
    emit healingDataChanged();
    emit sessionLengthChanged();
    emit graphValuesChanged();
}

void TImpactStorage::resetAllTimeMaxima()
{
    damage.allTimeMaximum = healing.allTimeMaximum = 0;
    emit allTimeMaxChanged();
}

void TImpactStorage::addDamage(quint32 value, int damageType, qint64 now)
{
    add(damage, value, damageType, now);
    noteMaximum(damage, value, int(EScreenshotEvent::HighestDamageDealt));
}

void TImpactStorage::addHealing(quint32 value, qint64 now)
{
    add(healing, value, HealingType, now);
    noteMaximum(healing, value, int(EScreenshotEvent::HighestHealingDone));
}

void TImpactStorage::add(TKind& kind, quint32 value, int type, qint64 now)
{
    advanceTo(now);
    if (sessionStart == 0)
        sessionStart = now;

    for (TFigures* const figures : {&kind.session, &kind.recent})
        figures->sum += value;
    kind.seconds.current().sum += value;
    if (type >= 0 && type < DamageTypes) {
        for (TSumsByType* const sums :
             {&kind.session.sumsByType, &kind.recent.sumsByType, &kind.seconds.current().sumsByType})
            (*sums)[type] += value;
    }
    updateRates(kind);
    kind.changed = active = true;
}

void TImpactStorage::noteMaximum(TKind& kind, quint32 value, int screenshotEvent)
{
    if (value <= kind.allTimeMaximum)
        return;
    kind.allTimeMaximum = value;
    emit allTimeMaxChanged();
    emit publishGameAction(input::makeGameAction<input::TGameActionTakeAutomaticScreenshot>(screenshotEvent));
}

void TImpactStorage::advanceTo(qint64 now)
{
    if (!hasTimeMoved(lastUpdate, now))
        return;

    const qint64 elapsed = now / 1000 - lastUpdate / 1000;
    for (TKind* const kind : {&damage, &healing}) {
        if (elapsed < 0)
            kind->seconds.clear();
        else
            kind->seconds.moveOn(elapsed);
        if (elapsed != 0)
            sumUpLastHour(*kind);
    }
    if (elapsed < 0 && sessionStart != 0) {
        // The clock was set back: the session keeps its length.
        sessionStart += now - lastUpdate;
        lastGraphUpdate = 0;
    }
    lastUpdate = now;
}

void TImpactStorage::sumUpLastHour(TKind& kind)
{
    TFigures& recent = kind.recent;
    const quint32 before = std::exchange(recent.sum, 0);
    recent.sumsByType = {};
    std::for_each(kind.seconds.end() - RecentSeconds, kind.seconds.end(), [&](const TSecond& second) {
        if (second.sum == 0)
            return;
        recent.sum += second.sum;
        for (int type = 0; type < DamageTypes; ++type)
            recent.sumsByType[type] += second.sumsByType[type];
    });
    kind.changed |= recent.sum != before;
}

void TImpactStorage::updateRates(TKind& kind)
{
    kind.recent.perSecond = kind.seconds.average(ShortWindowWeights, 0, &TSecond::sum);
    kind.session.perSecond = kind.session.sum * 1000.0 / sessionLength();
    for (TFigures* const figures : {&kind.session, &kind.recent})
        figures->maximumPerSecond = std::max(figures->maximumPerSecond, figures->perSecond);
}

void TImpactStorage::onTriggerUpdateImpactData(const qint64& now)
{
    advanceTo(now);
    updateRates(damage);
    updateRates(healing);
    lastTold = now;
    if (std::exchange(damage.changed, false))
        emit damageDataChanged();
    if (std::exchange(healing.changed, false))
        emit healingDataChanged();
    emit sessionLengthChanged();
}

void TImpactStorage::onTriggerUpdateImpactGraphsValues(const qint64& now)
{
    advanceTo(now);
    const TGraphRange& range = TGraphRange::of(options.showSessionValues);
    damage.graph = range.valuesOf(damage.seconds, &TSecond::sum);
    healing.graph = range.valuesOf(healing.seconds, &TSecond::sum);
    lastGraphUpdate = now;
    emit sessionLengthChanged();
    emit graphValuesChanged();
}

void TImpactStorage::setShowSessionValues(bool show)
{
    if (options.showSessionValues == show)
        return;
    options.showSessionValues = show;
    damage.graph = healing.graph = {};
    lastGraphUpdate = 0;
    emit configurationChangedFromUserInput();
    emit damageDataChanged();
    emit healingDataChanged();
    emit graphValuesChanged();
}

}
