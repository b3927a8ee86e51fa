#include "renderer/map/occlusiongrid.h"

#include "renderer/projection.h"
#include "worldmap/protocolareas.h"

#include <bit>

namespace velmo::renderer {

namespace {

QRect wholeSquaresOf(const QRect& pixels)
{
    return {pixels.x() / FieldPixels, pixels.y() / FieldPixels, pixels.width() / FieldPixels,
            pixels.height() / FieldPixels};
}

}

void TOcclusionGrid::reset(QSize squares)
{
    // Powers of two, so that a mask finds the square, also for negative pixels.
    size = {int(std::bit_ceil(unsigned(squares.width()))), int(std::bit_ceil(unsigned(squares.height())))};
    coveringFloors.assign(std::size_t(size.width() * size.height()), worldmap::DeepestFloor);
}

void TOcclusionGrid::cover(const QRect& worldPixels, int floor)
{
    const QRect squares = wholeSquaresOf(worldPixels);
    for (int row = squares.top(); row <= squares.bottom(); ++row) {
        for (int column = squares.left(); column <= squares.right(); ++column) {
            quint8& covering = coveringFloors[indexOf(column, row)];
            covering = std::min(covering, quint8(floor));
        }
    }
}

bool TOcclusionGrid::hides(const QRect& worldPixels, int floor) const
{
    if (worldPixels.x() % FieldPixels != 0 || worldPixels.y() % FieldPixels != 0)
        return false;
    const QRect squares = wholeSquaresOf(worldPixels);
    for (int row = squares.top(); row <= squares.bottom(); ++row)
        for (int column = squares.left(); column <= squares.right(); ++column)
            if (coveringFloors[indexOf(column, row)] >= floor)
                return false;
    return true;
}

std::size_t TOcclusionGrid::indexOf(int column, int row) const
{
    return std::size_t((row & (size.height() - 1)) * size.width() + (column & (size.width() - 1)));
}

}
