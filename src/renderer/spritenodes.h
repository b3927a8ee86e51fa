#pragma once

#include "renderer/spritetexture.h"

#include <QSGSimpleTextureNode>
#include <QSGTextureMaterial>
#include <span>

namespace velmo::renderer {

class TSpriteScenegraphDrawCommand;

inline const QColor HighlightColor(0xFF, 0xE1, 0x37);

/// How strongly highlights show in this frame; they pulse.
float highlightAlpha();
/// With the frame's time in milliseconds.
void advanceHighlightToTimestamp(qint64 timestamp);

}

/// The nodes that show sprites. Without a highlight, a frame like the last costs the scene graph nothing.
namespace velmo::qmlcomponents {

class TQSGSpriteNode : public QSGSimpleTextureNode {
public:
    virtual void update(const renderer::TSpriteScenegraphDrawCommand& command,
                        const renderer::TSpriteTexturePointer& texture);
    /// Lets go of the texture; only for a node that has left the tree.
    virtual void reset();

private:
    QRect targetRect;
    renderer::TSpriteTexturePointer spriteTexture;
};

/// Mixes the sprite with the highlight colour.
class THighlightMaterial : public QSGMaterial {
public:
    QColor color;
    QSGTexture* texture = nullptr;
    QSGTexture::Filtering filtering = QSGTexture::Nearest;

    THighlightMaterial() { setFlag(Blending); }

    QSGMaterialType* type() const override;
    QSGMaterialShader* createShader() const override;
};

class TQSGHighlightedSpriteNode : public TQSGSpriteNode {
public:
    TQSGHighlightedSpriteNode();

    void update(const renderer::TSpriteScenegraphDrawCommand& command,
                const renderer::TSpriteTexturePointer& texture) override;
    void reset() override;

private:
    THighlightMaterial highlight;
};

/// A run of sprites that lie in one atlas, as one piece of geometry. The map has thousands of sprites, and as many
/// nodes would take the scene graph about twice as long. Not for the software renderer, which can't draw geometry.
class TQSGSpriteRunNode : public QSGGeometryNode {
public:
    TQSGSpriteRunNode();

    /// The texture and the filtering of the first sprite are those of all.
    void begin(const renderer::TSpriteTexturePointer& texture, bool smooth);
    bool canAppend(const renderer::TSpriteTexture& texture, bool smooth) const;
    void append(QPoint position, const renderer::TSpriteTexture& texture);
    void end();

    // For a sprite without a texture yet. Until they are written anew, the sprites of the last frame are still there.
    /// With the texture and the filtering of the last frame.
    void beginAgain()
    {
        usedQuads = 0;
        hasFormerQuads = true;
    }
    /// Whether the last frame had this sprite where the next one comes now.
    bool hadNext(QPoint position, const renderer::TSpriteTexture& texture) const;
    /// Leaves the sprite that the last frame had there if it overlaps this rectangle and has one of these textures,
    /// which is the result. Otherwise the place stays empty, so that those behind it keep theirs.
    renderer::TSpriteTexturePointer appendFormer(const QRect& place,
                                                 std::span<const renderer::TSpriteTexturePointer> textures);
    void reset();

private:
    struct TQuad {
        QSGGeometry::TexturedPoint2D corners[4];
    };

    static TQuad quadOf(QPoint position, const renderer::TSpriteTexture& texture);
    std::span<TQuad> quads();
    std::span<const TQuad> quads() const;
    void append(const TQuad& quad);
    void growGeometry();
    void write(TQuad& slot, const TQuad& quad);

    QSGGeometry quadGeometry{QSGGeometry::defaultAttributes_TexturedPoint2D(), 0};
    QSGTextureMaterial textureMaterial;
    renderer::TSpriteTexturePointer firstTexture;
    std::size_t usedQuads = 0;
    /// Those that are not written yet are the last frame's, and of this atlas.
    bool hasFormerQuads = false;
    bool changed = false;
};

}
