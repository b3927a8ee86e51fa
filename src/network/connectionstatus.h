#pragma once

#include <QtGlobal>

namespace velmo::network {

/// What the latency indicator shows.
struct TConnectionStatus {
    qint64 roundTripMilliseconds = 0;
    /// False while it is only the age of a ping that still waits for its answer.
    bool isMeasured = false;
};

}
