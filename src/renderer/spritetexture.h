#pragma once

#include <memory>
#include <QRect>
#include <QRectF>

class QSGTexture;

namespace velmo::renderer {

/// The texture of a sprite, and where it lies in the sprite's picture, whose transparent borders it may lack. Shared
/// by the cache and by the nodes that draw it.
class TSpriteTexture {
public:
    /// Takes over the texture. The offset is in pixels of the picture, the scale those pixels per logical pixel.
    TSpriteTexture(QSGTexture* texture, QPoint offset, double scale);
    TSpriteTexture(const TSpriteTexture&) = delete;
    TSpriteTexture& operator=(const TSpriteTexture&) = delete;
    ~TSpriteTexture();

    /// The cache has given it up: it can still be drawn, but whoever holds it should ask for a new one.
    bool stale = false;

    QSGTexture* const texture;
    /// In pixels of the picture.
    const QRect textureRect;
    const QRect logicalRect;
    /// Its part of the graphics card's texture, from 0 to 1.
    const QRectF sourceRect;
    /// The same for all that lie in one atlas.
    const int sharingKey;

    /// In pixels.
    quint32 cost() const { return quint32(textureRect.width() * textureRect.height()); }
};

using TSpriteTexturePointer = std::shared_ptr<TSpriteTexture>;

}
