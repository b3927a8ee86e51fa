#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/prey.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"
#include "world/storecatalog.h"
#include "world/subjects/belongings.h"
#include "world/subjects/death.h"
#include "world/subjects/hunting.h"
#include "world/subjects/inhabitants.h"

using namespace localworld;

namespace {

enum EPreyAction { NewList, NewBonus, ChooseFromList, AnyCreature, ChooseRace };
enum ETaskAction { NewTaskList, BetterReward, AnyTask, Start, Cancel, TakeReward };
enum EPreyState { Active = 2, ChooseCreature = 3, ChangeCreature = 4 };
enum ETaskState { Exhausted = 1, ChooseTask = 2, Running = 4, Finished = 5 };

GameserverMessagePreyData act(TPeer& peer, int slot, EPreyAction action, int option = 0)
{
    GameclientMessagePreyAction message;
    message.set_slot(slot);
    message.set_action(action);
    message.set_option(quint32(option));
    message.set_race_id(quint32(option));
    peer.send(message);
    return peer.last<GameserverMessagePreyData>();
}

GameserverMessagePreyHuntingTaskData act(TPeer& peer, int slot, ETaskAction action, int race = 0)
{
    GameclientMessagePreyHuntingTaskAction message;
    message.set_slot(slot);
    message.set_action(action);
    message.set_race_id(quint32(race));
    peer.send(message);
    return peer.last<GameserverMessagePreyHuntingTaskData>();
}

void killOne(TPeer& peer, const QString& race)
{
    TCreature& victim = spawn(peer.world, race, peer.player.position);
    kill(peer.world, victim, &peer.player);
    peer.read();
}

}

TEST_F(LivingWorld, APreyBringsMoreOfWhatItsBonusPromises)
{
    TPreyPurse& purse = aldric.player.account->record<TPreyPurse>();
    const auto wolf = aldric.all<GameserverMessagePreyData>().at(0);
    EXPECT_EQ(wolf.creatures(0).name(), "Wolf");
    EXPECT_EQ(wolf.bonus_value(), 34);
    EXPECT_EQ(wolf.time_left(), 92 * 60);

    const qint64 gold = cashOf(world, aldric.player) + aldric.player.bankBalance;
    const auto list = act(aldric, 1, NewList);
    EXPECT_EQ(list.state(), ChooseCreature);
    EXPECT_EQ(list.creatures_size(), 9);
    EXPECT_EQ(cashOf(world, aldric.player) + aldric.player.bankBalance, gold) << "the first list is free";
    act(aldric, 1, NewList);
    EXPECT_EQ(cashOf(world, aldric.player) + aldric.player.bankBalance, gold - 50 * aldric.player.level);

    EXPECT_EQ(act(aldric, 1, ChooseFromList, 200).state(), ChooseCreature);
    const auto chosen = act(aldric, 1, ChooseFromList, 3);
    EXPECT_EQ(chosen.state(), Active);
    const auto renewed = act(aldric, 1, NewBonus);
    EXPECT_GT(renewed.bonus_grade(), chosen.bonus_grade());
    EXPECT_EQ(purse.wildcards, 10);

    constexpr int MoreExperience = 2;
    purse.wildcards = 1000;
    auto prey = renewed;
    while (prey.bonus_type() != MoreExperience)
        prey = act(aldric, 1, NewBonus);
    const QString race = QString::fromStdString(prey.creatures(0).name());
    const int experience = world.scenery.rules.find("monster", race).value("experience").toInt();
    aldric.goTo(meadow());
    const qint64 before = aldric.player.experience;
    killOne(aldric, race);
    EXPECT_EQ(aldric.player.experience - before, int(experience * (1 + prey.bonus_value() / 100.0)));
}

TEST_F(LivingWorld, AListIsFreeAsSoonAsAClientCallsItSo)
{
    TOfferedRaces offered{.nextFreeTime = world.now() + 4300};
    // The client was told at the end of a second, which it has counted.
    world.advance(offered.secondsUntilFree(world) * 1000 - 999);
    const qint64 gold = cashOf(world, aldric.player) + aldric.player.bankBalance;
    offered.buy(world, aldric.player, {});
    EXPECT_EQ(cashOf(world, aldric.player) + aldric.player.bankBalance, gold);
}

TEST_F(LivingWorld, WhatAPreyRefusesAppearsInABoxAboveItsDialog)
{
    const int wolf = world.scenery.rules.find("monster", "Wolf").id;
    act(aldric, 1, AnyCreature);
    act(aldric, 1, ChooseRace, wolf);
    EXPECT_EQ(aldric.last<GameserverMessageShowMessageDialog>().text(), "That creature is your prey already.");
}

TEST_F(LivingWorld, TheChoiceOfAllCreaturesIsPaidOnce)
{
    const TPreyPurse& purse = aldric.player.account->record<TPreyPurse>();
    act(aldric, 1, AnyCreature);
    act(aldric, 1, AnyCreature);
    EXPECT_EQ(purse.wildcards, 8);
    const auto offer = act(aldric, 2, AnyTask);
    act(aldric, 2, AnyTask);
    EXPECT_EQ(purse.wildcards, 4);
    const quint32 goblin = quint32(world.scenery.rules.find("monster", "Goblin").id);
    for (const auto& race : offer.races())
        EXPECT_NE(race.race_id(), goblin) << "he hunts those already";
}

TEST_F(LivingWorld, AHuntingTaskEndsWithItsTokens)
{
    TPreyPurse& purse = aldric.player.account->record<TPreyPurse>();
    aldric.goTo(meadow());
    for (int kills = 9; kills < 12; ++kills)
        killOne(aldric, "Goblin");
    EXPECT_EQ(aldric.last<GameserverMessagePreyHuntingTaskData>().state(), Finished);
    EXPECT_EQ(act(aldric, 0, Cancel).state(), Finished);
    EXPECT_EQ(act(aldric, 0, TakeReward).state(), Exhausted);
    EXPECT_EQ(purse.tokens, 85 + 9);
    EXPECT_EQ(act(aldric, 0, TakeReward).state(), Exhausted);
    EXPECT_EQ(purse.tokens, 85 + 9);

    world.advance(2000);
    const auto offer = aldric.last<GameserverMessagePreyHuntingTaskData>();
    ASSERT_GT(offer.races_size(), 0) << "the next list comes by itself";
    EXPECT_EQ(act(aldric, 0, Start, int(offer.races(0).race_id())).state(), Running);
}

TEST_F(LivingWorld, EachPreyAndTaskIsShownOnceAfterALogin)
{
    world.advance(2000);
    EXPECT_EQ(aldric.all<GameserverMessagePreyData>().size(), size_t(HuntingSlotCount));
    EXPECT_EQ(aldric.all<GameserverMessagePreyHuntingTaskData>().size(), size_t(HuntingSlotCount))
        << "another one would end a search for what to hunt";
}

TEST_F(LivingWorld, ABegunTaskLeavesTheOtherListsAsTheyAre)
{
    TPeer corvin(world, "Corvin");
    std::vector<quint32> offered;
    for (const auto& list : corvin.all<GameserverMessagePreyHuntingTaskData>()) {
        for (const auto& race : list.races())
            offered.push_back(race.race_id());
    }
    ASSERT_FALSE(offered.empty());
    EXPECT_EQ(std::set(offered.begin(), offered.end()).size(), offered.size()) << "each creature once";

    corvin.forget();
    EXPECT_EQ(act(corvin, 0, Start, int(offered.front())).state(), Running);
    EXPECT_EQ(corvin.all<GameserverMessagePreyHuntingTaskData>().size(), 1u);
}

TEST_F(LivingWorld, EachIsOfferedPreysThatSuitHim)
{
    enum { Easy = 2 };
    TPeer newt(world, "Newt");
    for (TPeer* peer : {&aldric, &newt}) {
        const auto preys = peer->all<GameserverMessagePreyData>();
        std::set<std::string> offered;
        for (size_t slot = 0; slot < HuntingSlotCount; ++slot) {
            for (const auto& creature : preys.at(slot).creatures()) {
                EXPECT_TRUE(offered.insert(creature.name()).second) << creature.name() << " can only be one prey";
                const TThing& race = world.scenery.rules.find("monster", QString::fromStdString(creature.name()));
                const int difficulty = *difficultyOf(world.scenery, race);
                EXPECT_TRUE(peer == &newt ? difficulty <= Easy : difficulty >= Easy) << creature.name();
            }
        }
        EXPECT_EQ(offered.size(), peer == &newt ? 27u : 19u);
    }
}

TEST_F(LivingWorld, ANewListIsAnotherOne)
{
    TPeer newt(world, "Newt");
    newt.player.bankBalance = 10'000;
    using TNames = std::set<std::string>;
    const auto namesIn = [](const GameserverMessagePreyData& list) {
        TNames names;
        for (const auto& creature : list.creatures())
            names.insert(creature.name());
        return names;
    };
    std::array<TNames, 2> last{{{}, namesIn(newt.all<GameserverMessagePreyData>().at(1))}};
    const std::string prey = act(newt, 0, NewList).creatures(0).name();
    act(newt, 0, ChooseFromList);
    for (int i = 0; i < 100; ++i) {
        const size_t slot = i / 10 % 2;
        const TNames names = namesIn(act(newt, int(slot), NewList));
        EXPECT_EQ(names.size(), 9u);
        EXPECT_FALSE(names.contains(prey)) << "he hunts it already";
        EXPECT_NE(names, std::exchange(last[slot], names)) << "also for who can beat few creatures";
    }
}

TEST_F(LivingWorld, AChosenPreyIsOfferedNoLonger)
{
    const auto offered = aldric.all<GameserverMessagePreyData>().at(2).creatures(0);
    act(aldric, 1, AnyCreature);
    aldric.forget();
    act(aldric, 1, ChooseRace, world.scenery.rules.find("monster", QString::fromStdString(offered.name())).id);
    const auto shown = aldric.all<GameserverMessagePreyData>();
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0].slot(), 2u);
    EXPECT_TRUE(
        std::ranges::none_of(shown[0].creatures(), [&](auto& other) { return other.name() == offered.name(); }));
    EXPECT_EQ(shown[1].state(), Active);
}

TEST_F(LivingWorld, WhatTheStoreSellsCanBeUsed)
{
    TPeer pia(world, "Pia");
    TAccount& account = *pia.player.account;
    account.coins = 5000;
    const auto buy = [&](const char* offer, int service = 0, const char* text = "") {
        GameclientMessageBuyStoreOffer purchase;
        purchase.set_product_kind(service);
        purchase.set_first_text(text);
        purchase.set_offer_id(quint32(TStoreCatalog::instance().named(offer).at(0)->amounts.at(0).offerId));
        pia.send(purchase);
    };
    const auto stateOfLastPrey = [&] { return pia.last<GameserverMessagePreyData>().state(); };

    EXPECT_FALSE(isUnlocked(pia.player, "prey", 2));
    buy("Third Prey");
    EXPECT_EQ(stateOfLastPrey(), ChooseCreature) << "at once";
    EXPECT_FALSE(isUnlocked(pia.player, "task", 2));
    const int coins = account.coins;
    buy("Third Prey");
    EXPECT_EQ(account.coins, coins) << "nobody needs it twice";
    buy("Prey Wildcards");
    EXPECT_EQ(account.record<TPreyPurse>().wildcards, 5);
    EXPECT_FALSE(account.isPremium());
    buy("90 Days of Premium");
    EXPECT_EQ(account.premiumUntil, world.date() + 90 * 24 * 60 * 60);
    world.advance(1000);
    EXPECT_EQ(pia.last<GameserverMessagePreyHuntingTaskData>().state(), ChooseTask) << "the third one";
    buy("Instant Access");
    buy("XP Boost");
    EXPECT_EQ(pia.last<GameserverMessagePlayerDataCurrent>().experience_factor_3(), 50u);

    GameclientMessageOpenCyclopediaCharacterInfo page;
    page.set_info_type(8);
    pia.send(page);
    const auto purchases = pia.last<GameserverMessageCyclopediaCharacterInfo>().store_summary();
    EXPECT_EQ(purchases.remaining_store_xp_boost(), 60u * 60);
    EXPECT_EQ(purchases.prey_slots(), 1u);
    EXPECT_EQ(purchases.collection_tokens(), 4u);

    enum { NewName = 1 };
    const int coinsBefore = account.coins;
    buy("New Name", NewName, "Tilda");
    EXPECT_EQ(account.coins, coinsBefore) << "that is somebody else's";
    buy("New Name", NewName, "Piana");
    EXPECT_LT(account.coins, coinsBefore);
}

TEST_F(LivingWorld, ACharacterCanOnlyMoveToWorldsWithItsPvpType)
{
    enum { OpenPvp, OptionalPvp };
    for (const bool hasOptionalPvp : {false, true}) {
        world.hasOptionalPvp = hasOptionalPvp;
        GameclientMessageBuyStoreOffer purchase;
        purchase.set_offer_id(quint32(TStoreCatalog::instance().named("World Transfer").at(0)->amounts.at(0).offerId));
        aldric.send(purchase);
        const auto transfer = aldric.last<GameserverMessageRequestPurchaseData>().world_transfer();
        EXPECT_GT(transfer.target_worlds_size(), 0);
        for (const WorldTransferTargetWorld& target : transfer.target_worlds()) {
            EXPECT_EQ(target.world_type(), hasOptionalPvp ? OptionalPvp : OpenPvp) << target.world_name();
            EXPECT_FALSE(std::ranges::count(WorldNames, target.world_name())) << "our own two differ in it";
        }
    }
}
