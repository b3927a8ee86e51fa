#pragma once

#include <QRectF>
#include <vector>

namespace velmo::worldmap {

/// Moves the rectangles into an area of that size, and pushes those apart that overlap, each by at most half its own
/// size. Of two on the same spot the earlier one goes up and left.
void layoutSpeechBubbles(QSizeF area, std::vector<QRectF>& bubbles);

}
