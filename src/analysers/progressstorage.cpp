#include "analysers/progressstorage.h"

#include "shared/numbers.h"

namespace velmo::cyclopedia {

QJsonObject TProgressStorage::toJson() const
{
    return config::writeValue(options).toObject();
}

void TProgressStorage::fromJson(const QJsonObject& object)
{
    constexpr double onePerHour = 1 / 3600.0;
    options = {.gaugeTarget = 100};
    config::readValue(object, options);
    options.gaugeTarget = readRateTarget(options.gaugeTarget, onePerHour);
    emit optionsChanged();
}

void TProgressStorage::advanceTo(qint64 now)
{
    if (!hasTimeMoved(lastAdvance, now))
        return;
    experienceBySecond.moveOn(now / 1000 - lastAdvance / 1000);
    lastAdvance = now;
    emit experienceDataChanged();
}

void TProgressStorage::reset()
{
    accumulatedExperience = 0;
    experienceBySecond.clear();
    emit experienceDataChanged();
    emit experienceDataReset();
}

void TProgressStorage::onExperienceGained(qint64 points, const qint64& now)
{
    advanceTo(now);
    accumulatedExperience += points;
    experienceBySecond.current() += points;
    emit experienceDataChanged();
}

TGraphValues TProgressStorage::getExperienceGraph(double& maximum) const
{
    TGraphValues points;
    for (int i = 0; i < GraphPoints; ++i)
        points[i] = std::max(0.0, 3600 * experienceBySecond.average(LongWindowWeights, 1 + (GraphPoints - 1 - i) * 60));
    maximum = shared::adjustChartMaximum(maximum, *std::ranges::max_element(points));
    return points;
}

}
