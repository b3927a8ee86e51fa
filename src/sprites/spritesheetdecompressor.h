#pragma once

#include "sprites/spritesheetid.h"

#include <QException>
#include <QObject>

namespace velmo::sprites {

/// Makes pictures of sheet files. The result comes with the signal, without a picture when the file is damaged.
class TSpritesheetDecompressor : public QObject {
    Q_OBJECT

public:
    virtual void decompress(const velmo::sprites::TSpritesheetID& id,
                            const velmo::sprites::TCompressedSpritesheetPointer& data) = 0;

signals:
    void decompressingSpritesheetFinished(const velmo::sprites::TSpritesheetID& SpritesheetID,
                                          const velmo::sprites::TSpritesheetPointer& pDecompressedSpritesheet);
};

/// Decodes before decompress returns. Throws when the file can't be read.
class TSpritesheetDecompressorSynchronous : public TSpritesheetDecompressor {
    Q_OBJECT

public:
    void decompress(const TSpritesheetID& id, const TCompressedSpritesheetPointer& data) override;
};

/// Decodes on Qt's global thread pool. The result comes on the decompressor's own thread, whoever asked.
class TSpritesheetDecompressorThreadpool : public TSpritesheetDecompressor {
    Q_OBJECT

public:
    void decompress(const TSpritesheetID& id, const TCompressedSpritesheetPointer& data) override;
};

/// Carries what went wrong on the pool to the decompressor's own thread.
class TSpritesheetDecompressorConcurrentException : public QException {
public:
    explicit TSpritesheetDecompressorConcurrentException(const std::exception& error) : text(error.what()) {}

    const char* what() const noexcept override { return text.c_str(); }
    void raise() const override { throw *this; }
    QException* clone() const override { return new TSpritesheetDecompressorConcurrentException(*this); }

private:
    std::string text;
};

}
