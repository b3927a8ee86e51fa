#include "assets/contentcatalog.h"

#include "shared/files/jsonvalidators.h"
#include "sprites/spritesheetsmetadatamanager.h"

#include <optional>
#include <QJsonDocument>

namespace velmo::assets {

namespace {

std::optional<int> integerOf(const QJsonObject& entry, const char* key)
{
    const auto value = shared::TJsonObjectValidator(entry)[QLatin1String(key)].isInteger();
    return value.isValid() ? std::optional(value.value().toInt()) : std::nullopt;
}

}

bool TAssetCatalog::parse(const QJsonDocument& document)
{
    const QJsonArray list = document.array();
    if (!list.first().isObject())
        return valid;

    valid = true;
    entries.reserve(std::size_t(list.size()));
    for (const auto& value : list) {
        const QJsonObject entry = value.toObject();
        TAsset asset;
        if (asset.parse(entry))
            onAssetParsed(asset, entry);
        else
            valid = false;
        entries.push_back(asset);
    }
    return valid;
}

TContentCatalog::TContentCatalog() : sheets(std::make_shared<sprites::TSpritesheetsMetadataManager>()) {}

void TContentCatalog::onAssetParsed(const TAsset& asset, const QJsonObject& entry)
{
    if (asset.type == EAssetType::Sprite) {
        const auto spriteType = integerOf(entry, "spritetype");
        const auto firstSpriteId = integerOf(entry, "firstspriteid");
        const auto lastSpriteId = integerOf(entry, "lastspriteid");
        if (spriteType && firstSpriteId && lastSpriteId)
            sheets->addSpritesheet(asset.file, quint32(*firstSpriteId), quint32(*lastSpriteId), *spriteType);
    } else if (asset.type == EAssetType::Appearances) {
        appearancesVersion = integerOf(entry, "version").value_or(appearancesVersion);
    }
}

}
