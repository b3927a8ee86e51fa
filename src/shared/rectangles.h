#pragma once

#include <QRectF>
#include <vector>

namespace velmo::shared {

/// Cuts a hole into the area that the rectangles cover: each one that overlaps it is replaced by
/// its parts to the left, right, top and bottom of the hole.
void subtractRect(std::vector<QRectF>& rectangles, const QRectF& hole);

}
