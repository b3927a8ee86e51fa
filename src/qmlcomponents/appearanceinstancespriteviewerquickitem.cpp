#include "qmlcomponents/appearanceinstancespriteviewerquickitem.h"

#include "appearances/appearanceinstancespriteinfo.h"
#include "appearances/appearanceinstancespriteinfowrapper.h"
#include "renderer/drawcommands.h"
#include "renderer/spritenodes.h"
#include "renderer/spritetextureprovider.h"

#include <QtMath>

namespace velmo::qmlcomponents {

namespace {

/// The software renderer enlarges badly, so it gets a larger picture and makes that smaller.
constexpr int SoftwareEnlargement = 4;

}

TAppearanceInstanceSpriteViewerQuickItem::TAppearanceInstanceSpriteViewerQuickItem(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    setTransformOrigin(TopLeft);

    using T = TAppearanceInstanceSpriteViewerQuickItem;
    for (const auto signal : {&T::smoothTextureFilteringChanged, &T::fixedScaleFactorChanged, &T::autoCenterChanged})
        connect(this, signal, this, &QQuickItem::update);
    for (const auto signal : {&QQuickItem::widthChanged, &QQuickItem::heightChanged})
        connect(this, signal, this, &QQuickItem::update);
}

void TAppearanceInstanceSpriteViewerQuickItem::setSmoothTextureFiltering(bool smooth)
{
    smoothFiltering = smooth;
    emit smoothTextureFilteringChanged();
}

void TAppearanceInstanceSpriteViewerQuickItem::setAppearanceInstanceSpriteInfo(const QVariant& variant)
{
    const auto wrapper = variant.value<std::shared_ptr<appearances::TAppearanceInstanceSpriteInfoWrapper>>();
    const auto newInfo = wrapper ? wrapper->spriteInfo : nullptr;
    if (appearances::isEqualSpriteInfo(newInfo, spriteInfo))
        return;

    spriteInfo = newInfo;
    emit appearanceInstanceSpriteInfoQObjectWrapperChanged();
    if (synchronousUpdate)
        update();
    else
        QMetaObject::invokeMethod(this, &QQuickItem::update, Qt::QueuedConnection);
    emit filledChanged();
}

QSGNode* TAppearanceInstanceSpriteViewerQuickItem::updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*)
{
    std::unique_ptr<TQSGSpriteNode> node(static_cast<TQSGSpriteNode*>(oldNode));
    auto* const textures = renderer::TSpriteTextureProvider::of(*this);
    if (!spriteInfo || !textures)
        return nullptr;
    const QRect source = autoCenter ? spriteInfo->getBoundingRect() : QRect(QPoint(), spriteInfo->getSpriteSize());
    if (source.isEmpty())
        return nullptr;

    const bool enlarged = textures->isSoftwareRenderer() && fittingScaleFactor(source.size()) > 1;
    const auto mode = smoothFiltering ? Qt::SmoothTransformation : Qt::FastTransformation;
    const auto texture = enlarged ? textures->createTexture(*spriteInfo, SoftwareEnlargement, mode)
                                  : textures->getOrCreateTexture(*spriteInfo);
    if (!texture) {
        update();
        return nullptr;
    }

    QRect textureRect = texture->logicalRect;
    if (enlarged)
        textureRect.setSize(textureRect.size() / SoftwareEnlargement);
    renderer::TSpriteScenegraphDrawCommand command(spriteInfo, placeTexture(textureRect, source));
    command.smoothTextureFiltering = smoothFiltering;

    if (!node)
        node = std::make_unique<TQSGSpriteNode>();
    node->update(command, texture);
    node->setRect(command.targetRect);
    return node.release();
}

int TAppearanceInstanceSpriteViewerQuickItem::fittingScaleFactor(QSize source) const
{
    return std::max(0, std::min({fixedScaleFactor, int(width()) / source.width(), int(height()) / source.height()}));
}

QRect TAppearanceInstanceSpriteViewerQuickItem::placeTexture(const QRect& texture, const QRect& source) const
{
    const QSize room(static_cast<int>(width()), static_cast<int>(height()));
    QSize fitted = source.size() * std::max(1, fittingScaleFactor(source.size()));
    if (fitted.boundedTo(room) != fitted)
        fitted.scale(room, Qt::KeepAspectRatio);

    const auto fit = [&](int x, int y) {
        return QPoint(x * fitted.width() / source.width(), y * fitted.height() / source.height());
    };
    const QPoint corner(qFloor((width() - fitted.width()) / 2), qFloor((height() - fitted.height()) / 2));
    const QPoint first = corner + fit(texture.left() - source.left(), texture.top() - source.top());
    return {first, first + fit(texture.width(), texture.height()) - QPoint(1, 1)};
}

}
