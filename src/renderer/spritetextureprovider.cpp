#include "renderer/spritetextureprovider.h"

#include "appearances/appearanceinstancespriteinfo.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/premultiplied.h"
#include "sprites/spriteresolver.h"

#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>

namespace velmo::renderer {

using sprites::ISpriteIdentifier;

namespace {

QRect bodyOf(const ISpriteIdentifier& identifier, const sprites::TSprite& sprite)
{
    if (identifier.kind() == sprites::ESpriteIdentifierKind::AppearanceInstanceSpriteInfo)
        return static_cast<const appearances::IAppearanceInstanceSpriteInfo&>(identifier).getBoundingRect();
    return {QPoint(), sprite.size()};
}

/// Holds all that can be seen of the picture, and reaches at least to the right edge of the body.
QRect trimmed(const QImage& image, const QRect& body)
{
    const QImage picture = shared::premultiplied(image);
    QRect rect(QPoint(body.width(), body.height()), body.bottomRight());
    for (int y = 0; y < picture.height(); ++y) {
        const auto* const line = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
        for (int x = 0; x < picture.width(); ++x)
            if (qAlpha(line[x]) != 0)
                rect.setCoords(std::min(rect.left(), x), std::min(rect.top(), y), std::max(rect.right(), x), y);
    }
    return rect;
}

}

TSpriteTextureProvider* TSpriteTextureProvider::of(const QQuickItem& item)
{
    const QQmlEngine* const engine = qmlEngine(&item);
    return engine ? engine->rootContext()->contextProperty(ContextProperty).value<TSpriteTextureProvider*>() : nullptr;
}

TSpriteTextureProvider::TSpriteTextureProvider(QQuickWindow* window,
                                               std::shared_ptr<sprites::TSpriteResolver> spriteResolver)
    : window(window)
    , spriteResolver(std::move(spriteResolver))
    , softwareRenderer(window->rendererInterface()->graphicsApi() == QSGRendererInterface::Software)
    , cache(softwareRenderer)
{
    sprites::registerSpritesheetMetaTypes();

    using T = TSpriteTextureProvider;
    connect(window, &QQuickWindow::beforeSynchronizing, this, &T::removeOutdatedTextures, Qt::DirectConnection);
    connect(window, &QQuickWindow::beforeRendering, this, &T::onBeforeRenderNewFrame, Qt::DirectConnection);
    connect(
        window, &QQuickWindow::sceneGraphInvalidated, this, [this] { cache.clear(); }, Qt::DirectConnection);
    connect(window, &QObject::destroyed, this, [this] { cache.clear(); });
}

TSpriteTextureProvider::~TSpriteTextureProvider() = default;

TSpriteTexturePointer TSpriteTextureProvider::getOrCreateTexture(const ISpriteIdentifier& identifier)
{
    auto texture = cache.lookup(identifier);
    if (!texture) {
        texture = createTexture(identifier);
        cache.insert(identifier, texture);
    }
    return texture;
}

TSpriteTexturePointer TSpriteTextureProvider::createTexture(const ISpriteIdentifier& identifier, int enlargement,
                                                            Qt::TransformationMode mode)
{
    const auto sprite = spriteResolver->resolve(identifier);
    if (!sprite || !window)
        return {};

    QImage picture = sprite->image();
    QRect rect = bodyOf(identifier, *sprite);
    if (sprite->trimTransparent) {
        rect = trimmed(picture, rect);
        picture = picture.copy(rect);
    }
    if (picture.isNull())
        return {};
    if (enlargement > 1)
        picture = picture.scaled(picture.size() * enlargement, Qt::KeepAspectRatio, mode);

    QQuickWindow::CreateTextureOptions options;
    options.setFlag(QQuickWindow::TextureCanUseAtlas, sprite->useAtlas);
    QSGTexture* const texture = window->createTextureFromImage(picture, options);
    return texture ? std::make_shared<TSpriteTexture>(texture, rect.topLeft(), sprite->scale()) : nullptr;
}

void TSpriteTextureProvider::onBeforeRenderNewFrame()
{
    cache.beginFrame();
}

void TSpriteTextureProvider::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    input::act(action, this, [this](const input::TGameActionRemoveSpriteIdentifierFromCache& removal) {
        const std::lock_guard lock(outdatedMutex);
        outdated.push_back(removal.identifier->clone());
    });
}

void TSpriteTextureProvider::removeOutdatedTextures()
{
    const std::lock_guard lock(outdatedMutex);
    for (const auto& identifier : outdated)
        cache.remove(*identifier);
    outdated.clear();
}

}
