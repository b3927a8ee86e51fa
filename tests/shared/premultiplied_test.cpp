#include "shared/premultiplied.h"

#include <algorithm>
#include <gtest/gtest.h>

TEST(Premultiplied, KeepsThePictureWhateverItsFormat)
{
    const struct {
        QImage::Format format;
        QColor color;
    } cases[] = {
        {QImage::Format_ARGB32, QColor(200, 100, 50, 128)},
        {QImage::Format_ARGB32_Premultiplied, QColor(200, 100, 50, 128)},
        {QImage::Format_RGBA8888, QColor(200, 100, 50, 128)},
        {QImage::Format_RGB32, QColor(200, 100, 50)},
        {QImage::Format_Grayscale8, QColor(77, 77, 77)},
    };
    for (const auto& c : cases) {
        QImage picture(384, 384, c.format);
        picture.fill(c.color);
        const QImage result = velmo::shared::premultiplied(picture);
        ASSERT_EQ(result.format(), QImage::Format_ARGB32_Premultiplied);
        for (int y = 0; y < result.height(); ++y) {
            const auto* const line = reinterpret_cast<const QRgb*>(result.constScanLine(y));
            EXPECT_EQ(std::count(line, line + 384, qPremultiply(c.color.rgba())), 384) << c.format << ", line " << y;
        }
    }
    EXPECT_TRUE(velmo::shared::premultiplied({}).isNull());
}
