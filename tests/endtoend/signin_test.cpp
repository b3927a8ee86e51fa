#include "client/clientcontrollers.h"
#include "client/gameclient.h"
#include "config/clientoptions.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/frame/hints.h"
#include "gamewindow/indicators/indicatorcontrollers.h"
#include "input/gameactions.h"
#include "minimap/minimapdiskio.h"
#include "minimap/minimapservices.h"
#include "minimap/minimaptilestorage.h"
#include "web/startscreencontent.h"
#include "whole/layouts.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using SigningIn = Play;

TEST_F(SigningIn, TheStartScreenShowsWhatTheWebServicesTell)
{
    restartClient({1920, 1080});
    client->findText("641");
    client->findText("lantern");
    client->picture("start-screen-large");
    client->clickText("Event Calendar");
    client->findText("Monday");
    client->picture("calendar");
    client->press(Qt::Key_Escape);

    client->signIn("token@velmo.example");
    client->findText(qtTrId("request_two_factor_token_caption"));
    client->type("246 810");
    client->press(Qt::Key_Return);
    client->findText("2 days left");
    client->picture("character-selection-large");
}

TEST_F(SigningIn, EveryHintFitsItsCardInTheLowestWindow)
{
    restartClient({960, 460});
    QQuickItem* const text = client->findText("lantern");
    const QQuickItem* view = text->parentItem();
    while (!view->property("contentHeight").isValid())
        view = view->parentItem();
    const qreal margins = view->property("contentHeight").toReal() - text->height();
    for (const auto& hint : velmo::gamewindow::parseHints(QJsonDocument(localworld::hintsDocument()).toJson())) {
        text->setProperty("text", hint.shownText());
        EXPECT_LE(text->height() + margins, view->height()) << qPrintable(hint.richText);
    }
}

TEST_F(SigningIn, TheStartScreenSaysThatNoEventsAreDue)
{
    const auto& files = *installation.files;
    ASSERT_TRUE(waitFor([&] { return !files.readEventSchedule().isNull(); }));
    const qint64 tomorrow = QDateTime::currentSecsSinceEpoch() + 24 * 60 * 60;
    files.writeEventSchedule(
        QJsonDocument(QJsonObject{{"lastupdatetimestamp", tomorrow}, {"eventlist", QJsonArray()}}));
    restartClient();
    client->findText("No events.");
    EXPECT_FALSE(client->showsText("Unknown"));
}

TEST_F(SigningIn, TheListOfCharactersTellsWhoseRewardIsWaiting)
{
    client->signIn();
    for (const auto& [name, state] : {std::pair("Aldric", "characterselection_dailyreward_not_collected"),
                                      {"Corvin", "characterselection_dailyreward_collected"}})
        EXPECT_EQ(client->find(QString("dailyReward") + name)->property("tooltipText"), qtTrId(state)) << name;
    client->picture("character-selection");
}

TEST_F(SigningIn, TheKeyboardPinsTheMarkedCharacter)
{
    client->signIn();
    const auto marked = [this] { return client->find("characters")->property("currentIndex"); };
    EXPECT_EQ(marked(), 0);
    // By way of the pin of the one above.
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Tab, Qt::Key_Down, Qt::Key_Tab})
        client->press(key);
    EXPECT_EQ(marked(), 2);
    client->press(Qt::Key_Space);
    EXPECT_TRUE(waitFor([&] { return marked() == 0; })) << "those with a pin stand above the others";
}

TEST_F(SigningIn, CharactersWhoHavePlayedBringALayoutForTheScreen)
{
    for (const QSize screen : {QSize(1920, 1080), QSize(1280, 800)}) {
        client.reset();
        for (const char* folder : {"characterdata", "minimap"})
            QDir(installation.path(folder)).removeRecursively();
        QFile::remove(installation.path("conf/clientoptions.json"));
        localworld::writeLayouts(installation.folder.path(), local, {{}, screen});
        restartClient(screen);
        enterWorld();

        const bool isLarge = screen.width() > 1280;
        const QQuickItem* skills = client->find("skillsWidget");
        EXPECT_EQ(skills->mapToScene({}).x() >= skills->width(), isLarge) << "in the second sidebar";
        client->find("spellList");
        client->findText("Brenna");
        EXPECT_EQ(client->showsText("Monsters"), isLarge);
        client->picture("first-view-" + QString::number(screen.width()));
        client->logOut();
    }
}

TEST_F(SigningIn, EveryAccountBringsALayoutAlongAndNewcomersTheirOwn)
{
    client.reset();
    QDir(installation.path("characterdata")).removeRecursively();
    localworld::writeLayouts(installation.folder.path(), local, {});
    restartClient();
    client->signIn("free@velmo.example");
    client->play("Pia");
    client->find("spellList");

    restartClient();
    local.web.login.accounts->ofCharacter("Wick").characters.front().isNewcomer = false;
    client->signIn("new@velmo.example");
    client->play("Wick");
    client->findText("Greet Brunhild", client->find("trackedQuests"));
    client->picture("first-view-newcomer");
    EXPECT_FALSE(client->shows("spellList"));
}

TEST_F(SigningIn, TheVillageIsExploredAsWalkingThroughItWouldDo)
{
    using namespace velmo::minimap;
    client.reset();
    QDir(installation.path("minimap")).removeRecursively();
    QFile::remove(installation.path("conf/clientoptions.json"));
    localworld::writeLayouts(installation.folder.path(), local, {});
    const TMinimapTileID id(1024, 1024, 7);
    const auto written = TMinimapDiskIO(installation.files).loadMinimapTile(id);
    ASSERT_TRUE(written);
    restartClient();
    enterWorld();

    // What lies in sight has been told by the server meanwhile.
    const auto tiles = client->client().minimapServices->tileStorage;
    ASSERT_TRUE(waitFor([&] { return tiles->findTile(id) && tiles->findTile(id)->isLoaded(); }));
    const auto seen = tiles->findTile(id);
    int explored = 0;
    for (int i = 0; i < TMinimapTile::Size * TMinimapTile::Size; ++i) {
        const TMinimapTileID field(id.x + i % TMinimapTile::Size, id.y + i / TMinimapTile::Size, id.z);
        if (written->getColor(field) == QColor(Qt::black))
            continue;
        ++explored;
        EXPECT_EQ(seen->getColor(field), written->getColor(field)) << field.x << ',' << field.y;
        EXPECT_EQ(seen->getWaypointCost(field), written->getWaypointCost(field)) << field.x << ',' << field.y;
    }
    EXPECT_GT(explored, 1000);
}

TEST_F(SigningIn, NothingOfOneAccountShowsUnderTheNext)
{
    client->signIn("free@velmo.example");
    client->play("Pia");
    client->findText("Premium Features");
    client->controllers().fpsLatencyIndicator->handleGameAction(
        velmo::input::makeGameAction<velmo::input::TGameActionSimple>(
            velmo::input::EGameActionType::ToggleFPSLagIndicator));
    client->findText("FPS");
    client->picture("free-account");

    world().character("Pia")->setLevel(77);
    ASSERT_TRUE(waitFor([&] { return client->session().getPlayerData()->level() == 77; }));
    client->click(client->find("logoutButton"));
    client->clickText("Yes");
    client->findText("77", client->find("characters"));
    client->press(Qt::Key_Escape);

    client->signIn();
    client->findText("Aldric");
    EXPECT_FALSE(client->showsText("Pia"));
    client->play("Aldric");
    EXPECT_FALSE(client->showsText("Premium Features"));
}

TEST_F(SigningIn, TheMenuOfAFieldLeavesTheMaskWhereItIs)
{
    QQuickItem* field = client->find("eMailAddressTextField");
    client->click(field, Qt::RightButton);
    client->findText("Select all");
    double opacity = 1;
    for (const QQuickItem* item = field; item; item = item->parentItem())
        opacity *= item->opacity();
    EXPECT_EQ(opacity, 1);
    client->press(Qt::Key_Escape);
    client->waitForFrames();
    EXPECT_TRUE(field->hasActiveFocus());
}

TEST_F(SigningIn, WhoWantsToExitMeanwhileCanLogOutInstead)
{
    local.server().delayAnswers(600'000);
    client->signIn();
    client->choose("Aldric");
    ASSERT_TRUE(waitFor([&] { return client->client().getCurrentGameSession() != nullptr; }));
    client->client().onExitClientRequested();
    client->findText(qtTrId("quit_game_logout_warning"));
    client->clickText("Log Out");
    client->findText("Aldric", client->find("characters"));
    EXPECT_EQ(client->client().getCurrentGameSession(), nullptr);
}
