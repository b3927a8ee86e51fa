#pragma once

#include <string>
#include <utility>

namespace velmo::shared {

/// Belongs to the owner of an operation that must not run inside itself.
struct TReentrancyMarker {
    explicit TReentrancyMarker(std::string name) : name(std::move(name)) {}

    bool busy = false;
    /// Of the protected operation, for whoever debugs it.
    const std::string name;
};

/// Tells an operation that emits signals whether an earlier call of it is still running on the stack. Take it
/// first, and run the body only when it is acquired. It guards against recursion, not against other threads.
class TReentrancyGuard {
public:
    explicit TReentrancyGuard(TReentrancyMarker& marker) : marker(marker), acquired(!std::exchange(marker.busy, true))
    {
    }
    TReentrancyGuard(const TReentrancyGuard&) = delete;
    TReentrancyGuard& operator=(const TReentrancyGuard&) = delete;

    ~TReentrancyGuard()
    {
        if (acquired)
            marker.busy = false;
    }

    bool isAcquired() const { return acquired; }

private:
    TReentrancyMarker& marker;
    const bool acquired;
};

}
