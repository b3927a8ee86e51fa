#include "assets/assetasyncloader.h"

#include "assets/assetfilesystemhelper.h"

#include <algorithm>
#include <QMutexLocker>
#include <QThread>

namespace velmo::assets {

void TAssetAsyncLoaderWorkQueue::enqueue(const TAsset& asset, bool isPrioritized)
{
    const QMutexLocker lock(&jobsMutex);
    if (isPrioritized)
        prioritized.enqueue(asset);
    else
        pending.insert(asset.file, asset);
    jobAdded.wakeOne();
}

void TAssetAsyncLoaderWorkQueue::prioritize(const QString& fileName)
{
    const QMutexLocker lock(&jobsMutex);
    if (pending.contains(fileName))
        prioritized.enqueue(pending.take(fileName));
}

std::optional<TAssetAsyncLoaderWorkQueue::TJob> TAssetAsyncLoaderWorkQueue::takeNext()
{
    const QMutexLocker lock(&jobsMutex);
    while (!stopped && prioritized.isEmpty() && pending.isEmpty())
        jobAdded.wait(&jobsMutex);
    if (stopped)
        return std::nullopt;
    if (!prioritized.isEmpty())
        return TJob{prioritized.dequeue(), true};

    const TJob job{*pending.cbegin(), false};
    pending.erase(pending.begin());
    return job;
}

void TAssetAsyncLoaderWorkQueue::stop()
{
    const QMutexLocker lock(&jobsMutex);
    stopped = true;
    jobAdded.wakeAll();
}

void TAssetAsyncLoaderWorkQueue::pushResult(const TAssetLoadResult& result)
{
    const QMutexLocker lock(&resultsMutex);
    results.enqueue(result);
}

std::optional<TAssetLoadResult> TAssetAsyncLoaderWorkQueue::takeResult()
{
    const QMutexLocker lock(&resultsMutex);
    return results.isEmpty() ? std::nullopt : std::optional(results.dequeue());
}

TAssetAsyncLoaderWorker::TAssetAsyncLoaderWorker(std::shared_ptr<TAssetAsyncLoaderWorkQueue> queue,
                                                 std::shared_ptr<const TAssetFileSystemHelper> files)
    : queue(std::move(queue)), files(std::move(files))
{
}

void TAssetAsyncLoaderWorker::startLoading()
{
    while (const auto job = queue->takeNext()) {
        QThread::currentThread()->setPriority(job->prioritized ? QThread::HighPriority : QThread::NormalPriority);
        TAssetLoadResult result;
        result.asset = job->asset;
        try {
            result.blob = files->readAssetBlob(job->asset);
        } catch (const std::exception& error) {
            result.errorText = error.what();
            if (result.errorText.empty())
                result.errorText = "Unknown exception";
        }
        queue->pushResult(result);
        emit assetLoaded();
    }
}

std::shared_ptr<TAssetAsyncLoader> TAssetAsyncLoader::create(std::shared_ptr<const TAssetFileSystemHelper> files)
{
    return {new TAssetAsyncLoader(files), [](TAssetAsyncLoader* loader) { loader->deleteLater(); }};
}

TAssetAsyncLoader::TAssetAsyncLoader(const std::shared_ptr<const TAssetFileSystemHelper>& files)
    : queue(std::make_shared<TAssetAsyncLoaderWorkQueue>())
{
    const int threadCount = threadCountFor(QThread::idealThreadCount());
    for (int i = 0; i < threadCount; ++i)
        startWorker(files);
}

TAssetAsyncLoader::~TAssetAsyncLoader()
{
    workerConnections.disconnectAll();
    stop();
    for (auto* const thread : threads) {
        thread->quit();
        thread->wait();
        delete thread;
    }
}

int TAssetAsyncLoader::threadCountFor(int idealThreadCount)
{
    constexpr unsigned MostThreads = 4;
    return int(std::clamp(unsigned(idealThreadCount), 1u, MostThreads));
}

void TAssetAsyncLoader::startWorker(const std::shared_ptr<const TAssetFileSystemHelper>& files)
{
    auto* const thread = new QThread;
    auto* const worker = new TAssetAsyncLoaderWorker(queue, files);
    worker->moveToThread(thread);
    connect(thread, &QThread::finished, worker, &QObject::deleteLater);
    connect(thread, &QThread::started, worker, &TAssetAsyncLoaderWorker::startLoading);
    workerConnections.follow(worker, &TAssetAsyncLoaderWorker::assetLoaded, this,
                             &TAssetAsyncLoader::onWorkerThreadAssetLoaded);
    threads.push_back(thread);
    thread->start(QThread::NormalPriority);
}

void TAssetAsyncLoader::loadAsset(const TAsset& asset, bool prioritized)
{
    queue->enqueue(asset, prioritized);
}

void TAssetAsyncLoader::stop()
{
    queue->stop();
}

void TAssetAsyncLoader::onWorkerThreadAssetLoaded()
{
    while (const auto result = queue->takeResult()) {
        if (result->errorText.empty())
            emit assetLoaded(result->asset, result->blob);
        else if (result->asset.reportErrors)
            emit assetLoadError(result->asset, result->errorText);
        else
            emit assetDropped(result->asset);
    }
}

void TAssetAsyncLoader::priorityLoadOfSpritesheet(const sprites::TSpritesheetID& SpritesheetID)
{
    queue->prioritize(SpritesheetID);
}

}
