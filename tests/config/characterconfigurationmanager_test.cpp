#include "config/actionbaroptions.h"
#include "config/characterconfigurationmanager.h"
#include "config/installation.h"
#include "config/sidebaroptions.h"
#include "eventually.h"
#include "fulldisk.h"

#include <gtest/gtest.h>
#include <QSignalSpy>
#include <QTest>

using namespace velmo::config;

namespace {

struct TSession {
    explicit TSession(const TInstallation& installation) : manager(installation.files, {sidebars, nullptr, actionBars})
    {
    }

    std::shared_ptr<TSidebarOptions> sidebars = std::make_shared<TSidebarOptions>();
    std::shared_ptr<TActionBarOptions> actionBars = std::make_shared<TActionBarOptions>();
    TCharacterConfigurationManager manager;
};

constexpr char ActionBarsOf12[] = "characterdata/12/actionbars.json";

}

TEST(CharacterConfigurationManager, KeepsAFolderForEachCharacter)
{
    const TInstallation installation;
    {
        TSession session(installation);
        session.manager.onPlayerCreatureLoaded(12);
        session.actionBars->setFirstVisibleButton(1, 20);
        session.manager.onPlayerCreatureLoaded(13);
        session.actionBars->setFirstVisibleButton(1, 30);
        session.manager.save();
    }
    TSession session(installation);
    session.manager.load(12);
    EXPECT_EQ(session.actionBars->getFirstVisibleButton(1), 20);
    session.manager.load(13);
    EXPECT_EQ(session.actionBars->getFirstVisibleButton(1), 30);
}

TEST(CharacterConfigurationManager, WritesNothingBeforeTheFilesAreRead)
{
    const TInstallation installation;
    installation.write(ActionBarsOf12, R"({"firstVisibleButtons": {"1": 5}})");
    TSession session(installation);
    QSignalSpy changed(&session.manager, &TCharacterConfigurationManager::configurationChangedFromUserInput);
    QSignalSpy loaded(&session.manager, &TCharacterConfigurationManager::configurationLoadedForCharacter);
    session.actionBars->setFirstVisibleButton(1, 0);
    session.manager.save();
    EXPECT_FALSE(session.manager.isConfigurationLoaded());
    EXPECT_TRUE(installation.read(ActionBarsOf12).contains("5"));

    // Storages may announce what they read as if the player had done it.
    QObject::connect(session.sidebars.get(), &TSidebarOptions::skillsWidgetOptionsChanged, session.sidebars.get(),
                     &TSidebarOptions::configurationChangedFromUserInput);
    installation.write("characterdata/12/sidebars.json", R"({"skillsWidgetOptions": {"contentHeight": 5}})");
    session.manager.onPlayerCreatureLoaded(12);
    session.manager.onPlayerCreatureLoaded(12);
    EXPECT_EQ(changed.count(), 0);
    EXPECT_EQ(loaded.count(), 1);
    EXPECT_EQ(session.actionBars->getFirstVisibleButton(1), 5);

    session.manager.load(0);
    session.actionBars->setFirstVisibleButton(1, 9);
    session.manager.save();
    EXPECT_TRUE(installation.read(ActionBarsOf12).contains("5")) << "no character, no file";
}

TEST(CharacterConfigurationManager, WritesChangedFilesAfterAQuietTime)
{
    const TInstallation installation;
    TSession session(installation);
    session.manager.load(12);
    session.actionBars->setFirstVisibleButton(1, 7);
    EXPECT_TRUE(installation.read(ActionBarsOf12).isEmpty());
    EXPECT_TRUE(eventually([&] { return !installation.read(ActionBarsOf12).isEmpty(); }));
    EXPECT_TRUE(installation.read("characterdata/12/sidebars.json").isEmpty()) << "unchanged";
}

TEST(CharacterConfigurationManager, KeepsADamagedFileBeforeItReplacesIt)
{
    const TInstallation installation;
    installation.write(ActionBarsOf12, "{damaged");
    TSession session(installation);
    session.manager.load(12);
    EXPECT_TRUE(session.manager.isConfigurationLoaded());
    session.manager.save();
    EXPECT_EQ(installation.read("characterdata/12/actionbars.json.invalid"), "{damaged");
    EXPECT_TRUE(installation.read(ActionBarsOf12).contains("firstVisibleButtons"));
}

TEST(CharacterConfigurationManager, WritesWhenTheDiskHasRoomAgain)
{
    const TInstallation installation;
    installation.write(ActionBarsOf12, R"({"firstVisibleButtons": {"1": 5}})");
    const auto shown = [&] {
        TSession session(installation);
        session.manager.load(12);
        return session.actionBars->getFirstVisibleButton(1);
    };
    {
        const TFullDisk full(0);
        TSession session(installation);
        session.manager.load(12);
        session.actionBars->setFirstVisibleButton(1, 7);
        session.manager.save();
    }
    EXPECT_EQ(shown(), 7) << "in the next game";
    EXPECT_TRUE(installation.read(ActionBarsOf12).contains("5"));
    TCharacterConfigurationManager::writeRest(*installation.files);
    EXPECT_TRUE(installation.read(ActionBarsOf12).contains("7"));
    EXPECT_EQ(shown(), 7);
}
