#pragma once

#include <chrono>
#include <QtGlobal>

namespace velmo::network {

/// The server refuses a logout with nothing but a text. After this time it counts as refused.
constexpr std::chrono::seconds LongestLogout{10};

/// What the latency indicator shows.
struct TConnectionStatus {
    qint64 roundTripMilliseconds = 0;
    /// False while it is only the age of a ping that still waits for its answer.
    bool isMeasured = false;
};

}
