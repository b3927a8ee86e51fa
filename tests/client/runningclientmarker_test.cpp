#include "client/runningclientmarker.h"

#include <gtest/gtest.h>
#include <memory>
#include <QTemporaryDir>
#include <sys/file.h>

using velmo::client::TRunningClientMarker;

TEST(RunningClientMarker, StaysUntilTheLastClientEnds)
{
    const QTemporaryDir folder;
    qputenv("XDG_RUNTIME_DIR", folder.path().toLocal8Bit());
    const auto isClientRunning = [] {
        QFile file(TRunningClientMarker::filePath());
        EXPECT_TRUE(file.open(QIODevice::ReadOnly));
        return flock(file.handle(), LOCK_EX | LOCK_NB) != 0;
    };

    auto first = std::make_unique<TRunningClientMarker>();
    auto second = std::make_unique<TRunningClientMarker>();
    EXPECT_TRUE(isClientRunning());
    first.reset();
    EXPECT_TRUE(isClientRunning());
    second.reset();
    EXPECT_FALSE(isClientRunning());
}
