#pragma once

#include "sprites/spritesheetid.h"

#include <QRect>

namespace velmo::sprites {

/// Something that can be drawn: its pixels, and how a texture is best made of them.
class TSprite {
public:
    /// May lie in a texture together with others.
    bool useAtlas = true;
    /// Transparent borders may be cut off.
    bool trimTransparent = false;

    virtual ~TSprite() = default;

    virtual QImage image() const = 0;
    /// In pixels.
    virtual QSize size() const { return pixelSize; }
    /// Pixels per logical pixel.
    virtual double scale() const { return pixelsPerLogicalPixel; }

protected:
    TSprite(const QSize& size, double scale) : pixelSize(size), pixelsPerLogicalPixel(scale) {}

private:
    QSize pixelSize;
    double pixelsPerLogicalPixel;
};

/// A part of a decoded sheet. No pixel is copied before somebody asks for the image.
class TSpriteInSpritesheet : public TSprite {
public:
    TSpriteInSpritesheet(TSpritesheetPointer sheet, const QRect& rect, bool opaque)
        : TSprite(rect.size(), 1), sheet(std::move(sheet)), rect(rect), opaque(opaque)
    {
    }

    QImage image() const override
    {
        const QImage part = sheet->copy(rect);
        return opaque ? part.convertToFormat(QImage::Format_RGB32) : part;
    }

private:
    TSpritesheetPointer sheet;
    QRect rect;
    bool opaque;
};

/// A picture of its own.
class TSingleSprite : public TSprite {
public:
    explicit TSingleSprite(const QImage& picture, double scale = 1) : TSprite(picture.size(), scale), picture(picture)
    {
    }

    QImage image() const override { return picture; }

private:
    QImage picture;
};

}
