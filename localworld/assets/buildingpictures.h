#pragma once

#include "pictures.h"
#include "things/thingforms.h"

/// Walls and roofs. Height runs up and to the left, so a wall shows its south face upright and its east face lying on
/// its side; light comes from the north-west.
namespace localworld {

/// Where the leaf of a door stands in a south face.
constexpr QRect DoorLeaf(6, 5, 20, 27);

QImage turnedLeft(const QImage& picture);

/// The picture as a south face: with the wall's top in this colour, and darker at its foot.
QImage cappedWall(const QImage& picture, QRgb top);
QImage eastFace(const QImage& southFace);
QImage withWindow(QImage southFace, QRgb frame);
/// With an opening where the leaf stands.
QImage withDoorway(QImage southFace, QRgb frame);

/// One field of a wall; `form` is a sum of EJoin. Rock has no top or bottom, so its east face isn't turned.
QImage joinedWall(const QImage& southFace, int form, bool isRock);

/// `covering` is the south slope in full light.
QImage roofField(const QImage& covering, ERoofForm form);
QImage houseShadow(EShadowForm form);

}
