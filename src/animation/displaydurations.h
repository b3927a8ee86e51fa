#pragma once

#include <QtGlobal>

namespace velmo::animation {

/// How long things of the world stay on the screen, in milliseconds. When the client starts, it replaces these values
/// with those of its configuration.
struct TDisplayDurations {
    qint64 temporaryMark = 1000;
    qint64 numericalEffect = 1000;
    /// A number is added to one of the same colour on its field that began less than this before it.
    qint64 numericalEffectMerge = 100;
    /// What a missile takes for a short distance.
    qint64 missileFlyDelay = 150;
};

inline TDisplayDurations displayDurations;

}
