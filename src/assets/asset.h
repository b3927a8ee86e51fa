#pragma once

#include <QMetaType>
#include <QString>

class QJsonObject;

namespace velmo::assets {

enum class EAssetType {
    Invalid = 0,
    Sprite = 1,
    Appearances = 2,
    /// These two are the launcher's business.
    Client = 3,
    Updater = 4,
    Catalog = 5,
    StaticData = 6,
    StaticMapData = 7,
    Map = 8,
    MapImage = 9
};

/// One file of the assets folder.
class TAsset {
public:
    EAssetType type = EAssetType::Invalid;
    /// The file may be packed and have ".lzma" after this name.
    QString file;
    bool valid = false;
    /// Whether it matters that the file can't be loaded.
    bool reportErrors = true;

    TAsset() = default;
    TAsset(EAssetType type, const QString& file) : type(type), file(file), valid(true) {}

    /// Reads an entry of the catalog and tells whether it is one.
    bool parse(const QJsonObject& entry);
};

}

Q_DECLARE_METATYPE(velmo::assets::TAsset)
