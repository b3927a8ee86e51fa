#include "client/clientoptionsmodeswitcher.h"
#include "config/clientoptions.h"
#include "config/installation.h"
#include "input/gameactions.h"

#include <gtest/gtest.h>
#include <QJsonDocument>
#include <QSignalSpy>

using namespace velmo::client;
using namespace velmo::config;

namespace {

class TFilesWithTutorial : public velmo::shared::TVelmoFileSystemHelper {
    using TVelmoFileSystemHelper::TVelmoFileSystemHelper;

    QJsonDocument readTutorialClientOptions() const override
    {
        return QJsonDocument::fromJson(R"({"options": {"quickLogin": true}})");
    }
};

}

TEST(ClientOptionsModeSwitcher, KeepsThePlayersOptionsDuringTheTutorial)
{
    const TInstallation installation;
    const auto options = std::make_shared<TClientOptions>(std::make_shared<TFilesWithTutorial>(
        installation.folder.path(), std::make_shared<velmo::shared::TFileSystemHelper>()));
    options->setStringOption(EClientOption::LoginEmailAddress, "a@b.example");
    TClientOptionsModeSwitcher switcher(options);
    QSignalSpy switched(&switcher, &TClientOptionsModeSwitcher::configureSidebarFromClientOptions);
    const auto request = [&](int mode) {
        switcher.handleGameAction(std::make_shared<velmo::input::TGameActionSwitchClientOptions>(mode));
    };

    request(0);
    EXPECT_EQ(switched.count(), 0) << "already in force";
    request(1);
    request(1);
    EXPECT_EQ(switched.count(), 1);
    EXPECT_TRUE(options->getBoolOption(EClientOption::QuickLogin));
    EXPECT_EQ(options->getStringOption(EClientOption::LoginEmailAddress), "a@b.example") << "not the tutorial's matter";

    EXPECT_EQ(QJsonDocument::fromJson(options->toJson())["options"]["quickLogin"], false);
    options->save();
    EXPECT_EQ(QJsonDocument::fromJson(installation.read("conf/clientoptions.json"))["options"]["quickLogin"], false);

    request(0);
    EXPECT_EQ(switched.count(), 2);
    EXPECT_FALSE(options->getBoolOption(EClientOption::QuickLogin));
}
