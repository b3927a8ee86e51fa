#pragma once

#include <QtGlobal>

namespace velmo::client {

/// Keeps the starts of frames on a grid, so that a frame that comes late doesn't delay all that follow. All times are
/// microseconds.
class TFrameCap {
public:
    /// How long the frame that could start now has to wait. A limit of 0 frames a second is none.
    qint64 timeToWait(int framesPerSecond, qint64 now);
    void startFrame(qint64 now);

private:
    int limit = 0;
    qint64 period = 0;
    qint64 gridOrigin = 0;
    qint64 lastFrame = 0;
};

}
