#include "project/projectfolders.h"
#include "showndocument.h"

#include <QCursor>
#include <QImage>

namespace {

/// The pixels of which a channel differs by more than the eye forgives.
int differentPixels(const QImage& a, const QImage& b)
{
    constexpr int Tolerance = 12;
    int count = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x) {
            const QRgb first = a.pixel(x, y);
            const QRgb second = b.pixel(x, y);
            count += std::abs(qRed(first) - qRed(second)) > Tolerance ||
                     std::abs(qGreen(first) - qGreen(second)) > Tolerance ||
                     std::abs(qBlue(first) - qBlue(second)) > Tolerance;
        }
    return count;
}

}

/// After a wanted change of the look, the picture named in the failure becomes the new reference.
TEST(Gallery, LooksAsBefore)
{
    QCursor::setPos(1599, 1299);
    TShownDocument gallery(QUrl::fromLocalFile(velmo::project::sourcePath("tools/gallery/Gallery.qml")));
    QTest::qWait(100);
    const QImage picture = gallery.view.grabWindow().convertToFormat(QImage::Format_RGB32);
    const QString file = QDir::tempPath() + "/gallery.png";
    ASSERT_TRUE(picture.save(file));

    const QImage reference =
        QImage(velmo::project::sourcePath("tests/gallery/gallery.png")).convertToFormat(QImage::Format_RGB32);
    ASSERT_EQ(picture.size(), reference.size()) << file.toStdString();
    EXPECT_LE(differentPixels(picture, reference), 100) << file.toStdString();
}
