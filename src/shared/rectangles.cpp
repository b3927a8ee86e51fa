#include "shared/rectangles.h"

namespace velmo::shared {

void subtractRect(std::vector<QRectF>& rectangles, const QRectF& hole)
{
    std::vector<QRectF> result;
    for (const QRectF& area : rectangles) {
        const QRectF common = area & hole;
        if (common.isEmpty()) {
            result.push_back(area);
            continue;
        }
        const QRectF parts[] = {
            {area.topLeft(), QPointF(common.left(), area.bottom())},
            {QPointF(common.right(), area.top()), area.bottomRight()},
            {QPointF(common.left(), area.top()), common.topRight()},
            {common.bottomLeft(), QPointF(common.right(), area.bottom())},
        };
        for (const QRectF& part : parts) {
            if (!part.isEmpty())
                result.push_back(part);
        }
    }
    rectangles = std::move(result);
}

}
