#include "renderer/spritenodes.h"

#include "renderer/drawcommands.h"

#include <cmath>
#include <cstring>
#include <QOpenGLShaderProgram>

namespace velmo::renderer {

namespace {

float pulseAt(qint64 timestamp)
{
    return float(0.75 * (0.65 + 0.15 * std::sin(double(timestamp) / 100)));
}

float currentHighlightAlpha = pulseAt(0);

}

float highlightAlpha()
{
    return currentHighlightAlpha;
}

void advanceHighlightToTimestamp(qint64 timestamp)
{
    currentHighlightAlpha = pulseAt(timestamp);
}

}

namespace velmo::qmlcomponents {

using namespace renderer;

namespace {

constexpr std::array<quint16, 6> QuadIndices = {0, 1, 2, 2, 1, 3};
/// The geometry grows in steps of so many sprites, so that it keeps its memory while their number changes.
constexpr std::size_t QuadsPerStep = 256;
/// The scene graph counts vertices in 16 bits.
constexpr std::size_t MostQuads = 63 * QuadsPerStep;

QSGTexture::Filtering filteringFor(bool smooth)
{
    return smooth ? QSGTexture::Linear : QSGTexture::Nearest;
}

class TSpriteDrawCommandHighlightShader : public QSGMaterialShader {
public:
    TSpriteDrawCommandHighlightShader()
    {
        setShaderSourceFile(QOpenGLShader::Vertex, QStringLiteral(":/shaders/worldmap-highlight.vsh"));
        setShaderSourceFile(QOpenGLShader::Fragment, QStringLiteral(":/shaders/worldmap-highlight.fsh"));
    }

    const char* const* attributeNames() const override
    {
        static constexpr const char* Names[] = {"aVertex", "aTexCoord", nullptr};
        return Names;
    }

    void updateState(const RenderState& state, QSGMaterial* material, QSGMaterial*) override
    {
        const auto& highlight = *static_cast<THighlightMaterial*>(material);
        if (state.isMatrixDirty())
            program()->setUniformValue("qt_Matrix", state.combinedMatrix());
        if (state.isOpacityDirty())
            program()->setUniformValue("qt_Opacity", state.opacity());
        program()->setUniformValue("highlightColor", highlight.color);
        if (highlight.texture) {
            highlight.texture->setFiltering(highlight.filtering);
            highlight.texture->bind();
        }
    }
};

}

void TQSGSpriteNode::update(const TSpriteScenegraphDrawCommand& command, const TSpriteTexturePointer& texture)
{
    setFiltering(filteringFor(command.smoothTextureFiltering));
    if (command.targetRect == targetRect && texture == spriteTexture)
        return;

    targetRect = command.targetRect;
    if (texture != spriteTexture) {
        setTexture(texture->texture);
        spriteTexture = texture;
    }
    setRect(texture->logicalRect.translated(targetRect.topLeft()));
}

void TQSGSpriteNode::reset()
{
    spriteTexture.reset();
    targetRect = {};
}

QSGMaterialType* THighlightMaterial::type() const
{
    static QSGMaterialType type;
    return &type;
}

QSGMaterialShader* THighlightMaterial::createShader() const
{
    return new TSpriteDrawCommandHighlightShader;
}

TQSGHighlightedSpriteNode::TQSGHighlightedSpriteNode()
{
    setMaterial(&highlight);
    setOpaqueMaterial(&highlight);
}

void TQSGHighlightedSpriteNode::update(const TSpriteScenegraphDrawCommand& command,
                                       const TSpriteTexturePointer& texture)
{
    TQSGSpriteNode::update(command, texture);
    highlight.texture = texture->texture;
    highlight.filtering = filtering();
    highlight.color = HighlightColor;
    highlight.color.setAlphaF(highlightAlpha());
    markDirty(DirtyMaterial);
}

void TQSGHighlightedSpriteNode::reset()
{
    highlight.texture = nullptr;
    TQSGSpriteNode::reset();
}

TQSGSpriteRunNode::TQSGSpriteRunNode()
{
    quadGeometry.setDrawingMode(QSGGeometry::DrawTriangles);
    setGeometry(&quadGeometry);
    setMaterial(&textureMaterial);
}

void TQSGSpriteRunNode::begin(const TSpriteTexturePointer& texture, bool smooth)
{
    usedQuads = 0;
    hasFormerQuads = firstTexture && texture->sharingKey == firstTexture->sharingKey;
    if (texture == firstTexture && textureMaterial.filtering() == filteringFor(smooth))
        return;

    textureMaterial.setTexture(texture->texture);
    textureMaterial.setFiltering(filteringFor(smooth));
    // Also when the first sprite happens to be opaque.
    textureMaterial.setFlag(QSGMaterial::Blending);
    firstTexture = texture;
    markDirty(DirtyMaterial);
}

bool TQSGSpriteRunNode::canAppend(const TSpriteTexture& texture, bool smooth) const
{
    return texture.sharingKey == firstTexture->sharingKey && textureMaterial.filtering() == filteringFor(smooth) &&
           usedQuads < MostQuads;
}

void TQSGSpriteRunNode::append(QPoint position, const TSpriteTexture& texture)
{
    append(quadOf(position, texture));
}

TQSGSpriteRunNode::TQuad TQSGSpriteRunNode::quadOf(QPoint position, const TSpriteTexture& texture)
{
    const QRectF target = texture.logicalRect.translated(position);
    const QRectF& source = texture.sourceRect;
    const auto corner = [](QPointF place, QPointF inTexture) {
        return QSGGeometry::TexturedPoint2D{float(place.x()), float(place.y()), float(inTexture.x()),
                                            float(inTexture.y())};
    };
    return {corner(target.topLeft(), source.topLeft()), corner(target.bottomLeft(), source.bottomLeft()),
            corner(target.topRight(), source.topRight()), corner(target.bottomRight(), source.bottomRight())};
}

void TQSGSpriteRunNode::append(const TQuad& quad)
{
    if (usedQuads == quads().size())
        growGeometry();
    write(quads()[usedQuads++], quad);
}

bool TQSGSpriteRunNode::hadNext(QPoint position, const TSpriteTexture& texture) const
{
    const TQuad quad = quadOf(position, texture);
    return usedQuads < quads().size() && std::memcmp(&quads()[usedQuads], &quad, sizeof(TQuad)) == 0;
}

TSpriteTexturePointer TQSGSpriteRunNode::appendFormer(const QRect& place,
                                                      std::span<const TSpriteTexturePointer> textures)
{
    if (usedQuads == MostQuads)
        return {};
    if (hasFormerQuads && usedQuads < quads().size()) {
        const auto& [topLeft, bottomLeft, topRight, bottomRight] = quads()[usedQuads].corners;
        const bool liesThere =
            QRectF(QPointF(topLeft.x, topLeft.y), QPointF(bottomRight.x, bottomRight.y)).intersects(place);
        const auto former = std::ranges::find_if(textures, [&](const TSpriteTexturePointer& texture) {
            return liesThere && texture->sharingKey == firstTexture->sharingKey &&
                   float(texture->sourceRect.x()) == topLeft.tx && float(texture->sourceRect.y()) == topLeft.ty;
        });
        if (former != textures.end()) {
            ++usedQuads;
            return *former;
        }
    }
    const QSGGeometry::TexturedPoint2D corner{float(place.x()), float(place.y()), 0, 0};
    append({corner, corner, corner, corner});
    return {};
}

void TQSGSpriteRunNode::end()
{
    // The rest is filled with sprites without an area, which lie where they don't widen the node's bounds.
    const auto point = quads().front().corners[0];
    for (TQuad& spare : quads().subspan(usedQuads))
        write(spare, {point, point, point, point});
    if (std::exchange(changed, false))
        markDirty(DirtyGeometry);
}

void TQSGSpriteRunNode::reset()
{
    textureMaterial.setTexture(nullptr);
    firstTexture.reset();
}

std::span<const TQSGSpriteRunNode::TQuad> TQSGSpriteRunNode::quads() const
{
    return {static_cast<const TQuad*>(quadGeometry.vertexData()), std::size_t(quadGeometry.vertexCount() / 4)};
}

std::span<TQSGSpriteRunNode::TQuad> TQSGSpriteRunNode::quads()
{
    return {static_cast<TQuad*>(quadGeometry.vertexData()), std::size_t(quadGeometry.vertexCount() / 4)};
}

void TQSGSpriteRunNode::write(TQuad& slot, const TQuad& quad)
{
    changed = changed || std::memcmp(&slot, &quad, sizeof(TQuad)) != 0;
    slot = quad;
}

void TQSGSpriteRunNode::growGeometry()
{
    const std::vector<TQuad> written(quads().begin(), quads().end());
    const std::size_t capacity = written.size() + QuadsPerStep;
    quadGeometry.allocate(int(capacity * 4), int(capacity * QuadIndices.size()));
    std::ranges::copy(written, quads().begin());
    // The new places hold whatever the memory held before.
    hasFormerQuads = false;
    changed = true;

    quint16* index = quadGeometry.indexDataAsUShort();
    for (std::size_t quad = 0; quad < capacity; ++quad)
        for (const quint16 corner : QuadIndices)
            *index++ = quint16(quad * 4 + corner);
}

}
