#include "shared/imagebundle.h"
#include "shared/qmlsupport/imageproviders.h"
#include "shared/qmlsupport/imagestripimageprovider.h"
#include "shared/qmlsupport/imagestrips.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/qmlsupport/optimized1pixelborderimageprovider.h"

#include <gtest/gtest.h>
#include <QQmlEngine>

using namespace velmo::shared;

namespace {

const QColor Red = Qt::red;

/// Every pixel has a colour of its own.
QImage numberedPixels(int width, int height)
{
    QImage image(width, height, QImage::Format_ARGB32);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x)
            image.setPixelColor(x, y, QColor(x, y, 100));
    }
    return image;
}

}

TEST(ImagestripImageProvider, CutsCells)
{
    const TImageBundle bundle({{"images/strip.png", numberedPixels(160, 16)}});
    const QString strip = ":/images/strip.png";
    TImagestripImageProvider provider(strip);
    const struct {
        const char* id;
        QColor firstPixel;
    } cases[] = {{"0", {0, 0, 100}}, {"9", {144, 0, 100}}, {"10", Red}, {"4294967295", Red}, {"-1", Red}, {"x", Red}};
    for (const auto& c : cases) {
        QSize size;
        const QImage cell = provider.requestImage(c.id, &size, QSize(99, 99));
        EXPECT_EQ(size, QSize(16, 16));
        EXPECT_EQ(cell.size(), size);
        EXPECT_EQ(cell.pixelColor(0, 0), c.firstPixel) << c.id;
    }

    TImagestripImageProvider wide(strip, 106);
    EXPECT_EQ(wide.requestImage("0", nullptr, {}).size(), QSize(106, 16));
    EXPECT_EQ(wide.cellCount(), 1);
    EXPECT_THROW(TImagestripImageProvider(strip, 0), std::invalid_argument);
    EXPECT_TRUE(TImagestripImageProvider(":/images/none.png").requestImage("0", nullptr, {}).isNull());
}

TEST(Optimized1PixelBorderImageProvider, TilesBetweenSharpBorders)
{
    const QImage source = numberedPixels(4, 4);
    const TImageBundle bundle({{"images/frame.png", source}, {"images/corners.png", numberedPixels(2, 2)}});
    TOptimized1PixelBorderImageProvider provider;
    QSize size;

    const QImage frame = provider.requestImage("/images/frame.png", &size, {10, 6});
    ASSERT_EQ(size, QSize(10, 6));
    const int fromColumn[] = {0, 1, 2, 1, 2, 1, 2, 1, 2, 3};
    const int fromRow[] = {0, 1, 2, 1, 2, 3};
    for (int y = 0; y < 6; ++y) {
        for (int x = 0; x < 10; ++x)
            EXPECT_EQ(frame.pixelColor(x, y), source.pixelColor(fromColumn[x], fromRow[y])) << x << " " << y;
    }

    const struct {
        QSize requested, result;
    } sizes[] = {{{2, 50}, {3, 3}}, {{0, 0}, {4, 4}}, {{}, {4, 4}}, {{4, 4}, {4, 4}}};
    for (const auto& c : sizes)
        EXPECT_EQ(provider.requestImage("/images/frame.png", nullptr, c.requested).size(), c.result);

    const QImage corners = provider.requestImage("/images/corners.png", nullptr, {5, 7});
    EXPECT_EQ(corners.pixelColor(0, 0), source.pixelColor(0, 0));
    EXPECT_EQ(corners.pixelColor(4, 6), source.pixelColor(1, 1));

    const QImage missing = provider.requestImage("/images/none.png", nullptr, {5, 7});
    EXPECT_EQ(missing.size(), QSize(5, 7));
    EXPECT_EQ(missing.pixelColor(4, 6), Red);
}

TEST(ImageProviders, ServeEveryStripOfTheBundle)
{
    std::map<QString, QImage> images;
    for (const TImageStrip& strip : ImageStrips)
        images[QString::fromLatin1(strip.resource.data() + 1, strip.resource.size() - 1)] = numberedPixels(240, 20);
    const TImageBundle bundle(images);
    QQmlEngine engine;
    registerImageProviders(engine);

    for (const TImageStrip& strip : ImageStrips) {
        auto* provider = engine.imageProvider(QString::fromLatin1(strip.provider.data(), strip.provider.size()));
        ASSERT_TRUE(provider) << strip.provider;
        QSize size;
        static_cast<QQuickImageProvider*>(provider)->requestImage("0", &size, {});
        EXPECT_EQ(size, QSize(strip.cellWidth ? strip.cellWidth : 20, 20)) << strip.provider;
    }
    EXPECT_TRUE(engine.imageProvider("optimized1pixelborderimage"));
    EXPECT_EQ(spellIconCount(), 12);
}

TEST(ImageUrls, CountFlagsFromOne)
{
    const struct {
        QString url;
        const char* expected;
    } cases[] = {
        {summonFlagImageUrl(0), ""},
        {summonFlagImageUrl(3), "image://creaturestateflags-summon/2"},
        {spellIcon32ImageUrl(0), "image://spell-icons-32x32/0"},
        {friendBadgeImageUrl(1), "image://friendbadge-icons/0"},
        {monsterClassificationImageUrl("Dragon"), "image://monster-classifications/6"},
        {monsterClassificationImageUrl("Extra Dimensional"), "image://monster-classifications/21"},
        {monsterClassificationImageUrl("dragon"), "image://monster-classifications/0"},
        {inventorySlotImagePath(1), "/images/inventory-head.png"},
        {inventorySlotImagePath(11), "/images/inventory-store-inbox.png"},
        {inventorySlotImagePath(0), ""},
        {inventorySlotImagePath(12), ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(c.url, c.expected);
}
