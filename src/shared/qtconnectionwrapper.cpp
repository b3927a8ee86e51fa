#include "shared/qtconnectionwrapper.h"

namespace velmo::shared {

TQtConnectionWrapper::TQtConnectionWrapper()
{
    timer.setSingleShot(true);
    timer.setInterval(0);
    connect(&timer, &QTimer::timeout, this, &TQtConnectionWrapper::signal);
}

void TQtConnectionWrapper::reset()
{
    timer.stop();
    count = 0;
}

void TQtConnectionWrapper::onSignalEmitted()
{
    if (count++ == 0)
        timer.start();
}

}
