#include "shared/crash/crashhandler.h"
#include "shared/time/clockservice.h"
#include "systemsurvey/fpscounter.h"
#include "systemsurvey/fpshistory.h"
#include "systemsurvey/fpshistoryuploader.h"
#include "systemsurvey/slidingfpscounter.h"

#include <gtest/gtest.h>
#include <QJsonArray>
#include <QJsonObject>

using namespace systemsurvey;

namespace {

class TSetClock : public velmo::shared::IClockService {
public:
    qint64 now() override { return milliseconds * 1'000'000; }
    QDateTime currentDateTime() override { return {QDate(2026, 12, 10), QTime(18, 3, 7, 45)}; }

    qint64 milliseconds = 0;
};

/// Keeps the documents instead of posting them.
class TKeepingSender : public velmo::shared::TJsonDocumentHttpPostSender {
public:
    void send(const QUrl& url, const QJsonDocument& document) override
    {
        EXPECT_EQ(url, QUrl("http://history"));
        documents.push_back(document.object());
    }

    std::vector<QJsonObject> documents;
};

}

TEST(SlidingFPSCounter, RenewsItsValueOncePerSecond)
{
    auto clock = std::make_shared<TSetClock>();
    TSlidingFPSCounter counter(clock);
    const auto frameAt = [&](qint64 time) {
        clock->milliseconds = time;
        counter.addFrameTimestamp();
    };

    for (int time = 5010; time < 6000; time += 20)
        frameAt(time);
    EXPECT_EQ(counter.currentFramesPerSecond(), 0.0);
    frameAt(6010);
    EXPECT_NEAR(counter.currentFramesPerSecond(), 50.0, 0.1);
    EXPECT_EQ(counter.lastFrameDuration(), 20);

    frameAt(6500);
    EXPECT_NEAR(counter.currentFramesPerSecond(), 50.0, 0.1);

    // After a pause only the frames on both sides of it count.
    frameAt(8500);
    EXPECT_EQ(counter.currentFramesPerSecond(), 0.5);
    EXPECT_EQ(counter.lastFrameDuration(), 2000);
}

TEST(FPSHistory, SamplesAndUploadsTheFrameRate)
{
    auto clock = std::make_shared<TSetClock>();
    auto counter = std::make_shared<TFPSCounter>(clock);
    auto history = std::make_shared<TFPSHistory>(counter, clock);
    auto sender = std::make_shared<TKeepingSender>();
    TFPSHistoryController controller(
        std::make_shared<TFPSHistoryUploader>(sender, QUrl("http://history"),
                                              std::make_shared<TFPSHistoryToJsonConverter>()),
        history, 3);

    controller.uploadHistoryAndClearIt();
    EXPECT_TRUE(sender->documents.empty());

    for (qint64 time : {100, 110, 130, 160}) {
        clock->milliseconds = time;
        counter->startNewFrame();
    }
    history->sampleCurrentFPSInformationAndClearFPSCounter();
    EXPECT_EQ(counter->frameCount(), 0);
    counter->startNewFrame();
    history->sampleCurrentFPSInformationAndClearFPSCounter();
    controller.uploadHistoryAndClearIt();

    const auto sample = [](int max, int min, int average) {
        return QJsonObject{
            {"maxFPS", max}, {"minFPS", min}, {"averageFPS", average}, {"timeStamp", "2026-12-10 18:03:07,045"}};
    };
    const QJsonObject expected{{"dataType", 1},
                               {"clientID", velmo::shared::TCrashHandler::clientId()},
                               {"FPSHistory", QJsonArray{sample(100, 33, 50), sample(0, 0, 0)}},
                               {"renderer", 3}};
    ASSERT_EQ(sender->documents.size(), 1u);
    EXPECT_EQ(sender->documents[0], expected);
    EXPECT_EQ(history->size(), 0);
}
