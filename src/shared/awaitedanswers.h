#pragma once

#include <chrono>

namespace velmo::shared {

/// What the game server hasn't answered by then is no longer expected.
inline constexpr std::chrono::seconds LongestWaitForAnswer(10);

/// Tells whether anybody still waits for what the server sends to a dialog, so that a late answer doesn't open again
/// what the player has closed. What comes without having been asked for is welcome. An answer that never comes harms
/// nobody: the next request makes everything welcome again.
class TAwaitedAnswers {
public:
    /// Call it for each request whose answer can open the dialog.
    void ask()
    {
        ++onTheWay;
        welcome();
    }

    /// The player has closed the dialog.
    void giveUp() { unwanted = onTheWay; }

    /// The player has done something else that may open the dialog.
    void welcome() { unwanted = 0; }

    /// Call it once for each answer. False when nobody waits for it any more.
    bool receive()
    {
        const bool isWelcome = areWelcome();
        if (!isWelcome)
            --unwanted;
        if (onTheWay > 0)
            --onTheWay;
        return isWelcome;
    }

    /// What receive would return.
    bool areWelcome() const { return unwanted == 0; }
    /// For a dialog that the server never opens by itself.
    bool areOnTheWay() const { return onTheWay > 0; }

private:
    int onTheWay = 0;
    /// The next ones of those that are on the way.
    int unwanted = 0;
};

}
