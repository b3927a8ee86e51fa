#include "eventually.h"
#include "shared/web/jsondocumentuploaderbase.h"
#include "web/httpserver.h"

#include <gtest/gtest.h>
#include <QJsonObject>
#include <QSignalSpy>

using namespace velmo::shared;

namespace {

class TUploader : public TJsonDocumentUploaderBase {
public:
    TUploader() : TJsonDocumentUploaderBase(nullptr, std::make_shared<TJsonDocumentHttpPostSender>()) {}

    using TJsonDocumentUploaderBase::errorCode;
    using TJsonDocumentUploaderBase::errorMessage;
};

}

TEST(JsonDocumentUploaderBase, TellsTheServicesErrorsFromOthers)
{
    const struct {
        const char* answer;
        bool successful;
        int errorCode;
        const char* errorMessage;
        bool hasDocument;
    } cases[] = {
        {R"({"errorCode": 0, "errorMessage": "ignored"})", true, 0, "", true},
        {R"({"news": []})", true, 0, "", true},
        {R"({"errorCode": "3"})", true, 0, "", true},
        {R"({"errorCode": 3})", false, 3, "", true},
        {R"({"errorCode": 6, "errorMessage": "Token needed"})", false, 6, "Token needed", true},
        {"<html>", false, -100, "illegal value", false},
    };
    for (const auto& c : cases) {
        localworld::THttpServer server([&c](const auto&) { return c.answer; });
        TUploader uploader;
        QSignalSpy finished(&uploader, &TUploader::finished);
        uploader.upload(server.url("/"), QJsonDocument(QJsonObject()));
        ASSERT_TRUE(finished.wait(60'000));
        EXPECT_EQ(finished[0][0], c.successful) << c.answer;
        EXPECT_EQ(!finished[0][1].toJsonDocument().isNull(), c.hasDocument) << c.answer;
        EXPECT_EQ(uploader.errorCode, c.errorCode) << c.answer;
        EXPECT_EQ(uploader.errorMessage, c.errorMessage) << c.answer;
    }
}

TEST(JsonDocumentUploaderBase, PostsTheCompactDocument)
{
    QByteArray received;
    localworld::THttpServer server([&received](const auto& request) {
        received = request.header + "\r\n\r\n" + request.body;
        return "{}";
    });
    TUploader uploader;
    QSignalSpy finished(&uploader, &TUploader::finished);
    uploader.upload(server.url("/login"), QJsonDocument(QJsonObject{{"type", "login"}}));
    ASSERT_TRUE(finished.wait(60'000));
    EXPECT_TRUE(received.startsWith("POST /login "));
    EXPECT_TRUE(received.contains("\r\nContent-Type: application/json\r\n"));
    EXPECT_TRUE(received.contains("\r\nContent-Disposition: form-data; name=\"metadata\"\r\n"));
    EXPECT_TRUE(received.endsWith("\r\n\r\n{\"type\":\"login\"}"));
}

TEST(JsonDocumentUploaderBase, ReportsANetworkFailureWithoutACode)
{
    TUploader uploader;
    QSignalSpy finished(&uploader, &TUploader::finished);
    uploader.upload(QUrl("http://127.0.0.1:1/"), {});
    ASSERT_TRUE(finished.wait(60'000));
    EXPECT_EQ(finished[0][0], false);
    EXPECT_EQ(uploader.errorCode, 0);
    EXPECT_FALSE(uploader.errorMessage.isEmpty());
}

TEST(JsonDocumentUploaderBase, GivesUpAnAnswerThatNeverEnds)
{
    localworld::THttpServer endless([](const auto&) { return QByteArray(20 << 20, ' '); });
    localworld::THttpServer silent([](const auto&) { return "{}"; });
    silent.holdAnswers();
    for (const localworld::THttpServer* server : {&endless, &silent}) {
        const auto sender = std::make_shared<TJsonDocumentHttpPostSender>();
        if (server == &silent)
            sender->setLongestSilence(std::chrono::milliseconds(50));
        QSignalSpy finished(sender.get(), &TJsonDocumentHttpPostSender::finished);
        sender->send(server->url("/"), QJsonDocument(QJsonObject()));
        ASSERT_TRUE(finished.wait(60'000));
        EXPECT_EQ(finished[0][0].value<QNetworkReply::NetworkError>(), QNetworkReply::OperationCanceledError);
        EXPECT_TRUE(finished[0][2].toByteArray().isEmpty());
    }
}

TEST(JsonDocumentUploaderOverNetwork, MayBeDestroyedInsideItsAnswer)
{
    localworld::THttpServer server([](const auto&) { return "{}"; });
    auto uploader = std::make_unique<velmo::shared::TJsonDocumentUploaderBase>(
        nullptr, std::make_shared<velmo::shared::TJsonDocumentHttpPostSender>());
    QObject::connect(uploader.get(), &velmo::shared::TJsonDocumentUploaderBase::finished, [&] { uploader.reset(); });
    uploader->upload(server.url("/"), QJsonDocument(QJsonObject()));
    EXPECT_TRUE(eventually([&] { return !uploader; }));
    QCoreApplication::processEvents();
}
