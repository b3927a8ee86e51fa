#include "systemsurvey/fpshistory.h"

#include "shared/time/clockservice.h"
#include "systemsurvey/fpscounter.h"

namespace systemsurvey {

TFPSHistory::TFPSHistory(std::shared_ptr<TFPSCounter> counter, std::shared_ptr<velmo::shared::IClockService> clock)
    : fpsCounter(std::move(counter)), clock(std::move(clock))
{
}

void TFPSHistory::addSample(const QDateTime& time)
{
    collected.push_back({fpsCounter->maxFPS(), fpsCounter->minFPS(), fpsCounter->averageFPS(), time});
}

void TFPSHistory::clear()
{
    collected.clear();
}

int TFPSHistory::size() const
{
    return int(collected.size());
}

const std::vector<TFPSSample>& TFPSHistory::samples() const
{
    return collected;
}

std::shared_ptr<TFPSCounter> TFPSHistory::counter() const
{
    return fpsCounter;
}

void TFPSHistory::sampleCurrentFPSInformationAndClearFPSCounter()
{
    addSample(clock->currentDateTime());
    fpsCounter->reset();
}

}
