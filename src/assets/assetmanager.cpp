#include "assets/assetmanager.h"

#include "assets/assetasyncloader.h"
#include "assets/contentcatalog.h"
#include "shared/files/readonlymemoryblob.h"

#include <QDebug>
#include <QJsonDocument>
#include <stdexcept>

namespace velmo::assets {

namespace {

QString loadErrorText(const TAsset& asset, const char* reason)
{
    return QStringLiteral("Failed to load asset '%1': %2").arg(asset.file, QString::fromUtf8(reason));
}

}

TAssetManager::TAssetManager(std::shared_ptr<TAssetAsyncLoader> assetLoader) : loader(std::move(assetLoader))
{
    connect(loader.get(), &TAssetAsyncLoader::assetLoaded, this, &TAssetManager::assetLoaded);
    connect(loader.get(), &TAssetAsyncLoader::assetLoadError, this, &TAssetManager::assetLoadError);
    connect(loader.get(), &TAssetAsyncLoader::assetDropped, this, &TAssetManager::finishAsset);
}

void TAssetManager::startLoading()
{
    if (state != EState::Initial)
        throw std::runtime_error("The assets are already being loaded.");

    state = EState::LoadingCatalog;
    updateProgress();
    loader->loadAsset({EAssetType::Catalog, ContentCatalogFileName}, true);
}

void TAssetManager::stopLoading()
{
    if (!loader)
        return;
    // What it has opened already must not complete the loading, or fail, after the end.
    loader->disconnect(this);
    loader->stop();
    loader.reset();
}

void TAssetManager::assetLoaded(const TAsset& asset, const std::shared_ptr<shared::TReadOnlyMemoryBlob>& blob)
{
    if (state == EState::LoadingCatalog) {
        try {
            readCatalog(*blob);
        } catch (const std::exception& failure) {
            reportError(QStringLiteral("Failed to decode data from '%1': %2")
                            .arg(ContentCatalogFileName, QString::fromUtf8(failure.what())));
            endInFailure();
        }
    } else if (state == EState::LoadingAssets || state == EState::AppearancesLoaded) {
        try {
            emit assetDataAccessible(asset, blob);
        } catch (const std::exception& failure) {
            giveUpAsset(asset, failure.what());
            return;
        }
        if (asset.type == EAssetType::Appearances)
            state = EState::AppearancesLoaded;
        finishAsset(asset);
    }
}

void TAssetManager::readCatalog(const shared::TReadOnlyMemoryBlob& file)
{
    QJsonParseError parseError;
    const auto document = QJsonDocument::fromJson(file.data(), &parseError);
    if (parseError.error != QJsonParseError::NoError)
        throw std::runtime_error(parseError.errorString().toStdString());

    const auto read = std::make_shared<TContentCatalog>();
    if (!read->parse(document))
        throw std::runtime_error("Invalid catalog data.");

    catalog = read;
    emit spritesheetMetadataComplete(catalog->spritesheetsMetadataManager());
    state = EState::LoadingAssets;
    for (const auto& asset : catalog->assets())
        queueAsset(asset, asset.type == EAssetType::Appearances);
    updateProgress();
}

void TAssetManager::assetLoadError(const TAsset& asset, const std::string& errorText)
{
    giveUpAsset(asset, errorText.c_str());
}

void TAssetManager::giveUpAsset(const TAsset& asset, const char* reason)
{
    reportError(loadErrorText(asset, reason));
    // Whoever heard of it may have stopped the loading.
    if (!loader)
        return;
    if (asset.type == EAssetType::Catalog || asset.type == EAssetType::Appearances) {
        endInFailure();
    } else if (state != EState::Failed) {
        // What is on a sheet that can't be decoded is seen all the same, as a coloured square.
        if (asset.type == EAssetType::Sprite)
            emit assetDataAccessible(asset, std::make_shared<shared::TReadOnlyMemoryBlob>(QByteArray("missing")));
        finishAsset(asset);
    }
}

void TAssetManager::endInFailure()
{
    state = EState::Failed;
    emit loadingFailed();
}

void TAssetManager::onNewAdditionalAssetToLoad(const TAsset& asset, bool prioritized)
{
    if (loader)
        queueAsset(asset, prioritized);
    else
        reportError(QStringLiteral("Could not add asset '%1' to queue: Loader is already terminated").arg(asset.file));
}

void TAssetManager::queueAsset(const TAsset& asset, bool prioritized)
{
    queuedFiles.insert(asset.file);
    loader->loadAsset(asset, prioritized);
}

void TAssetManager::finishAsset(const TAsset& asset)
{
    finishedFiles.insert(asset.file);
    updateProgress();
}

void TAssetManager::updateProgress()
{
    const bool catalogKnown = state != EState::Initial && state != EState::LoadingCatalog;
    emit normalizedProgress(catalogKnown ? shared::NormalizedProgress{finishedFiles.size(), queuedFiles.size()}
                                         : shared::NormalizedProgress{0, 1});
    if (!catalogKnown || state == EState::Complete || finishedFiles.size() < queuedFiles.size())
        return;

    state = EState::Complete;
    qDebug() << "Asset loading complete";
    emit assetsComplete();
    loader.reset();
}

void TAssetManager::reportError(const QString& reason)
{
    qCritical().noquote() << reason;
    emit error(reason);
}

}
