#include "world/ambientlightstorage.h"

namespace velmo::worldmap {

using namespace std::chrono_literals;

namespace {

constexpr float MillisecondsPerDay = 3'600'000;
constexpr int Full = 255;

int approach(int value, int target, int steps)
{
    return value + std::clamp(target - value, -steps, steps);
}

}

TAmbientLightStorage::TAmbientLightStorage(qint64 changeDuration) : changeDuration(changeDuration)
{
    connect(&refreshTimer, &QTimer::timeout, this, &TAmbientLightStorage::interpolatedVelmoTimeOfDayChanged);
    refreshTimer.start(10s);
}

void TAmbientLightStorage::advanceToTimestamp(qint64 frameTime)
{
    // Before the first frame no time has passed, however long the clock has been running.
    const qint64 elapsed = frameTime - lastFrameTime.value_or(frameTime);
    lastFrameTime = frameTime;
    timeOfDay += elapsed;
    if (!target || changeDuration <= 0)
        return;
    pendingTime += std::clamp<qint64>(elapsed, 0, changeDuration);
    fade();
}

/// All four values move at the same rate, each until it has arrived.
void TAmbientLightStorage::fade()
{
    const double stepDuration = double(changeDuration) / Full;
    const int steps = int(double(pendingTime) / stepDuration);
    pendingTime = qint64(double(pendingTime) - steps * stepDuration);
    if (steps == 0 || current == *target)
        return;

    current.intensity = quint8(approach(current.intensity, target->intensity, steps));
    current.color.setRgb(approach(current.color.red(), target->color.red(), steps),
                         approach(current.color.green(), target->color.green(), steps),
                         approach(current.color.blue(), target->color.blue(), steps));
}

QColor TAmbientLightStorage::getAmbientLightColor() const
{
    const auto dimmed = [this](int value) { return value * current.intensity / Full; };
    return QColor(dimmed(current.color.red()), dimmed(current.color.green()), dimmed(current.color.blue()));
}

void TAmbientLightStorage::setAmbientLight(const TLight& light)
{
    if (!target || changeDuration <= 0)
        current = light;
    target = light;
}

float TAmbientLightStorage::getTimeOfDay() const
{
    return float(timeOfDay) / MillisecondsPerDay;
}

void TAmbientLightStorage::setTimeOfDay(float fractionOfDay)
{
    timeOfDay = qint64(MillisecondsPerDay * fractionOfDay);
    emit normalizedVelmoTimeOfDayWasChanged();
}

}
