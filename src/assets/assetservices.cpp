#include "assets/assetservices.h"

#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesmanager.h"
#include "assets/assetasyncloader.h"
#include "assets/assetfilesystemhelper.h"
#include "assets/assethandler.h"
#include "cyclopedia/staticdata.h"
#include "game/traderstorage.h"
#include "sprites/spriteresolver.h"
#include "sprites/spritesheetcache.h"
#include "sprites/spritesheetdecompressor.h"
#include "sprites/spritesheetmanager.h"

namespace velmo::assets {

using appearances::TAppearanceInstanceTracker;
using sprites::TSpritesheetManager;

namespace {

/// The asset manager drops its loader when everything has been loaded, and the loader's threads end then.
std::shared_ptr<TAssetManager> makeAssetManager(const std::shared_ptr<shared::TVelmoFileSystemHelper>& files,
                                                const TSpritesheetManager& spritesheetManager)
{
    const auto loader = TAssetAsyncLoader::create(std::make_shared<TAssetFileSystemHelper>(files));
    QObject::connect(&spritesheetManager, &TSpritesheetManager::spritesheetMissing, loader.get(),
                     &TAssetAsyncLoader::priorityLoadOfSpritesheet);
    return std::make_shared<TAssetManager>(loader);
}

}

TAssetServices::TAssetServices(const std::shared_ptr<shared::TVelmoFileSystemHelper>& files,
                               std::shared_ptr<sprites::TSpritesheetDecompressor> decompressor,
                               quint32 spritesheetCacheSize)
    : spritesheetManager(std::make_shared<TSpritesheetManager>(
          std::move(decompressor), std::make_shared<sprites::TSpritesheetCache>(spritesheetCacheSize)))
    , spriteResolver(std::make_shared<sprites::TSpriteResolver>(spritesheetManager))
    , appearancesManager(std::make_shared<appearances::TAppearancesManager>())
    , appearanceInstanceFactory(std::make_shared<appearances::TAppearanceInstanceFactory>(appearancesManager))
    , traderStorage(std::make_shared<game::TTraderStorage>())
    , assetHandler(std::make_shared<TAssetHandler>(spritesheetManager, appearancesManager, traderStorage,
                                                   cyclopedia::setStaticContentInformation,
                                                   cyclopedia::setStaticMapData))
    , assetManager(makeAssetManager(files, *spritesheetManager))
{
    QObject::connect(assetManager.get(), &TAssetManager::spritesheetMetadataComplete, assetHandler.get(),
                     &TAssetHandler::handleSpritesheetMetadata);
    QObject::connect(assetManager.get(), &TAssetManager::assetDataAccessible, assetHandler.get(),
                     &TAssetHandler::handleAssetData);
    QObject::connect(assetHandler.get(), &TAssetHandler::newAssetDataToLoad, assetManager.get(),
                     &TAssetManager::onNewAdditionalAssetToLoad);
    // The sheets of a type are decoded when its first instance appears.
    QObject::connect(appearanceInstanceFactory->getAppearanceInstanceTracker().get(),
                     &TAppearanceInstanceTracker::loadSpritesheetWithID, spritesheetManager.get(),
                     &TSpritesheetManager::getSpritesheet);
}

}
