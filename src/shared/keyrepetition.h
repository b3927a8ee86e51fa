#pragma once

#include <QKeyEvent>

namespace velmo::shared {

/// Tells the repetitions of a held key from what the player does. An event filter asks it about every press and
/// release that it sees, since it remembers the last release.
class TKeyRepetition {
public:
    bool isRepeated(const QKeyEvent& event)
    {
        if (event.type() == QEvent::KeyRelease) {
            releasedScanCode = event.nativeScanCode();
            releaseTime = event.timestamp();
            return event.isAutoRepeat();
        }
        // X11 tells a repetition as a release and a press of the same moment. On a busy computer they may arrive apart,
        // and Qt takes them for those of the player.
        const bool isSameMoment =
            releasedScanCode != 0 && event.nativeScanCode() == releasedScanCode && event.timestamp() == releaseTime;
        return event.isAutoRepeat() || isSameMoment;
    }

private:
    quint32 releasedScanCode = 0;
    ulong releaseTime = 0;
};

}
