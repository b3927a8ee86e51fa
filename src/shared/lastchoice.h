#pragma once

#include "shared/awaitedanswers.h"

#include <algorithm>
#include <functional>
#include <QTimer>
#include <vector>

namespace velmo::shared {

/// What the player has chosen last of something that the server keeps and repeats. On a slow line he goes on while the
/// echo of an earlier choice is still on its way, and what the server has told is older than his last choice. So who
/// shows it, or sends more than the newest change, takes valueOr(what the server has told); otherwise the second choice
/// would undo the first, or count as made already.
///
/// What the server has told always counts again in the end: the listener shows it. It is called when a choice was in
/// vain, which is when the server tells something else, when no echo comes, since a refusal may have none, and when the
/// owner forgets it. The echo of the first of two quick choices changes nothing, and the listener doesn't hear of it.
///
///     TLastChoice<bool> choice{[this] { emit changed(); }};
///     bool isOn() const { return choice.valueOr(told); }
///     void choose(bool on) { choice.set(on); emit changed(); emit sendToServer(on); }
///     void onServerTold(bool on) { told = on; choice.receive(on); emit changed(); }
template <typename TValue>
class TLastChoice {
public:
    /// For what the server always answers, also when it refuses, the wait may be longer.
    explicit TLastChoice(std::function<void()> listener, std::chrono::milliseconds longestWait = LongestWaitForEcho)
        : listener(std::move(listener)), longestWait(longestWait)
    {
        end.setSingleShot(true);
        end.callOnTimeout([this] { forget(); });
    }

    void set(const TValue& chosen)
    {
        sent.push_back(chosen);
        end.start(longestWait);
    }

    /// Call it once for each value that the server tells, after it was stored.
    void receive(const TValue& told)
    {
        const auto echoed = std::ranges::find(sent, told);
        // What was never sent is the server's own word.
        if (echoed == sent.end())
            forget();
        else
            sent.erase(sent.begin(), std::next(echoed));
    }

    /// For another session, or when the server has refused just this.
    void forget()
    {
        if (!std::exchange(sent, {}).empty())
            listener();
    }

    /// What the server has told is older than the last choice.
    bool isUnanswered() const { return !sent.empty(); }
    TValue valueOr(const TValue& told) const { return isUnanswered() ? sent.back() : told; }

private:
    const std::function<void()> listener;
    const std::chrono::milliseconds longestWait;
    /// The oldest first.
    std::vector<TValue> sent;
    QTimer end;
};

}
