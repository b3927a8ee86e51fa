#pragma once

#include "sprites/spritesheetid.h"

#include <memory>

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::appearances {
class TAppearanceInstanceFactory;
class TAppearancesManager;
}

namespace velmo::game {
class TTraderStorage;
}

namespace velmo::sprites {
class TSpriteResolver;
class TSpritesheetDecompressor;
class TSpritesheetManager;
}

namespace velmo::assets {

class TAssetHandler;
class TAssetManager;

/// The services that work on the asset files, made and connected. Start the asset manager to fill them. The client
/// keeps them for its whole life; appearance instances refer to their types.
class TAssetServices {
public:
    /// The cache holds so many decoded sheets.
    TAssetServices(const std::shared_ptr<shared::TVelmoFileSystemHelper>& files,
                   std::shared_ptr<sprites::TSpritesheetDecompressor> decompressor, quint32 spritesheetCacheSize);

    const std::shared_ptr<sprites::TSpritesheetManager> spritesheetManager;
    const std::shared_ptr<sprites::TSpriteResolver> spriteResolver;
    const std::shared_ptr<appearances::TAppearancesManager> appearancesManager;
    const std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory;
    const std::shared_ptr<game::TTraderStorage> traderStorage;
    const std::shared_ptr<TAssetHandler> assetHandler;
    const std::shared_ptr<TAssetManager> assetManager;
};

}
