#pragma once

#include "assets/assetmanager.h"
#include "assets/assetservices.h"
#include "eventually.h"
#include "sprites/spritesheetdecompressor.h"

#include <QCoreApplication>
#include <QSignalSpy>

/// All services of the assets of one installation, and what the asset manager tells while it loads them.
struct TAssetsLoading : velmo::assets::TAssetServices {
    QSignalSpy complete{assetManager.get(), &velmo::assets::TAssetManager::assetsComplete};
    QSignalSpy failed{assetManager.get(), &velmo::assets::TAssetManager::loadingFailed};
    QSignalSpy errors{assetManager.get(), &velmo::assets::TAssetManager::error};
    QSignalSpy progress{assetManager.get(), &velmo::assets::TAssetManager::normalizedProgress};

    explicit TAssetsLoading(const std::shared_ptr<velmo::shared::TVelmoFileSystemHelper>& files)
        : TAssetServices(files, std::make_shared<velmo::sprites::TSpritesheetDecompressorSynchronous>(), 2)
    {
    }

    ~TAssetsLoading()
    {
        assetManager->stopLoading();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    /// Returns the first error, or nothing when all assets have been loaded.
    QString run()
    {
        assetManager->startLoading();
        eventually([this] { return !complete.isEmpty() || !errors.isEmpty(); });
        if (!errors.isEmpty())
            return errors.front().front().toString();
        return complete.isEmpty() ? "it hangs" : QString();
    }

    /// After an error: whether the game can begin with the other assets.
    bool endsWithTheOthers()
    {
        eventually([this] { return !complete.isEmpty() || !failed.isEmpty(); });
        return !complete.isEmpty();
    }
};
