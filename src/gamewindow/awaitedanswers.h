#pragma once

namespace velmo::gamewindow {

/// Tells whether anybody still waits for what the server sends to a dialog, so that a late answer doesn't open again
/// what the player has closed. What comes without having been asked for is always welcome. An answer that never comes
/// harms nobody: from the next request on everything is welcome.
class TAwaitedAnswers {
public:
    /// Call it for each request whose answer can open the dialog.
    void ask()
    {
        ++onTheWay;
        unwanted = 0;
    }

    /// The player has closed the dialog.
    void giveUp() { unwanted = onTheWay; }

    /// Call it once for each answer. False when nobody waits for it any more.
    bool receive()
    {
        if (onTheWay > 0)
            --onTheWay;
        if (unwanted == 0)
            return true;
        --unwanted;
        return false;
    }

    /// Until then the dialog knows nothing, and doesn't say that there is nothing.
    bool areAwaited() const { return onTheWay > unwanted; }

private:
    int onTheWay = 0;
    /// The next ones of those that are on the way.
    int unwanted = 0;
};

}
