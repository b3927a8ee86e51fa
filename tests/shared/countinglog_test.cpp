#include "shared/countinglog.h"

#include <gtest/gtest.h>

TEST(CountingLog, LogsWhatRepeatsOnceAndThenAsACount)
{
    static QStringList lines;
    const auto previous =
        qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& line) { lines << line; });
    velmo::shared::TCountingLog log;
    for (int i = 0; i < 999; ++i)
        log.critical(i == 5 ? "other" : "same");
    qInstallMessageHandler(previous);
    EXPECT_EQ(std::exchange(lines, {}).join('|').toStdString(),
              "same|other|same (10 times so far)|same (100 times so far)");
}
