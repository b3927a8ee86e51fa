#include "client/fpsdropslogger.h"
#include "client/framecap.h"
#include "client/gameclientbase.h"
#include "config/clientoptions.h"
#include "manualclock.h"
#include "shared/web/jsondocumenthttppostsender.h"

#include <gmock/gmock.h>
#include <QJsonDocument>

using namespace velmo::client;

TEST(FrameCap, KeepsFramesOnItsGrid)
{
    TFrameCap cap;
    EXPECT_EQ(cap.timeToWait(0, 500), 0) << "no limit";
    cap.startFrame(500);

    EXPECT_EQ(cap.timeToWait(50, 1'000), 20'000);
    EXPECT_EQ(cap.timeToWait(50, 4'000), 17'000);
    EXPECT_EQ(cap.timeToWait(50, 47'000), 0);
    cap.startFrame(47'000);
    EXPECT_EQ(cap.timeToWait(50, 50'000), 11'000) << "a late frame delays no other";
    EXPECT_EQ(cap.timeToWait(100, 50'000), 10'000);
    EXPECT_EQ(cap.timeToWait(-5, 50'000), 0);
}

TEST(FPSDropsLogger, ReportsOnlyEverLongerSpikesOutsideOfDialogsAndTheFirstMinute)
{
    struct TSender : velmo::shared::TJsonDocumentHttpPostSender {
        void send(const QUrl&, const QJsonDocument& document) override { reports.push_back(document.object()); }
        std::vector<QJsonObject> reports;
    };
    const auto sender = std::make_shared<TSender>();
    const auto clock = std::make_shared<TManualClock>();
    FPSDropsLogger logger(QUrl("https://example.org"), std::make_shared<velmo::config::TClientOptions>(), clock,
                          sender);
    const auto isReported = [&](qint64 spike, qint64 others = 16) {
        const size_t before = sender->reports.size();
        for (int frame = 0; frame <= 400; ++frame)
            logger.addFrameDuration(frame == 200 ? spike : others);
        return sender->reports.size() == before + 1;
    };

    EXPECT_FALSE(isReported(900));
    clock->milliseconds += 60'000;
    EXPECT_FALSE(isReported(300));
    EXPECT_FALSE(isReported(400, 50)) << "all frames are slow";
    logger.setPlayerPosition({1, 2, 7});
    ASSERT_TRUE(isReported(400));
    EXPECT_EQ(sender->reports[0]["durationOfSpike"], 400);
    EXPECT_EQ(sender->reports[0]["averageDurationAfterSpike"], 16);
    EXPECT_EQ(sender->reports[0]["playerPosition"], "1,2,7");
    EXPECT_FALSE(isReported(350));
    logger.onDialogVisibleChanged(true);
    EXPECT_FALSE(isReported(500));
    logger.onDialogVisibleChanged(false);
    EXPECT_TRUE(isReported(500));
}
