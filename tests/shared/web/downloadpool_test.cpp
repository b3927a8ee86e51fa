#include "eventually.h"
#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"
#include "web/httpserver.h"

#include <gtest/gtest.h>
#include <QNetworkAccessManager>
#include <QSignalSpy>
#include <QTest>

using namespace velmo::shared;

namespace {

/// Holds each transfer open until the test ends it, and notes the order in which they start.
class THeldServer : public QNetworkAccessManagerWrapper {
public:
    THeldServer() : QNetworkAccessManagerWrapper(std::make_shared<QNetworkAccessManager>()) {}

    QNetworkReplyWrapper* get(const QNetworkRequest& request) override
    {
        started << request.url().path();
        return replies[request.url()] = new THeldReply(this, request.url());
    }

    void end(const QUrl& url, QNetworkReply::NetworkError error = QNetworkReply::NoError)
    {
        THeldReply* reply = replies.at(url);
        reply->code = error;
        if (error != QNetworkReply::NoError)
            emit reply->QNetworkReplyWrapper::error(error);
        emit reply->finished();
    }

    QStringList started;

private:
    class TNoReply : public QNetworkReply {
    public:
        explicit TNoReply(QObject* parent) : QNetworkReply(parent) {}
        void abort() override {}
        qint64 readData(char*, qint64) override { return -1; }
    };

    class THeldReply : public QNetworkReplyWrapper {
    public:
        THeldReply(QObject* parent, const QUrl& url) : QNetworkReplyWrapper(new TNoReply(parent)), asked(url) {}

        QNetworkReply::NetworkError error() const override { return code; }
        QByteArray readAll() override { return "body"; }
        QUrl url() const override { return asked; }

        QNetworkReply::NetworkError code = QNetworkReply::NoError;

    private:
        QUrl asked;
    };

    std::map<QUrl, THeldReply*> replies;
};

const QUrl A("http://host/a"), B("http://host/b"), C("http://host/c"), D("http://host/d");

class DownloadPool : public testing::Test {
protected:
    std::shared_ptr<THeldServer> server = std::make_shared<THeldServer>();
    TDownloadPool pool{2, server};
    QSignalSpy success{&pool, &TDownloadPool::success};
    QSignalSpy failed{&pool, &TDownloadPool::failed};
};

}

TEST_F(DownloadPool, StartsWhatItsLimitAllowsInOrder)
{
    for (const QUrl& url : {A, B, C, D})
        pool.download(url);
    EXPECT_EQ(server->started, QStringList({"/a", "/b"}));
    EXPECT_EQ(pool.pendingDownloadCount(), 4);

    pool.download(C);      // to the back
    pool.downloadFirst(D); // is there already
    pool.download(A);      // runs
    EXPECT_EQ(pool.pendingDownloadCount(), 4);

    server->end(B);
    server->end(A);
    EXPECT_EQ(server->started, QStringList({"/a", "/b", "/d", "/c"}));
    EXPECT_EQ(success.count(), 2);
    EXPECT_EQ(success[0], QVariantList({B, QByteArray("body")}));
}

TEST_F(DownloadPool, WaitsWhileTheLimitIsZero)
{
    pool.setMaxConcurrentDownloads(0);
    pool.download(A);
    EXPECT_TRUE(server->started.isEmpty());
    pool.setMaxConcurrentDownloads(1);
    EXPECT_EQ(server->started, QStringList("/a"));
}

TEST_F(DownloadPool, ReportsAFailureOnceAndLoadsTheSameUrlAnew)
{
    QObject::connect(&pool, &TDownloadPool::failed, [this](const QUrl& url) { pool.download(url); });
    pool.download(A);
    server->end(A, QNetworkReply::ConnectionRefusedError);
    EXPECT_EQ(failed.count(), 1);
    EXPECT_EQ(server->started, QStringList({"/a", "/a"}));
    EXPECT_EQ(pool.runningDownloadCount(), 1);

    server->end(A);
    EXPECT_EQ(failed.count(), 1);
    EXPECT_EQ(success.count(), 1);
    EXPECT_EQ(pool.pendingDownloadCount(), 0);
}

TEST_F(DownloadPool, ReportsAnInvalidUrlOnlyOnce)
{
    const QUrl relative("folder/file");
    pool.download(relative);
    ASSERT_EQ(failed.count(), 1);
    EXPECT_EQ(failed[0][1].value<QNetworkReply::NetworkError>(), QNetworkReply::ProtocolInvalidOperationError);
    EXPECT_EQ(failed[0][2], "Invalid URL");
    EXPECT_EQ(pool.pendingDownloadCount(), 0);

    pool.download(QUrl("http://host/a picture of caf\u00e9s.png"));
    EXPECT_EQ(failed.count(), 1) << "it only needs encoding";
}

TEST(DownloadPoolOverNetwork, LoadsFilesAndReleasesTheirReplies)
{
    localworld::THttpServer server([](const auto& request) { return request.path == "/there" ? "content" : ""; });
    auto network = std::make_shared<QNetworkAccessManager>();
    TDownloadPool pool(1, std::make_shared<QNetworkAccessManagerWrapper>(network));
    QSignalSpy success(&pool, &TDownloadPool::success);
    QSignalSpy failed(&pool, &TDownloadPool::failed);
    QSignalSpy progress(&pool, &TDownloadPool::progress);

    pool.download(server.url("/missing"));
    pool.download(server.url("/there"));
    ASSERT_TRUE(success.wait(60'000));
    EXPECT_EQ(success[0], QVariantList({server.url("/there"), QByteArray("content")}));
    EXPECT_EQ(progress.last(), QVariantList({server.url("/there"), qint64(7)}));
    ASSERT_EQ(failed.count(), 1);
    EXPECT_EQ(failed[0][1].value<QNetworkReply::NetworkError>(), QNetworkReply::ContentNotFoundError);

    QTest::qWait(0);
    EXPECT_TRUE(network->findChildren<QNetworkReply*>().isEmpty());
}

TEST(DownloadPoolOverNetwork, GivesUpAnAnswerThatNeverEnds)
{
    localworld::THttpServer endless([](const auto&) { return QByteArray(20 << 20, ' '); });
    localworld::THttpServer silent([](const auto&) { return "content"; });
    silent.holdAnswers();
    const auto impatient = std::make_shared<TLimitedNetworkAccessManager>();
    impatient->setTransferTimeout(50);
    const std::pair<localworld::THttpServer&, std::shared_ptr<QNetworkAccessManagerWrapper>> cases[] = {
        {endless, std::make_shared<QNetworkAccessManagerWrapper>()},
        {silent, std::make_shared<QNetworkAccessManagerWrapper>(impatient)},
    };
    for (const auto& [server, manager] : cases) {
        TDownloadPool pool(1, manager);
        QSignalSpy success(&pool, &TDownloadPool::success);
        QSignalSpy failed(&pool, &TDownloadPool::failed);
        pool.download(server.url("/"));
        ASSERT_TRUE(failed.wait(60'000));
        EXPECT_EQ(failed[0][1].value<QNetworkReply::NetworkError>(), QNetworkReply::OperationCanceledError);
        EXPECT_TRUE(success.isEmpty());
    }
}

TEST(DownloadPoolOverNetwork, MayBeDestroyedInsideItsAnswer)
{
    localworld::THttpServer server([](const auto& request) { return request.path == "/there" ? "content" : ""; });
    for (const char* path : {"/there", "/missing"}) {
        auto pool = std::make_unique<TDownloadPool>(
            1, std::make_shared<QNetworkAccessManagerWrapper>(std::make_shared<QNetworkAccessManager>()));
        QObject::connect(pool.get(), &TDownloadPool::success, [&] { pool.reset(); });
        QObject::connect(pool.get(), &TDownloadPool::failed, [&] { pool.reset(); });
        pool->download(server.url(path));
        pool->download(server.url("/next"));
        EXPECT_TRUE(eventually([&] { return !pool; }));
    }
    QCoreApplication::processEvents();
}
