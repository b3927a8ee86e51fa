#pragma once

#include "shared/awaitedanswers.h"

#include <algorithm>
#include <QDeadlineTimer>
#include <vector>

namespace velmo::shared {

/// Settings that the player has changed and the server is about to repeat. On a slow line the player goes on while the
/// echo of an earlier change is still on its way; that one must not undo the later ones. Echoes that are left out don't
/// make it deaf: after a while all that the server tells counts again.
template <typename TValue>
class TSentValues {
public:
    TSentValues() = default;
    explicit TSentValues(std::chrono::milliseconds longestWait) : longestWait(longestWait) {}

    void add(const TValue& value)
    {
        if (!areUnanswered())
            sent.clear();
        sent.push_back(value);
        end.setRemainingTime(longestWait);
    }

    /// Call it once for each value that the server tells.
    void receive(const TValue& told)
    {
        // What was never sent is the server's own word, and ends the waiting.
        const auto echoed = std::ranges::find(sent, told);
        sent.erase(sent.begin(), echoed == sent.end() ? echoed : std::next(echoed));
    }
    /// What the server has told is older than the last change.
    bool areUnanswered() const { return !sent.empty() && !end.hasExpired(); }

private:
    std::chrono::milliseconds longestWait = LongestWaitForAnswer;
    std::vector<TValue> sent;
    QDeadlineTimer end;
};

}
