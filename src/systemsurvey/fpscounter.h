#pragma once

#include <limits>
#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}

namespace systemsurvey {

/// Gathers the durations of the frames since its last reset, for one sample of the frame-rate
/// history.
class TFPSCounter : public QObject {
    Q_OBJECT

public:
    explicit TFPSCounter(std::shared_ptr<velmo::shared::IClockService> clock);

    void reset();

    /// All are 0, or next to it, before the second frame.
    double maxFPS() const;
    double minFPS() const;
    double averageFPS() const;

    int frameCount() const;
    /// From the first frame to the last, in nanoseconds.
    qint64 elapsed() const;
    /// Of a frame that lasts this many nanoseconds.
    double fpsFromDuration(qint64 duration) const;

public slots:
    void startNewFrame();

private:
    /// Times in nanoseconds.
    struct TFrames {
        int count = 0;
        qint64 first = 0;
        qint64 last = 0;
        qint64 longest = 0;
        qint64 shortest = std::numeric_limits<qint64>::max();
    };

    std::shared_ptr<velmo::shared::IClockService> clock;
    TFrames frames;
};

}
