#include "sprites/spritesheetdecompressor.h"

#include "shared/files/readonlymemoryblob.h"
#include "shared/premultiplied.h"

#include <QFutureWatcher>
#include <QtConcurrent>
#include <QThread>

namespace velmo::sprites {

namespace {

TSpritesheetPointer decode(const TCompressedSpritesheetPointer& data)
{
    return std::make_shared<QImage>(shared::premultiplied(QImage::fromData(data->data())));
}

TSpritesheetPointer decodeOnPool(const TCompressedSpritesheetPointer& data)
{
    try {
        return decode(data);
    } catch (const std::exception& error) {
        throw TSpritesheetDecompressorConcurrentException(error);
    }
}

/// Empty when the file couldn't be read.
TSpritesheetPointer resultOf(const QFuture<TSpritesheetPointer>& decoding, const TSpritesheetID& id)
{
    try {
        return decoding.result();
    } catch (const std::exception& error) {
        qCritical().noquote() << error.what()
                              << "Try to delete this file and restart the client to get an uncorrupted version."
                              << " SpritesheetID " << id;
        return {};
    }
}

}

void TSpritesheetDecompressorSynchronous::decompress(const TSpritesheetID& id,
                                                     const TCompressedSpritesheetPointer& data)
{
    emit decompressingSpritesheetFinished(id, decode(data));
}

void TSpritesheetDecompressorThreadpool::decompress(const TSpritesheetID& id, const TCompressedSpritesheetPointer& data)
{
    if (QThread::currentThread() != thread()) {
        QMetaObject::invokeMethod(
            this, [=, this] { decompress(id, data); }, Qt::QueuedConnection);
        return;
    }

    auto* const watcher = new QFutureWatcher<TSpritesheetPointer>(this);
    connect(watcher, &QFutureWatcherBase::finished, this, [=, this] {
        emit decompressingSpritesheetFinished(id, resultOf(watcher->future(), id));
        watcher->deleteLater();
    });
    watcher->setFuture(QtConcurrent::run(decodeOnPool, data));
}

}
