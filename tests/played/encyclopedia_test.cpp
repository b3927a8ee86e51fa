#include "assets/assetservices.h"
#include "config/characterconfigurationmanager.h"
#include "cyclopedia/monsterracestorage.h"
#include "cyclopedia/staticdata.h"
#include "eventually.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/cyclopedia/iteminfodialogcontroller.h"
#include "gamewindow/cyclopedia/monsterbonuseffectsdialogcontroller.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo::gamewindow;
using localworld::EFromClient;
using localworld::TByteWriter;
using testing::ElementsAre;
using DialogTab = TCyclopediaDialogController::DialogTab;

namespace {

/// The controllers of the encyclopedia without their documents.
class PlayedEncyclopedia : public testing::Test {
protected:
    enum EThing : quint16 { Shovel = 1410, FishingRod, Pick };

    PlayedEncyclopedia()
    {
        game.enterWorld();
        game.session->getCharacterConfigurationManager()->load(TPlayedGame::PlayerId);
        dialog.setGameSession(game.session);
        dialog.requestTabSwitch(DialogTab::ItemInfo);
        game.takeSent();
    }

    TCyclopediaServices services() const
    {
        TCyclopediaServices services;
        services.appearancesManager = TPlayedGame::assets().appearancesManager;
        services.clientOptions = game.options;
        return services;
    }

    void answer(const char* description)
    {
        velmo::game::TInspectObjectData thing;
        thing.details = {{"Description", description}};
        emit game.session->getGameProtocolMessageHandler()->inspectObjectDataReceived(
            {thing}, velmo::game::EInspectionListWindow::Cyclopedia);
    }

    bool reads(const char* text) const
    {
        return things.getInspectData()->property("objectInformation").toString().contains(text);
    }

    TPlayedGame game;
    TCyclopediaDialogController dialog{services()};
    TItemInfoDialogController& things = static_cast<TItemInfoDialogController&>(*dialog.itemInfoDialogController());
};

}

TEST_F(PlayedEncyclopedia, AsksOnlyForTheThingWhereThePlayerStays)
{
    for (const EThing thing : {Shovel, FishingRod, Pick})
        things.requestItemSelect(thing);
    std::vector<QByteArray> sent;
    ASSERT_TRUE(eventually([&] { return !(sent = game.takeSent()).empty(); }));
    constexpr int OfType = 3;
    EXPECT_THAT(sent, ElementsAre(TByteWriter().u8(int(EFromClient::InspectObject)).u8(OfType).u16(Pick).u8(0)));
    EXPECT_TRUE(reads("Loading"));
    answer("It picks.");
    EXPECT_TRUE(reads("It picks."));

    things.requestItemSelect(Shovel);
    answer("It picks.");
    EXPECT_TRUE(reads("Loading")) << "a late answer tells of another thing";
}

TEST_F(PlayedEncyclopedia, ShowsNoLateAnswerAboutTheThingBefore)
{
    for (const EThing thing : {Shovel, Pick}) {
        things.requestItemSelect(thing);
        ASSERT_TRUE(eventually([&] { return !game.takeSent().empty(); }));
    }
    answer("It digs.");
    EXPECT_TRUE(reads("Loading"));
    answer("It picks.");
    EXPECT_TRUE(reads("It picks."));
}

TEST_F(PlayedEncyclopedia, MarksTheThingsThatAreTracked)
{
    things.requestNameSelect("shovel", false, false, false, false);
    const auto& list = *things.appearanceTypeListModel().value<QObject*>();
    const auto& model = static_cast<const TAppearanceTypeListModelSortFilterProxy&>(list);
    const auto isMarked = [&] { return model.index(0).data(TAppearanceTypeListModel::HighlightText).toBool(); };
    EXPECT_FALSE(isMarked());
    things.requestItemSelect(Shovel);
    things.requestItemTracking(true);
    EXPECT_TRUE(isMarked() && things.isTracked());
    for (const quint16 thing : {1411, 1412, 1413, 1414}) {
        EXPECT_TRUE(things.canTrackAdditionalItems());
        things.requestItemSelect(thing);
        things.requestItemTracking(true);
    }
    EXPECT_FALSE(things.canTrackAdditionalItems()) << "five without premium";
}

TEST_F(PlayedEncyclopedia, FollowsPremiumThatIsBoughtMeanwhile)
{
    const auto premium = std::make_shared<velmo::game::TPremiumTimeStorage>(game.clock);
    dialog.connectTabsToPremiumTimeStorage(premium);
    dialog.requestTabSwitch(DialogTab::BonusEffects);
    ASSERT_TRUE(eventually([&] { return !game.takeSent().empty(); }));
    premium->setPremiumTime(true, 0);
    EXPECT_TRUE(eventually([&] { return !game.takeSent().empty(); })) << "to hear how many charms can be assigned now";

    dialog.requestTabSwitch(DialogTab::ItemInfo);
    const QSignalSpy trackingChanged(&things, &TItemInfoDialogController::trackingChanged);
    premium->resetPremiumTime();
    EXPECT_EQ(trackingChanged.count(), 1);
}

TEST_F(PlayedEncyclopedia, ACharmGoesToTheChosenCreatureWhereverItsRowIs)
{
    std::vector<velmo::cyclopedia::TMonsterRace> races;
    for (const auto& monster : velmo::cyclopedia::staticMonsters())
        races.push_back({.id = monster.raceId});
    game.session->getMonsterRaceStorage()->addFullyUnlockedMonsterRaces(races);
    dialog.requestTabSwitch(DialogTab::BonusEffects);
    auto& charms = static_cast<TMonsterBonusEffectsDialogController&>(*dialog.bonusEffectsDialogController());
    const auto chosen = [&] {
        return charms.monsterInfos().at(charms.temporarySelectedMonsterIndex())->property("name").toString();
    };

    const QString last = charms.monsterInfos().last()->property("name").toString();
    charms.setUnassignedMonstersNameFilter(last);
    ASSERT_EQ(chosen(), last);
    charms.setUnassignedMonstersNameFilter({});
    EXPECT_EQ(chosen(), last);
    EXPECT_NE(charms.temporarySelectedMonsterIndex(), 0);
    charms.setUnassignedMonstersNameFilter("no such creature");
    charms.setUnassignedMonstersNameFilter({});
    EXPECT_EQ(charms.temporarySelectedMonsterIndex(), 0);
}

TEST_F(PlayedEncyclopedia, RemembersAHundredStepsBack)
{
    QSignalSpy changed(&dialog, &TCyclopediaDialogController::navigationBacklogChanged);
    dialog.requestBack();
    dialog.requestTabSwitch(DialogTab::ItemInfo);
    EXPECT_EQ(changed.count(), 0);

    things.requestItemSelect(Shovel);
    for (int step = 0; step < 101; ++step)
        dialog.requestTabSwitch(step % 2 == 0 ? DialogTab::BonusEffects : DialogTab::ItemInfo);
    for (int step = 0; step < 100; ++step) {
        ASSERT_TRUE(dialog.backPossible());
        dialog.requestBack();
    }
    EXPECT_FALSE(dialog.backPossible());
    EXPECT_EQ(dialog.dialogTab(), DialogTab::BonusEffects) << "the oldest step, with the shovel, is forgotten";

    dialog.requestTabSwitch(DialogTab::ItemInfo);
    dialog.setGameSession(nullptr);
    EXPECT_FALSE(dialog.backPossible());
    EXPECT_EQ(dialog.dialogTab(), DialogTab::NoTabInitialState);
}
