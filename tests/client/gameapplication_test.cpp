#include "client/playedclient.h"
#include "eventually.h"

#include <csignal>
#include <gtest/gtest.h>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTest>

namespace {

constexpr char OptionsFile[] = "conf/clientoptions.json";

QJsonValue placement(const TPlayedClient& client, const char* key)
{
    return QJsonDocument::fromJson(client.installation.read(OptionsFile))["clientWindowOptions"][key];
}

}

TEST(GameApplication, OpensItsWindowWhereItWasLeft)
{
    const TPlayedClient client;
    EXPECT_EQ(client.run("move 30 40 1100 750").exitCode, 0);
    EXPECT_EQ(placement(client, "clientWindowPositionX"), 30);
    EXPECT_EQ(placement(client, "clientWindowHeight"), 750);

    const TPlayedClient::TRun second = client.run("maximize");
    EXPECT_EQ(second.exitCode, 0);
    EXPECT_EQ(second.geometry, QRect(30, 40, 1100, 750));
    EXPECT_EQ(placement(client, "clientWindowIsMaximized"), true);
    EXPECT_EQ(placement(client, "clientWindowWidth"), 1100) << "for the time after the maximized window";

    EXPECT_EQ(client.run().exitCode, 0);
    EXPECT_EQ(placement(client, "clientWindowIsMaximized"), true);
    for (const QByteArray& line : client.installation.read("log/client.log").split('\n'))
        EXPECT_TRUE(line.isEmpty() || line.endsWith("Asset loading complete")) << line.data();
}

TEST(GameApplication, HandsAllMissingFilesOverToOneLauncher)
{
    const TPlayedClient client;
    QFile::remove(client.installation.path("assets"));
    QJsonArray sheets;
    for (int id = 1; id <= 50; ++id)
        sheets += QJsonObject{{"type", "sprite"},
                              {"file", QString::number(id)},
                              {"spritetype", 0},
                              {"firstspriteid", id},
                              {"lastspriteid", id}};
    client.installation.write("assets/catalog-content.json", QJsonDocument(sheets).toJson());
    const QString launcher = QString("bin/") + velmo::shared::LauncherExecutableName;
    client.installation.write(launcher, "#!/bin/sh\necho $1 >> ../calls\n");
    QFile::setPermissions(client.installation.path(launcher), QFile::ReadOwner | QFile::ExeOwner);

    EXPECT_EQ(client.run().exitCode, 0);
    EXPECT_TRUE(eventually([&] { return !client.installation.read("calls").isEmpty(); }));
    EXPECT_EQ(client.installation.read("calls"), "--patch\n");
}

TEST(GameApplication, StartsAlsoWhenNobodyBringsTheMissingFiles)
{
    const std::pair<const char*, const char*> cases[] = {
        {"--no-launcher", "The launcher could not be started."},
        {"--package-is-up-to-date", "although the launcher found them in order"},
    };
    for (const auto& [argument, message] : cases) {
        const TPlayedClient client;
        QFile::remove(client.installation.path("assets"));
        // Left by an earlier start.
        client.installation.write(velmo::shared::ForcePatchMarkerName, "");
        EXPECT_EQ(client.run("answer", {argument}).exitCode, 0);
        const QByteArray log = client.installation.read("log/client.log");
        EXPECT_TRUE(log.contains("answered: ") && log.contains(message)) << log.data();
    }
}

TEST(GameApplication, BringsALostWindowBack)
{
    const TPlayedClient client;
    client.installation.write(OptionsFile,
                              R"({"clientWindowOptions": {"clientWindowPositionX": 9000, "clientWindowPositionY": 5,
                                  "clientWindowWidth": 90000, "clientWindowHeight": 730}})");
    EXPECT_EQ(client.run().geometry, QRect(20, 20, 1920, 730)) << "no wider than the screen";

    client.installation.write(OptionsFile,
                              R"({"clientWindowOptions": {"clientWindowPositionX": 1500, "clientWindowPositionY": 5,
                                  "clientWindowWidth": 1100, "clientWindowHeight": 730}})");
    EXPECT_EQ(client.run().geometry, QRect(1500, 5, 1100, 730)) << "a part of it can be seen";
}

TEST(GameApplication, OpensItsWindowWithinASmallScreen)
{
    const TPlayedClient client;
    for (const char* start : {"first", "second"}) {
        qputenv("QT_SCALE_FACTOR", "2");
        const QRect window = client.run().geometry;
        qunsetenv("QT_SCALE_FACTOR");
        EXPECT_LE(window.width(), 1920 / 2) << start;
        EXPECT_LT(window.height(), 1300 / 2 - 70) << "also room for panels at the " << start;
    }
}

TEST(GameApplication, KnowsTheKeypadUnderWayland)
{
    const QByteArray output = TPlayedClient().run("keypad").output;
    EXPECT_TRUE(output.contains("keypad: 1")) << output.data();
}

TEST(GameApplication, KeepsDamagedOptionsAndStarts)
{
    const TPlayedClient client;
    client.installation.write(OptionsFile, "{damaged");
    EXPECT_EQ(client.run().exitCode, 0);
    EXPECT_EQ(client.installation.read("conf/clientoptions.json.invalid"), "{damaged");
    EXPECT_TRUE(client.installation.read("log/client.log").contains("file might be corrupted"));
}

TEST(GameApplication, DoesNotStartWithoutItsImages)
{
    const TPlayedClient client;
    const QString bundle = client.installation.path("bin/graphics_resources.rcc");
    QFile::remove(bundle);
    const TPlayedClient::TRun run = client.run();
    EXPECT_EQ(run.exitCode, 1);
    const QString message = QStringLiteral("Could not register resource 'graphics'. File '%1' not found").arg(bundle);
    EXPECT_TRUE(run.output.contains("told: Velmo can't start.\n\n" + message.toUtf8())) << run.output.data();
    EXPECT_TRUE(client.installation.read("log/client.log").contains(message.toUtf8()))
        << client.installation.read("log/client.log").data();
}

TEST(GameApplication, GivesUpARendererThatDoesNotWork)
{
    const TPlayedClient client;
    client.installation.write(OptionsFile, R"({"options": {"rendererIndex": 1}})");
    qputenv("MESA_GL_VERSION_OVERRIDE", "1.4");
    const TPlayedClient::TRun first = client.run(), second = client.run();
    qunsetenv("MESA_GL_VERSION_OVERRIDE");
    EXPECT_EQ(first.exitCode, 1);
    EXPECT_TRUE(first.output.contains("told: Velmo can't start.\n\nThe chosen renderer")) << first.output.data();
    EXPECT_EQ(second.exitCode, 0);
}

TEST(GameApplication, NeedsAFolderForItsLogButNoneForCrashDumps)
{
    const TPlayedClient client;
    // No folder can be made where a file stands.
    client.installation.write("log", "");
    const TPlayedClient::TRun run = client.run();
    EXPECT_EQ(run.exitCode, 1);
    EXPECT_TRUE(run.output.contains("told: ")) << run.output.data();

    QFile::rename(client.installation.path("log"), client.installation.path("crashdump"));
    EXPECT_EQ(client.run().exitCode, 0);
    EXPECT_FALSE(client.installation.read("log/client.log").contains("Unhandled"));
}

TEST(GameApplication, SavesItsOptionsWithoutBeingClosed)
{
    const TPlayedClient client;
    EXPECT_EQ(client.run("die").exitCode, 0);
}

TEST(GameApplication, LeavesAsUsualWhenItIsEndedFromOutside)
{
    const TPlayedClient client;
    for (const int signal : {SIGTERM, SIGINT, SIGHUP})
        EXPECT_EQ(client.run("terminate " + QByteArray::number(signal)).exitCode, 0) << signal;
}

TEST(GameApplication, HidesItsWindowBeforeTheClientGoes)
{
    EXPECT_TRUE(TPlayedClient().run("quit").output.contains("hidden in time"));
}

TEST(GameApplication, OffersToReportACrashAtTheNextStart)
{
    const TPlayedClient client;
    const auto dumps = [&] { return QDir(client.installation.path("crashdump")).entryList(QDir::Files); };
    EXPECT_EQ(client.run("crash").exitCode, 128 + SIGSEGV);
    EXPECT_EQ(dumps().size(), 2);

    const QByteArray output = client.run("decline").output;
    EXPECT_TRUE(output.contains("ProductName: Velmo Client")) << output.data();
    EXPECT_EQ(dumps().size(), 0);
}

TEST(GameApplication, SurvivesAnException)
{
    const TPlayedClient client;
    EXPECT_EQ(client.run("throw").exitCode, 0);
    EXPECT_TRUE(client.installation.read("log/client.log").contains("thrown by the player"));
}

TEST(GameApplication, TellsWhatWentWrongBeforeItsWindow)
{
    const TPlayedClient client;
    // Nothing can be written where a folder stands.
    client.installation.write("conf/clientoptions.json/file", "");
    EXPECT_EQ(client.run("answer").exitCode, 0);
    const QByteArray log = client.installation.read("log/client.log");
    EXPECT_EQ(log.count("answered: \"Velmo could not save your configuration"), 1) << log.data();

    EXPECT_EQ(client.run().exitCode, 0);
    const QByteArray unanswered = client.installation.read("log/client.log").mid(log.size());
    EXPECT_FALSE(unanswered.contains(".qml")) << unanswered.data();
}
