#include "assets/assetservices.h"
#include "config/characterconfigurationmanager.h"
#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "cyclopedia/staticdata.h"
#include "eventually.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/cyclopedia/cyclopediamappointer.h"
#include "gamewindow/cyclopedia/iteminfodialogcontroller.h"
#include "gamewindow/cyclopedia/monsterbonuseffectsdialogcontroller.h"
#include "gamewindow/cyclopedia/monsterdialogcontroller.h"
#include "gamewindow/cyclopediamap/minimaprendererquickitem.h"
#include "gamewindow/dialogwindow.h"
#include "input/gameactions.h"
#include "input/mousecontrolschemes.h"
#include "input/playermovementintent.h"
#include "minimap/minimapmarkerstorage.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"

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
    EXPECT_THAT(sent, ElementsAre(TByteWriter().u8(EFromClient::InspectObject).u8(OfType).u16(Pick).u8(0)));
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
    premium->setPremiumTime(true, 0);
    dialog.requestTabSwitch(DialogTab::BonusEffects);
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

TEST_F(PlayedEncyclopedia, CountsTheFreeCharmsOnlyWhenTheServerHasToldThem)
{
    const auto& charms =
        static_cast<const TMonsterBonusEffectsDialogController&>(*dialog.bonusEffectsDialogController());
    const auto storage = game.session->getMonsterBonusEffectStorage();
    EXPECT_EQ(charms.remainingAssignments(), "");
    storage->updateBonusEffects({{.id = 1}});
    storage->setRemainingNumberOfAssignableBonusEffects(2);
    EXPECT_NE(charms.remainingAssignments(), "");
    storage->clear();
    EXPECT_EQ(charms.remainingAssignments(), "") << "as when the encyclopedia is opened again";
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

TEST_F(PlayedEncyclopedia, AClickBesideAMarkOfTheMapLeadsToTheMark)
{
    using namespace velmo::input;
    using velmo::worldmap::TWorldMapCoordinate;
    constexpr int Flag = 3, SmartClick = 3;
    const TWorldMapCoordinate mark(32010, 32020, 6), beneathIt(32009, 32019, 7);

    const auto land = std::make_shared<velmo::cyclopedia::TCyclopediaMapStaticDataStorage>(game.minimap.markerStorage);
    game.session->getCyclopediaMapStorage()->setStaticMapData(land);
    game.session->getCyclopediaMapCharacterConfigurationStorage()->setSelectedMarkers({Flag});
    game.minimap.markerStorage->setMarker({.coordinate = mark, .symbol = Flag, .description = "Inn"});
    const velmo::sprites::TResourceSpritesManager icons;
    velmo::qmlcomponents::TMinimapRendererQuickItem map;
    map.setSize({400, 300});
    map.getRenderInfos().setStaticMapData(land);
    map.getRenderInfos().setResourceSprites(&icons);
    map.setGameSession(game.session);
    auto& camera = *map.getCamera()->getCamera();
    constexpr float PixelForField = 1 / 32.0f;
    camera.setScaleFactor(PixelForField);
    camera.moveSubfieldCoordinateToPoint(velmo::worldmap::TWorldMapSubfieldCoordinate(mark), {200, 150});

    const auto mouse = std::make_shared<TMouseInputToGameActionMapper>();
    mouse->registerControlScheme(SmartClick, mouseControlSchemes().at(SmartClick));
    TCyclopediaMapPointer pointer(mouse);
    pointer.setGameSession(game.session);
    pointer.setMapItem(&map);
    std::vector<std::shared_ptr<IGameAction>> published;
    QObject::connect(&pointer, &TCyclopediaMapPointer::publishGameAction,
                     [&](const auto& action) { published.push_back(action); });
    for (const QPoint point : {QPoint(200, 150), {196, 147}, {203, 153}})
        pointer.clickAt(point, Qt::LeftButton, Qt::ControlModifier);
    ASSERT_EQ(published.size(), 3u);
    for (const auto& action : published) {
        const auto* const movement = dynamic_cast<const TGameActionPlayerMovementIntent*>(action.get());
        ASSERT_TRUE(movement);
        EXPECT_EQ(*movement->intent, TMovementIntentTargetCoordinate(beneathIt, false));
    }
}

/// "Yes" counts for what the question has named, whatever else the server has told meanwhile.
TEST_F(DialogWindow, ACharmsQuestionActsOnItsSubjectOrNotAtAll)
{
    using namespace velmo::cyclopedia;
    constexpr TMonsterRaceID Goblin = 61;
    constexpr TMonsterRaceID Wolf = 27;
    TPlayedGame game(options);
    game.enterWorld();
    std::vector<std::pair<quint32, quint32>> assigned;
    QObject::connect(game.session->getCyclopediaProtocolMessageHandler().get(),
                     &TCyclopediaProtocolMessageHandler::sendMonsterBonusEffectAction,
                     [&](const auto& message) { assigned.emplace_back(message.charm_id(), message.race_id()); });
    const auto charms = game.session->getMonsterBonusEffectStorage();
    charms->updateBonusEffects({{.id = 1, .isUnlocked = true}, {.id = 2, .isUnlocked = true}});
    TMonsterDialogController bestiary(
        {TPlayedGame::assets().appearancesManager, options, nullptr, view.engine(), window.root()});
    bestiary.setGameSession(game.session);
    const auto tellOf = [&](TMonsterRaceID race) {
        game.session->getMonsterRaceStorage()->setMonsterRaceDetails(
            {.id = race, .details4 = TMonsterRaceDetails4{.canAssignBonusEffect = true}});
    };
    const auto askAboutTheSecondCharm = [&] {
        tellOf(Goblin);
        bestiary.requestBonusEffectSwitch(1);
        bestiary.requestAssignBonusEffect();
    };

    askAboutTheSecondCharm();
    tellOf(Wolf);
    window.press(Qt::Key_Return);
    EXPECT_THAT(assigned, ElementsAre(testing::Pair(2u, quint32(Goblin))));

    askAboutTheSecondCharm();
    charms->updateBonusEffects({{.id = 2, .isUnlocked = true, .assignedRace = Wolf}});
    window.press(Qt::Key_Return);
    EXPECT_EQ(assigned.size(), 1u);
}
