#include "overlays/speechbubblelayout.h"

#include <cmath>
#include <utility>

namespace velmo::worldmap {

namespace {

/// Outweighs every push by an overlap.
constexpr QPointF CoincidencePush(1e9, 1e9);

int sign(double value)
{
    return (value > 0) - (value < 0);
}

/// The nearest top-left corner at which a rectangle of the size lies in the area.
QPointF keptInside(QPointF corner, QSizeF size, QSizeF area)
{
    return {std::max(0.0, std::min(corner.x(), area.width() - size.width())),
            std::max(0.0, std::min(corner.y(), area.height() - size.height()))};
}

/// Sums up how the bubbles push each other, and tells how bad their overlaps are. Near centres weigh more.
double measureOverlaps(const std::vector<QRectF>& bubbles, std::vector<QPointF>& forces)
{
    forces.assign(bubbles.size(), {});
    double measure = 0;
    for (std::size_t i = 0; i < bubbles.size(); ++i) {
        for (std::size_t j = i + 1; j < bubbles.size(); ++j) {
            const QRectF overlap = bubbles[i] & bubbles[j];
            if (overlap.isEmpty())
                continue;

            const QPointF apart = bubbles[i].center() - bubbles[j].center();
            const double distance =
                std::hypot(apart.x(), apart.y()) / std::hypot(bubbles[i].width(), bubbles[i].height());
            measure += std::exp2(1 - distance) * overlap.width() * overlap.height();

            const QPointF push = apart.isNull()
                                     ? -CoincidencePush
                                     : QPointF(sign(apart.x()) * overlap.width(), sign(apart.y()) * overlap.height());
            forces[i] += push;
            forces[j] -= push;
        }
    }
    return measure;
}

/// One pixel in each pass, for as long as that makes things better. The bounds hold the top-left corners.
void resolveSpeechBubbleOverlaps(std::vector<QRectF>& bubbles, const std::vector<QRectF>& bounds)
{
    std::vector<QPointF> forces;
    double previous = 0;
    double measure = std::numeric_limits<double>::infinity();
    do {
        previous = std::exchange(measure, measureOverlaps(bubbles, forces));
        for (std::size_t i = 0; i < bubbles.size(); ++i) {
            bubbles[i].moveTo(qBound(bounds[i].left(), bubbles[i].x() + sign(forces[i].x()), bounds[i].right()),
                              qBound(bounds[i].top(), bubbles[i].y() + sign(forces[i].y()), bounds[i].bottom()));
        }
    } while (measure < previous);
}

}

void layoutSpeechBubbles(QSizeF area, std::vector<QRectF>& bubbles)
{
    std::vector<QRectF> bounds;
    for (QRectF& bubble : bubbles) {
        const QPointF leeway(bubble.width() / 2, bubble.height() / 2);
        bounds.emplace_back(keptInside(bubble.topLeft() - leeway, bubble.size(), area),
                            keptInside(bubble.topLeft() + leeway, bubble.size(), area));
        bubble.moveTopLeft(keptInside(bubble.topLeft(), bubble.size(), area));
    }
    resolveSpeechBubbleOverlaps(bubbles, bounds);
}

}
