#pragma once

#include <chrono>
#include <QtGlobal>

namespace velmo::network {

/// After this time at the latest, the session tells of a server that has fallen silent.
constexpr std::chrono::seconds LongestUnnoticedSilence{30};

/// What the latency indicator shows.
struct TConnectionStatus {
    qint64 roundTripMilliseconds = 0;
    /// Whether it comes from an answer, not only from the age of a ping that waits for one.
    bool isMeasured = false;
};

}
