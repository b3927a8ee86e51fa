#include "shared/text/webmarkup.h"
#include "web/newsservice.h"
#include "web/startscreencontent.h"
#include "web/webservices.h"

#include <gtest/gtest.h>
#include <QSettings>
#include <QTemporaryDir>

using namespace localworld;

TEST(WebServices, ASessionKeyOpensOnlyTheCharactersOfItsAccountOnTheirWorlds)
{
    TLoginService service;
    const QJsonObject answer =
        service.answer({{"type", "login"}, {"email", "player@velmo.example"}, {"password", "lantern"}});
    const QString key = answer["session"]["sessionkey"].toString();
    EXPECT_TRUE(service.accountThatMayPlay(key, "Dagny", "Silverfen"));
    EXPECT_FALSE(service.accountThatMayPlay(key, "Dagny", "Emberlake"));
    EXPECT_FALSE(service.accountThatMayPlay(key, "Pia", "Emberlake"));
    EXPECT_FALSE(service.accountThatMayPlay("", "Dagny", "Silverfen"));
}

TEST(WebServices, RewriteTheirOwnConfigButNeverThatOfARealWorld)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("conf/config.ini");
    const auto loginAddress = [&] {
        return QSettings(path, QSettings::IniFormat).value("URLS/loginWebService").toString();
    };
    const TWebServices first;
    const TWebServices second;
    EXPECT_TRUE(first.writeConfigIni(path));
    EXPECT_TRUE(second.writeConfigIni(path));
    EXPECT_EQ(loginAddress(), second.loginUrl().toString());

    QSettings(path, QSettings::IniFormat).setValue("URLS/loginWebService", "https://world.example/login");
    EXPECT_FALSE(first.writeConfigIni(path));
    EXPECT_EQ(loginAddress(), "https://world.example/login");
}

TEST(WebServices, SendOnlyTextsThatTheClientShowsWhole)
{
    QStringList texts;
    for (const QJsonValue entry : newsDocument({{"count", 1000}, {"isreturner", true}})["gamenews"].toArray())
        texts += entry["message"].toString();
    EXPECT_FALSE(texts.isEmpty());
    for (const QJsonValue hint : hintsDocument())
        texts += hint["richText"].toString();
    for (const QString& text : std::as_const(texts))
        EXPECT_EQ(velmo::shared::markupFromWeb(text), text);
}
