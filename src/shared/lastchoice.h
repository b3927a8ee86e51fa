#pragma once

#include "shared/awaitedanswers.h"

#include <algorithm>
#include <functional>
#include <QTimer>
#include <vector>

namespace velmo::shared {

/// What the player has chosen last of something that the server keeps and repeats. On a slow line he goes on while the
/// echo of an earlier choice is still on its way, and what the server has told is older than his last choice. So a
/// message that carries more than the newest change is filled with valueOr(what the server has told); otherwise the
/// second choice would undo the first, or count as made already.
///
/// The server's own word ends the waiting. So does time, since a refusal has no echo.
template <typename TValue>
class TLastChoice {
public:
    /// For what the server always answers, also when it refuses, the wait may be longer. The listener is called when it
    /// was in vain, and what the server has told counts again.
    explicit TLastChoice(std::chrono::milliseconds longestWait = LongestWaitForEcho,
                         std::function<void()> listener = {})
        : longestWait(longestWait), listener(std::move(listener))
    {
        end.setSingleShot(true);
        end.callOnTimeout([this] {
            if (!std::exchange(sent, {}).empty() && this->listener)
                this->listener();
        });
    }

    void set(const TValue& chosen)
    {
        if (!isUnanswered())
            sent.clear();
        sent.push_back(chosen);
        end.start(longestWait);
    }

    /// Call it once for each value that the server tells.
    void receive(const TValue& told)
    {
        // What was never sent is the server's own word.
        const auto echoed = std::ranges::find(sent, told);
        sent.erase(sent.begin(), echoed == sent.end() ? echoed : std::next(echoed));
    }

    /// For another session, or when the server has refused.
    void forget() { sent.clear(); }

    /// What the server has told is older than the last choice.
    bool isUnanswered() const { return !sent.empty() && end.remainingTime() > 0; }
    TValue valueOr(const TValue& told) const { return isUnanswered() ? sent.back() : told; }

private:
    const std::chrono::milliseconds longestWait;
    const std::function<void()> listener;
    /// The oldest first.
    std::vector<TValue> sent;
    QTimer end;
};

}
