#include "sprites/spritesheetmanager.h"

#include "sprites/spritesheetcache.h"
#include "sprites/spritesheetdecompressor.h"

#include <QMutexLocker>

namespace velmo::sprites {

TSpritesheetManager::TSpritesheetManager(std::shared_ptr<TSpritesheetDecompressor> sheetDecompressor,
                                         std::shared_ptr<TSpritesheetCache> sheetCache)
    : decompressor(std::move(sheetDecompressor)), cache(std::move(sheetCache))
{
    registerSpritesheetMetaTypes();
    connect(decompressor.get(), &TSpritesheetDecompressor::decompressingSpritesheetFinished, this,
            &TSpritesheetManager::onDecompressingSpritesheetFinished);
}

TSpritesheetManager::~TSpritesheetManager() = default;

void TSpritesheetManager::addCompressedSpritesheet(const TSpritesheetID& id, const TCompressedSpritesheetPointer& data)
{
    const QMutexLocker lock(&mutex);
    available.insert(id, data);
}

void TSpritesheetManager::storeDecompressedSpritesheet(const TSpritesheetID& id, const TSpritesheetPointer& sheet)
{
    const QMutexLocker lock(&mutex);
    cache->insert(id, sheet);
    if (const auto data = decoding.take(id))
        available.insert(id, data);
}

TSpritesheetPointer TSpritesheetManager::getSpritesheet(const TSpritesheetID& id)
{
    TCompressedSpritesheetPointer data;
    {
        const QMutexLocker lock(&mutex);
        if (auto sheet = cache->get(id))
            return sheet;
        data = available.take(id);
        if (data)
            decoding.insert(id, data);
    }
    if (!data) {
        emit spritesheetMissing(id);
        return {};
    }

    // Not under the lock: a decompressor that works at once stores its result before it returns.
    decompressor->decompress(id, data);
    const QMutexLocker lock(&mutex);
    return cache->get(id);
}

void TSpritesheetManager::onDecompressingSpritesheetFinished(const TSpritesheetID& id, const TSpritesheetPointer& sheet)
{
    if (sheet && !sheet->isNull()) {
        storeDecompressedSpritesheet(id, sheet);
        return;
    }

    auto magenta = std::make_shared<QImage>(SpritesheetSize, SpritesheetSize, QImage::Format_ARGB32_Premultiplied);
    magenta->fill(Qt::magenta);
    storeDecompressedSpritesheet(id, magenta);
    emit spritesheetUncompressFailed(id);
}

}
