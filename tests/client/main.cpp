#include "client/playedclient.h"

#include <gtest/gtest.h>
#include <QGuiApplication>

int main(int argc, char** argv)
{
    if (isPlayedClient())
        return playClient(argc, argv);

    // Only the played clients need the screen.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    testing::InitGoogleTest(&argc, argv);
    QGuiApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
