import QtQuick 2.15

/// A creature of the bestiary, enlarged by the largest whole factor up to largestFactor with which it fits into the
/// item.
VelmoRace {
    property int largestFactor: 8

    // Its size decides on the factor here, not the other way round.
    width: 64
    height: 64
    scaleFactor: Math.max(1, Math.min(largestFactor, Math.floor(
        Math.min(width / Math.max(1, completeBoundingRect.width), height / Math.max(1, completeBoundingRect.height)))))
}
