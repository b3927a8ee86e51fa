#pragma once

#include "assets/asset.h"

#include <memory>
#include <vector>

class QJsonDocument;

namespace velmo::sprites {
class TSpritesheetsMetadataManager;
}

namespace velmo::assets {

inline constexpr char ContentCatalogFileName[] = "catalog-content.json";

/// The assets to load, as a catalog file lists them.
class TAssetCatalog {
public:
    virtual ~TAssetCatalog() = default;

    /// False when an entry isn't valid, or when there is none.
    bool parse(const QJsonDocument& document);

    const std::vector<TAsset>& assets() const { return entries; }
    bool isValid() const { return valid; }

protected:
    /// Called for every valid entry.
    virtual void onAssetParsed(const TAsset&, const QJsonObject&) {}

private:
    std::vector<TAsset> entries;
    bool valid = false;
};

/// Also learns what the catalog tells of the sprite sheets and of the appearances.
class TContentCatalog : public TAssetCatalog {
public:
    TContentCatalog();

    const std::shared_ptr<sprites::TSpritesheetsMetadataManager>& spritesheetsMetadataManager() const { return sheets; }
    /// That of the appearances; 0 when the catalog doesn't tell.
    int version() const { return appearancesVersion; }

protected:
    void onAssetParsed(const TAsset& asset, const QJsonObject& entry) override;

private:
    std::shared_ptr<sprites::TSpritesheetsMetadataManager> sheets;
    int appearancesVersion = 0;
};

}
