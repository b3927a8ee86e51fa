#include "config/velmoconfig.h"
#include "input/gameactions.h"
#include "input/openwebsitegameactionhandler.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QSettings>
#include <QTemporaryDir>

using namespace velmo::config;
using namespace velmo::input;

TEST(OpenWebsiteGameActionHandler, OpensConfiguredPagesAndSafeLinks)
{
    QTemporaryDir folder;
    const auto settings = std::make_shared<QSettings>(folder.filePath("config.ini"), QSettings::IniFormat);
    settings->setValue("URLS/getPremiumUrl", "https://a.example/premium?source=");
    settings->setValue("URLS/surveyUrl", "https://a.example/survey/");
    settings->setValue("URLS/faqUrl", "https://a.example/faq");

    std::vector<std::string> opened;
    TOpenWebsiteGameActionHandler handler(std::make_shared<TVelmoConfig>(settings),
                                          [&](const QUrl& url) { opened.push_back(url.toString().toStdString()); });
    const struct {
        std::shared_ptr<IGameAction> action;
        const char* address;
    } cases[] = {
        {std::make_shared<TGameActionOpenGetPremiumUrl>(12), "https://a.example/premium?source=12"},
        {std::make_shared<TGameActionOpenSurveyUrl>(7, "abc"), "https://a.example/survey/7/lang-en?token=abc"},
        {std::make_shared<TGameActionSimple>(EGameActionType::OpenFaqUrl), "https://a.example/faq"},
        {std::make_shared<TGameActionSimple>(EGameActionType::OpenManualUrl), "https://www.velmo.example/"},
        {std::make_shared<TGameActionSimple>(EGameActionType::OpenMakerUrl), nullptr},
        {std::make_shared<TGameActionOpenUrl>("https://b.example/x?y=1"), "https://b.example/x?y=1"},
        {std::make_shared<TGameActionOpenUrl>("mailto:eve@b.example"), "mailto:eve@b.example"},
        {std::make_shared<TGameActionOpenUrl>("file:///etc/passwd"), nullptr},
        {std::make_shared<TGameActionOpenUrl>("/usr/bin/reboot"), nullptr},
        {std::make_shared<TGameActionOpenUrl>("vnc://b.example"), nullptr},
        {std::make_shared<TGameActionSimple>(EGameActionType::TryToSwitchHotkeySet), nullptr},
        {nullptr, nullptr},
    };
    for (const auto& c : cases) {
        opened.clear();
        handler.handleGameAction(c.action);
        EXPECT_TRUE(opened.empty()) << "whoever asks goes on first";
        QCoreApplication::processEvents();
        EXPECT_EQ(opened, c.address ? std::vector<std::string>{c.address} : std::vector<std::string>());
    }
}
