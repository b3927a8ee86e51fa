#include "client/clientwindowplacement.h"
#include "config/clientoptions.h"

#include <gtest/gtest.h>
#include <QGuiApplication>
#include <QScreen>

using namespace velmo;

/// Here every window has a narrow frame, as soon as it is shown.
TEST(ClientWindowPlacement, KeepsTheFrameInReachWhateverWasStored)
{
    const QRect screen = QGuiApplication::primaryScreen()->availableGeometry();
    const QRect cases[] = {
        screen,
        screen.adjusted(-50, -50, 50, 50),
        {screen.right() - 100, 10, 400, 300},
        {-200, -20, 400, 300},
        {9000, 9000, 400, 300},
        {30, 40, 400, 300},
    };
    for (const QRect& stored : cases) {
        const auto options = std::make_shared<config::TClientOptions>();
        config::TClientWindowOptions placement;
        placement.setGeometry(stored);
        options->setClientWindowOptions(placement);
        QWindow window;
        window.setMinimumSize({300, 200});
        client::TClientWindowPlacement keeper(window, options);
        const auto settle = [&] {
            QCoreApplication::processEvents();
            keeper.onDelayedCliendWindowChanged();
            QCoreApplication::processEvents();
        };
        window.show();
        settle();
        ASSERT_FALSE(window.frameMargins().isNull());
        EXPECT_TRUE(screen.contains(window.frameGeometry())) << stored.x() << ", " << stored.y();

        // The player may move it half out.
        const QPoint halfOut(screen.right() - 100, 50);
        window.setFramePosition(halfOut);
        settle();
        EXPECT_EQ(window.framePosition(), halfOut);
        EXPECT_EQ(options->clientWindowOptions().geometry(), QRect(halfOut, window.size()));
    }
}
