#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesmanager.h"
#include "cyclopedia/bestiarytracker.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "cyclopedia/staticdata.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::cyclopedia;
using namespace velmo::protobuf::protocol;
using testing::ElementsAre;

namespace {

constexpr quint32 Wolf = 21, Bear = 22, Nobody = 99;

class CreatureMessages : public testing::Test {
protected:
    CreatureMessages()
    {
        TStaticContentInformation content;
        content.monsters = {{Wolf, "grey wolf", 1, 0, {}}, {Bear, "bear", 2, 0, {}}};
        setStaticContentInformation(content);
    }
    ~CreatureMessages() override { setStaticContentInformation({}); }

    TCyclopediaStorages makeStorages() const
    {
        TCyclopediaStorages storages;
        storages.appearanceInstanceFactory = std::make_shared<appearances::TAppearanceInstanceFactory>(
            std::make_shared<appearances::TAppearancesManager>());
        storages.monsterRaces = races;
        storages.bonusEffects = effects;
        return storages;
    }

    TMonsterRace readRace(int unlockState)
    {
        GameserverMessageMonsterCyclopediaRace message;
        message.set_race_id(Wolf);
        message.set_classification_name("Mammal");
        message.set_unlock_state(unlockState);
        message.set_kills_for_details_3(15);
        message.set_difficulty(2);
        message.set_rarity(3);
        message.add_loot()->set_rarity(4);
        message.set_attack_type(1);
        message.add_sensitivities()->set_value(-40);
        message.mutable_bonus_effect()->set_id(4);
        handler.handleMonsterCyclopediaRaceMessage(message);
        return races->getMonsterRaces().back();
    }

    std::shared_ptr<TMonsterRaceStorage> races = std::make_shared<TMonsterRaceStorage>();
    std::shared_ptr<TMonsterBonusEffectStorage> effects = std::make_shared<TMonsterBonusEffectStorage>();
    TCyclopediaProtocolMessageHandler handler{makeStorages()};
};

}

TEST_F(CreatureMessages, TellAsMuchOfARaceAsThePlayerHasUnlocked)
{
    effects->updateBonusEffects({{.id = 4, .name = "Thornbite"}});
    for (int state = 0; state <= 4; ++state) {
        const TMonsterRace race = readRace(state);
        EXPECT_EQ(race.details1.has_value(), state >= 1);
        EXPECT_EQ(race.details2.has_value(), state >= 2);
        EXPECT_EQ(race.details3.has_value(), state >= 3);
        EXPECT_EQ(race.details4.has_value(), state >= 4);
        EXPECT_EQ(race.name, state == 0 ? "monsters_unknown_name" : "Grey Wolf");
    }
    ASSERT_EQ(races->getMonsterRaces().size(), 1u) << "each answer replaces the last";
    const TMonsterRace& race = races->getMonsterRaces().front();
    EXPECT_EQ(race.details1->loot.front().dropCount, EDropCount::Unknown);
    EXPECT_EQ(race.details2->attack, EMonsterAttack::Ranged);
    EXPECT_EQ(race.details3->sensitivities.front().value, -40);
    EXPECT_EQ(race.details4->bonusEffect.name, "Thornbite") << "the storage knows its texts";
    EXPECT_THROW(readRace(5), std::runtime_error);
}

TEST_F(CreatureMessages, TellOfCharmsAndOfThoseWhoCanCarryThem)
{
    GameserverMessageMonsterCyclopediaBonusEffects message;
    message.set_bonus_points(55);
    for (const quint32 id : {7u, 4u, 2u}) {
        MonsterBonusEffectDetails& effect = *message.add_bonus_effects();
        effect.set_id(id);
        effect.set_unlocked(id != 7);
    }
    message.mutable_bonus_effects(1)->mutable_assignment()->set_assigned_race_id(Wolf);
    message.add_fully_unlocked_race_ids(Bear);
    handler.handleMonsterCyclopediaBonusEffectsMessage(message);
    EXPECT_EQ(effects->getBonusPoints(), 55);
    EXPECT_EQ(effects->getRemainingNumberOfAssignableBonusEffects(), TMonsterBonusEffectStorage::UnlimitedAssignments);
    EXPECT_THAT(effects->getAssignableBonusEffects(), ElementsAre(testing::Field(&TMonsterBonusEffect::id, 2)));
    EXPECT_TRUE(races->getFullyUnlockedMonsterRaces().at(Wolf).details4->isBonusEffectAssigned);
    EXPECT_FALSE(races->getFullyUnlockedMonsterRaces().at(Bear).details4);

    message.set_bonus_points(1);
    message.mutable_bonus_effects(0)->set_category(3);
    EXPECT_THROW(handler.handleMonsterCyclopediaBonusEffectsMessage(message), std::runtime_error);
    EXPECT_EQ(effects->getBonusPoints(), 55) << "a value without a meaning changes nothing";

    GameserverMessageResourceBalance balance;
    balance.set_resource_type(30);
    balance.set_small_amount(60);
    handler.handleResourceBalanceMessage(balance);
    balance.set_resource_type(0);
    balance.set_small_amount(70);
    handler.handleResourceBalanceMessage(balance);
    EXPECT_EQ(effects->getBonusPoints(), 60);
}

TEST_F(CreatureMessages, FillTheTracker)
{
    const auto storage = std::make_shared<TBestiaryTrackerStorage>();
    TBestiaryTrackerProtocolMessageHandler tracker(storage);
    GameserverMessageBestiaryTracker message;
    for (int count = 0; count < 50; ++count) {
        EXPECT_TRUE(storage->canTrackMoreMonsters());
        message.add_entries()->set_race_id(count == 0 ? Wolf : Nobody);
        tracker.handleBestiaryTrackerMessage(message);
    }
    EXPECT_FALSE(storage->canTrackMoreMonsters());
    EXPECT_TRUE(storage->isTracked(Wolf));
    EXPECT_EQ(storage->getTrackedMonsters()[0].name, "Grey Wolf");
    EXPECT_EQ(storage->getTrackedMonsters()[1].name, "");
}

TEST(MonsterRaceStorage, AnnouncesAClassOnlyWhenItHasChanged)
{
    TMonsterRaceStorage storage;
    QSignalSpy changed(&storage, &TMonsterRaceStorage::monsterClassificationSummaryChanged);
    storage.setMonsterClassificationSummary({{"Bird", 3, 1}});
    storage.setMonsterClassificationSummary({{"Bird", 3, 1}});
    EXPECT_EQ(changed.count(), 1);
    storage.setMonsterClassificationSummary({{"Bird", 3, 2}});
    EXPECT_EQ(changed.count(), 2);
}
