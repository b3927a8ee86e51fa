#include "appearances/appearancesmanager.h"
#include "config/clientoptions.h"
#include "cyclopedia/bestiarytracker.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/itempricestorage.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "cyclopedia/staticdata.h"
#include "game/playerdata.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/cyclopedia/monsterdialogcontroller.h"
#include "testsession.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"

#include <gmock/gmock.h>
#include <QCoreApplication>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::cyclopedia;
using namespace velmo::gamewindow;
using testing::ElementsAre;

namespace {

class Bestiary : public testing::Test {
protected:
    using TState = TMonsterDialogController::DialogState;

    Bestiary() { bestiary.setGameSession(session); }

    static std::shared_ptr<TTestSession> makeSession()
    {
        const auto session = std::make_shared<TTestSession>();
        session->monsterRaceStorage = std::make_shared<TMonsterRaceStorage>();
        session->monsterBonusEffectStorage = std::make_shared<TMonsterBonusEffectStorage>();
        session->bestiaryTrackerStorage = std::make_shared<TBestiaryTrackerStorage>();
        session->playerData = std::make_shared<game::TPlayerData>();
        session->cyclopediaProtocolMessageHandler =
            std::make_shared<TCyclopediaProtocolMessageHandler>(TCyclopediaStorages());
        return session;
    }

    static TCyclopediaServices makeServices()
    {
        TCyclopediaServices services;
        services.clientOptions = std::make_shared<config::TClientOptions>();
        return services;
    }

    void setClasses(int count)
    {
        TMonsterRaceStorage::TClassificationSummary summary;
        for (int number = 0; number < count; ++number)
            summary.push_back({QString("Class %1").arg(number), 1, 1});
        races->setMonsterClassificationSummary(summary);
    }

    const std::shared_ptr<TTestSession> session = makeSession();
    const std::shared_ptr<TMonsterRaceStorage> races = session->monsterRaceStorage;
    const std::shared_ptr<TMonsterBonusEffectStorage> effects = session->monsterBonusEffectStorage;
    const TCyclopediaServices services = makeServices();
    TMonsterDialogController bestiary{services};
};

}

TEST_F(Bestiary, TurnsOnlyToPagesThatThereAre)
{
    setClasses(31);
    EXPECT_EQ(bestiary.monsterClassificationTotalPages(), 3);
    bestiary.requestClassificationPageSwitch(3);
    EXPECT_EQ(bestiary.monsterClassificationSummary().size(), 1);
    for (const int page : {3, 4, 0, -1}) {
        bestiary.requestClassificationPageSwitch(page);
        EXPECT_EQ(bestiary.monsterClassificationSummary().size(), 1) << page;
    }
    bestiary.restoreContext(TMonsterInfoCyclopediaContext{.classificationPage = 5});
    EXPECT_EQ(bestiary.monsterClassificationCurrentPage(), 3);
    setClasses(0);
    EXPECT_TRUE(bestiary.monsterClassificationSummary().isEmpty());
    EXPECT_THROW(bestiary.restoreContext(TItemInfoCyclopediaContext()), std::invalid_argument);
}

TEST_F(Bestiary, GoesFromAClassToARaceAndBack)
{
    QStringList asked;
    QObject::connect(session->cyclopediaProtocolMessageHandler.get(),
                     &TCyclopediaProtocolMessageHandler::sendOpenMonsterCyclopediaMonsters,
                     [&](const auto& message) { asked += QString::fromStdString(message.class_name()); });
    bestiary.requestMonsterSearch("goo");
    asked.clear();
    races->setMonsterClassificationMonsters("", {{.id = 7}, {.id = 8}});
    EXPECT_EQ(bestiary.getDialogState(), TState::MonsterRaces);
    bestiary.onMonsterRaceClicked(8);
    races->setMonsterRaceDetails({.id = 8, .classification = "Bird", .name = "Goose"});
    EXPECT_EQ(bestiary.getDialogState(), TState::SingleMonster);
    EXPECT_EQ(bestiary.getSingleMonster()->property("name"), "Goose");
    bestiary.requestSwitchBackToRaceSummary();
    EXPECT_THAT(asked, ElementsAre("Bird")) << "also when a search has found it";
    bestiary.requestSwitchBackToClassificationSummary();
    EXPECT_EQ(bestiary.getDialogState(), TState::MonsterClassification);
}

TEST_F(Bestiary, FollowsWhateverTheServerTells)
{
    const auto tellRace = [this] { races->setMonsterRaceDetails({.id = 8, .classification = "Bird"}); };
    const auto tellClass = [this] { races->setMonsterClassificationMonsters("Mammal", {{.id = 9}}); };
    bestiary.showDialogTab();
    tellRace();
    EXPECT_EQ(bestiary.getDialogState(), TState::SingleMonster);
    EXPECT_EQ(bestiary.getSelectedRaceID(), 8u);
    EXPECT_EQ(bestiary.getCurrentClassification(), "Bird");
    tellClass();
    EXPECT_EQ(bestiary.getDialogState(), TState::MonsterRaces);
    EXPECT_EQ(bestiary.getCurrentClassification(), "Mammal");
    tellRace();
    setClasses(2);
    EXPECT_EQ(bestiary.getDialogState(), TState::MonsterClassification);
    tellRace();
    setClasses(2);
    EXPECT_EQ(bestiary.getDialogState(), TState::SingleMonster) << "the same classes again";
}

TEST_F(Bestiary, ShowsACreatureAsTrackedOnceTheServerHasAnswered)
{
    session->bestiaryTrackerProtocolMessageHandler =
        std::make_shared<TBestiaryTrackerProtocolMessageHandler>(session->bestiaryTrackerStorage);
    races->setMonsterRaceDetails({.id = 8});
    bestiary.requestToggleBestiaryTracking();
    EXPECT_FALSE(bestiary.isMonsterTracked());
    session->bestiaryTrackerStorage->setTrackedMonsters({{8, {}}});
    EXPECT_TRUE(bestiary.isMonsterTracked());
}

TEST_F(Bestiary, ShowsTheCharmThatItWouldAssign)
{
    const auto updateParry = [this](TMonsterRaceID race) {
        effects->updateBonusEffects({{.id = 7, .name = "Parry", .isUnlocked = true, .assignedRace = race}});
    };
    effects->updateBonusEffects(
        {{.id = 3, .name = "Cinder", .isUnlocked = true}, {.id = 5, .name = "Hoarfrost", .isUnlocked = true}});
    updateParry(0);
    const auto shown = [this] {
        const auto names = bestiary.getSingleMonster()->property("availableBonusEffects").toStringList();
        return names.value(bestiary.chosenBonusEffect());
    };
    bestiary.onMonsterRaceClicked(8);
    const TMonsterRace goose{.id = 8, .unlockState = TMonsterRace::FullyUnlocked, .details4 = TMonsterRaceDetails4()};
    races->setMonsterRaceDetails(goose);
    EXPECT_EQ(shown(), "Cinder");
    bestiary.requestBonusEffectSwitch(2);
    races->setMonsterRaceDetails(goose);
    EXPECT_EQ(shown(), "Parry") << "also after the answer to a second click";

    TMonsterRace charmed = goose;
    charmed.details4 = TMonsterRaceDetails4{.isBonusEffectAssigned = true, .bonusEffect = {.id = 7, .name = "Parry"}};
    updateParry(8);
    races->setMonsterRaceDetails(charmed);
    EXPECT_EQ(shown(), "Parry");
    updateParry(0);
    races->setMonsterRaceDetails(goose);
    EXPECT_EQ(shown(), "Cinder") << "as at first";
}

TEST_F(Bestiary, HearsNothingMoreOfAnOldGame)
{
    setClasses(3);
    bestiary.onMonsterRaceClicked(8);
    races->setMonsterRaceDetails({.id = 8, .name = "Goose"});
    bestiary.setGameSession(makeSession());
    bestiary.showDialogTab();
    races->setMonsterRaceDetails({.id = 9, .name = "Swan"});
    races->setMonsterClassificationMonsters("Bird", {{.id = 9}});
    EXPECT_EQ(bestiary.getDialogState(), TState::MonsterClassification);
    EXPECT_TRUE(bestiary.monsterClassificationSummary().isEmpty());
    bestiary.setGameSession(nullptr);
    bestiary.showDialogTab();
    bestiary.requestToggleBestiaryTracking();
    EXPECT_FALSE(bestiary.isMonsterTracked());
}

TEST_F(Bestiary, SortsLootIntoWholeRowsOfItsRarity)
{
    std::vector<TMonsterLoot> loot(16);
    loot.push_back({.rarity = 3});
    const TQmlMonsterRace race({.unlockState = 1, .details1 = TMonsterRaceDetails1{.loot = loot}});
    ASSERT_EQ(race.getLoot().size(), 2u);
    EXPECT_EQ(race.getLoot()[0]->getItems().size(), 30u);
    EXPECT_EQ(race.getLoot()[1]->lootRows(), 1);
    EXPECT_EQ(race.hitpointsString(), "monsters_unknown_data");
}

TEST_F(Bestiary, MarksLootByItsPresentWorth)
{
    constexpr quint16 Sword = 100;
    const auto prices =
        std::make_shared<TItemPriceStorage>(std::make_shared<appearances::TAppearancesManager>(), nullptr);
    const auto newSession = makeSession();
    newSession->itemPriceStorage = prices;
    bestiary.setGameSession(newSession);
    bestiary.onMonsterRaceClicked(8);
    newSession->monsterRaceStorage->setMonsterRaceDetails(
        {.id = 8, .unlockState = 1, .details1 = TMonsterRaceDetails1{.loot = {{.typeId = Sword}}}});
    const auto& race = static_cast<const TQmlMonsterRace&>(*bestiary.getSingleMonster());
    const TQmlLoot& sword = *race.getLoot().at(0)->getItems().at(0);
    const auto under = [&] { return sword.property("lootvalueImageSourceUnderItem"); };
    const auto over = [&] { return sword.property("lootvalueImageSourceOverItem"); };

    services.clientOptions->setIntOption(config::ColorizeLootStyle, 1);
    EXPECT_EQ(under(), QString());
    QSignalSpy changed(&sword, &TQmlLoot::lootvalueChanged);
    prices->setMarketPrices({{Sword, 20000}});
    EXPECT_EQ(under(), "image://containerslot-glowingborders/2");
    services.clientOptions->setIntOption(config::ColorizeLootStyle, 2);
    QCoreApplication::processEvents();
    EXPECT_EQ(under(), QString());
    EXPECT_NE(over(), QString());
    EXPECT_GE(changed.count(), 2);
}

TEST_F(Bestiary, ShowsHowMuchDamageReachesACreature)
{
    const struct {
        std::optional<qint16> value;
        double filled;
    } cases[] = {{{}, 0}, {-40, 0.0667}, {0, 0.3333}, {50, 0.5}, {100, 0.6667}, {150, 0.8333}, {250, 1}};
    for (const auto& [value, filled] : cases)
        EXPECT_NEAR(TQmlMonsterSensitivity(0, value, nullptr).fillPercentage(), filled, 0.0001) << value.value_or(-1);
}
