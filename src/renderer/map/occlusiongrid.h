#pragma once

#include <QRect>
#include <vector>

namespace velmo::renderer {

/// Finds sprites that higher floors hide completely. For each square of 32 x 32 world pixels it keeps the highest
/// floor that covers it; the grid repeats over the world, so it must not be smaller than what is drawn.
class TOcclusionGrid {
public:
    /// Nothing is covered afterwards.
    void reset(QSize squares);

    /// The opaque rectangle begins at the corner of a square.
    void cover(const QRect& worldPixels, int floor);
    /// Never true for a rectangle that begins inside a square.
    bool hides(const QRect& worldPixels, int floor) const;

private:
    std::size_t indexOf(int column, int row) const;

    QSize size;
    std::vector<quint8> coveringFloors;
};

}
