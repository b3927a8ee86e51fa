#pragma once

#include "assets/asset.h"
#include "shared/qtconnectionmanager.h"
#include "sprites/spritesheetid.h"

#include <memory>
#include <optional>
#include <QHash>
#include <QMutex>
#include <QObject>
#include <QQueue>
#include <QWaitCondition>
#include <vector>

class QThread;

namespace velmo::assets {

class TAssetFileSystemHelper;

/// An asset that was opened, or why it couldn't be.
struct TAssetLoadResult {
    TAsset asset;
    std::shared_ptr<shared::TReadOnlyMemoryBlob> blob;
    std::string errorText;
};

/// What the loader and its workers share: assets to open, results to deliver.
class TAssetAsyncLoaderWorkQueue {
public:
    struct TJob {
        TAsset asset;
        bool prioritized;
    };

    /// Of the waiting assets without priority, only the latest of each name is kept.
    void enqueue(const TAsset& asset, bool prioritized);
    /// Gives priority to a waiting asset.
    void prioritize(const QString& fileName);
    /// Waits for an asset. Nothing comes back when the queue has been stopped.
    std::optional<TJob> takeNext();
    /// Lets all workers end.
    void stop();

    void pushResult(const TAssetLoadResult& result);
    std::optional<TAssetLoadResult> takeResult();

private:
    QMutex jobsMutex;
    QWaitCondition jobAdded;
    QHash<QString, TAsset> pending;
    QQueue<TAsset> prioritized;
    bool stopped = false;

    QMutex resultsMutex;
    QQueue<TAssetLoadResult> results;
};

/// Opens assets on a thread of its own.
class TAssetAsyncLoaderWorker : public QObject {
    Q_OBJECT

public:
    TAssetAsyncLoaderWorker(std::shared_ptr<TAssetAsyncLoaderWorkQueue> queue,
                            std::shared_ptr<const TAssetFileSystemHelper> files);

public slots:
    /// Returns when the queue has been stopped.
    void startLoading();

signals:
    void assetLoaded();

private:
    std::shared_ptr<TAssetAsyncLoaderWorkQueue> queue;
    std::shared_ptr<const TAssetFileSystemHelper> files;
};

/// Opens asset files on up to four threads and hands them over on its own. Only whether a file is there is known
/// then: its content is read by whoever needs it.
class TAssetAsyncLoader : public QObject {
    Q_OBJECT

public:
    /// The last owner may drop it while it is still telling of an asset: it is deleted in the event loop.
    static std::shared_ptr<TAssetAsyncLoader> create(std::shared_ptr<const TAssetFileSystemHelper> files);
    ~TAssetAsyncLoader() override;

    void loadAsset(const velmo::assets::TAsset& asset, bool prioritized);
    /// No further asset is opened.
    void stop();

    /// For a computer that runs so many threads at a time; a negative number counts as many.
    static int threadCountFor(int idealThreadCount);

public slots:
    void onWorkerThreadAssetLoaded();
    void priorityLoadOfSpritesheet(const velmo::sprites::TSpritesheetID& SpritesheetID);

signals:
    void assetLoaded(const velmo::assets::TAsset& Asset,
                     const std::shared_ptr<velmo::shared::TReadOnlyMemoryBlob>& ReadOnlyMemoryBlob);
    void assetLoadError(const velmo::assets::TAsset& Asset, const std::string& ErrorText);
    /// It couldn't be loaded, and that doesn't matter.
    void assetDropped(const velmo::assets::TAsset& Asset);

private:
    explicit TAssetAsyncLoader(const std::shared_ptr<const TAssetFileSystemHelper>& files);
    void startWorker(const std::shared_ptr<const TAssetFileSystemHelper>& files);

    std::shared_ptr<TAssetAsyncLoaderWorkQueue> queue;
    std::vector<QThread*> threads;
    shared::TQtConnectionManager workerConnections;
};

}
