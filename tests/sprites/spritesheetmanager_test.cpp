#include "shared/files/readonlymemoryblob.h"
#include "sprites/spritesheetcache.h"
#include "sprites/spritesheetdecompressor.h"
#include "sprites/spritesheetmanager.h"

#include <gmock/gmock.h>
#include <QBuffer>
#include <QSignalSpy>

using namespace velmo::sprites;
using velmo::shared::TReadOnlyMemoryBlob;

namespace {

TCompressedSpritesheetPointer sheetFile(const QColor& color)
{
    QImage picture(SpritesheetSize, SpritesheetSize, QImage::Format_ARGB32);
    picture.fill(color);
    QByteArray file;
    QBuffer buffer(&file);
    picture.save(&buffer, "PNG");
    return std::make_shared<TReadOnlyMemoryBlob>(file);
}

/// Notes what it decodes.
class TCountingDecompressor : public TSpritesheetDecompressorSynchronous {
public:
    QStringList decoded;

    void decompress(const TSpritesheetID& id, const TCompressedSpritesheetPointer& data) override
    {
        decoded << id;
        TSpritesheetDecompressorSynchronous::decompress(id, data);
    }
};

/// The file was there when the blob was made.
class TLostFile : public TReadOnlyMemoryBlob {
public:
    TLostFile() : TReadOnlyMemoryBlob(QByteArray()) {}
    QByteArray data() const override { throw std::runtime_error("gone"); }
};

struct SpritesheetManager : testing::Test {
    std::shared_ptr<TSpritesheetDecompressorThreadpool> pool = std::make_shared<TSpritesheetDecompressorThreadpool>();
    TSpritesheetManager sheets{pool, std::make_shared<TSpritesheetCache>(2)};
    QSignalSpy decoded{pool.get(), &TSpritesheetDecompressor::decompressingSpritesheetFinished};
    QSignalSpy missing{&sheets, &TSpritesheetManager::spritesheetMissing};
    QSignalSpy failed{&sheets, &TSpritesheetManager::spritesheetUncompressFailed};
};

}

TEST_F(SpritesheetManager, DecodesASheetOnceForAllWhoAsk)
{
    sheets.addCompressedSpritesheet("red", sheetFile(Qt::red));
    EXPECT_FALSE(sheets.getSpritesheet("red"));
    EXPECT_EQ(missing.count(), 0);
    EXPECT_FALSE(sheets.getSpritesheet("red"));
    EXPECT_EQ(missing.count(), 1);

    ASSERT_TRUE(decoded.wait(60'000));
    const auto red = sheets.getSpritesheet("red");
    ASSERT_TRUE(red);
    EXPECT_EQ(red->format(), QImage::Format_ARGB32_Premultiplied);
    EXPECT_EQ(red->pixelColor(383, 383), QColor(Qt::red));
    EXPECT_EQ(decoded.count(), 1);
}

TEST_F(SpritesheetManager, DeliversOnItsOwnThreadWhoeverAsked)
{
    sheets.addCompressedSpritesheet("red", sheetFile(Qt::red));
    QThread* deliveredOn = nullptr;
    QObject::connect(
        pool.get(), &TSpritesheetDecompressor::decompressingSpritesheetFinished, pool.get(),
        [&] { deliveredOn = QThread::currentThread(); }, Qt::DirectConnection);
    std::thread([&] { sheets.getSpritesheet("red"); }).join();
    ASSERT_TRUE(decoded.wait(60'000));
    EXPECT_EQ(deliveredOn, QThread::currentThread());
    EXPECT_TRUE(sheets.getSpritesheet("red"));
}

TEST_F(SpritesheetManager, ShowsDamagedSheetsInMagentaAndTellsOfThem)
{
    sheets.addCompressedSpritesheet("damaged", std::make_shared<TReadOnlyMemoryBlob>(QByteArray("no picture")));
    sheets.addCompressedSpritesheet("lost", std::make_shared<TLostFile>());
    for (const char* const id : {"damaged", "lost"}) {
        sheets.getSpritesheet(id);
        ASSERT_TRUE(failed.wait(60'000)) << id;
        EXPECT_EQ(failed.back().at(0).toString(), id);
        EXPECT_EQ(sheets.getSpritesheet(id)->pixelColor(0, 0), QColor(Qt::magenta)) << id;
    }
}

TEST_F(SpritesheetManager, AsksForSheetsThatHaveNotArrived)
{
    EXPECT_FALSE(sheets.getSpritesheet("late"));
    ASSERT_EQ(missing.count(), 1);
    EXPECT_EQ(missing.front().at(0).toString(), "late");
}

TEST(SpritesheetCache, KeepsTheSheetsThatWereUsedLast)
{
    const auto decompressor = std::make_shared<TCountingDecompressor>();
    TSpritesheetManager sheets(decompressor, std::make_shared<TSpritesheetCache>(2));
    for (const char* const id : {"a", "b", "c"})
        sheets.addCompressedSpritesheet(id, sheetFile(Qt::blue));

    for (const char* const id : {"a", "b", "a", "c", "a", "c", "b"})
        EXPECT_TRUE(sheets.getSpritesheet(id));
    EXPECT_EQ(decompressor->decoded, QStringList({"a", "b", "c", "b"}));
}

TEST(SpritesheetCache, IsAsLargeAsTheMemoryAllows)
{
    constexpr quint64 GiB = quint64(1) << 30;
    EXPECT_EQ(automaticSpritesheetCacheSize(0), 350u);
    EXPECT_EQ(automaticSpritesheetCacheSize(4 * GiB), 350u);
    EXPECT_EQ(automaticSpritesheetCacheSize(5 * GiB), 1244u);
    EXPECT_EQ(automaticSpritesheetCacheSize(8 * GiB), 2350u);
    EXPECT_EQ(automaticSpritesheetCacheSize(64 * GiB), 2350u);
}
