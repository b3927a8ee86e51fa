#include "pictures.h"
#include "project/projectfolders.h"
#include "showndocument.h"

#include <QCursor>
#include <QImage>

TEST(Gallery, LooksAsBefore)
{
    QCursor::setPos(1599, 1299);
    TShownDocument gallery(QUrl::fromLocalFile(velmo::project::sourcePath("tools/gallery/Gallery.qml")));
    QTest::qWait(100);
    EXPECT_TRUE(looksLike(gallery.view.grabWindow(), "tests/gallery/gallery.png", 100));
}
