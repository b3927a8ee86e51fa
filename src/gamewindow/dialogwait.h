#pragma once

#include <functional>
#include <QObject>

namespace velmo::gamewindow {

/// The player waits for a dialog that opens with an answer of the server. He waits for one at a time, and only until he
/// does something else: writes, presses Escape, or opens or asks for another dialog. An answer that comes later than
/// that is for nobody and must open nothing. Meanwhile the mouse cursor is a busy one.
class TDialogWait : public QObject {
    Q_OBJECT

public:
    /// The function is called when he has turned to something else, not at end().
    explicit TDialogWait(std::function<void()> onTurnedAway) : onTurnedAway(std::move(onTurnedAway)) {}
    ~TDialogWait() override;

    void begin();
    /// The dialog has come, or it won't. Whether he has waited until now.
    bool end();
    static bool isRunning() { return current; }
    /// He does something else: ends the wait that there may be.
    static void turnAway();

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    static inline TDialogWait* current = nullptr;

    const std::function<void()> onTurnedAway;
};

}
