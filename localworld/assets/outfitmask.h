#pragma once

#include "pictures.h"
#include "things/thingtable.h"

namespace localworld {

/// Finds the parts of a person's picture that take a player's colours. An outfit's line tells them by hue, saturation
/// in percent and rows of the body: "torso=75-175,12-100,9-20"; the first that fits a pixel counts.
class TOutfitMask {
public:
    explicit TOutfitMask(const TThing& outfit);

    /// Yellow for the head, red the torso, green the legs, blue the detail; clear elsewhere.
    QImage maskOf(const QImage& body) const;

private:
    struct TRange {
        int least, most;

        bool contains(int value) const { return value >= least && value <= most; }
    };
    struct TRule {
        QRgb part;
        TRange hue, saturation, rows;
    };

    std::vector<TRule> rules;
};

/// Grey under the mask, so that the colour multiplied with it comes out as chosen.
QImage readyToDye(const QImage& body, const QImage& mask);

}
