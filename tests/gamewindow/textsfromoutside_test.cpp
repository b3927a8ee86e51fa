#include "eventually.h"
#include "gamewindow/inspect/inspectobjectqmldata.h"
#include "shared/qmlsupport/pictureaccess.h"
#include "web/httpserver.h"

#include <gtest/gtest.h>
#include <QBuffer>
#include <QImage>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QTest>

using namespace velmo;

TEST(TextsFromOutside, LoadNoPicturesFromOtherAddresses)
{
    QStringList asked;
    localworld::THttpServer server([&asked](const auto& request) {
        asked += request.path;
        return QByteArray();
    });
    velmo::shared::TPictureAccess access;
    QQmlEngine engine;
    engine.setNetworkAccessManagerFactory(&access);
    velmo::shared::TPictureAccess::permit(server.url("/store"));
    // Other tests have news from this computer.
    velmo::shared::TPictureAccess::permitHostOf({});

    QQmlComponent component(&engine);
    component.setData(QStringLiteral(R"(
        import QtQuick 2.15
        Item {
            Text { textFormat: Text.RichText; text: "<img src='%1rich.png'>" }
            Text { textFormat: Text.StyledText; text: "<img src='%1styled.png'>" }
            TextEdit { textFormat: TextEdit.RichText; text: "<img src='%1edited.png'>" }
            Image { source: "%1store/../image.png" }
            Image { source: "%1store/banner.png" }
        })")
                          .arg(server.url("/").toString())
                          .toUtf8(),
                      {});
    const std::unique_ptr<QObject> texts(component.create());
    ASSERT_TRUE(texts) << component.errorString().toStdString();
    ASSERT_TRUE(eventually([&] { return !asked.isEmpty(); }));
    QTest::qWait(50);
    EXPECT_EQ(asked, QStringList("/store/banner.png"));
    velmo::shared::TPictureAccess::permit({});
}

TEST(TextsFromOutside, ShowNoPictureThatFillsTheMemory)
{
    const auto pngOf = [](int side) {
        QImage image(side, side, QImage::Format_Mono);
        image.fill(1);
        QBuffer buffer;
        image.save(&buffer, "PNG");
        return buffer.data();
    };
    localworld::THttpServer server([&](const auto& request) { return pngOf(request.path.mid(1).toInt()); });
    velmo::shared::TPictureAccess access;
    QQmlEngine engine;
    engine.setNetworkAccessManagerFactory(&access);
    velmo::shared::TPictureAccess::permit(server.url("/"));

    enum EStatus { Ready = 1, Error = 3 };
    const std::pair<QString, EStatus> cases[] = {
        {server.url("/10").toString(), Ready},
        {server.url("/5000").toString(), Error},
        {"data:image/png;base64," + pngOf(10).toBase64(), Ready},
        {"data:image/png;base64," + pngOf(5'000).toBase64(), Error},
    };
    for (const auto& [source, status] : cases) {
        QQmlComponent component(&engine);
        component.setData("import QtQuick 2.15\nImage { source: \"" + source.toUtf8() + "\" }", {});
        const std::unique_ptr<QObject> image(component.create());
        ASSERT_TRUE(image) << component.errorString().toStdString();
        EXPECT_TRUE(eventually([&] { return image->property("status") == status; })) << source.left(40).toStdString();
    }
    velmo::shared::TPictureAccess::permit({});
}

TEST(TextsFromOutside, GiveUpAPictureWithoutAWarning)
{
    localworld::THttpServer server([](const auto&) { return QByteArray("picture"); });
    velmo::shared::TPictureAccess access;
    velmo::shared::TPictureAccess::permit(server.url("/"));
    const std::unique_ptr<QNetworkAccessManager> manager(access.create(nullptr));

    static QStringList warnings;
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& text) { warnings << text; });
    manager->get(QNetworkRequest(server.url("/banner.png")))->abort();
    qInstallMessageHandler(nullptr);
    EXPECT_TRUE(warnings.isEmpty()) << warnings.join('\n').toStdString();
    velmo::shared::TPictureAccess::permit({});
}

TEST(TextsFromOutside, AreShownAsTheyAreWhenAThingIsInspected)
{
    game::TInspectObjectData object;
    object.details = {{"<b>Label</b>", "<img src='http://stranger.example/x.png'> & more"}};
    const gamewindow::TInspectObjectQMLData data(object);
    const QString text = data.property("objectInformation").toString();
    EXPECT_TRUE(text.contains("&lt;b&gt;Label&lt;/b&gt;:"));
    EXPECT_TRUE(text.contains("&lt;img src='http://stranger.example/x.png'&gt; &amp; more"));
}
