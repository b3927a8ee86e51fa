#pragma once

#include <memory>
#include <QDateTime>
#include <QObject>
#include <vector>

namespace velmo::shared {
class IClockService;
}

namespace systemsurvey {

class TFPSCounter;

struct TFPSSample {
    double maxFPS = 0.0;
    double minFPS = 0.0;
    double averageFPS = 0.0;
    QDateTime timeStamp;
};

/// The samples of the frame rate since the last upload. Its owner calls
/// sampleCurrentFPSInformationAndClearFPSCounter() at even intervals.
class TFPSHistory : public QObject {
    Q_OBJECT

public:
    TFPSHistory(std::shared_ptr<TFPSCounter> counter, std::shared_ptr<velmo::shared::IClockService> clock);

    /// From what the counter holds now.
    void addSample(const QDateTime& time);
    void clear();
    int size() const;
    /// Oldest first.
    const std::vector<TFPSSample>& samples() const;
    std::shared_ptr<TFPSCounter> counter() const;

public slots:
    void sampleCurrentFPSInformationAndClearFPSCounter();

private:
    std::vector<TFPSSample> collected;
    std::shared_ptr<TFPSCounter> fpsCounter;
    std::shared_ptr<velmo::shared::IClockService> clock;
};

}
