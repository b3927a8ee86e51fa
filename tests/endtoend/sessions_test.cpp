#include "client/gameclient.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "cyclopedia/itempricestorage.h"
#include "dailyreward/dailyrewardstorage.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/login/gamesessiondisconnectreactioncontroller.h"
#include "web/httpserver.h"
#include "world/subjects/death.h"

#include <QDirIterator>
#include <QElapsedTimer>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QSettings>
#include <QTimer>

namespace {

class Sessions : public Play {
protected:
    QString playedName() const { return client->session().getPlayerCreature().lock()->getName(); }
    std::weak_ptr<velmo::game::IGameSession> currentSession() const { return client->client().getCurrentGameSession(); }
};

}

TEST_F(Sessions, OneCharacterFollowsTheOtherAndNothingIsLeftOver)
{
    const auto sword = quint16(world().scenery.type("sword").id);
    client->picture("start-screen");
    client->signIn();
    client->find("characters");
    client->picture("character-selection");
    client->play("Aldric");
    client->picture("game-screen");
    EXPECT_EQ(playedName(), "Aldric");
    EXPECT_TRUE(waitFor([&] { return client->window->title().endsWith("Aldric"); }));

    const auto ownPrice = [&] { return client->session().getItemPriceStorage()->getCustomSalePrice(sword); };
    client->session().getItemPriceStorage()->setCustomSalePrice(sword, 7);

    const auto first = currentSession();
    const auto firstPlayer = client->session().getPlayerCreature();
    client->logOut();
    EXPECT_TRUE(waitFor([&] { return first.expired() && firstPlayer.expired(); })) << "somebody keeps the old game";
    EXPECT_FALSE(client->window->title().contains("Aldric"));
    EXPECT_EQ(world().creature("Aldric"), nullptr);

    client->play("Dagny");
    EXPECT_EQ(playedName(), "Dagny");
    EXPECT_EQ(ownPrice(), 0u);
    client->logOut();
    client->play("Aldric");
    EXPECT_EQ(ownPrice(), 7u);

    const QSignalSpy closes(&client->client(), &velmo::client::TGameClient::clientReadyToClose);
    client->client().onExitClientRequested();
    client->findText("Log Out");
    client->press(Qt::Key_Escape);
    EXPECT_TRUE(client->isInGame());
    client->client().onExitClientRequested();
    client->findText("Log Out");
    client->press(Qt::Key_E);
    EXPECT_EQ(closes.count(), 1);

    client.reset();
    EXPECT_FALSE(log().contains("lantern"));
    for (QDirIterator file(installation.folder.path(), QDir::Files, QDirIterator::Subdirectories); file.hasNext();)
        EXPECT_FALSE(
            installation.read(QDir(installation.folder.path()).relativeFilePath(file.next())).contains("lantern"))
            << qPrintable(file.filePath());
}

TEST_F(Sessions, TheCharactersShowWhatTheAccountHasGotInTheGame)
{
    local.web.login.describeCharacter = [](const auto&) { return QJsonObject{{"dailyrewardstate", 0}}; };
    client->signIn("free@velmo.example");
    client->findText(qtTrId("characterselection_status_free"));
    EXPECT_EQ(client->find("dailyRewardPia")->property("collected"), true);
    // The game tells it from its beginning on, and so before it ends.
    local.web.login.accounts->ofCharacter("Pia").premiumUntil.reset();
    client->play("Pia");
    const auto rewards = client->session().getDailyRewardStorage();
    ASSERT_TRUE(waitFor([&] { return rewards->isDailyRewardReadyToPickUp() == true; }));
    client->logOut();
    client->findText(qtTrId("characterselection_status_free_premium"));
    EXPECT_EQ(client->find("dailyRewardPia")->property("collected"), false);
    client->picture("character-selection-after-a-game");
}

TEST_F(Sessions, TheFrameRateIsToldAtTheEndOfEachGameAndOfTheProgram)
{
    using localworld::THttpServer;
    constexpr int SampleMilliseconds = 100;
    const THttpServer login([this](const THttpServer::TRequest& request) {
        QJsonObject answer = local.web.login.answer(QJsonDocument::fromJson(request.body).object());
        QJsonObject session = answer["session"].toObject();
        session["fpstracking"] = true;
        answer["session"] = session;
        return QJsonDocument(answer).toJson();
    });
    int reports = 0;
    const THttpServer recipient([&](const THttpServer::TRequest& request) {
        EXPECT_FALSE(QJsonDocument::fromJson(request.body)["FPSHistory"].toArray().isEmpty());
        ++reports;
        return QByteArray("{}");
    });
    {
        QSettings config(installation.path("conf/config.ini"), QSettings::IniFormat);
        config.setValue("URLS/loginWebService", login.url("/login").toString());
        config.setValue("URLS/fpsHistoryRecipient", recipient.url("/statistics").toString());
        config.setValue("FPSHISTORY/sampleRateMsec", SampleMilliseconds);
        constexpr int NotWithinThisTest = 24 * 60 * 60;
        config.setValue("FPSHISTORY/uploadRateSec", NotWithinThisTest);
    }
    restartClient();
    client->signIn();
    // By a timer like that of the samples, which is late whenever that one is.
    const auto waitForSamples = [] {
        int rounds = 0;
        QTimer timer;
        timer.callOnTimeout([&] { ++rounds; });
        timer.start(SampleMilliseconds);
        EXPECT_TRUE(waitFor([&] { return rounds >= 10; }));
    };

    client->play("Aldric");
    waitForSamples();
    client->logOut();
    EXPECT_TRUE(waitFor([&] { return reports == 1; }));

    waitForSamples();
    QElapsedTimer closing;
    closing.start();
    client.reset();
    // It waits a second at the most, which a busy computer may need for itself.
    EXPECT_TRUE(reports == 2 || closing.hasExpired(1000)) << "the program ends only when the last ones are sent";
}

TEST_F(Sessions, AFullWorldLetsThePlayerWaitAndThenIn)
{
    local.server().waitingQueue = 2;
    client->signIn();
    client->choose("Aldric");
    EXPECT_TRUE(client->glimpses("Next try in"));
    ASSERT_TRUE(waitFor([&] { return client->isInGame(); }));
    EXPECT_EQ(local.server().waitingQueue, 0);
}

TEST_F(Sessions, AWorldThatIsDownIsTriedAgainUntilItIsBackOrThePlayerGivesUp)
{
    client->signIn();
    local.server().goDown();
    client->choose("Aldric");
    EXPECT_TRUE(client->glimpses("The world does not answer"));
    ASSERT_TRUE(local.server().comeBack());
    ASSERT_TRUE(waitFor([&] { return client->isInGame(); }));

    client->logOut();
    local.server().goDown();
    client->choose("Aldric");
    // In the moment when it is seen: the first waits are short.
    EXPECT_TRUE(client->glimpses("try number 2"));
    client->press(Qt::Key_Escape);
    client->find("passwordTextField");
    EXPECT_TRUE(currentSession().expired());
}

TEST_F(Sessions, ALostConnectionIsExplainedAndLeadsToTheCharacters)
{
    enterWorld();
    const auto lost = currentSession();
    local.server().goDown();
    client->findText("The connection to the world was lost");
    EXPECT_FALSE(client->isInGame());
    EXPECT_TRUE(waitFor([&] { return lost.expired(); }));

    ASSERT_TRUE(local.server().comeBack());
    client->press(Qt::Key_Return);
    client->play("Aldric");
    EXPECT_EQ(playedName(), "Aldric");
}

TEST_F(Sessions, AConnectionThatIsLostLongAfterARefusedLogoutIsExplainedToo)
{
    enterWorld();
    bool isRefused = false;
    world().on(localworld::EFromClient::QuitGame, [&](localworld::TRequest&) { isRefused = true; });
    client->client().onExitClientRequested();
    client->clickText("Log Out");
    ASSERT_TRUE(waitFor([&] { return isRefused; }));

    const QDeadlineTimer logout(velmo::gamewindow::TGameSessionDisconnectReactionController::LongestLogout);
    ASSERT_TRUE(waitFor([&] { return logout.hasExpired(); }));
    local.server().goDown();
    client->findText("The connection to the world was lost");
}

TEST_F(Sessions, ALogoutThatASilentServerAnswersLateIsNoLostConnection)
{
    enterWorld();
    bool isAsked = false;
    world().on(localworld::EFromClient::QuitGame, [&](localworld::TRequest&) { isAsked = true; });
    client->client().onExitClientRequested();
    client->clickText("Log Out");
    ASSERT_TRUE(waitFor([&] { return isAsked; }));

    emit client->session().pingTimeout();
    client->findText(qtTrId("game_server_not_responding"));
    emit client->session().pingTimeoutRecovered();
    local.server().goDown();
    client->find("characters");
}

TEST_F(Sessions, ARefusalAndACancelledLoginLeadBackToTheCharacters)
{
    client->signIn();
    auto admits = std::exchange(local.server().admits, [](const QString&, const QString&) { return false; });
    client->choose("Aldric");
    client->findText("may not play");
    client->press(Qt::Key_Return);

    local.server().admits = admits;
    local.server().delayAnswers(60000);
    client->choose("Aldric");
    client->findText("on the way into the world");
    client->press(Qt::Key_Escape);
    client->find("characters");
    EXPECT_TRUE(currentSession().expired());

    local.server().delayAnswers(0);
    client->play("Brenna");
    EXPECT_EQ(playedName(), "Brenna");
}

TEST_F(Sessions, TheDeadWakeInTheTempleOrLogOut)
{
    enterWorld();
    localworld::TPlayer& aldric = *world().character("Aldric");
    kill(world(), aldric);
    client->findText("That Went Badly");
    client->picture("death");
    EXPECT_FALSE(aldric.isInWorld);
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] {
        const auto player = client->session().getPlayerCreature().lock();
        return aldric.isInWorld && player && player->getPosition().x == aldric.position.x &&
               player->getPosition().y == aldric.position.y;
    }));

    const localworld::TPosition temple = aldric.position;
    client->press(Qt::Key_Down);
    EXPECT_TRUE(waitFor([&] { return aldric.position != temple; })) << "the new life can't walk";

    kill(world(), aldric);
    client->findText("That Went Badly");
    client->press(Qt::Key_Escape);
    client->find("characters");
}

TEST_F(Sessions, TheDeadFindTheirActionBarsAsTheyLeftThem)
{
    enterWorld();
    velmo::config::THotkeyOptions hotkeys = client->options->getHotkeyOptions();
    hotkeys.hotkeySets["Aldric"] = client->options->getCurrentHotkeySet();
    hotkeys.hotkeySets["Aldric"].actionBars.clear();
    hotkeys.setCurrentHotkeySet("Aldric");
    client->options->setHotkeyOptions(hotkeys);
    localworld::TPlayer& aldric = *world().character("Aldric");
    kill(world(), aldric);
    client->findText("That Went Badly");
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return aldric.isInWorld; }));
    say("Alive again");
    client->findText("Alive again", client->find("chatOutput"));
    EXPECT_TRUE(client->options->getCurrentHotkeySet().actionBars.empty());
}

TEST_F(Sessions, AServerThatIsSlowToEndAGameLeadsToTheCharacters)
{
    enterWorld();
    bool isAsked = false;
    world().on(localworld::EFromClient::QuitGame, [&](localworld::TRequest&) { isAsked = true; });
    emit client->client().publishGameAction(
        std::make_shared<velmo::input::TGameActionSimple>(velmo::input::EGameActionType::ChangeCharacter));
    client->choose("Brenna");
    ASSERT_TRUE(waitFor([&] { return isAsked; }));

    // By a timer that comes after the client's own, which ends the wish for the next game, however late both are.
    bool isDown = false;
    QTimer::singleShot(std::chrono::seconds(3), &client->client(), [&] {
        local.server().goDown();
        isDown = true;
    });
    ASSERT_TRUE(waitFor([&] { return isDown; }));
    client->find("characters");
    EXPECT_FALSE(client->showsText("The connection to the world was lost"));
}

TEST_F(Sessions, AnotherCharacterIsChosenInTheMidstOfAGame)
{
    enterWorld();
    emit client->client().publishGameAction(
        std::make_shared<velmo::input::TGameActionSimple>(velmo::input::EGameActionType::ChangeCharacter));
    QElapsedTimer stopwatch;
    stopwatch.start();
    client->choose("Brenna");
    const auto isPlaying = [&] { return world().creature("Brenna") && client->isInGame(); };
    EXPECT_TRUE(waitFor([&] { return isPlaying() || client->shows("characters"); }));
    if (client->shows("characters")) {
        EXPECT_GT(stopwatch.elapsed(), 2500) << "only where the game takes so long to end, the player is asked again";
        client->choose("Brenna");
    }
    EXPECT_TRUE(waitFor(isPlaying));
    EXPECT_EQ(world().creature("Aldric"), nullptr);
    EXPECT_FALSE(client->shows("characters"));
}
