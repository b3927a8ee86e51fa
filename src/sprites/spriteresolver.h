#pragma once

#include "sprites/sprite.h"

#include <map>
#include <QObject>
#include <QTimer>
#include <vector>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
class TCreatureMarkAppearanceInstanceSpriteInfo;
class TLayeredAppearanceInstanceSpriteInfo;
class TMaskedAppearanceInstanceSpriteInfo;
class TSpritesheetAppearanceInstanceSpriteInfo;
class TWorldmapHighlightBaseplateSpriteInfo;
}

namespace velmo::input {
class IGameAction;
}

namespace velmo::sprites {

class IMinimapTileImages;
class ISpriteIdentifier;
class TAssetSpritesheetIdentifier;
class TEffectWrapperSpritesheetIdentifier;
class TImageResourceSpriteIdentifier;
class TMinimapTileSpritesheetIdentifier;
class TSpritesheetManager;

/// Makes the picture that a sprite identifier names. There is none while its sheet isn't decoded: the request starts
/// the decoding, and the caller asks again in a later frame. It keeps no pictures but those of the marked field's
/// frame; textures do.
class TSpriteResolver : public QObject {
    Q_OBJECT

public:
    explicit TSpriteResolver(std::shared_ptr<TSpritesheetManager> spritesheetManager);
    ~TSpriteResolver() override;

    using TSpritePointer = std::shared_ptr<TSprite>;

    /// Without them every tile is black.
    void setMinimapTileImages(std::shared_ptr<IMinimapTileImages> images) { minimapTileImages = std::move(images); }

    TSpritePointer resolve(const ISpriteIdentifier& identifier);

public slots:
    /// Answers those who ask for a picture with an action.
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

protected:
    TSpritePointer resolveAppearanceInstanceSpriteInfo(const appearances::IAppearanceInstanceSpriteInfo& info);
    TSpritePointer resolveSpritesheetSprite(const appearances::TSpritesheetAppearanceInstanceSpriteInfo& info);
    TSpritePointer resolveMaskedSprite(const appearances::TMaskedAppearanceInstanceSpriteInfo& info);
    TSpritePointer resolveLayeredSprite(const appearances::TLayeredAppearanceInstanceSpriteInfo& info);
    TSpritePointer resolveCreatureMarkSprite(const appearances::TCreatureMarkAppearanceInstanceSpriteInfo& info);
    TSpritePointer resolveHighlightBaseplateSprite(const appearances::TWorldmapHighlightBaseplateSpriteInfo& info);
    TSpritePointer resolveImageResourceSprite(const TImageResourceSpriteIdentifier& identifier);
    TSpritePointer resolveAssetSpritesheetSprite(const TAssetSpritesheetIdentifier& identifier);
    TSpritePointer resolveMinimapTileSprite(const TMinimapTileSpritesheetIdentifier& identifier);
    TSpritePointer resolveEffectWrapperSprite(const TEffectWrapperSpritesheetIdentifier& identifier);

private:
    void processPendingRequests();

    std::shared_ptr<TSpritesheetManager> spritesheetManager;
    std::shared_ptr<IMinimapTileImages> minimapTileImages;
    /// By their place in the strip.
    std::map<int, TSpritePointer> baseplateFrames;
    /// Asked for by action, and not decoded yet.
    std::vector<std::unique_ptr<ISpriteIdentifier>> pendingRequests;
    QTimer retryTimer;
};

}
