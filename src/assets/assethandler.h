#pragma once

#include "assets/assetmanager.h"

#include <functional>

namespace velmo::appearances {
class TAppearancesManager;
}

namespace velmo::cyclopedia {
struct TStaticContentInformation;
struct TStaticMapData;
}

namespace velmo::game {
class TTraderStorage;
}

namespace velmo::sprites {
class TSpritesheetManager;
}

namespace velmo::assets {

/// Takes the loaded assets to the parts of the client that live on them.
class TAssetHandler : public QObject {
    Q_OBJECT

public:
    using TStaticDataSink = std::function<void(cyclopedia::TStaticContentInformation)>;
    using TStaticMapDataSink = std::function<void(cyclopedia::TStaticMapData)>;

    TAssetHandler(std::shared_ptr<sprites::TSpritesheetManager> spritesheetManager,
                  std::shared_ptr<appearances::TAppearancesManager> appearancesManager,
                  std::shared_ptr<game::TTraderStorage> traderStorage, TStaticDataSink staticDataSink,
                  TStaticMapDataSink staticMapDataSink);

    /// Throws when the data can't be read or used. Sprite sheets are taken unread.
    void handleAssetData(const velmo::assets::TAsset& Asset, const std::shared_ptr<shared::TReadOnlyMemoryBlob>& pData);
    /// Must come before the appearances, which are made with it.
    void handleSpritesheetMetadata(const velmo::assets::TSpritesMetadataManagerPointer& pSpritesheetsMetadataManager);

signals:
    void newAssetDataToLoad(const velmo::assets::TAsset& AssetToLoad, bool Prioritized);
    /// The encyclopedia's world map; it names further pictures.
    void mapFileLoaded(const QByteArray& file);

private:
    void loadAppearances(const QByteArray& file);

    std::shared_ptr<sprites::TSpritesheetManager> spritesheetManager;
    std::shared_ptr<appearances::TAppearancesManager> appearancesManager;
    std::shared_ptr<game::TTraderStorage> traderStorage;
    TStaticDataSink staticDataSink;
    TStaticMapDataSink staticMapDataSink;
    TSpritesMetadataManagerPointer spritesheetsMetadataManager;
};

}
