#include "shared/time/highlighttimer.h"

namespace velmo::shared {

THighlightTimer::THighlightTimer(int interval)
{
    timer.setSingleShot(true);
    timer.setInterval(interval);
    connect(&timer, &QTimer::timeout, this, &THighlightTimer::changed);
    connect(&timer, &QTimer::timeout, this, [this] { emit timeout(persistent); });
}

void THighlightTimer::startHighlight(bool persistent)
{
    this->persistent |= persistent;
    timer.start();
    emit changed();
}

void THighlightTimer::stopHighlight(bool force)
{
    if (persistent && !force)
        return;
    persistent = false;
    timer.stop();
    emit changed();
}

}
