#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "config/installation.h"
#include "game/statusbarstorage.h"
#include "gamewindow/statusbar/statusbarcontroller.h"
#include "testsession.h"

#include <gtest/gtest.h>
#include <QJsonDocument>
#include <QSignalSpy>

using namespace velmo;
using config::EClientOption;
using game::ESkillType;
using game::TStatusbarStorage;
using gamewindow::TStatusBarController;

TEST(StatusbarStorage, ReadsWhatItKnowsAndKeepsTheRest)
{
    TStatusbarStorage storage;
    QJsonObject expected = storage.toJson();
    EXPECT_EQ(expected.size(), 11);
    EXPECT_EQ(expected["position"], "off");
    EXPECT_EQ(expected["showExperience"], true);

    storage.fromJson({{"position", "left"}, {"style", "large"}, {"showFishing", true}});
    storage.fromJson({{"position", 1}, {"style", "LARGE"}, {"showFishing", "no"}});
    expected["position"] = "left";
    expected["showFishing"] = true;
    EXPECT_EQ(storage.toJson(), expected);
}

TEST(StatusbarStorage, TellsOfEachValueThatItReads)
{
    TStatusbarStorage storage;
    QSignalSpy told(&storage, &TStatusbarStorage::configurationChangedFromUserInput);
    const std::pair<QJsonObject, int> cases[] = {
        {{}, 0}, {{{"position", "RIGHT"}}, 1}, {{{"showFishing", "no"}}, 0}, {storage.toJson(), 11}};
    for (const auto& [object, count] : cases) {
        told.clear();
        storage.fromJson(object);
        EXPECT_EQ(told.count(), count) << QJsonDocument(object).toJson().toStdString();
    }
}

namespace {

class StatusBar : public testing::Test {
protected:
    StatusBar()
    {
        session->playerData = std::make_shared<game::TPlayerData>();
        session->statusbarStorage = settings;
        session->characterConfigurationManager = std::make_shared<config::TCharacterConfigurationManager>(
            installation.files, std::vector<std::shared_ptr<config::ICharacterConfigurationBase>>{settings});
        bar.setGameSession(session);
    }

    TInstallation installation;
    const std::shared_ptr<config::TClientOptions> options = std::make_shared<config::TClientOptions>();
    const std::shared_ptr<TStatusbarStorage> settings = std::make_shared<TStatusbarStorage>();
    const std::shared_ptr<TTestSession> session = std::make_shared<TTestSession>();
    TStatusBarController bar{options};
};

}

TEST_F(StatusBar, GetsItsFirstPlaceWhenItIsSwitchedOn)
{
    options->setBoolOption(EClientOption::StatusBarEnabled, false);
    session->characterConfigurationManager->load(7);
    EXPECT_EQ(bar.getDialogAnchor(), TStatusBarController::Invalid);
    options->setBoolOption(EClientOption::StatusBarEnabled, true);
    QCoreApplication::processEvents();
    EXPECT_EQ(bar.getDialogAnchor(), TStatusBarController::Top);

    bar.setGameSession(nullptr);
    EXPECT_EQ(bar.getDialogAnchor(), TStatusBarController::Invalid);
    EXPECT_EQ(bar.getXpSkill(), nullptr);
}

TEST_F(StatusBar, PairsTheSkillsInTheOrderOfItsMenu)
{
    for (const ESkillType skill : {ESkillType::Fishing, ESkillType::ClubFighting, ESkillType::MagicLevel})
        settings->setShown(skill, true);
    ASSERT_EQ(bar.getSkillList().size(), 2);
    EXPECT_EQ(bar.getSkillList()[0]->property("iconTooltip"), "Magic Level");
    EXPECT_EQ(bar.getRemainingSkill()->property("iconTooltip"), "Fishing");

    settings->setShown(ESkillType::Shielding, true);
    EXPECT_EQ(bar.getSkillList().size(), 4);
    EXPECT_EQ(bar.getRemainingSkill(), nullptr);
}

TEST_F(StatusBar, FollowsThePlayerWithoutLayingOutItsSkillsAgain)
{
    QSignalSpy valuesChanged(&bar, &TStatusBarController::hitpiontManaValuesChanged);
    QSignalSpy skillsChanged(&bar, &TStatusBarController::skillsChanged);
    game::TPlayerData& player = *session->playerData;
    player.setMaxHitPoints(300);
    player.setHitPoints(150);
    player.setMaxMana(300);
    player.setMana(310);
    player.setLevel(1200);
    ASSERT_TRUE(valuesChanged.wait(60000));

    EXPECT_EQ(bar.getHitpointsPercent(), 0.5);
    EXPECT_EQ(bar.getManaPercent(), 1);
    EXPECT_EQ(bar.getManaShieldPercent(), 0);
    EXPECT_EQ(bar.getXpSkill()->property("additionalValueString"), "1,200");
    EXPECT_TRUE(skillsChanged.isEmpty());
}
