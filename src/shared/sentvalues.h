#pragma once

#include <algorithm>
#include <vector>

namespace velmo::shared {

/// Settings that the player has changed and the server is about to repeat. On a slow line the player goes on while the
/// echo of an earlier change is still on its way; that one must not undo the later ones.
template <typename TValue>
class TSentValues {
public:
    void add(const TValue& value) { sent.push_back(value); }

    /// Call it once for each value that the server tells.
    void receive(const TValue& told)
    {
        // What was never sent is the server's own word, and ends the waiting.
        const auto echoed = std::ranges::find(sent, told);
        sent.erase(sent.begin(), echoed == sent.end() ? echoed : std::next(echoed));
    }
    /// What the server has told is older than the last change.
    bool areUnanswered() const { return !sent.empty(); }

private:
    std::vector<TValue> sent;
};

}
