#pragma once

#include "worldmap/light.h"

#include <optional>
#include <QObject>
#include <QTimer>

namespace velmo::worldmap {

/// The light over the whole map, and the time of day. The server changes both in jumps; here the light fades to its
/// new value and the time runs on, a day in an hour.
class TAmbientLightStorage : public QObject {
    Q_OBJECT

public:
    /// The milliseconds that a change from dark to full light takes; 0 for no fading.
    explicit TAmbientLightStorage(qint64 changeDuration);

    void advanceToTimestamp(qint64 frameTime);

    const TLight& getAmbientLight() const { return current; }
    /// The colour, dimmed by the intensity.
    QColor getAmbientLightColor() const;
    /// The first light of a session is there at once.
    void setAmbientLight(const TLight& light);

    /// 0 is midnight, 0.5 noon. It goes on beyond 1.
    float getTimeOfDay() const;
    void setTimeOfDay(float fractionOfDay);

signals:
    /// By the server.
    void normalizedVelmoTimeOfDayWasChanged();
    /// Every ten seconds.
    void interpolatedVelmoTimeOfDayChanged();

private:
    void fade();

    const qint64 changeDuration;
    TLight current;
    std::optional<TLight> target;
    /// Not yet spent on fading.
    qint64 pendingTime = 0;
    std::optional<qint64> lastFrameTime;
    /// Milliseconds since midnight.
    qint64 timeOfDay = 0;
    QTimer refreshTimer;
};

}
