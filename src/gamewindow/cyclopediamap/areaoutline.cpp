#include "gamewindow/cyclopediamap/areaoutline.h"

#include <algorithm>
#include <functional>
#include <QRect>

namespace velmo::minimap {

namespace {

QImage uniteMasks(const std::vector<TFieldMask>& masks, const QRect& bounds)
{
    QImage united(bounds.size(), QImage::Format_Alpha8);
    united.fill(0);
    for (const TFieldMask& mask : masks) {
        const QPoint offset = mask.corner - bounds.topLeft();
        for (int y = 0; y < mask.alpha.height(); ++y) {
            const uchar* const source = mask.alpha.constScanLine(y);
            uchar* const target = united.scanLine(y + offset.y()) + offset.x();
            std::transform(source, source + mask.alpha.width(), target, target, std::bit_or<uchar>());
        }
    }
    return united;
}

/// Adds a line that is one field long, or makes the last one longer.
void append(std::vector<QLine>& lines, const QLine& line)
{
    const bool continues =
        !lines.empty() && lines.back().p2() == line.p1() && (lines.back().dx() == 0) == (line.dx() == 0);
    if (continues)
        lines.back().setP2(line.p2());
    else
        lines.push_back(line);
}

}

std::vector<QLine> findOutline(const std::vector<TFieldMask>& masks)
{
    QRect bounds;
    for (const TFieldMask& mask : masks)
        bounds |= QRect(mask.corner, mask.alpha.size());
    // A rim without fields spares all questions about the border of the picture.
    bounds.adjust(-1, -1, 1, 1);
    const QImage fields = uniteMasks(masks, bounds);
    const auto isInside = [&](int x, int y) { return fields.constScanLine(y)[x] != 0; };

    std::vector<QLine> lines;
    for (int y = 1; y < bounds.height(); ++y) {
        for (int x = 1; x < bounds.width(); ++x) {
            if (isInside(x, y) != isInside(x, y - 1))
                append(lines, QLine(x, y, x + 1, y).translated(bounds.topLeft()));
        }
    }
    for (int x = 1; x < bounds.width(); ++x) {
        for (int y = 1; y < bounds.height(); ++y) {
            if (isInside(x, y) != isInside(x - 1, y))
                append(lines, QLine(x, y, x, y + 1).translated(bounds.topLeft()));
        }
    }
    return lines;
}

}
