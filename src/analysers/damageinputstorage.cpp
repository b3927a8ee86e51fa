#include "analysers/damageinputstorage.h"

#include <cmath>

namespace velmo::cyclopedia {

namespace {

constexpr qint64 UpdateInterval = 401;
constexpr qint64 RecentMilliseconds = 5 * 60 * 1000;
constexpr size_t MostTopSources = 5;

/// Leaves the order as it is while there are few.
void keepStrongest(std::vector<TDamageSource>& sources)
{
    if (sources.size() <= MostTopSources)
        return;
    std::ranges::partial_sort(sources, sources.begin() + MostTopSources, [](const auto& a, const auto& b) {
        return a.total != b.total ? a.total > b.total : a.name < b.name;
    });
    sources.resize(MostTopSources);
}

}

void TDamageSource::add(int type, quint32 amount)
{
    total += amount;
    byType[type] += amount;
}

void TDamageInputStorage::fromJson(const QJsonObject& object)
{
    options = {};
    config::readValue(object, options);
}

void TDamageInputStorage::addDamageInput(quint32 amount, int damageType, const QString& source, qint64 now)
{
    advanceTo(now);
    damageBySecond.current() += amount;
    sessionPeak = std::max(sessionPeak, damageBySecond.current());

    session.total += amount;
    session.byType[damageType] += amount;
    TDamageSource& attacker = sessionSources[source];
    attacker.name = source;
    attacker.add(damageType, amount);

    recentEvents.push_back({amount, damageType, source, now});
}

void TDamageInputStorage::onTimeTick(qint64 now)
{
    if (std::abs(now - lastUpdate) > UpdateInterval) {
        advanceTo(now);
        updateFigures(now);
        lastUpdate = now;
        emit damageTakenDataChanged();
    }

    const TGraphRange& range = TGraphRange::of(options.showSessionValues);
    if (lastGraphUpdate == 0 || std::abs(now - lastGraphUpdate) > range.updateInterval) {
        // Whole points, as all damage is counted.
        std::ranges::transform(range.valuesOf(damageBySecond), graph.begin(), [](double v) { return std::floor(v); });
        lastGraphUpdate = now;
        emit damageTakenGraphChanged();
    }
}

void TDamageInputStorage::advanceTo(qint64 now)
{
    if (!hasTimeMoved(lastAdvance, now))
        return;
    damageBySecond.moveOn(now / 1000 - lastAdvance / 1000);
    lastAdvance = now;
}

void TDamageInputStorage::updateFigures(qint64 now)
{
    while (!recentEvents.empty() && recentEvents.front().time < now - RecentMilliseconds)
        recentEvents.pop_front();

    recent = {};
    for (const TEvent& event : recentEvents) {
        recent.total += event.amount;
        recent.byType[event.type] += event.amount;
        auto source = std::ranges::find(recent.topSources, event.source, &TDamageSource::name);
        if (source == recent.topSources.end())
            source = recent.topSources.insert(source, {event.source, 0, {}});
        source->add(event.type, event.amount);
    }
    keepStrongest(recent.topSources);

    session.topSources.clear();
    for (const auto& [name, source] : sessionSources)
        session.topSources.push_back(source);
    keepStrongest(session.topSources);
}

void TDamageInputStorage::reset()
{
    damageBySecond.clear();
    recentEvents.clear();
    sessionSources.clear();
    session = {};
    recent = {};
    sessionPeak = 0;
    graph = {};
    emit damageTakenDataChanged();
    emit damageTakenGraphChanged();
}

void TDamageInputStorage::setOption(bool TDamageInputOptions::*option, bool value)
{
    if (std::exchange(options.*option, value) != value)
        emit configurationChangedFromUserInput();
}

void TDamageInputStorage::setShowSessionValues(bool show)
{
    if (options.showSessionValues == show)
        return;
    options.showSessionValues = show;
    graph = {};
    lastGraphUpdate = 0;
    emit configurationChangedFromUserInput();
    emit damageTakenDataChanged();
    emit damageTakenGraphChanged();
}

}
