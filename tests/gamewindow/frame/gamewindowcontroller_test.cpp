#include "gamewindow/login/signinwindow.h"
#include "gamewindow/login/waitdialogcontroller.h"
#include "gamewindow/news/calendardialogcontroller.h"
#include "gamewindow/reporting/crashreportdialogcontroller.h"
#include "shared/time/serverclock.h"

#include <QImageReader>

using namespace velmo;
using namespace velmo::gamewindow;
using config::EClientOption;

namespace {

news::TEventInformation eventFrom(QDate first, QDate last)
{
    return {first, last, "Fair", "Cheap bread.", Qt::yellow, Qt::darkYellow};
}

/// Of all items with this text that have any.
QList<int> widthsOf(const QString& text, const QQuickItem* inside)
{
    QList<int> widths;
    for (const QQuickItem* item : inside->childItems()) {
        if (item->property("text") == text && item->width() > 0)
            widths += int(item->width());
        widths += widthsOf(text, item);
    }
    return widths;
}

}

using GameWindow = SignInWindow;

TEST_F(GameWindow, TheMapFollowsTheWindowUntilThePlayerDragsTheHandle)
{
    constexpr int Frame = 6;
    gameWindow.createGameFrame();
    gameWindow.switchToGameScreen();
    QQuickItem* map = gameWindow.findMapWindowPane();
    ASSERT_TRUE(eventually([&] { return map->height() == 528 + Frame; }));
    view.resize(1920, 1080);
    ASSERT_TRUE(eventually([&] { return map->height() == 792 + Frame; }));

    const auto dragHandleBy = [&](int distance) {
        const QPoint handle = map->mapToScene({300, map->height() + 2}).toPoint();
        QTest::mousePress(&view, Qt::LeftButton, {}, handle);
        QTest::mouseMove(&view, handle + QPoint(0, distance));
        QTest::mouseRelease(&view, Qt::LeftButton, {}, handle + QPoint(0, distance));
    };
    dragHandleBy(-100);
    EXPECT_EQ(options->getIntOption(EClientOption::MapWindowHeight), 682) << "in whole fields";

    const auto isLargest = [&] {
        const qreal height = gameWindow.findChat()->height();
        return height >= 110 && height < 110 + 11;
    };
    dragHandleBy(330);
    EXPECT_TRUE(eventually(isLargest));
    const qreal dropped = map->height();
    view.resize(1920, 1200);
    EXPECT_TRUE(eventually([&] { return gameWindow.findChat()->height() >= 110 + 120; }));
    EXPECT_EQ(map->height(), dropped);

    // Older files hold this for a map as large as the window allows.
    options->setIntOption(EClientOption::MapWindowHeight, 100000);
    EXPECT_TRUE(eventually([&] { return map->height() > 900 && isLargest(); }));

    // Between many sidebars, the chat gets what the map can't use.
    view.resize(700, 1200);
    EXPECT_TRUE(eventually([&] { return map->height() == 484 + Frame; }));
    dragHandleBy(100);
    view.resize(1920, 1200);
    EXPECT_TRUE(eventually([&] { return map->height() == 583 + Frame; })) << "where the handle was dropped";
}

TEST_F(GameWindow, ShowsTheLogoAtEveryHeightWithRoomForIt)
{
    const QQuickItem* const logo = window.find("dragonLogo");
    for (int height = 625; height <= 1100; ++height) {
        window.root()->setHeight(height);
        EXPECT_TRUE(logo->isVisible()) << height;
    }
    gameWindow.askToKeepRenderer(3);
    ASSERT_NE(dialog(), nullptr);
    EXPECT_TRUE(logo->isVisible()) << "above a message";
}

TEST_F(GameWindow, ATournamentChangesTheLogoFromTheServerSaveOn)
{
    const QDate day(2026, 1, 10);
    clock->milliseconds = QDateTime(day, QTime(9, 59), shared::serverTimeZone()).toMSecsSinceEpoch();
    news::TEventInformation tournament = eventFrom(day, day.addDays(3));
    tournament.specialEvent = 1;
    std::vector<int> actions;
    QObject::connect(&gameWindow, &TGameWindow::publishGameAction,
                     [&](const auto& action) { actions.push_back(action->getType()); });
    gameWindow.getEventsPreview()->onEventScheduleUpdated({tournament});
    gameWindow.velmoLogoPressed();

    clock->milliseconds += 60'000;
    gameWindow.getEventsPreview()->onEventsSchedulePreviewUpdateTimerTimeout();
    gameWindow.getEventsPreview()->onEventsSchedulePreviewUpdateTimerTimeout();
    gameWindow.velmoLogoPressed();
    using namespace input::EGameActionType;
    EXPECT_EQ(actions, (std::vector<int>{OpenWebsiteUrl, HighlightTournamentButton, OpenTournamentDetailsUrl}));
    EXPECT_GT(QImageReader(':' + gameWindow.getDragonLogoSource()).imageCount(), 1);
}

TEST_F(GameWindow, KeepsTheRendererOnlyOnAYes)
{
    for (const auto& [key, kept] : {std::pair(Qt::Key_Escape, 0), std::pair(Qt::Key_Return, 3)}) {
        gameWindow.askToKeepRenderer(3);
        QCoreApplication::processEvents();
        EXPECT_NE(dialog(), nullptr) << "It would lie over the login mask.";
        window.press(key);
        EXPECT_EQ(options->rendererOption(), kept);
    }
}

TEST_F(GameWindow, TheCalendarMarksFirstAndLastDaysAndOpensAgainWithNewEvents)
{
    clock->milliseconds = QDateTime(QDate(2020, 3, 15), QTime(12, 0)).toMSecsSinceEpoch();
    const auto events = std::make_shared<news::TEventsStorage>();
    TCalendarDialogController calendar(events, clock, view.engine(), gameWindow.findDialogPlaceholder());
    QObject::connect(&gameWindow, &TGameWindow::publishGameAction, &calendar,
                     &TCalendarDialogController::handleGameAction);
    const QQuickItem* const logo = window.find("dragonLogo");
    gameWindow.getEventsPreview()->requestOpenCalendar();
    ASSERT_TRUE(shows("calendar_caption"));
    EXPECT_FALSE(logo->isVisible()) << "its horns would look out above the calendar";
    window.press(Qt::Key_PageDown);
    EXPECT_EQ(dialog()->property("month"), 1);
    window.press(Qt::Key_Escape);

    events->onEventsUpdated({eventFrom({2020, 3, 5}, {2020, 3, 7})});
    gameWindow.getEventsPreview()->requestOpenCalendar();
    QList<bool> marks;
    for (const QVariant& day : calendar.getEventsMap())
        marks += day.toList().at(0).value<QObject*>()->property("startsOrEndsThatDay").toBool();
    EXPECT_EQ(marks, (QList<bool>{true, false, true}));
    EXPECT_EQ(widthsOf("Fair", dialog()).size(), 3) << "once a day";
    EXPECT_TRUE(calendar.getTooltipForDay("2020-03-06").contains("Cheap bread."));
    EXPECT_EQ(calendar.getDaysOfMonth(0).front().toMap()["key"], "2020-02-24");
    EXPECT_EQ(calendar.getMaximumDate(), QDate(2021, 2, 28));
}

TEST_F(GameWindow, TheCalendarListsAsTodaysWhatTheServerSaveHasNotEnded)
{
    const QDate today(2020, 3, 15);
    const auto events = std::make_shared<news::TEventsStorage>();
    const auto eventNamed = [&](const QString& name, int firstDay, int lastDay) {
        news::TEventInformation event = eventFrom(today.addDays(firstDay), today.addDays(lastDay));
        event.name = name;
        return event;
    };
    events->onEventsUpdated({eventNamed("Ending", -2, 0), eventNamed("Running", -1, 1), eventNamed("Starting", 0, 2),
                             eventNamed("Later", 1, 2)});
    TCalendarDialogController calendar(events, clock, view.engine(), gameWindow.findDialogPlaceholder());
    for (const auto& [hour, listed] : {std::pair(9, "Ending, Running, Starting"), std::pair(10, "Running, Starting")}) {
        clock->milliseconds = QDateTime(today, QTime(hour, 0), shared::serverTimeZone()).toMSecsSinceEpoch();
        calendar.showDialog();
        EXPECT_EQ(widthsOf(listed, dialog()).size(), 1) << hour;
        calendar.close();
    }
}

TEST_F(GameWindow, AWaitEndsByItselfOrByEscapeButNotByTyping)
{
    TWaitDialogController wait(view.engine(), gameWindow.findDialogPlaceholder());
    QSignalSpy elapsed(&wait, &TWaitDialogController::waitTimeElapsed);
    QSignalSpy aborted(&wait, &TWaitDialogController::waitAborted);
    wait.showWaitDialog("Lost", "The line is down.", "Again in %1.", 600);
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Tab, Qt::Key_Space})
        window.press(key);
    EXPECT_TRUE(wait.isShown());
    window.press(Qt::Key_Escape);
    EXPECT_EQ(aborted.size(), 1);

    wait.showWaitDialog("Lost", "The line is down.", "Again in %1.", 0);
    EXPECT_TRUE(elapsed.wait(60'000));
    EXPECT_FALSE(wait.isShown());
}

TEST_F(GameWindow, ACrashReportGetsThePlayersComment)
{
    TCrashReportDialogController crash(view.engine(), gameWindow.findDialogPlaceholder());
    QSignalSpy answers(&crash, &TCrashReportDialogController::requestSendCrashReport);
    const auto data =
        std::make_shared<shared::TCrashReportData>(shared::TCrashReportData{{"Server", "%2"}, {"Character", "Ann"}});
    crash.showDialog(data);
    EXPECT_EQ(crash.getSubmittedInformation(), "Character: Ann\nServer: %2");
    window.type("fishing");
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Return);
    ASSERT_EQ(answers.size(), 1);
    EXPECT_TRUE(answers[0][0].toBool());
    EXPECT_EQ(data->at("Comment"), "fishing");
}
