#pragma once

#include "sprites/spritesheetid.h"

#include <QMap>
#include <QMutex>
#include <QObject>

namespace velmo::sprites {

class TSpritesheetCache;
class TSpritesheetDecompressor;

/// Knows all sheet files and hands out their pictures: decoded when somebody asks, kept as long as the cache has
/// room. May be asked from any thread.
class TSpritesheetManager : public QObject {
    Q_OBJECT

public:
    TSpritesheetManager(std::shared_ptr<TSpritesheetDecompressor> decompressor,
                        std::shared_ptr<TSpritesheetCache> cache);
    ~TSpritesheetManager() override;

    void addCompressedSpritesheet(const velmo::sprites::TSpritesheetID& id,
                                  const velmo::sprites::TCompressedSpritesheetPointer& data);
    void storeDecompressedSpritesheet(const velmo::sprites::TSpritesheetID& id,
                                      const velmo::sprites::TSpritesheetPointer& sheet);
    /// Empty while the sheet isn't decoded: ask again in a later frame.
    velmo::sprites::TSpritesheetPointer getSpritesheet(const velmo::sprites::TSpritesheetID& id);
    /// A sheet without a picture becomes magenta.
    void onDecompressingSpritesheetFinished(const velmo::sprites::TSpritesheetID& id,
                                            const velmo::sprites::TSpritesheetPointer& sheet);

signals:
    void spritesheetUncompressFailed(const velmo::sprites::TSpritesheetID& SpritesheetID);
    /// Somebody wants a sheet whose file hasn't arrived, or that is being decoded.
    void spritesheetMissing(const velmo::sprites::TSpritesheetID& SpritesheetID);

private:
    std::shared_ptr<TSpritesheetDecompressor> decompressor;
    QMap<TSpritesheetID, TCompressedSpritesheetPointer> available;
    /// Taken out of the others meanwhile, so that no sheet is decoded twice at a time.
    QMap<TSpritesheetID, TCompressedSpritesheetPointer> decoding;
    std::shared_ptr<TSpritesheetCache> cache;
    /// Guards the maps and the cache.
    QMutex mutex;
};

}
