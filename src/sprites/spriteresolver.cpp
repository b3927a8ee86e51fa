#include "sprites/spriteresolver.h"

#include "appearances/appearanceinstancespriteinfo.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/guardedcall.h"
#include "shared/premultiplied.h"
#include "sprites/iminimaptileimages.h"
#include "sprites/spriteeffects.h"
#include "sprites/spritefromspritesheetinfo.h"
#include "sprites/spritesheetmanager.h"

#include <QPainter>

namespace velmo::sprites {

using namespace appearances;

namespace {

constexpr int FieldSize = 32;
/// Milliseconds.
constexpr int RetryPause = 50;

}

TSpriteResolver::TSpriteResolver(std::shared_ptr<TSpritesheetManager> spritesheetManager)
    : spritesheetManager(std::move(spritesheetManager))
{
    retryTimer.setSingleShot(true);
    retryTimer.setInterval(RetryPause);
    connect(&retryTimer, &QTimer::timeout, this, &TSpriteResolver::processPendingRequests);
}

TSpriteResolver::~TSpriteResolver() = default;

void TSpriteResolver::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    input::act(action, this, [this](const input::TGameActionResolveSprite& request) {
        pendingRequests.push_back(request.identifier->clone());
        processPendingRequests();
    });
}

void TSpriteResolver::processPendingRequests()
{
    // A receiver may ask for the next picture.
    for (auto& identifier : std::exchange(pendingRequests, {})) {
        shared::callGuarded(this, [&] {
            if (const auto sprite = resolve(*identifier))
                emit publishGameAction(
                    std::make_shared<input::TGameActionSpriteResolved>(std::move(identifier), sprite));
            else
                pendingRequests.push_back(std::move(identifier));
        });
    }
    if (!pendingRequests.empty())
        retryTimer.start();
}

TSpriteResolver::TSpritePointer TSpriteResolver::resolve(const ISpriteIdentifier& identifier)
{
    TSpritePointer sprite;
    switch (identifier.kind()) {
    case ESpriteIdentifierKind::ImageResource:
        sprite = resolveImageResourceSprite(static_cast<const TImageResourceSpriteIdentifier&>(identifier));
        break;
    case ESpriteIdentifierKind::AppearanceInstanceSpriteInfo:
        sprite = resolveAppearanceInstanceSpriteInfo(static_cast<const IAppearanceInstanceSpriteInfo&>(identifier));
        break;
    case ESpriteIdentifierKind::AssetSpritesheet:
        return resolveAssetSpritesheetSprite(static_cast<const TAssetSpritesheetIdentifier&>(identifier));
    case ESpriteIdentifierKind::MinimapTile:
        return resolveMinimapTileSprite(static_cast<const TMinimapTileSpritesheetIdentifier&>(identifier));
    case ESpriteIdentifierKind::EffectWrapper:
        return resolveEffectWrapperSprite(static_cast<const TEffectWrapperSpritesheetIdentifier&>(identifier));
    }
    if (sprite)
        sprite->trimTransparent = true;
    return sprite;
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveAppearanceInstanceSpriteInfo(const IAppearanceInstanceSpriteInfo& info)
{
    switch (info.getSpriteInfoKind()) {
    case ESpriteInfoKind::Spritesheet:
        return resolveSpritesheetSprite(static_cast<const TSpritesheetAppearanceInstanceSpriteInfo&>(info));
    case ESpriteInfoKind::Masked:
        return resolveMaskedSprite(static_cast<const TMaskedAppearanceInstanceSpriteInfo&>(info));
    case ESpriteInfoKind::Layered:
        return resolveLayeredSprite(static_cast<const TLayeredAppearanceInstanceSpriteInfo&>(info));
    case ESpriteInfoKind::CreatureMark:
        return resolveCreatureMarkSprite(static_cast<const TCreatureMarkAppearanceInstanceSpriteInfo&>(info));
    case ESpriteInfoKind::WorldmapHighlightBaseplate:
        return resolveHighlightBaseplateSprite(static_cast<const TWorldmapHighlightBaseplateSpriteInfo&>(info));
    case ESpriteInfoKind::Dummy:
        break;
    }
    return {};
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveSpritesheetSprite(const TSpritesheetAppearanceInstanceSpriteInfo& info)
{
    const auto& sprite = info.getSprite();
    if (!sprite)
        return {};
    const auto sheet = spritesheetManager->getSpritesheet(sprite->spritesheetId);
    if (!sheet)
        return {};
    return std::make_shared<TSpriteInSpritesheet>(sheet, sprite->rect, sprite->opaque);
}

TSpriteResolver::TSpritePointer TSpriteResolver::resolveMaskedSprite(const TMaskedAppearanceInstanceSpriteInfo& info)
{
    const auto& base = info.getBase();
    const auto& mask = info.getMask();
    if (!base || !mask)
        return {};
    // Both are asked for before either is tested, so that they are decoded side by side.
    const auto baseSheet = spritesheetManager->getSpritesheet(base->spritesheetId);
    const auto maskSheet = spritesheetManager->getSpritesheet(mask->spritesheetId);
    if (!baseSheet || !maskSheet)
        return {};
    return std::make_shared<TSingleSprite>(
        colorByMask(baseSheet->copy(base->rect), maskSheet->copy(mask->rect), info.getColors()));
}

TSpriteResolver::TSpritePointer TSpriteResolver::resolveLayeredSprite(const TLayeredAppearanceInstanceSpriteInfo& info)
{
    TSpritePointer result;
    for (const auto& layer : info.getLayers()) {
        const auto sprite = resolveAppearanceInstanceSpriteInfo(*layer);
        if (!sprite)
            return {};
        if (!result) {
            result = sprite;
            continue;
        }
        QImage picture = shared::premultiplied(result->image());
        QPainter(&picture).drawImage(picture.rect(), sprite->image());
        result = std::make_shared<TSingleSprite>(picture);
    }
    return result;
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveCreatureMarkSprite(const TCreatureMarkAppearanceInstanceSpriteInfo& info)
{
    constexpr int PenWidth = 2;

    QImage picture(FieldSize, FieldSize, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    QRect frame(1, 1, FieldSize - PenWidth, FieldSize - PenWidth);
    for (const auto& color : info.getMarkColors()) {
        painter.setPen(QPen(color, PenWidth, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
        painter.drawRect(frame);
        frame.adjust(PenWidth, PenWidth, -PenWidth, -PenWidth);
    }
    painter.end();
    return std::make_shared<TSingleSprite>(picture);
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveHighlightBaseplateSprite(const TWorldmapHighlightBaseplateSpriteInfo& info)
{
    static const QImage strip(QStringLiteral(":/cursors/highlight-baseplate.png"));
    if (strip.isNull())
        return {};

    const int left = info.getAnimationFrame() * FieldSize % strip.width();
    auto& frame = baseplateFrames[left];
    if (!frame)
        frame = std::make_shared<TSingleSprite>(strip.copy(left, 0, FieldSize, FieldSize));
    return frame;
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveImageResourceSprite(const TImageResourceSpriteIdentifier& identifier)
{
    const QImage part = QImage(identifier.getPath()).copy(identifier.getSourceRect());
    return std::make_shared<TSingleSprite>(shared::premultiplied(part));
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveAssetSpritesheetSprite(const TAssetSpritesheetIdentifier& identifier)
{
    const auto sheet = spritesheetManager->getSpritesheet(identifier.getName());
    if (!sheet)
        return {};
    auto sprite = std::make_shared<TSingleSprite>(*sheet, identifier.getScale());
    sprite->useAtlas = false;
    return sprite;
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveMinimapTileSprite(const TMinimapTileSpritesheetIdentifier& identifier)
{
    static const QImage unknown = [] {
        QImage black(IMinimapTileImages::TileSize, IMinimapTileImages::TileSize, QImage::Format_ARGB32_Premultiplied);
        black.fill(Qt::black);
        return black;
    }();
    const QImage image = minimapTileImages
                             ? minimapTileImages->getMinimapTileImage(identifier.getTile(), identifier.getImage())
                             : QImage();
    return std::make_shared<TSingleSprite>(image.isNull() ? unknown : shared::premultiplied(image),
                                           identifier.getScale());
}

TSpriteResolver::TSpritePointer
TSpriteResolver::resolveEffectWrapperSprite(const TEffectWrapperSpritesheetIdentifier& identifier)
{
    const auto wrapped = resolve(identifier.getWrapped());
    if (!wrapped)
        return {};
    auto sprite = std::make_shared<TSingleSprite>(
        applyEffect(wrapped->image(), identifier.getEffect(), identifier.getColor()), wrapped->scale());
    sprite->useAtlas = wrapped->useAtlas;
    sprite->trimTransparent = wrapped->trimTransparent;
    return sprite;
}

}
