#include "client/log.h"
#include "shared/standardfiles.h"

#include <gtest/gtest.h>
#include <QDateTime>
#include <QFile>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <thread>
#include <unistd.h>

using namespace velmo;
using namespace velmo::client;

namespace {

class Log : public testing::Test {
protected:
    void TearDown() override { stopLogging(); }

    QStringList lines() const
    {
        QFile file(path);
        EXPECT_TRUE(file.open(QIODevice::ReadOnly));
        return QString::fromLocal8Bit(file.readAll()).split('\n', Qt::SkipEmptyParts);
    }

    QTemporaryDir folder;
    QString path = folder.filePath("client.log");
};

}

TEST_F(Log, StampsLinesAndAppendsRunAfterRun)
{
    configureLogging(path);
    const QDateTime before = QDateTime::currentDateTime();
    qWarning("x");
    const QDateTime after = QDateTime::currentDateTime();
    stopLogging();
    configureLogging(path);
    qCritical() << "second" << 2;
    stopLogging();
    qDebug("after the end");

    const QStringList written = lines();
    ASSERT_EQ(written.size(), 2);
    const QRegularExpression line(R"(^\[ (\d{4}-\d\d-\d\d \d\d:\d\d:\d\d,\d{3}) \] (.*)$)");
    const auto first = line.match(written[0]);
    ASSERT_TRUE(first.hasMatch()) << written[0].toStdString();
    EXPECT_EQ(first.captured(2), "x");
    const QDateTime time = QDateTime::fromString(first.captured(1), "yyyy-MM-dd HH:mm:ss,zzz");
    EXPECT_LE(before, time);
    EXPECT_LE(time, after);
    EXPECT_EQ(line.match(written[1]).captured(2), "second 2");
}

TEST_F(Log, KeepsTheFirstConfigurationInForce)
{
    configureLogging(path);
    EXPECT_THROW(configureLogging(folder.filePath("other.log")), std::runtime_error);
    qInfo("still here");
    EXPECT_EQ(lines().size(), 1);
    EXPECT_FALSE(QFile::exists(folder.filePath("other.log")));
}

TEST_F(Log, KeepsLinesOfThreadsApart)
{
    constexpr int ThreadCount = 4, LineCount = 50;
    configureLogging(path);
    const std::string text(300, 'y');
    std::vector<std::thread> threads;
    for (int i = 0; i < ThreadCount; ++i)
        threads.emplace_back([&text] {
            for (int line = 0; line < LineCount; ++line)
                qInfo("%s", text.c_str());
        });
    for (std::thread& thread : threads)
        thread.join();

    const QStringList written = lines();
    EXPECT_EQ(written.size(), ThreadCount * LineCount);
    for (const QString& line : written)
        EXPECT_TRUE(line.endsWith(" ] " + QString::fromStdString(text)));
}

TEST_F(Log, WritesAFatalMessageBeforeTheEnd)
{
    configureLogging(path);
    EXPECT_EXIT(qFatal("the end"), testing::KilledBySignal(SIGABRT), "");
    const QStringList written = lines();
    ASSERT_EQ(written.size(), 1);
    EXPECT_TRUE(written[0].endsWith("the end"));
}

TEST_F(Log, EchoesIntoNoOtherFileWhenThereIsNoStandardOutput)
{
    const auto startWithClosedFiles = [] {
        for (const int file : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
            close(file);
        shared::openStandardFiles();
        _exit(dup(STDOUT_FILENO) > STDERR_FILENO ? 0 : 1);
    };
    EXPECT_EXIT(startWithClosedFiles(), testing::ExitedWithCode(0), "");
}

TEST_F(Log, OutlivesTheReaderOfItsEcho)
{
    const auto logWithoutReader = [this] {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        close(ends[0]);
        dup2(ends[1], STDOUT_FILENO);
        configureLogging(path);
        qInfo("one");
        qInfo("two");
        _exit(0);
    };
    EXPECT_EXIT(logWithoutReader(), testing::ExitedWithCode(0), "");
    EXPECT_EQ(lines().size(), 2);
}
