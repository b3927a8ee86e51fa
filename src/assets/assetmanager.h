#pragma once

#include "assets/asset.h"
#include "shared/normalizedprogress.h"

#include <memory>
#include <QObject>
#include <QSet>

namespace velmo::shared {
class TReadOnlyMemoryBlob;
}

namespace velmo::sprites {
class TSpritesheetsMetadataManager;
}

namespace velmo::assets {

class TAssetAsyncLoader;
class TContentCatalog;

using TSpritesMetadataManagerPointer = std::shared_ptr<sprites::TSpritesheetsMetadataManager>;

/// Loads all assets when the client starts: the catalog first, then what it lists, the appearances ahead of the
/// rest. It ends with assetsComplete, also when it has told of errors: who misses a few pictures can play. It ends with
/// loadingFailed when the catalog or the appearances can't be loaded.
class TAssetManager : public QObject {
    Q_OBJECT

public:
    enum class EState {
        Initial = 0,
        LoadingCatalog = 1,
        AppearancesLoaded = 2,
        LoadingAssets = 3,
        Complete = 4,
        Failed = 5
    };

    explicit TAssetManager(std::shared_ptr<TAssetAsyncLoader> loader);
    ~TAssetManager() override { stopLoading(); }

    /// Throws std::runtime_error when it is called again.
    void startLoading();
    void stopLoading();

    EState getState() const { return state; }
    /// Empty until the catalog has been read.
    const std::shared_ptr<const TContentCatalog>& contentCatalog() const { return catalog; }

public slots:
    void onNewAdditionalAssetToLoad(const velmo::assets::TAsset& AssetToLoad, bool Prioritized);
    void assetLoaded(const velmo::assets::TAsset& Asset,
                     const std::shared_ptr<velmo::shared::TReadOnlyMemoryBlob>& ReadOnlyMemoryBlob);
    void assetLoadError(const velmo::assets::TAsset& Asset, const std::string& ErrorText);

signals:
    void error(const QString& reason);
    void normalizedProgress(velmo::shared::NormalizedProgress Progress);
    void spritesheetMetadataComplete(const velmo::assets::TSpritesMetadataManagerPointer& pSpritesheetsMetadataManager);
    /// The receivers take the data before they return; what they throw becomes an error.
    void assetDataAccessible(const velmo::assets::TAsset& Asset,
                             const std::shared_ptr<velmo::shared::TReadOnlyMemoryBlob>& pData);
    void assetsComplete();
    void loadingFailed();

private:
    void readCatalog(const shared::TReadOnlyMemoryBlob& file);
    void queueAsset(const TAsset& asset, bool prioritized);
    void finishAsset(const TAsset& asset);
    void giveUpAsset(const TAsset& asset, const char* reason);
    void endInFailure();
    void updateProgress();
    void reportError(const QString& reason);

    std::shared_ptr<TAssetAsyncLoader> loader;
    std::shared_ptr<const TContentCatalog> catalog;
    EState state = EState::Initial;
    /// The catalog itself is in neither of the two.
    QSet<QString> queuedFiles;
    QSet<QString> finishedFiles;
};

}
