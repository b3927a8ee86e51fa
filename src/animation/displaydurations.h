#pragma once

#include <QtGlobal>

namespace velmo::animation {

/// How long things of the world stay on the screen, in milliseconds. When the client starts, it replaces these values
/// with those of its configuration.
struct TDisplayDurations {
    qint64 temporaryMark = 1000;
    qint64 numericalEffect = 1000;
    /// Numbers of one colour on one field that come closer together than this become one.
    qint64 numericalEffectMerge = 100;
    /// What a missile takes for a short distance.
    qint64 missileFlyDelay = 150;
};

inline TDisplayDurations displayDurations;

}
