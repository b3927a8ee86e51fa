#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <QMatrix4x4>
#include <QPoint>
#include <QSize>

/// The world is drawn on one plane of "world pixels". A field is 32 of them wide and high, and every floor lies one
/// field up and to the left of the floor below it.
namespace velmo::renderer {

inline constexpr int FieldPixels = worldmap::SubfieldsPerField;

inline QPoint toWorldPixel(const worldmap::TWorldMapSubfieldCoordinate& point)
{
    return {point.x + FieldPixels * point.z, point.y + FieldPixels * point.z};
}

/// Of the field's top-left corner.
inline QPoint toWorldPixel(const worldmap::TWorldMapCoordinate& field)
{
    return {(field.x + field.z) * FieldPixels, (field.y + field.z) * FieldPixels};
}

inline worldmap::TWorldMapSubfieldCoordinate subfieldAt(QPoint worldPixel, int floor)
{
    return {worldPixel.x() - FieldPixels * floor, worldPixel.y() - FieldPixels * floor, floor};
}

inline worldmap::TWorldMapCoordinate fieldOf(const worldmap::TWorldMapSubfieldCoordinate& point)
{
    return {point.x / FieldPixels, point.y / FieldPixels, point.z};
}

inline worldmap::TWorldMapCoordinate fieldAt(QPoint worldPixel, int floor)
{
    return fieldOf(subfieldAt(worldPixel, floor));
}

/// A sprite ends where a field with this top-left corner ends; a larger one reaches up and to the left.
inline QPoint spriteTopLeft(QPoint fieldCorner, QSize size)
{
    return fieldCorner + QPoint(FieldPixels - size.width(), FieldPixels - size.height());
}

/// From world pixels to those of an item whose top-left corner shows the given one.
inline QMatrix4x4 viewMatrix(QPoint corner, float scale)
{
    QMatrix4x4 matrix;
    matrix.scale(scale, scale);
    matrix.translate(float(-corner.x()), float(-corner.y()));
    return matrix;
}

}
