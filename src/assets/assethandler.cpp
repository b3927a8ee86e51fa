#include "assets/assethandler.h"

#include "appearances/appearancesmanager.h"
#include "cyclopedia/staticdata.h"
#include "game/traderstorage.h"
#include "shared/files/readonlymemoryblob.h"
#include "sprites/spritesheetmanager.h"

#include <stdexcept>

namespace velmo::assets {

TAssetHandler::TAssetHandler(std::shared_ptr<sprites::TSpritesheetManager> spritesheetManager,
                             std::shared_ptr<appearances::TAppearancesManager> appearancesManager,
                             std::shared_ptr<game::TTraderStorage> traderStorage, TStaticDataSink staticDataSink,
                             TStaticMapDataSink staticMapDataSink)
    : spritesheetManager(std::move(spritesheetManager))
    , appearancesManager(std::move(appearancesManager))
    , traderStorage(std::move(traderStorage))
    , staticDataSink(std::move(staticDataSink))
    , staticMapDataSink(std::move(staticMapDataSink))
{
}

void TAssetHandler::handleSpritesheetMetadata(const TSpritesMetadataManagerPointer& pSpritesheetsMetadataManager)
{
    spritesheetsMetadataManager = pSpritesheetsMetadataManager;
}

void TAssetHandler::handleAssetData(const TAsset& asset, const std::shared_ptr<shared::TReadOnlyMemoryBlob>& blob)
{
    switch (asset.type) {
    case EAssetType::Sprite:
    case EAssetType::MapImage:
        spritesheetManager->addCompressedSpritesheet(asset.file, blob);
        break;
    case EAssetType::Appearances:
        loadAppearances(blob->data());
        break;
    case EAssetType::StaticData:
        staticDataSink(cyclopedia::parseStaticContentInformation(blob->data()));
        break;
    case EAssetType::Map:
        emit mapFileLoaded(blob->data());
        break;
    case EAssetType::StaticMapData:
        staticMapDataSink(cyclopedia::parseStaticMapData(blob->data()));
        break;
    default:
        break;
    }
}

void TAssetHandler::loadAppearances(const QByteArray& file)
{
    if (!spritesheetsMetadataManager)
        throw std::runtime_error("The appearances came before the list of sprite sheets.");

    appearancesManager->loadAppearances(file, spritesheetsMetadataManager);
    appearancesManager->finishLoading();
    traderStorage->addObjectTypes(appearancesManager->npcTradeAppearanceTypes());
}

}
