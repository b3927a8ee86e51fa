#include "minimap/minimapservices.h"

#include "minimap/minimapdiskio.h"
#include "minimap/minimapimporter.h"
#include "minimap/minimapmarkerhandlers.h"
#include "minimap/minimapmarkerstorage.h"
#include "minimap/minimaptilemanager.h"
#include "minimap/minimaptilestorage.h"

#include <QCoreApplication>

namespace velmo::minimap {

using std::make_shared;

TMinimapServices::TMinimapServices(const std::shared_ptr<shared::TVelmoFileSystemHelper>& files)
    : diskIO(make_shared<TMinimapDiskIOAsync>(files))
    , tileStorage(make_shared<TMinimapTileStorage>())
    , markerStorage(make_shared<TMinimapMarkerStorage>())
    , tileManager(make_shared<TMinimapTileManager>(make_shared<TMinimapDiskIOAsync>(files), tileStorage))
    , markerGameActionHandler(make_shared<TMinimapMarkerGameActionHandler>(markerStorage))
{
    using TDisk = TMinimapDiskIOAsync;
    using TTiles = TMinimapTileStorage;
    using TMarkers = TMinimapMarkerStorage;
    const TDisk* const disk = diskIO.get();
    const TTiles* const tiles = tileStorage.get();
    const TMarkers* const markers = markerStorage.get();

    QObject::connect(tiles, &TTiles::startLoadingMinimapTileFromDisk, disk, &TDisk::startLoadingMinimapTile);
    QObject::connect(tiles, &TTiles::startSavingMinimapTileToDisk, disk, &TDisk::startSavingMinimapTile);
    QObject::connect(disk, &TDisk::loadingMinimapTileSucceeded, tiles, &TTiles::loadingMinimapTileSucceeded);
    QObject::connect(disk, &TDisk::loadingMinimapTileFailed, tiles, &TTiles::loadingMinimapTileFailed);

    saveTimer.callOnTimeout([this] { startSaving(); });
    saveTimer.start(std::chrono::minutes(1));

    markerCallbackTimer.setSingleShot(true);
    QObject::connect(markers, &TMarkers::requestDelayedCallback, &markerCallbackTimer, qOverload<>(&QTimer::start));
    QObject::connect(&markerCallbackTimer, &QTimer::timeout, markers, &TMarkers::onDelayedCallback);
    QObject::connect(markers, &TMarkers::startSavingMinimapMarkerFileContentToDisk, disk,
                     &TDisk::startSavingMinimapMarkers);
    QObject::connect(disk, &TDisk::loadingMinimapMarkersSucceeded, markers, &TMarkers::setMarkersFromMinimapMarkerFile);
    diskIO->startLoadingMinimapMarkers();
}

void TMinimapServices::startSaving()
{
    diskIO->startSavingUnwritten();
    tileStorage->saveChangedTiles();
    markerStorage->onDelayedCallback();
}

void TMinimapServices::saveAndWait()
{
    // A tile is only saved when it has heard from its file.
    diskIO->waitForDone();
    QCoreApplication::sendPostedEvents(diskIO.get(), QEvent::MetaCall);

    startSaving();
    diskIO->waitForDone();
}

void TMinimapServices::convertStandaloneClientMinimap(const QString& automapFolder)
{
    if (automapFolder.isEmpty())
        return;
    TMinimapImporter importer(tileStorage, markerStorage, diskIO);
    importer.importStandaloneClientAutomapDirectory(automapFolder);
    tileManager->forgetTiles();
}

void TMinimapServices::convertFlashClientMinimap(const QString& minimapExportFile)
{
    if (minimapExportFile.isEmpty())
        return;
    TMinimapImporter importer(tileStorage, markerStorage, diskIO);
    importer.importFlashClientMinimapFile(minimapExportFile);
    tileManager->forgetTiles();
}

}
