#include "eventually.h"
#include "qmlcomponents/dynamicallyloadedimagequickitem.h"
#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"

#include <gtest/gtest.h>
#include <QNetworkAccessManager>
#include <QPainter>
#include <QSignalSpy>
#include <QTest>

using namespace velmo::qmlcomponents;
using namespace velmo::store;

namespace {

QImage filled(int side, QColor color)
{
    QImage image(side, side, QImage::Format_ARGB32_Premultiplied);
    image.fill(color);
    return image;
}

const TImageRequest LogoRequest{"logo.png", {32, 32}};

class DynamicallyLoadedImageQuickItem : public testing::Test {
protected:
    void SetUp() override
    {
        // Nobody listens there: the test answers for the manager.
        manager.setBaseUrl(QUrl("http://127.0.0.1:1/"));
        item.setSize({32, 32});
        item.setDynamicallyLoadedImageManager(&manager);
    }

    QImage painted()
    {
        QImage picture = filled(64, Qt::white);
        QPainter painter(&picture);
        item.paint(&painter);
        return picture;
    }

    /// Whether the item shows this picture of the image bundle, and nothing else.
    bool isShown(const QString& icon, QPoint position = {})
    {
        QImage picture = filled(64, Qt::white);
        QPainter(&picture).drawImage(position, QImage(":/images/dynamic/dynamic-image-" + icon));
        return painted() == picture;
    }

    bool isRequested(const TImageRequest& request) const
    {
        return manager.isDownloadPending(manager.buildImageUrl(request, manager.getBaseUrl()));
    }

    TDynamicallyLoadedImageManager manager{std::make_shared<velmo::shared::TDownloadPool>(
        0, std::make_shared<velmo::shared::QNetworkAccessManagerWrapper>(std::make_shared<QNetworkAccessManager>()))};
    TDynamicallyLoadedImageQuickItem item;
};

}

TEST_F(DynamicallyLoadedImageQuickItem, TakesOnlyTheAnswerToItsPresentRequest)
{
    item.setImageKey("old.png");
    item.setImageKey("logo.png");
    EXPECT_TRUE(isRequested(LogoRequest));

    emit manager.imageReady({"old.png", {32, 32}}, filled(32, Qt::green));
    emit manager.imageReady({"logo.png", {64, 64}}, filled(64, Qt::green));
    EXPECT_EQ(painted().pixelColor(5, 5), QColor(Qt::white));
    emit manager.imageReady(LogoRequest, filled(32, Qt::green));
    EXPECT_EQ(painted().pixelColor(5, 5), QColor(Qt::green));

    item.setImageKey("other.png");
    item.setImageKey("");
    emit manager.imageReady({"other.png", {32, 32}}, filled(32, Qt::black));
    EXPECT_EQ(painted().pixelColor(5, 5), QColor(Qt::green));
}

TEST_F(DynamicallyLoadedImageQuickItem, ShowsIconsForSlowAndFailedPictures)
{
    item.setImageKey("logo.png");
    EXPECT_TRUE(eventually([this] { return isShown("loading.png"); }));
    emit manager.imageDownloadOrDecodingError(LogoRequest);
    EXPECT_TRUE(isShown("error.png"));

    // No picture has this size.
    item.setSourceImageSize(20);
    EXPECT_FALSE(isRequested({"logo.png", {20, 20}}));
    EXPECT_TRUE(eventually([this] { return isShown("loading_13x13.png", {9, 9}); }));
}

TEST_F(DynamicallyLoadedImageQuickItem, CentresAndScalesThePicture)
{
    item.setSize({60, 64});
    item.setSourceImageSize(32);
    item.setImageKey("logo.png");
    emit manager.imageReady(LogoRequest, filled(32, Qt::green));
    EXPECT_EQ(painted().pixelColor(13, 16), QColor(Qt::white));
    EXPECT_EQ(painted().pixelColor(14, 16), QColor(Qt::green));

    item.setScaleUp(true);
    EXPECT_EQ(painted().pixelColor(0, 2), QColor(Qt::green));
    EXPECT_EQ(painted().pixelColor(0, 1), QColor(Qt::white));

    item.setScaleUp(false);
    item.setSize({16, 16});
    EXPECT_EQ(painted().pixelColor(15, 15), QColor(Qt::green));
    EXPECT_EQ(painted().pixelColor(16, 16), QColor(Qt::white));
}

TEST_F(DynamicallyLoadedImageQuickItem, WaitsUntilItIsVisible)
{
    item.setVisible(false);
    item.setImageKey("logo.png");
    EXPECT_FALSE(isRequested(LogoRequest));
    item.setVisible(true);
    EXPECT_TRUE(isRequested(LogoRequest));
}

TEST_F(DynamicallyLoadedImageQuickItem, TakesNoOtherObjectForAManager)
{
    QSignalSpy changed(&item, &TDynamicallyLoadedImageQuickItem::propertyChanged);
    item.setDynamicallyLoadedImageManager(&item);
    EXPECT_EQ(item.getDynamicallyLoadedImageManager(), nullptr);
    EXPECT_EQ(changed.count(), 1);
}
