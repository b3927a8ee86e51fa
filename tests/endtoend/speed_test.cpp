// What only the whole client can be measured for. These need the release build and a quiet machine, so they run only
// on request: endtoend_tests --gtest_also_run_disabled_tests --gtest_filter='*Speed*'

#include "config/clientoptions.h"
#include "endtoend/fullscreen.h"
#include "game/spells/spelltable.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "project/projectfolders.h"
#include "world/subjects/fight.h"
#include "world/subjects/inhabitants.h"

#include <ctime>
#include <QQuickItem>
#include <QQuickView>
#include <unistd.h>

namespace {

double threadMilliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double residentMegabytes()
{
    QFile statistics("/proc/self/statm");
    statistics.open(QIODevice::ReadOnly);
    return statistics.readAll().split(' ').value(1).toDouble() * double(getpagesize()) / 1e6;
}

/// Takes the processor time of each frame, from the window's wish for it to the moment when the graphics library begins
/// to draw.
class TFrameWatch : public QObject {
public:
    explicit TFrameWatch(QQuickWindow& window)
    {
        window.installEventFilter(this);
        connect(&window, &QQuickWindow::beforeRendering, this,
                [this] { times.push_back(threadMilliseconds() - start); });
    }

    double percentile(size_t percent)
    {
        std::ranges::sort(times);
        return times.at(times.size() * percent / 100);
    }

private:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::UpdateRequest)
            start = threadMilliseconds();
        return false;
    }

    double start = 0;
    std::vector<double> times;
};

void report(const char* what, double value, double limit)
{
    printf("%s: %.2f, at most %.0f\n", what, value, limit);
    EXPECT_LE(value, limit) << what;
}

/// How much more the client takes in the game than a window with one picture.
double megabytesAboveAnEmptyWindow()
{
    for (const char* side : {"QSG_ATLAS_WIDTH", "QSG_ATLAS_HEIGHT"})
        qputenv(side, "4096");
    localworld::TLocalWorld local;
    const TInstallation installation;
    QFile::link(velmo::project::buildPath("assets"), installation.path("assets"));
    local.web.writeConfigIni(installation.files->configFilePath(velmo::shared::ConfigIniFileName));

    // One picture makes the atlas.
    installation.write("empty.qml", "import QtQuick 2.15\nImage { source: 'qrc:/images/containerslot.png' }");
    double empty = 0;
    {
        QQuickView window(QUrl::fromLocalFile(installation.path("empty.qml")));
        window.resize(1280, 800);
        window.show();
        QSignalSpy(&window, &QQuickWindow::frameSwapped).wait();
        empty = residentMegabytes();
    }

    const TRunningClient client(installation);
    client.signIn();
    client.play("Aldric");
    // A second after the world has come, the client gives back what loading has freed.
    QTest::qWait(2000);
    return residentMegabytes() - empty;
}

using DISABLED_Speed = Play;
using DISABLED_FullScreenSpeed = FullScreen;
using velmo::game::ESpellGroup;

}

TEST_F(DISABLED_Speed, FromTheCharacterToTheDrawnWorld)
{
    client->options->setBoolOption(velmo::config::FrameRateLimitEnabled, false);
    client->signIn();
    client->click(client->findText("Aldric", client->find("characters")));
    QElapsedTimer stopwatch;
    stopwatch.start();
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return client->isInGame(); }));
    client->waitForFrames(1);
    report("ms from the character to the world", double(stopwatch.elapsed()), 300);
}

/// Each time until the next frame is drawn, without what the first time compiles and loads.
TEST_F(DISABLED_Speed, TheEncyclopediaOpensAndTurnsToItsTabs)
{
    constexpr int Button = velmo::gamewindow::TButtonBarController::CYCLOPEDIA_DIALOG;
    const QString button = "controlButton" + QString::number(Button);
    const QStringList tabs{"monsterinfo", "monsterbonusinfo", "map", "houses", "characterinfo", "iteminfo"};
    const auto timeOf = [&](const QString& target) {
        const QQuickItem* const item = client->find(target);
        client->waitForFrames();
        const QSignalSpy frames(client->window.get(), &QQuickWindow::frameSwapped);
        const double start = threadMilliseconds();
        client->click(item);
        EXPECT_TRUE(waitFor([&] { return frames.count() > 0; }));
        return threadMilliseconds() - start;
    };
    enterWorld();
    for (const bool isFirst : {true, false}) {
        const double opening = timeOf(button);
        if (!isFirst)
            report("ms until the encyclopedia is open", opening, 80);
        for (const QString& tab : tabs) {
            const double turning = timeOf("tab " + tab);
            if (!isFirst)
                report(qPrintable("ms until it shows the tab " + tab), turning, 50);
        }
        click("close");
    }
}

TEST_F(DISABLED_FullScreenSpeed, AFrameOfAFightAmongSixtyCreatures)
{
    using namespace localworld;
    const TPosition here = aldric().position;
    std::vector<TCreature*> flock;
    for (int i = 0; i < 60; ++i)
        flock.push_back(&spawn(world(), "Sheep", here + QPoint(i % 10 - 5, i / 10 - 4)));

    // A sheep's step lasts longer than this, so none ever stands.
    constexpr int RoundMilliseconds = 500;
    QTimer rounds;
    rounds.callOnTimeout([&, round = size_t(0)]() mutable {
        for (TCreature* sheep : flock)
            world().move(*sheep, sheep->position + QPoint(round % 2 == 0 ? 1 : -1, 0));
        hurt(world(), *flock[round++ % flock.size()], 1, &aldric());
        hurt(world(), aldric(), 1);
        for (const ESpellGroup group : {ESpellGroup::Attack, ESpellGroup::Healing, ESpellGroup::Support})
            aldric().send(message(EToClient::SpellGroupDelay).u8(group).u32(4 * RoundMilliseconds));
    });
    rounds.start(RoundMilliseconds);
    client->options->setBoolOption(velmo::config::FrameRateLimitEnabled, false);
    client->waitForFrames(50);

    TFrameWatch frames(*client->window);
    client->waitForFrames(300);
    report("ms for a frame, median", frames.percentile(50), 4);
    printf("ms for a frame, 99th percentile: %.2f\n", frames.percentile(99));
    client->picture("full-screen-fight");
}

TEST(DISABLED_MemorySpeed, AboveAnEmptyWindow)
{
    // A process of its own: other plays leave freed memory, which the client would take first.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(
        {
            report("MB above an empty window", megabytesAboveAnEmptyWindow(), 100);
            fflush(stdout);
            _exit(HasFailure());
        },
        testing::ExitedWithCode(EXIT_SUCCESS), "");
}
