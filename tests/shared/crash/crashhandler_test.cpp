#include "eventually.h"
#include "shared/crash/crashhandler.h"
#include "shared/crash/crashreportsender.h"
#include "web/httpserver.h"

#include <climits>
#include <csignal>
#include <gtest/gtest.h>
#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <QTest>

using namespace velmo::shared;

namespace {

QByteArray readFile(const QString& path)
{
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << path.toStdString();
    return file.readAll();
}

int overflowStack(int depth)
{
    volatile char frame[1000] = {char(depth)};
    return depth == INT_MAX ? 0 : overflowStack(depth + 1) + frame[0];
}

[[noreturn]] void crashWithDump(const QString& folder, bool passOn, const std::function<void()>& crash)
{
    TCrashHandler& handler = TCrashHandler::instance();
    handler.install("12.60.10503", folder);
    handler.setMetadata("Character", "Ann \"Timestamp\": \"1\"");
    handler.setPassCrashOn(passOn);
    crash();
    std::exit(0);
}

}

TEST(CrashHandlerDeathTest, LeavesADumpAndItsFacts)
{
    const std::function<void()> crashes[] = {
        [] { std::abort(); },
        [] { std::raise(SIGSEGV); },
        [] { overflowStack(1); },
    };
    for (const auto& crash : crashes) {
        const QTemporaryDir folder;
        const qint64 start = QDateTime::currentSecsSinceEpoch();
        const auto endedInHandler = [](int status) { return WIFEXITED(status) && WEXITSTATUS(status) > 128; };
        EXPECT_EXIT(crashWithDump(folder.path(), false, crash), endedInHandler, "");

        const QStringList files = QDir(folder.path()).entryList(QDir::Files);
        ASSERT_EQ(files.size(), 2);
        EXPECT_TRUE(files[0].endsWith(".dmp"));
        EXPECT_EQ(files[1], files[0] + ".json");

        const QByteArray dump = readFile(folder.filePath(files[0]));
        EXPECT_TRUE(dump.contains("shared_tests(")) << "no call stack";
        EXPECT_TRUE(dump.contains("[stack]")) << "no memory map";

        TCrashReportData facts = readCrashReportData(readFile(folder.filePath(files[1])));
        // std::time may still tell the second before.
        EXPECT_GE(facts["Timestamp"].toLongLong(), start - 1);
        EXPECT_LE(facts["Timestamp"].toLongLong(), QDateTime::currentSecsSinceEpoch());
        facts.erase("Timestamp");
        EXPECT_EQ(facts, (TCrashReportData{{"ProductName", "Velmo Client"},
                                           {"Version", "12.60.10503"},
                                           {"Character", "Ann \"Timestamp\": \"1\""}}));
    }
}

TEST(CrashHandlerDeathTest, PassesTheCrashOn)
{
    const QTemporaryDir folder;
    EXPECT_EXIT(crashWithDump(folder.path(), true, [] { std::abort(); }), testing::KilledBySignal(SIGABRT), "");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files).size(), 2);

    const QString missing = folder.filePath("missing");
    EXPECT_EXIT(crashWithDump(missing, false, [] { std::abort(); }), testing::KilledBySignal(SIGABRT), "");
}

TEST(CrashHandler, KnowsTheMachine)
{
    EXPECT_EQ(TCrashHandler::clientId().size(), 40);
}

TEST(CrashReportSender, PostsTheDumpThenTheFacts)
{
    QByteArray received;
    localworld::THttpServer server([&received](const auto& request) {
        received = request.header + "\r\n\r\n" + request.body;
        return "thanks";
    });
    TCrashReportSender sender("/dumps/a b.dmp", std::make_shared<TCrashReportData>(
                                                    TCrashReportData{{"EngineID", "1"}, {"Character", "Zoë"}}));
    sender.send(server.url("/report"), "the dump");
    ASSERT_TRUE(eventually([&received] { return !received.isEmpty(); }));

    const char* inOrder[] = {
        "POST /report ",
        "Content-Type: application/octet-stream\r\n",
        "Content-Disposition: form-data; name=\"a%20b.dmp\"; filename=\"minidump.dmp\"\r\n\r\nthe dump\r\n",
        "Content-Type: text/plain; charset=utf-8\r\n",
        "Content-Disposition: form-data; name=\"Character\"\r\n\r\nZo\xc3\xab\r\n",
        "Content-Disposition: form-data; name=\"EngineID\"\r\n\r\n1\r\n",
    };
    int position = 0;
    for (const char* text : inOrder) {
        position = received.indexOf(text, position);
        ASSERT_GE(position, 0) << text << " in " << received.toStdString();
    }
}

TEST(CrashReportSender, ReadsNoFactsFromADamagedFile)
{
    EXPECT_TRUE(readCrashReportData("{\"Character\": ").empty());
    EXPECT_TRUE(readCrashReportData("[1]").empty());
}
