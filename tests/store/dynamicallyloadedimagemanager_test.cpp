#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"
#include "store/dynamicallyloadedimagemanager.h"
#include "web/httpserver.h"

#include <gtest/gtest.h>
#include <QBuffer>
#include <QDir>
#include <QNetworkAccessManager>
#include <QSignalSpy>
#include <QTemporaryDir>

using namespace velmo::store;

namespace {

QByteArray pngOf(int side)
{
    QImage image(side, side, QImage::Format_Mono);
    image.fill(1);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    EXPECT_TRUE(image.save(&buffer, "PNG"));
    return bytes;
}

class DynamicallyLoadedImageManager : public testing::Test {
protected:
    QStringList asked;
    localworld::THttpServer server{[this](const auto& request) -> QByteArray {
        const QString path = request.path;
        asked << path;
        if (path.endsWith("logo.png"))
            return pngOf(path.section('/', 2, 2).toInt());
        if (path.endsWith("gigantic"))
            return pngOf(5'000);
        return path.endsWith("damaged") ? "no picture" : "";
    }};
    TDynamicallyLoadedImageManager manager{std::make_shared<velmo::shared::TDownloadPool>(
        6, std::make_shared<velmo::shared::QNetworkAccessManagerWrapper>(std::make_shared<QNetworkAccessManager>()))};
    QSignalSpy ready{&manager, &TDynamicallyLoadedImageManager::imageReady};
    QSignalSpy failed{&manager, &TDynamicallyLoadedImageManager::imageDownloadOrDecodingError};
};

}

TEST_F(DynamicallyLoadedImageManager, DownloadsEachPictureAndSizeOnceAtATime)
{
    manager.setBaseUrl(server.url("/images"));
    manager.requestImage({"logo.png", {32, 32}});
    manager.requestImage({"logo.png", {32, 32}});
    manager.requestImage({"logo.png", {64, 64}});
    while (ready.count() < 2)
        ASSERT_TRUE(ready.wait(60'000));

    asked.sort();
    EXPECT_EQ(asked, QStringList({"/images/32/logo.png", "/images/64/logo.png"}));
    for (const QVariantList& answer : ready)
        EXPECT_EQ(answer[1].value<QImage>().size(), answer[0].value<TImageRequest>().size);

    manager.requestImage({"logo.png", {32, 32}});
    ASSERT_TRUE(ready.wait(60'000));
    EXPECT_EQ(asked.size(), 3);
}

TEST_F(DynamicallyLoadedImageManager, FailsAtOnceWithoutAnAddressOrWithAnotherSize)
{
    manager.requestImage({"logo.png", {32, 32}});
    manager.setBaseUrl(server.url("/images/"));
    manager.requestImage({"logo.png", {48, 48}});
    manager.requestImage({"logo.png", {32, 64}});
    EXPECT_EQ(failed.count(), 3);
    EXPECT_TRUE(asked.isEmpty());
}

TEST_F(DynamicallyLoadedImageManager, ReportsWhatDidNotArriveAsAPicture)
{
    manager.setBaseUrl(server.url("/images/"));
    for (const char* key : {"missing", "damaged", "gigantic"}) {
        const TImageRequest request{key, {13, 13}};
        manager.requestImage(request);
        ASSERT_TRUE(failed.wait(60'000));
        EXPECT_EQ(failed.last()[0].value<TImageRequest>(), request);
        EXPECT_FALSE(manager.isDownloadPending(server.url("/images/13/" + request.imageKey)));
    }
    EXPECT_EQ(ready.count(), 0);
}

TEST_F(DynamicallyLoadedImageManager, KeepsPicturesOnDisk)
{
    const QTemporaryDir folder;
    manager.enableDiskCache(QDir(folder.path()));
    manager.setBaseUrl(server.url("/images/"));
    manager.requestImage({"logo.png", {13, 13}});
    ASSERT_TRUE(ready.wait(60'000));
    EXPECT_FALSE(QDir(folder.path()).isEmpty());
}
