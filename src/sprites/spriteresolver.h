#pragma once

#include "sprites/sprite.h"

#include <map>
#include <QObject>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
class TCreatureMarkAppearanceInstanceSpriteInfo;
class TLayeredAppearanceInstanceSpriteInfo;
class TMaskedAppearanceInstanceSpriteInfo;
class TSpritesheetAppearanceInstanceSpriteInfo;
class TWorldmapHighlightBaseplateSpriteInfo;
}

namespace velmo::sprites {

class ISpriteIdentifier;
class TAssetSpritesheetIdentifier;
class TEffectWrapperSpritesheetIdentifier;
class TImageResourceSpriteIdentifier;
class TMinimapTileSpritesheetIdentifier;
class TSpritesheetManager;

/// Makes the picture that a sprite identifier names. There is none while its sheet isn't decoded: the request
/// starts the decoding, and the caller asks again in a later frame. It keeps no pictures; textures do.
class TSpriteResolver : public QObject {
    Q_OBJECT

public:
    explicit TSpriteResolver(std::shared_ptr<TSpritesheetManager> spritesheetManager);

    using TSpritePointer = std::shared_ptr<TSprite>;

    virtual TSpritePointer resolve(const ISpriteIdentifier& identifier);

protected:
    virtual TSpritePointer resolveAppearanceInstanceSpriteInfo(const appearances::IAppearanceInstanceSpriteInfo& info);
    virtual TSpritePointer resolveSpritesheetSprite(const appearances::TSpritesheetAppearanceInstanceSpriteInfo& info);
    virtual TSpritePointer resolveMaskedSprite(const appearances::TMaskedAppearanceInstanceSpriteInfo& info);
    virtual TSpritePointer resolveLayeredSprite(const appearances::TLayeredAppearanceInstanceSpriteInfo& info);
    virtual TSpritePointer
    resolveCreatureMarkSprite(const appearances::TCreatureMarkAppearanceInstanceSpriteInfo& info);
    virtual TSpritePointer
    resolveHighlightBaseplateSprite(const appearances::TWorldmapHighlightBaseplateSpriteInfo& info);
    virtual TSpritePointer resolveImageResourceSprite(const TImageResourceSpriteIdentifier& identifier);
    virtual TSpritePointer resolveAssetSpritesheetSprite(const TAssetSpritesheetIdentifier& identifier);
    virtual TSpritePointer resolveMinimapTileSprite(const TMinimapTileSpritesheetIdentifier& identifier);
    virtual TSpritePointer resolveEffectWrapperSprite(const TEffectWrapperSpritesheetIdentifier& identifier);

private:
    std::shared_ptr<TSpritesheetManager> spritesheetManager;
    /// By their place in the strip.
    std::map<int, TSpritePointer> baseplateFrames;
};

}
