#pragma once

#include "artwork/artpackage.h"

#include <QRect>
#include <vector>

namespace localworld {

using TPictures = std::vector<QImage>;

/// Cuts and colours pictures of the art package as the tables ask: "campfire.*", "letter+ruby:x0.3:#ff0000". The top
/// of things/tables/grounds.txt explains what can be written.
class TPictureSource {
public:
    /// Throws std::out_of_range for a picture that the package doesn't have, std::runtime_error for an unknown change.
    QImage picture(const QString& recipe) const;
    /// One picture, or all frames of "name.*".
    TPictures frames(const QString& recipe) const;
    /// The frames in which something named without numbers looks that way: 1 north, 3 east, 5 south, 7 west; 2, 4, 6
    /// and 8 lie between. Empty when there are none.
    TPictures framesTowards(const QString& recipe, int direction) const;

private:
    TPictures numberedFrames(const QString& nameAndDirection, const QString& changes) const;

    TArtPackage art;
};

/// The smallest rectangle that holds everything that can be seen.
QRect visibleRect(const QImage& picture);

QImage transparentPicture(QSize size);

/// The picture at the bottom right of a transparent one of that size.
QImage placedOnCanvas(const QImage& picture, QSize size);

QImage moved(const QImage& picture, int right, int down);

/// In shades of this colour.
QImage painted(const QImage& picture, const QColor& color);

}
