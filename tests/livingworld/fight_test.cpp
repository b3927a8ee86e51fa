#include "game/spells/runetable.h"
#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/clientplayer.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "world/subjects/belongings.h"
#include "world/subjects/death.h"
#include "world/subjects/fight.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/walking.h"

using namespace localworld;
using testing::HasSubstr;
using testing::Not;

TEST_F(LivingWorld, ARatFightsBackDiesIsLootedAndComesAgain)
{
    world.isStill = false;
    aldric.goTo(meadow());
    TCreature& rat = spawn(world, "Giant Rat", aldric.player.position + QPoint(2, 0));
    rat.health = rat.maxHealth = 90; // So that it lives to strike.
    const quint32 firstLife = rat.id;
    const qint64 experience = aldric.player.experience;
    GameclientMessageSetTactics chase;
    chase.set_attack_mode(1);
    chase.set_chase_mode(true);
    aldric.send(chase);
    aldric.sendAbout<GameclientMessageAttack>(rat);
    aldric.wait(8000);
    ASSERT_FALSE(rat.isInWorld);
    EXPECT_THAT(aldric.texts(), AllOf(HasSubstr("damage from a giant rat."), HasSubstr("You find on a giant rat: {")));
    EXPECT_EQ(aldric.player.experience, experience + 15);
    EXPECT_EQ(aldric.last<GameserverMessageClearTarget>().creature_id(), firstLife);
    aldric.send<GameclientMessageQuitGame>();
    EXPECT_TRUE(aldric.player.isLoggedIn) << "not in the midst of a fight";

    const TObjectPointer bag = aldric.carried("bag");
    auto choose = aldric.about<GameclientMessageLootContainer>(bag);
    choose.set_category(30);
    aldric.send(choose);
    EXPECT_EQ(aldric.last<GameserverMessageUpdateLootContainers>().loot_containers_size(), 1);
    GameclientMessageQuickLootBlackWhitelist skipped;
    skipped.add_type_ids(quint32(world.scenery.type("sword").id));
    aldric.send(skipped);
    const TObjectPointer corpse = world.fields[rat.position].find("dead giant rat");
    corpse->put(TObject::make(world.scenery.type("sword")));
    aldric.send(aldric.about<GameclientMessageQuickLoot>(corpse));
    ASSERT_FALSE(bag->content.empty());
    EXPECT_EQ(bag->content[0]->type->name, "gold coin");
    EXPECT_EQ(corpse->content.size(), 1u);

    world.isStill = true;
    TCreature& dragon = *world.creature("Dragon");
    kill(world, dragon);
    aldric.wait(590'000);
    EXPECT_TRUE(rat.isInWorld && rat.id != firstLife);
    EXPECT_FALSE(dragon.isInWorld) << "its own corpse lies there";
    aldric.wait(20'000);
    EXPECT_TRUE(dragon.isInWorld);
    EXPECT_FALSE(corpse->field.has_value());
}

TEST_F(LivingWorld, EveryRaceLeavesItsOwnCorpse)
{
    const TPosition field = meadow();
    const auto leaves = [&](const QString& monster, const QString& corpse) {
        kill(world, spawn(world, monster, field));
        const TObjectPointer found = world.fields[field].find(corpse);
        return found && world.take(*found)->type->isContainer;
    };
    for (const TThing& race : world.scenery.rules.all("monster"))
        EXPECT_TRUE(leaves(race.name, "dead " + race.name.toLower())) << qPrintable(race.name);
    EXPECT_TRUE(leaves("Uncle Grey", "dead wolf"));
}

TEST_F(LivingWorld, EveryMonsterCanBeAttackedWhereItLives)
{
    for (const TCreature* creature : world.creatures()) {
        if (creature->kind == ECreatureKind::Monster)
            EXPECT_TRUE(mayAttack(world, aldric.player, *creature)) << creature->name.toStdString();
    }
}

TEST_F(LivingWorld, NoRatStepsOnLootUnlessNothingElseIsLeft)
{
    const TPosition place = meadow();
    aldric.goTo(place);
    TCreature& rat = spawn(world, "Giant Rat", place + QPoint(3, 0));
    const auto layCorpse = [&](QPoint step) {
        lay("dead wolf", place + step)->put(TObject::make(world.scenery.type("gold coin")));
    };
    layCorpse({1, 0});
    layCorpse({2, 0});
    const auto approach = [&] {
        ASSERT_TRUE(walkTowards(world, rat, place));
        walkOn(world, rat);
        aldric.wait(8000);
        EXPECT_TRUE(rat.position.isNear(place));
    };
    approach();
    EXPECT_TRUE(likesToStepOn(world, rat, rat.position));

    teleport(world, rat, place + QPoint(3, 0));
    for (const QPoint step : Steps)
        layCorpse(step);
    approach();
}

TEST_F(LivingWorld, WhoeverChasesIsToldOnceThatNoWayLeadsThere)
{
    aldric.goTo(meadow());
    aldric.player.tactics.chases = true;
    TCreature& rat = spawn(world, "Giant Rat", aldric.player.position + QPoint(3, 0));
    for (int x = -1; x <= 1; ++x) {
        for (int y = -1; y <= 1; ++y) {
            if (x != 0 || y != 0)
                lay("crate", rat.position + QPoint(x, y));
        }
    }
    for (int attack = 1; attack <= 2; ++attack) {
        aldric.forget();
        aldric.sendAbout<GameclientMessageAttack>(rat);
        aldric.wait(5000);
        EXPECT_EQ(QString::fromStdString(aldric.texts()).count("No way leads there."), 1);
    }
    EXPECT_EQ(aldric.player.target, &rat);

    // An arrow needs none.
    aldric.player.wear(ESlot::Weapon, TObject::make(world.scenery.type("bow")));
    aldric.forget();
    aldric.sendAbout<GameclientMessageAttack>(rat);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("No way")));
}

TEST_F(LivingWorld, WhoeverAttacksFromAfarIsToldOnceThatHeStandsHisGround)
{
    aldric.goTo(meadow());
    const TCreature& rat = spawn(world, "Giant Rat", aldric.player.position + QPoint(3, 0));
    const auto timesTold = [&](bool chases) {
        GameclientMessageSetTactics tactics;
        tactics.set_attack_mode(1);
        tactics.set_chase_mode(chases);
        aldric.send(tactics);
        aldric.forget();
        aldric.sendAbout<GameclientMessageAttack>(rat);
        aldric.wait(1000);
        return QString::fromStdString(aldric.texts()).count("You stand your ground");
    };
    EXPECT_EQ(timesTold(false), 1);
    EXPECT_EQ(timesTold(false), 0);
    EXPECT_EQ(timesTold(true), 0);
    aldric.goTo(rat.position + QPoint(0, 1));
    EXPECT_EQ(timesTold(false), 0) << "he reaches it";
}

TEST_F(LivingWorld, APlayerFollowsAnAnimalButAttacksNoPerson)
{
    aldric.goTo(meadow());
    TCreature& sheep = spawn(world, "Sheep", aldric.player.position + QPoint(3, 3));
    aldric.sendAbout<GameclientMessageFollow>(sheep);
    aldric.wait(5000);
    EXPECT_TRUE(aldric.player.position.isNear(sheep.position));
    EXPECT_EQ(sheep.health, sheep.maxHealth);
    for (const QPoint step : Steps)
        lay("crate", aldric.player.position + step);
    world.move(sheep, aldric.player.position + QPoint(3, 0));
    aldric.wait(1000);
    EXPECT_EQ(aldric.player.followed, nullptr);
    EXPECT_EQ(aldric.last<GameserverMessageClearTarget>().creature_id(), sheep.id);

    const TCreature& pip = *world.creature("Pip");
    aldric.sendAbout<GameclientMessageAttack>(pip);
    EXPECT_EQ(aldric.last<GameserverMessageClearTarget>().creature_id(), pip.id);
}

TEST_F(LivingWorld, ADeathTellsOfALossOnlyWhereThereIsOne)
{
    enum EDeath { Regular, OfBeginner, WithoutLoss };
    struct {
        int level;
        quint16 blessings;
        EDeath death;
        int percentLost;
    } const cases[] = {
        {42, 60, WithoutLoss, 0},
        {42, 5, OfBeginner, 0},
        {42, 0, Regular, 100},
        {50, 0, Regular, 70},
    };
    constexpr int Progress = 1000;
    TPlayer& player = aldric.player;
    for (const auto& c : cases) {
        player.setLevel(c.level);
        player.blessings = c.blessings;
        player.experience = TPlayer::experienceOfLevel(c.level) + Progress;
        aldric.send<GameclientMessageBlessingsDialog>();
        EXPECT_EQ(aldric.last<GameserverMessageBlessingsDialog>().death_penalty_value_1(), 30u);

        kill(world, player);
        EXPECT_EQ(aldric.last<GameserverMessageDead>().death_type(), c.death) << c.blessings;
        EXPECT_EQ(player.experience - TPlayer::experienceOfLevel(c.level), Progress * (100 - c.percentLost) / 100);
        EXPECT_EQ(player.blessings, c.death == OfBeginner ? c.blessings : 0);
        aldric.send<GameclientMessageEnterWorld>();
    }
}

TEST_F(LivingWorld, NoAttackOutlivesItsAttacker)
{
    aldric.goTo(meadow());
    const TCreature& rat = spawn(world, "Giant Rat", aldric.player.position + QPoint(1, 0));
    aldric.sendAbout<GameclientMessageAttack>(rat);
    ASSERT_EQ(aldric.player.target, &rat);
    kill(world, aldric.player);
    EXPECT_EQ(aldric.last<GameserverMessageClearTarget>().creature_id(), rat.id);
    aldric.forget();
    aldric.sendAbout<GameclientMessageAttack>(rat);
    EXPECT_EQ(aldric.last<GameserverMessageClearTarget>().creature_id(), rat.id) << "a key pressed while he died";
    aldric.send<GameclientMessageEnterWorld>();
    EXPECT_EQ(aldric.player.target, nullptr);
}

TEST_F(LivingWorld, DearerThingsAreBetterInAFight)
{
    TPeer newt(world, "Newt");
    TPlayer& player = newt.player;
    newt.goTo(meadow());
    const auto wear = [&](const char* name) {
        const TObjectType& type = world.scenery.type(name);
        player.wear(type.slot, TObject::make(type));
    };
    const auto damageDealtWith = [&](const char* weapon) {
        wear(weapon);
        TCreature& golem = spawn(world, "Stone Golem", player.position + QPoint(1, 0));
        newt.sendAbout<GameclientMessageAttack>(golem);
        newt.wait(60'000);
        world.lift(golem);
        return golem.maxHealth - golem.health;
    };
    const int clubbed = damageDealtWith("club");
    EXPECT_GT(damageDealtWith("two-handed sword"), clubbed * 4 / 3);

    TCreature& rat = spawn(world, "Giant Rat", player.position + QPoint(0, 1));
    const auto damageTaken = [&] {
        const int before = player.health = player.maxHealth = 1'000'000;
        for (int blow = 0; blow < 300; ++blow)
            hurt(world, player, 1 + blow % 6, &rat);
        return before - player.health;
    };
    const int unprotected = damageTaken();
    for (const char* thing : {"leather cap", "wooden shield"})
        wear(thing);
    const int cheaplyProtected = damageTaken();
    EXPECT_LT(cheaplyProtected, unprotected);
    for (const char* thing : {"steel helmet", "plate armour", "steel shield"})
        wear(thing);
    EXPECT_LT(damageTaken(), cheaplyProtected * 3 / 4);

    int armour = 0;
    for (const char* thing : {"steel helmet", "plate armour", "steel shield"})
        armour += world.scenery.type(thing).armour;
    GameclientMessageOpenCyclopediaCharacterInfo combatPage;
    combatPage.set_info_type(2);
    newt.send(combatPage);
    const auto told = newt.last<GameserverMessageCyclopediaCharacterInfo>().combat_statistics();
    EXPECT_EQ(int(told.armor_value()), armour);
    EXPECT_EQ(int(told.attack_value()), world.scenery.type("two-handed sword").attack);

    newt.forget();
    lay("two-handed sword", player.position);
    newt.send(newt.about<GameclientMessageLook>(world.fields[player.position].find("two-handed sword")));
    EXPECT_THAT(newt.texts(), HasSubstr("Attack: 30."));
}

TEST_F(LivingWorld, ABowNeedsArrows)
{
    aldric.goTo(meadow());
    const TCreature& golem = spawn(world, "Stone Golem", aldric.player.position + QPoint(3, 0));
    aldric.player.wear(ESlot::Weapon, TObject::make(world.scenery.type("bow")));
    give(world, aldric.player, world.scenery.type("arrow"), 2);
    aldric.sendAbout<GameclientMessageAttack>(golem);
    aldric.wait(10'000);
    EXPECT_EQ(aldric.count("arrow"), 0);
    EXPECT_EQ(aldric.player.target, nullptr);
    EXPECT_THAT(aldric.texts(), HasSubstr("You have no arrows."));
}

TEST_F(LivingWorld, AnAttackWithoutSightCostsNothing)
{
    TPeer corvin(world, "Corvin");
    corvin.goTo(meadow());
    const TCreature& bear = spawn(world, "Bear", corvin.player.position + QPoint(2, 0));
    lay("closed door", corvin.player.position + QPoint(1, 0));
    corvin.sendAbout<GameclientMessageAttack>(bear);
    corvin.say("exori vis");
    EXPECT_EQ(corvin.player.mana, corvin.player.maxMana);
    EXPECT_EQ(bear.health, bear.maxHealth);
    EXPECT_THAT(corvin.texts(), HasSubstr("Something is in the way."));

    corvin.sendAbout<GameclientMessageAttack>(corvin.player);
    world.turn(corvin.player, EFacing::South);
    corvin.say("exori vis");
    EXPECT_EQ(corvin.player.mana, corvin.player.maxMana);
    EXPECT_THAT(corvin.texts(), HasSubstr("Nobody is there to hit."));
}

TEST_F(LivingWorld, WhoIsAttackedStrikesBackInSecureMode)
{
    TPeer brenna(world, "Brenna");
    TPeer corvin(world, "Corvin");
    brenna.goTo(meadow());
    aldric.goTo(meadow());
    TCreature& wolf = spawn(world, "Wolf", meadow(), &corvin.player);
    for (TCreature* const attacker : {static_cast<TCreature*>(&aldric.player), &wolf}) {
        brenna.sendAbout<GameclientMessageAttack>(*attacker);
        EXPECT_FALSE(brenna.player.target) << attacker->name.toStdString();
        hurt(world, brenna.player, 1, attacker);
        brenna.sendAbout<GameclientMessageAttack>(*attacker);
        EXPECT_EQ(brenna.player.target, attacker);
    }
    EXPECT_LT(aldric.player.health, aldric.player.maxHealth);
    EXPECT_FALSE(brenna.player.is(EState::Outlawed));
}

TEST_F(LivingWorld, TheKilledEnterAgainWithoutTheirBlessings)
{
    world.isStill = false;
    aldric.goTo(meadow());
    aldric.player.health = 5;
    spawn(world, "Dragon", aldric.player.position + QPoint(3, 0));
    aldric.wait(20'000);
    ASSERT_EQ(aldric.all<GameserverMessageDead>().size(), 1u);
    EXPECT_EQ(aldric.last<GameserverMessagePlayerDataCurrent>().hit_points(), 0u);

    aldric.send<GameclientMessageEnterWorld>();
    EXPECT_TRUE(aldric.player.position.isNear(TPosition::of(world.scenery.map.temple())));
    EXPECT_EQ(aldric.last<GameserverMessagePlayerDataCurrent>().hit_points(), quint32(aldric.player.maxHealth));
    EXPECT_EQ(aldric.last<GameserverMessageBlessings>().blessings_size(), 0);

    aldric.goTo(world.creature("Father Aldous")->position);
    aldric.say("hello");
    aldric.say("bless me");
    aldric.send<GameclientMessageBlessingsDialog>();
    const auto history = aldric.last<GameserverMessageBlessingsDialog>().history();
    ASSERT_EQ(history.size(), 2);
    EXPECT_TRUE(history[0].was_gained());
    EXPECT_FALSE(history[1].was_gained());

    TPlayer& tilda = *world.character("Tilda");
    kill(world, tilda, &aldric.player);
    EXPECT_EQ(aldric.last<GameserverMessageScreenshotEvent>().event(), int(EEvent::PlayerKilled));
    EXPECT_EQ(aldric.last<GameserverMessageUnjustifiedPoints>().day().kills_to_next_skull(), 2u);
    aldric.wait(1000);
    EXPECT_TRUE(tilda.isInWorld);
}

TEST_F(LivingWorld, WhoKillsAnAttackerIsJustified)
{
    constexpr int KillsPage = 4, Justified = 0;
    TPeer brenna(world, "Brenna");
    hurt(world, aldric.player, 1, &brenna.player);
    hurt(world, brenna.player, 10'000, &aldric.player);
    EXPECT_EQ(aldric.player.unjustifiedKills, 0);

    GameclientMessageOpenCyclopediaCharacterInfo request;
    request.set_info_type(KillsPage);
    request.set_page_size(1);
    request.set_page(1);
    aldric.send(request);
    const auto kills = aldric.last<GameserverMessageCyclopediaCharacterInfo>().kills();
    ASSERT_EQ(kills.size(), 1);
    EXPECT_EQ(kills[0].description(), "Killed Brenna at level 35.");
    EXPECT_EQ(kills[0].kind(), Justified);
}

TEST_F(LivingWorld, SpellsCostManaAndCoolDown)
{
    TPeer corvin(world, "Corvin");
    corvin.goTo(meadow());
    corvin.player.health = 100;
    corvin.say("exura");
    const int healed = corvin.player.health;
    EXPECT_GT(healed, 100);
    EXPECT_EQ(corvin.player.mana, corvin.player.maxMana - 20);
    EXPECT_EQ(corvin.last<GameserverMessageSpellDelay>().delay(), 1000u);
    corvin.say("exura");
    EXPECT_EQ(corvin.player.health, healed);

    corvin.say("utani hur");
    EXPECT_THAT(corvin.last<GameserverMessagePlayerState>().states(), testing::Contains(int(EState::Hasted)));
    EXPECT_GT(corvin.player.speed, corvin.player.baseSpeed());

    const TCreature& bear = spawn(world, "Bear", corvin.player.position + QPoint(3, 0));
    corvin.useOn(corvin.carried("fireball rune"), bear.position);
    EXPECT_LT(bear.health, bear.maxHealth);
    EXPECT_EQ(corvin.count("fireball rune"), 19);
    corvin.useOn(corvin.carried("mana potion"), corvin.player.position);
    EXPECT_EQ(corvin.count("mana potion"), 50) << "runes and potions share a delay";

    aldric.forget();
    aldric.say("exura");
    EXPECT_TRUE(aldric.all<GameserverMessageSpellDelay>().empty()) << "no spell of a knight";
}

TEST_F(LivingWorld, SpellsOfHigherLevelsDoMore)
{
    TPeer corvin(world, "Corvin");
    const auto healedBy = [&corvin](const char* words) {
        int points = 0;
        for (int spell = 0; spell < 10; ++spell) {
            corvin.player.health = 1;
            corvin.say(words);
            points += corvin.player.health;
            corvin.wait(1000);
        }
        return points;
    };
    const int mended = healedBy("exura gran");
    EXPECT_GT(mended, healedBy("exura"));
    EXPECT_GT(healedBy("exura vita"), mended);

    int brightness = 0;
    for (const char* words : {"utevo lux", "utevo gran lux", "utevo vis lux"}) {
        corvin.say(words);
        EXPECT_GT(corvin.player.light.intensity, std::exchange(brightness, corvin.player.light.intensity)) << words;
        corvin.wait(2000);
    }
}

TEST_F(LivingWorld, RaisedSkillsDoMore)
{
    TPeer newt(world, "Newt");
    newt.player.equipment.erase(ESlot::Weapon);
    newt.goTo(meadow());
    TCreature& bear = spawn(world, "Bear", newt.player.position + QPoint(1, 0));
    newt.sendAbout<GameclientMessageAttack>(bear);
    const auto damageAndHealing = [&] {
        bear.health = bear.maxHealth = 1000;
        int healed = 0;
        for (int spell = 0; spell < 20; ++spell) {
            aldric.player.health = 1;
            aldric.say("exura ico");
            healed += aldric.player.health;
            aldric.wait(1000);
        }
        return std::pair(bear.maxHealth - bear.health, healed);
    };
    const auto [damage, healed] = damageAndHealing();
    for (TPlayer* player : {&newt.player, &aldric.player})
        player->states[EState::Strengthened] = world.now() + 60'000;
    const auto [moreDamage, moreHealed] = damageAndHealing();
    EXPECT_GT(moreDamage, damage * 6 / 5);
    EXPECT_GT(moreHealed, healed * 6 / 5);
}

TEST_F(LivingWorld, ABlowReachesOnlyTheNextField)
{
    aldric.goTo(meadow());
    TCreature& golem = spawn(world, "Stone Golem", aldric.player.position + QPoint(2, 0));
    aldric.sendAbout<GameclientMessageAttack>(golem);
    aldric.say("exori ico");
    EXPECT_EQ(golem.health, golem.maxHealth);
    EXPECT_EQ(aldric.player.mana, aldric.player.maxMana);
    aldric.say("exori hur");
    EXPECT_LT(golem.health, golem.maxHealth) << "a blade flies";
}

TEST_F(LivingWorld, ASpellForTheBandReachesThoseWhoAreNear)
{
    TPeer brenna(world, "Brenna"), corvin(world, "Corvin"), newt(world, "Newt");
    for (TPeer* peer : {&brenna, &corvin})
        peer->goTo(aldric.player.position + QPoint(1, 0));
    newt.goTo(*onMap("mailbox")->field);
    for (TPeer* member : {&aldric, &brenna, &newt})
        member->player.party.leader = &aldric.player;
    aldric.say("utito mas sio");
    EXPECT_TRUE(aldric.player.is(EState::Strengthened));
    EXPECT_TRUE(brenna.player.is(EState::Strengthened));
    EXPECT_FALSE(corvin.player.is(EState::Strengthened)) << "he is in no party";
    EXPECT_FALSE(newt.player.is(EState::Strengthened)) << "he is far away";
}

TEST_F(LivingWorld, ACureHelpsOnlyAgainstItsOwnAilment)
{
    aldric.player.states[EState::Poisoned] = world.now() + 60'000;
    aldric.say("exana kor");
    EXPECT_TRUE(aldric.player.is(EState::Poisoned));
    EXPECT_EQ(aldric.player.mana, aldric.player.maxMana);
    EXPECT_THAT(aldric.texts(), HasSubstr("no power in this world"));
    aldric.say("exana pox");
    EXPECT_FALSE(aldric.player.is(EState::Poisoned));
}

TEST_F(LivingWorld, AnAccountGetsWhatItIsPromised)
{
    TPeer runa(world, "Runa");
    const auto experienceOfABear = [this](TPlayer& player) {
        const qint64 before = player.experience;
        kill(world, spawn(world, "Bear", player.position + QPoint(1, 0)), &player);
        return player.experience - before;
    };
    EXPECT_EQ(2 * experienceOfABear(runa.player), 3 * experienceOfABear(aldric.player)) << "she was away for long";
    EXPECT_EQ(runa.last<GameserverMessagePlayerDataCurrent>().experience_factor_1(), 150u);
    EXPECT_EQ(runa.last<GameserverMessagePlayerDataCurrent>().experience_factor_4(), 100u)
        << "clients would tell of a bonus for another 00:00";

    const auto& spells = velmo::game::getSpellTable();
    const auto spell = std::ranges::find_if(
        spells, [](const auto& entry) { return entry.second.premiumOnly && !entry.second.takesParameter(); });
    runa.player.vocation = EVocation(std::countr_zero(quint8(spell->second.allowedProfessions)));
    runa.player.setLevel(400);
    runa.player.mana = runa.player.maxMana;
    runa.say(spell->second.formulaRaw.toStdString());
    EXPECT_THAT(runa.texts(), HasSubstr("needs premium"));
}

TEST_F(LivingWorld, ASummonFollowsItsMasterAndFightsWithHim)
{
    TPeer corvin(world, "Corvin");
    TPlayer& player = corvin.player;
    corvin.goTo(meadow());
    corvin.say("utevo res \"nobody");
    EXPECT_EQ(player.mana, player.maxMana);
    corvin.say("utevo res \"wolf");
    const std::vector<TCreature*> creatures = world.creatures();
    const auto found = std::ranges::find(creatures, &player, &TCreature::master);
    ASSERT_NE(found, creatures.end());
    TCreature* const wolf = *found;
    EXPECT_EQ(player.mana, player.maxMana - 90);
    EXPECT_FALSE(whyNotAttack(world, player, *wolf).isEmpty());

    TCreature& rat = spawn(world, "Giant Rat", player.position + QPoint(3, 0));
    const qint64 experience = player.experience;
    corvin.sendAbout<GameclientMessageAttack>(rat);
    player.equipment.erase(ESlot::Weapon);
    corvin.wait(30'000);
    EXPECT_FALSE(rat.isInWorld) << "its master stands still";
    EXPECT_GT(player.experience, experience);

    corvin.goTo(*onMap("mailbox")->field);
    corvin.wait(1000);
    EXPECT_TRUE(wolf->position.isNear(player.position, 2));
    corvin.send<GameclientMessageQuitGame>();
    EXPECT_EQ(wolf->isInWorld, player.isInWorld);
    kill(world, player);
    EXPECT_FALSE(wolf->isInWorld);
}

TEST_F(LivingWorld, OnlyOthersHearAPlayerDrink)
{
    TPeer brenna(world, "Brenna");
    brenna.goTo(aldric.player.position + QPoint(1, 0));
    brenna.forget();
    aldric.forget();
    aldric.useOn(aldric.carried("health potion"), aldric.player.position);
    EXPECT_THAT(brenna.texts(), HasSubstr("Glug, glug."));
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("Glug"))) << "it would cover him in a fight";
}

/// A wrong name of a thing or an effect would throw.
TEST_F(LivingWorld, EverySpellPotionAndMonsterOfTheTablesWorks)
{
    aldric.goTo(meadow());
    TPlayer& player = aldric.player;
    player.setLevel(400);
    TCreature& victim = spawn(world, "Stone Golem", player.position + Steps[size_t(player.facing)]);
    victim.health = victim.maxHealth = 1'000'000;
    for (const auto& [id, spell] : velmo::game::getSpellTable()) {
        player.vocation = EVocation(std::countr_zero(quint8(spell.allowedProfessions | 16)));
        player.mana = player.maxMana;
        aldric.say(spell.formulaRaw.toStdString() + (spell.takesParameter() ? " \"Tilda" : ""));
        aldric.wait(int(spell.cooldownPrimaryGroup));
    }
    EXPECT_GT(aldric.all<GameserverMessageSpellDelay>().size(), 75u);

    for (const TThing& potion : world.scenery.rules.all("potion")) {
        aldric.useOn(lay(potion.name, player.position), player.position);
        aldric.wait(1000);
        EXPECT_EQ(world.fields[player.position].find(potion.name), nullptr) << potion.name.toStdString();
    }
    for (const TThing& monster : world.scenery.rules.all("monster"))
        kill(world, spawn(world, monster.name, player.position), &player);
    aldric.read();
}

TEST_F(LivingWorld, WhoHidesAgainStaysHiddenAsLong)
{
    const TPosition here = aldric.player.position;
    for (int potion = 0; potion < 2; ++potion) {
        aldric.useOn(lay("invisibility potion", here), here);
        aldric.wait(25'000);
        EXPECT_TRUE(aldric.player.isInvisible());
    }
    aldric.wait(6000);
    EXPECT_FALSE(aldric.player.isInvisible());
}

TEST_F(LivingWorld, ARuneCanBeUsedAsSoonAsItIsMade)
{
    TPeer corvin(world, "Corvin");
    corvin.goTo(meadow());
    give(world, corvin.player, world.scenery.type("blank rune"), 1);
    const int runes = corvin.count("fireball rune");
    corvin.say("adori flam");
    EXPECT_EQ(corvin.count("fireball rune"), runes + 3);
    const TCreature& bear = spawn(world, "Bear", corvin.player.position + QPoint(3, 0));
    corvin.useOn(corvin.carried("fireball rune"), bear.position);
    EXPECT_EQ(corvin.count("fireball rune"), runes + 2);
}

TEST_F(LivingWorld, RunesTellWhichLevelTheyTake)
{
    for (const auto& [id, rune] : velmo::game::getRuneTable()) {
        const TObjectType* const type = world.scenery.findType(id);
        if (type && type->category == "runes")
            EXPECT_EQ(type->thing->value("market.minimum_level").toInt(), rune.minimumCasterLevel)
                << qPrintable(type->name);
    }
}
