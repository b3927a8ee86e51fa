#include "assets/asset.h"

#include <QJsonObject>

namespace velmo::assets {

namespace {

const struct {
    QLatin1String name;
    EAssetType type;
} Types[] = {
    {QLatin1String("sprite"), EAssetType::Sprite},
    {QLatin1String("appearances"), EAssetType::Appearances},
    {QLatin1String("client"), EAssetType::Client},
    {QLatin1String("updater"), EAssetType::Updater},
    {QLatin1String("staticdata"), EAssetType::StaticData},
    {QLatin1String("staticmapdata"), EAssetType::StaticMapData},
    {QLatin1String("map"), EAssetType::Map},
};

EAssetType assetTypeOf(const QString& name)
{
    for (const auto& type : Types) {
        if (type.name == name)
            return type.type;
    }
    return EAssetType::Invalid;
}

}

bool TAsset::parse(const QJsonObject& entry)
{
    const auto fileValue = entry.value(QLatin1String("file"));
    const auto typeValue = entry.value(QLatin1String("type"));
    valid = false;
    if (fileValue.isString() && typeValue.isString()) {
        file = fileValue.toString();
        type = assetTypeOf(typeValue.toString());
        valid = type != EAssetType::Invalid;
    }
    return valid;
}

}
