#include "shared/imagebundle.h"
#include "shared/qmlsupport/litimageprovider.h"

TEST(LitImageProvider, LightensTheSignButNotItsShadow)
{
    QImage sign(3, 1, QImage::Format_ARGB32);
    const QRgb shadow = qRgb(11, 8, 6);
    const QRgb bronze = qRgb(185, 143, 85);
    sign.setPixel(0, 0, shadow);
    sign.setPixel(1, 0, bronze);
    sign.setPixel(2, 0, qRgba(0, 0, 0, 0));
    const TImageBundle bundle({{"images/sign.png", sign}});

    QSize size;
    const QImage lit = velmo::shared::TLitImageProvider().requestImage("images/sign.png", &size, {});
    EXPECT_EQ(size, sign.size());
    EXPECT_EQ(lit.pixel(0, 0), shadow);
    EXPECT_GT(qGray(lit.pixel(1, 0)), qGray(bronze) + 30);
    EXPECT_EQ(qAlpha(lit.pixel(2, 0)), 0);
}
