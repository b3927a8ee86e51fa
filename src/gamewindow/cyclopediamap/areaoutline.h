#pragma once

#include <QImage>
#include <QLine>
#include <vector>

namespace velmo::minimap {

/// Some fields of the ground: a pixel of an alpha map for each of them, opaque for those that belong to the form.
struct TFieldMask {
    QPoint corner;
    QImage alpha;
};

/// The border around all forms together, in straight lines from corner to corner of fields.
std::vector<QLine> findOutline(const std::vector<TFieldMask>& masks);

}
