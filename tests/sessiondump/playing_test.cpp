#include "eventually.h"
#include "input/gameactions.h"
#include "manualclock.h"
#include "server/sessionrecording.h"
#include "sessiondump/sessiondumpplayer.h"
#include "velmoprotobuf/protocol/envelope.pb.h"
#include "web/httpserver.h"

#include <gmock/gmock.h>
#include <QScopedValueRollback>
#include <QSignalSpy>
#include <QTest>

namespace velmo::sessiondump {

using localworld::TByteWriter;
using localworld::THttpServer;
using localworld::TSessionRecording;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr quint8 Ping = 29, PingBack = 30, Effects = 131;

/// Plays a recording from a web server, by a clock that the test moves.
class SessiondumpPlayer : public testing::Test {
protected:
    SessiondumpPlayer()
    {
        QObject::connect(&player, &TSessiondumpPlayer::gameserverMessageAvailable,
                         [this](const auto& message) { types.push_back(message->type()); });
    }

    void record(qint64 time, quint8 type)
    {
        recording.add(time, TSessionRecording::Sent,
                      type == Effects ? TByteWriter().u8(type).position(1, 2, 7).u8(3).u8(1).u8(0)
                                      : TByteWriter().u8(type));
    }

    void start()
    {
        player.start();
        ASSERT_TRUE(eventually([&] { return !loaded.empty(); }));
    }

    /// What is shown in a frame after so much time.
    std::vector<int> frameAfter(qint64 milliseconds)
    {
        clock->milliseconds += milliseconds;
        player.processSessiondump();
        return std::exchange(types, {});
    }

    void publish(const std::shared_ptr<input::IGameAction>& action) { player.handleGameAction(action); }
    void publish(int type) { publish(input::makeGameAction<input::TGameActionSimple>(type)); }
    void skipTo(qint64 time) { publish(input::makeGameAction<input::TGameActionSessiondumpSkipTo>(time)); }

    TSessionRecording recording{"Emberlake", "Newt", 1'700'000'000};
    THttpServer server{[this](const THttpServer::TRequest&) { return recording.file(); }};
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<TSessiondumpProgressClockService> progressClock =
        std::make_shared<TSessiondumpProgressClockService>(clock);
    TSessiondumpPlayer player{
        std::make_shared<TSessiondumpAsyncLoader>(server.url("/session.dmp"), TTranslatorSettings()), progressClock};
    QSignalSpy loaded{&player, &TSessiondumpPlayer::finishedLoadingSessiondump};
    QSignalSpy errors{&player, &TSessiondumpPlayer::sessiondumpLoadingError};
    QSignalSpy resets{&player, &TSessiondumpPlayer::requestResetOfStorages};
    QSignalSpy ends{&player, &TSessiondumpPlayer::finished};

private:
    std::vector<int> types;
};

}

TEST_F(SessiondumpPlayer, ReleasesMessagesWhenTheirTimeHasCome)
{
    record(0, Ping);
    record(100, PingBack);
    record(200, Ping);
    start();
    EXPECT_EQ(progressClock->currentDateTime().toSecsSinceEpoch(), 1'700'000'000);
    EXPECT_EQ(player.duration(), 200);
    EXPECT_EQ(player.loadedFraction(), 1.0);

    EXPECT_THAT(frameAfter(50), ElementsAre(Ping));
    EXPECT_THAT(frameAfter(50), IsEmpty());
    EXPECT_THAT(frameAfter(1), ElementsAre(PingBack));

    publish(input::EGameActionType::SessiondumpPause);
    EXPECT_THAT(frameAfter(5000), IsEmpty());
    publish(input::EGameActionType::SessiondumpResume);
    player.setPauseAt(150);
    EXPECT_THAT(frameAfter(5000), IsEmpty());
    EXPECT_EQ(player.replayTime(), 150);

    player.resume();
    EXPECT_EQ(player.pauseAt(), TSessiondumpPlayer::Never);
    player.doubleSpeed();
    EXPECT_THAT(frameAfter(26), ElementsAre(Ping));
    EXPECT_EQ(ends.count(), 1);
    EXPECT_TRUE(player.isPaused());
}

TEST_F(SessiondumpPlayer, SkipsForwardsAndBeginsAnewToSkipBackwards)
{
    record(5, Ping);
    record(100, Effects);
    record(200, PingBack);
    record(300, Effects);
    start();
    EXPECT_THAT(frameAfter(10), ElementsAre(Ping));

    player.setSpeedFactor(2);
    skipTo(250);
    EXPECT_THAT(frameAfter(0), ElementsAre(PingBack));
    EXPECT_FALSE(player.isSkipping());
    EXPECT_EQ(player.replayTime(), 250);
    EXPECT_EQ(progressClock->timeFactor(), 1);
    EXPECT_EQ(resets.count(), 0);
    EXPECT_THAT(frameAfter(100), ElementsAre(Effects));
    EXPECT_EQ(ends.count(), 1);

    skipTo(50);
    EXPECT_THAT(frameAfter(0), ElementsAre(Ping));
    EXPECT_EQ(resets.count(), 1);
    EXPECT_EQ(player.replayTime(), 50);
    publish(input::EGameActionType::SessiondumpResume);
    EXPECT_THAT(frameAfter(60), ElementsAre(Effects));
}

TEST_F(SessiondumpPlayer, LeavesEffectsOutWhenNobodyCouldSeeThem)
{
    for (const int speed : {16, 17}) {
        record(speed * 100, Effects);
    }
    record(5000, Ping);
    start();
    player.setSpeedFactor(16);
    EXPECT_THAT(frameAfter(101), ElementsAre(Effects));
    player.setSpeedFactor(17);
    EXPECT_THAT(frameAfter(50), IsEmpty());
    EXPECT_GT(player.replayTime(), 1700);
}

TEST_F(SessiondumpPlayer, WaitsForASlowLine)
{
    record(0, Ping);
    const int firstHalf = recording.file().size();
    record(1000, PingBack);
    record(1500, Ping);
    constexpr int SizeOfHttpHeader = 200;
    server.holdAnswers(firstHalf + SizeOfHttpHeader);
    recording.add(2000, TSessionRecording::Received, TByteWriter().raw(QByteArray(2 * SizeOfHttpHeader, Ping)));
    player.start();

    std::vector<int> shown;
    ASSERT_TRUE(eventually([&] {
        for (const int type : frameAfter(100))
            shown.push_back(type);
        return !shown.empty();
    }));
    for (int frame = 0; frame < 100; ++frame)
        for (const int type : frameAfter(1000))
            shown.push_back(type);
    EXPECT_LE(player.replayTime(), 1500) << "ran ahead of the download";
    EXPECT_EQ(ends.count(), 0);

    server.releaseAnswers();
    ASSERT_TRUE(eventually([&] { return !loaded.empty(); }));
    while (ends.empty())
        for (const int type : frameAfter(100))
            shown.push_back(type);
    EXPECT_THAT(shown, ElementsAre(Ping, PingBack, Ping));
    EXPECT_EQ(errors.count(), 0);
}

TEST_F(SessiondumpPlayer, TellsOnceThatARecordingCannotBeLoaded)
{
    for (int i = 0; i < 100; ++i)
        record(i, Ping);
    const QByteArray whole = recording.file();
    const struct {
        const char* what;
        QByteArray file;
        int cutAfter = 0;
        int heldAfter = 0;
    } cases[] = {
        {"missing", {}},
        {"no recording", "<html><body>Nothing here</body></html>"},
        {"its head only in part", whole.left(20)},
        {"without its end", whole.left(whole.size() - 5)},
        {"damaged", QByteArray(whole).replace(whole.size() / 2, 20, QByteArray(20, 'z'))},
        {"a line that breaks", whole, 500},
        {"a line that falls silent", whole, 0, 500},
    };
    for (const auto& c : cases) {
        THttpServer damaged([&](const THttpServer::TRequest&) { return c.file; });
        if (c.cutAfter > 0)
            damaged.cutAnswers(c.cutAfter);
        const QScopedValueRollback silence(TSessiondumpAsyncLoader::longestSilence);
        if (c.heldAfter > 0) {
            damaged.holdAnswers(c.heldAfter);
            TSessiondumpAsyncLoader::longestSilence = std::chrono::milliseconds(50);
        }
        const auto loader =
            std::make_shared<TSessiondumpAsyncLoader>(damaged.url("/session.dmp"), TTranslatorSettings());
        TSessiondumpPlayer other(loader, progressClock);
        const QSignalSpy failures(&other, &TSessiondumpPlayer::sessiondumpLoadingError);
        const QSignalSpy otherEnds(&other, &TSessiondumpPlayer::finished);
        other.start();
        ASSERT_TRUE(eventually([&] { return !failures.empty(); })) << c.what;
        clock->milliseconds += 1000;
        other.processSessiondump();
        QCoreApplication::processEvents();
        EXPECT_EQ(failures.count(), 1) << c.what;
        EXPECT_EQ(otherEnds.count(), 0) << c.what;
    }
}

/// Far more than one chunk, from the network and of packets.
TEST_F(SessiondumpPlayer, LoadsALongRecordingInChunks)
{
    constexpr int Packets = 60'000;
    for (int i = 0; i < Packets; ++i)
        recording.add(i, TSessionRecording::Received, QByteArray(40, Ping));
    start();
    ASSERT_TRUE(eventually([&] { return player.loadedFraction() == 1.0 && player.duration() == Packets - 1; }));
    EXPECT_EQ(errors.count(), 0);
}

}
