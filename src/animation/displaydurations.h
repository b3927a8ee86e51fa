#pragma once

#include <QtGlobal>

namespace velmo::animation {

/// How long things of the world stay on the screen, in milliseconds. The client reads them from its configuration
/// when it starts; these are the defaults.
struct TDisplayDurations {
    qint64 temporaryMark = 1000;
    qint64 numericalEffect = 1000;
    /// Numbers that come closer together than this become one.
    qint64 numericalEffectMerge = 100;
    /// What a missile takes for a short distance.
    qint64 missileFlyDelay = 150;
};

inline TDisplayDurations displayDurations;

}
