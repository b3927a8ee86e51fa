#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/imbuing.pb.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"
#include "velmoprotobuf/protocol/servercreatures.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"
#include "world/subjects/belongings.h"
#include "world/subjects/containers.h"
#include "world/subjects/entering.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/inspection.h"

using namespace localworld;
using testing::HasSubstr;
using testing::Not;

TEST_F(LivingWorld, APlayerWalksToWhatHeUsesAndDoorsOpenAndClose)
{
    const TObjectPointer door = onMap("closed door");
    aldric.goTo(*door->field + QPoint(0, 3));
    aldric.use(door);
    EXPECT_EQ(door->type->name, "closed door");
    aldric.wait(4000);
    ASSERT_EQ(door->type->name, "open door");

    const TPosition outside = aldric.player.position;
    aldric.goTo(*door->field);
    aldric.use(door);
    EXPECT_EQ(door->type->name, "open door") << "nobody is shut into a door";
    aldric.goTo(outside);
    aldric.use(door);
    EXPECT_EQ(door->type->name, "closed door");
}

TEST_F(LivingWorld, ARopeLeadsOutOfAHole)
{
    const TObjectPointer hole = onMap("hole in the ground");
    aldric.goTo(*hole->field);
    aldric.use(hole);
    ASSERT_EQ(aldric.player.position.z, hole->field->z + 1);
    aldric.useOn(aldric.carried("rope"), *onMap("rope spot")->field);
    aldric.wait(3000);
    EXPECT_TRUE(aldric.player.position.isNear(*hole->field));

    aldric.use(hole);
    const TPosition spot = *onMap("rope spot")->field;
    aldric.useOn(world.fields[spot].find("rope"), spot);
    aldric.wait(3000);
    EXPECT_TRUE(aldric.player.position.isNear(*hole->field)) << "with the rope that lies there";
}

TEST_F(LivingWorld, HotkeysCountWhatIsLeft)
{
    const auto useByHotkey = [&](const char* name) {
        aldric.forget();
        const int type = world.scenery.type(name).id;
        auto message = TByteWriter().u8(EFromClient::UseOnCreature).position(TPlace::OffTheMap, TPlace::Anywhere, 0);
        world.receive(aldric.player, message.u16(type).u8(0).u32(aldric.player.id));
        return aldric.texts();
    };
    EXPECT_THAT(useByHotkey("health potion"), HasSubstr("(19 left)"));
    EXPECT_THAT(useByHotkey("health potion"), Not(HasSubstr("left"))) << "too soon";
    EXPECT_THAT(useByHotkey("large health potion"), HasSubstr("You have no large health potion."));
}

TEST_F(LivingWorld, SignsAreReadAndTorchesLit)
{
    aldric.send(aldric.about<GameclientMessageLook>(onMap("signpost")));
    EXPECT_THAT(aldric.texts(), HasSubstr("This is a signpost.\nIt says: West: Velmstead."));
    aldric.use(aldric.carried("torch"));
    EXPECT_GT(aldric.last<GameserverMessageCreatureLight>().creature().light_intensity(), 0u);
    aldric.use(aldric.carried("bread"));
    EXPECT_EQ(aldric.count("bread"), 7);
}

TEST_F(LivingWorld, ThingsAreCalledAsPeopleCallThem)
{
    const std::pair<const char*, const char*> single[] = {
        {"stairs up", "stairs up"},
        {"wooden floor", "a wooden floor"},
        {"top of rock", "a rock"},
        {"shallow water edge", "shallow water"},
        {"ring of ice", "a ring of ice"},
        {"leather armour", "leather armour"},
        {"smoke", "smoke"},
        {"unlit lamppost", "an unlit lamppost"},
        {"dead cyclops", "a dead cyclops"},
    };
    for (const auto& [name, called] : single)
        EXPECT_EQ(world.scenery.type(name).counted(), called);
    const std::pair<const char*, const char*> several[] = {
        {"tooth", "2 teeth"},
        {"bread", "2 loaves of bread"},
        {"small ruby", "2 small rubies"},
        {"grapes", "2 grapes"},
        {"piece of amber", "2 pieces of amber"},
        {"longsword", "2 longswords"},
        {"magnifying glass", "2 magnifying glasses"},
        {"chain armour", "2 suits of chain armour"},
        {"leather boots", "2 pairs of leather boots"},
    };
    for (const auto& [name, called] : several)
        EXPECT_EQ(world.scenery.type(name).counted(2), called);
    EXPECT_EQ(spawn(world, "Unicorn", meadow()).called(), "a unicorn");

    aldric.send(aldric.about<GameclientMessageLook>(onMap("stairs up")));
    EXPECT_THAT(aldric.texts(), HasSubstr("These are stairs up."));
    EXPECT_TRUE(inspectedPlayerRecord(world, aldric.player).contains("Armours"));
}

TEST_F(LivingWorld, ShelvesAreReadAndShovelsDig)
{
    const TObjectPointer shelf = onMap("full bookshelf");
    aldric.goTo(*shelf->field);
    aldric.use(shelf);
    EXPECT_THAT(aldric.last<GameserverMessageEditText>().text(), HasSubstr("book"));
    aldric.goTo(meadow());
    aldric.useOn(aldric.carried("shovel"), aldric.player.position + QPoint(2, 0));
    aldric.wait(2000);
    EXPECT_THAT(aldric.texts(), HasSubstr("You dig"));
}

TEST_F(LivingWorld, AKitBecomesFurnitureThatTurnsAndIsWrappedAgain)
{
    const TPosition field = meadow() + QPoint(1, 0);
    aldric.goTo(meadow());
    const auto toggle = [&](const TObjectPointer& object) {
        aldric.send(aldric.about<GameclientMessageToggleWrapState>(object));
    };
    const auto turn = [&](const TObjectPointer& object) {
        aldric.send(aldric.about<GameclientMessageTurnObject>(object));
    };
    give(world, aldric.player, world.scenery.type("throne kit"), 1);
    toggle(aldric.carried("throne kit"));
    EXPECT_THAT(aldric.texts(), HasSubstr("Put it on the ground first."));

    const TObjectPointer throne = lay("throne kit", field);
    toggle(throne);
    EXPECT_EQ(throne->type->name, "throne");
    std::set<QString> sides;
    for (int i = 0; i < 4; ++i) {
        turn(throne);
        sides.insert(throne->type->name);
    }
    EXPECT_EQ(sides.size(), 4u);
    EXPECT_EQ(throne->type->name, "throne");
    turn(throne);
    toggle(throne);
    EXPECT_EQ(throne->type->name, "throne kit");

    const TObjectPointer table = lay("table", field);
    toggle(table);
    EXPECT_EQ(table->type->name, "table") << "it was there before him";
}

TEST_F(LivingWorld, PilesAreSplitAndJoinedAndNothingGetsLost)
{
    aldric.goTo(meadow());
    const TPosition beside = aldric.player.position + QPoint(1, 0);
    const TObjectPointer backpack = aldric.player.worn(ESlot::Back);
    aldric.use(backpack);
    aldric.move(aldric.carried("gold coin"), TPeer::placeOf(beside), 30);
    aldric.move(aldric.carried("gold coin"), TPeer::placeOf(beside), 7);
    EXPECT_EQ(aldric.count("gold coin"), 50);
    ASSERT_EQ(world.fields[beside].find("gold coin")->amount, 37);
    EXPECT_EQ(aldric.all<GameserverMessageChangeInContainer>().size(), 2u) << "one changed slot, one message";

    lay("gold coin", beside, 80);
    aldric.move(world.fields[beside].find("gold coin"), aldric.placeOf(*backpack));
    aldric.move(world.fields[beside].find("gold coin"), aldric.placeOf(*aldric.carried("gold coin")));
    EXPECT_EQ(aldric.count("gold coin"), 167);
    EXPECT_EQ(world.fields[beside].find("gold coin"), nullptr);
}

TEST_F(LivingWorld, WhatIsPickedUpFromAfarLandsWhereItWasDropped)
{
    const TPosition start = meadow();
    const TObjectPointer backpack = aldric.player.worn(ESlot::Back);
    const TObjectPointer bag = aldric.carried("bag");
    const TObjectPointer other = TObject::make(world.scenery.type("bag"));
    backpack->put(other);
    aldric.use(backpack);
    for (const TObjectPointer& opened : {TObjectPointer(), other}) {
        aldric.goTo(start);
        const TObjectPointer horn = lay("horn", start + QPoint(3, 0));
        aldric.use(bag);
        aldric.move(horn, aldric.placeOf(*bag->content.front()));
        GameclientMessageCloseContainer close;
        close.set_container_id(1);
        aldric.send(close);
        if (opened)
            aldric.use(opened);
        aldric.wait(3000);
        EXPECT_EQ(horn->container, bag.get());
    }
}

TEST_F(LivingWorld, WhatCannotBeMovedStaysWhereItIs)
{
    aldric.goTo(meadow());
    const TObjectPointer backpack = aldric.player.worn(ESlot::Back);
    const TObjectPointer bag = aldric.carried("bag");
    aldric.use(backpack);
    aldric.move(backpack, aldric.placeOf(*bag));
    EXPECT_THAT(aldric.texts(), HasSubstr("Nothing fits into itself."));
    aldric.move(aldric.carried("rope"), aldric.placeOf(*aldric.player.worn(ESlot::Head)));
    EXPECT_THAT(aldric.texts(), HasSubstr("You can't wear it there."));

    while (!bag->isFull())
        bag->put(TObject::make(world.scenery.type("gold ring")));
    aldric.move(aldric.carried("fireball rune"), aldric.placeOf(*bag));
    EXPECT_THAT(aldric.texts(), HasSubstr("The container is full."));
    EXPECT_EQ(aldric.carried("fireball rune")->container, backpack.get());

    const TObjectPointer heavy = lay("backpack", aldric.player.position);
    while (!heavy->isFull())
        heavy->put(TObject::make(world.scenery.type("plate armour")));
    aldric.move(heavy, aldric.placeOf(*backpack));
    EXPECT_TRUE(heavy->field.has_value());
}

TEST_F(LivingWorld, EquipmentChangesPlacesAndFarContainersClose)
{
    aldric.goTo(meadow());
    aldric.move(lay("mace", aldric.player.position), aldric.placeOf(*aldric.player.worn(ESlot::Weapon)));
    EXPECT_EQ(aldric.player.worn(ESlot::Weapon)->type->name, "mace");
    GameclientMessageEquipObject equip;
    equip.mutable_object()->set_type_id(quint32(world.scenery.type("sword").id));
    aldric.send(equip);
    EXPECT_EQ(aldric.player.worn(ESlot::Weapon)->type->name, "sword");
    EXPECT_EQ(aldric.count("mace"), 1);

    auto inspect = aldric.about<GameclientMessageInspectObject>(aldric.carried("sword"));
    aldric.send(inspect);
    EXPECT_EQ(aldric.last<GameserverMessageInspectionList>().entries(0).name(), "a sword");

    aldric.use(lay("bag", aldric.player.position));
    GameclientMessageBrowseField browse;
    *browse.mutable_position() = TPeer::placeOf(aldric.player.position).worldmap().position();
    aldric.send(browse);
    EXPECT_EQ(aldric.last<GameserverMessageContainer>().name(), "Browse Field");
    aldric.goTo(aldric.player.position + QPoint(2, 0));
    EXPECT_EQ(aldric.all<GameserverMessageCloseContainer>().size(), 2u);
}

TEST_F(LivingWorld, WhatTheBackpackHasNoRoomForStaysOn)
{
    const TObjectPointer bag = aldric.carried("bag"), mace = TObject::make(world.scenery.type("mace"));
    const auto weaponAfterEquipping = [&](const char* name) {
        GameclientMessageEquipObject equip;
        equip.mutable_object()->set_type_id(quint32(world.scenery.type(name).id));
        aldric.send(equip);
        const TObjectPointer weapon = aldric.player.worn(ESlot::Weapon);
        return weapon ? weapon->type->name : "none";
    };
    for (const TObjectPointer& container : {aldric.player.worn(ESlot::Back), bag}) {
        while (!container->isFull())
            container->put(TObject::make(world.scenery.type("gold ring")));
    }
    EXPECT_EQ(weaponAfterEquipping("sword"), "sword");
    aldric.player.wear(ESlot::Belt, mace);
    EXPECT_EQ(weaponAfterEquipping("mace"), "sword");

    world.take(*bag->content.front());
    bag->put(world.take(*mace));
    EXPECT_EQ(weaponAfterEquipping("mace"), "mace");
    EXPECT_EQ(aldric.count("sword"), 1) << "in its place";
}

TEST_F(LivingWorld, WhoLooksAtAnImbuedThingReadsWhatIsBoundToItAndForHowLong)
{
    const TObjectPointer sword = aldric.carried("sword");
    const TThing& imbuement = world.scenery.rules.find("imbuement", "Faint Frosting");
    const auto look = [&] {
        aldric.forget();
        aldric.send(aldric.about<GameclientMessageLook>(sword));
        aldric.send(aldric.about<GameclientMessageInspectObject>(sword));
        return aldric.texts();
    };
    sword->bindings[0] = {&imbuement, world.now() + 60 * 60 * 1000};
    aldric.wait(60 * 1000);
    EXPECT_THAT(look(), HasSubstr("Faint Frosting, 00:59 hours left"));
    const auto inspected = aldric.last<GameserverMessageInspectionList>().entries(0);
    ASSERT_EQ(inspected.imbuement_slots_size(), 1);
    EXPECT_TRUE(std::ranges::any_of(inspected.details(), [](auto& detail) {
        return detail.key() == "Imbuement slots";
    })) << "as in the market";
    EXPECT_EQ(int(inspected.imbuement_slots(0)), imbuement.value("icon").toInt());
    aldric.wait(60 * 60 * 1000);
    EXPECT_THAT(look(), Not(HasSubstr("Frosting")));
    EXPECT_EQ(aldric.last<GameserverMessageInspectionList>().entries(0).imbuement_slots_size(), 0);
}

TEST_F(LivingWorld, OnlyAnImbuementThatLastsCostsSomethingToClear)
{
    const TObjectPointer table = onMap("alchemist's table");
    const TThing& imbuement = world.scenery.rules.find("imbuement", "Faint Frosting");
    aldric.goTo(*table->field + QPoint(1, 0));
    const qint64 balance = aldric.player.bankBalance + cashOf(world, aldric.player);
    for (const int cost : {0, imbuement.value("clearing").toInt()}) {
        aldric.carried("sword")->bindings[0] = {&imbuement, world.now() + 1000};
        aldric.use(table);
        aldric.wait(cost == 0 ? 1000 : 0);
        aldric.forget();
        aldric.send<GameclientMessageApplyClearingCharm>();
        EXPECT_FALSE(aldric.last<GameserverMessageImbuingDialogRefresh>().imbuement_slots(0).occupied());
        EXPECT_EQ(aldric.player.bankBalance + cashOf(world, aldric.player), balance - cost);
    }
}

TEST_F(LivingWorld, TheDepotHasPagesAStashAndASearch)
{
    const TObjectPointer chest = onMap("depot chest");
    aldric.goTo(*chest->field + QPoint(0, 1));
    EXPECT_TRUE(aldric.last<GameserverMessageSpecialContainersAvailable>().first_available());
    aldric.use(chest);
    aldric.use(aldric.player.locker->content.front());
    GameclientMessageSeekInContainer seek;
    seek.set_container_id(1);
    seek.set_index(aldric.last<GameserverMessageContainer>().capacity());
    aldric.send(seek);
    EXPECT_EQ(aldric.last<GameserverMessageContainer>().first_index(), seek.index());
    const auto content = contentOf(world, aldric.player.client.containers.at(1));
    aldric.move(content[seek.index()], aldric.placeOf(*aldric.player.worn(ESlot::Back)));
    EXPECT_EQ(aldric.last<GameserverMessageDeleteInContainer>().slot(), seek.index());

    const int potion = world.scenery.type("health potion").id;
    auto stow = aldric.about<GameclientMessageStashAction>(aldric.carried("health potion"));
    stow.set_count(15);
    aldric.send(stow);
    EXPECT_EQ(aldric.player.stash[potion], 365);
    GameclientMessageStashAction retrieve;
    retrieve.set_action(3);
    retrieve.mutable_object()->set_type_id(quint32(potion));
    retrieve.set_count(120);
    aldric.send(retrieve);
    EXPECT_EQ(aldric.count("health potion"), 125);
    EXPECT_EQ(aldric.last<GameserverMessageStash>().entries_size(), 5);

    aldric.send<GameclientMessageOpenDepotSearch>();
    EXPECT_GT(aldric.last<GameserverMessageDepotSearchResult>().entries_size(), 20);
    GameclientMessageDepotSearchType search;
    search.set_type_id(quint32(potion));
    aldric.send(search);
    EXPECT_EQ(aldric.last<GameserverMessageDepotSearchDetailList>().depot_count(), 40u);
    ObjectPosition found;
    found.mutable_depot_search_inbox()->set_index(0);
    GameclientMessageMoveObject move;
    *move.mutable_source() = found;
    move.mutable_object()->set_type_id(quint32(potion));
    *move.mutable_destination() = aldric.placeOf(*aldric.player.worn(ESlot::Back));
    move.set_count(2);
    aldric.send(move);
    EXPECT_EQ(aldric.last<GameserverMessageDepotSearchDetailList>().inbox_count(), 3u);

    aldric.goTo(meadow());
    EXPECT_EQ(aldric.all<GameserverMessageCloseDepotSearch>().size(), 1u);
    EXPECT_TRUE(aldric.player.client.containers.empty());
}

TEST_F(LivingWorld, ALetterIsWrittenAndReachesAnInbox)
{
    const TObjectPointer letter = aldric.carried("letter");
    const TPosition mailbox = *onMap("mailbox")->field;
    aldric.goTo(mailbox + QPoint(-1, 0));
    aldric.move(letter, TPeer::placeOf(mailbox));
    ASSERT_EQ(aldric.count("letter"), 1) << "it names nobody";

    aldric.use(letter);
    GameclientMessageEditText edit;
    edit.set_text_id(aldric.last<GameserverMessageEditText>().text_id());
    edit.set_text("brenna\nCome to the inn.");
    aldric.send(edit);
    aldric.move(letter, TPeer::placeOf(mailbox));
    EXPECT_EQ(&letter->outermost(), world.character("Brenna")->locker.get());
    EXPECT_EQ(letter->author, "Aldric");
}

TEST_F(LivingWorld, OnlyWhoComesForTheFirstTimeFindsHisBackpackOpen)
{
    world.isLively = true;
    TPlayer& brenna = *world.character("Brenna");
    for (const size_t open : {1, 0}) {
        TPeer client(world, "Brenna");
        EXPECT_EQ(brenna.client.containers.size(), open);
        client.send<GameclientMessageCloseContainer>();
        logOut(world, brenna);
    }
}

TEST_F(LivingWorld, APlayerComesBackWithWhateverHeHasLeft)
{
    world.isLively = true;
    TPlayer& brenna = *world.character("Brenna");
    // The store inbox is the last one, and stays.
    for (size_t worn = brenna.equipment.size(); worn > 1; --worn) {
        TPeer client(world, "Brenna");
        ASSERT_TRUE(brenna.isInWorld);
        client.move(brenna.equipment.begin()->second, TPeer::placeOf(brenna.position));
        ASSERT_EQ(brenna.equipment.size(), worn - 1);
        logOut(world, brenna);
        brenna.record<TLastContainers>() = {};
    }
    const TPeer client(world, "Brenna");
    EXPECT_TRUE(brenna.isInWorld);
}

/// Whatever a client sends, the world goes on and tells the others the truth.
TEST_F(LivingWorld, SurvivesNonsense)
{
    world.isStill = false;
    world.isLively = true;
    std::optional<TPeer> client(std::in_place, world, "Brenna");
    TPlayer& brenna = client->player;
    const TPosition here = brenna.position;
    for (int round = 0; round < 20000; ++round) {
        TByteWriter nonsense;
        nonsense.u8(world.between(40, 243));
        for (int part = 0; part < 4; ++part) {
            const TObjects carried = brenna.carried();
            const int typeId =
                carried.empty() ? 0 : carried[size_t(world.between(0, int(carried.size()) - 1))]->type->id;
            switch (world.between(0, 4)) {
            case 0:
                nonsense.position(TPlace::OffTheMap, world.chance(50) ? world.between(0, 12) : world.between(64, 66),
                                  world.between(0, 5));
                nonsense.u16(world.chance(50) ? typeId : 0).u8(world.between(0, 3));
                break;
            case 1:
                nonsense.position(here + QPoint(world.between(-2, 2), world.between(-2, 2)));
                break;
            case 2:
                nonsense.u32(world.between(0, 7));
                break;
            default:
                nonsense.u8(world.between(0, 5));
            }
        }
        try {
            world.receive(brenna, nonsense);
        } catch (const std::runtime_error&) {
            // The server would close the connection.
        }
        if (round % 200 == 0) {
            aldric.wait(100);
            logOut(world, brenna);
            client.emplace(world, "Brenna");
            client->goTo(here);
        }
    }
}

TEST_F(LivingWorld, WhoUsesWhatHasNoUseHearsWhatElseToDo)
{
    const TPosition field = meadow();
    aldric.goTo(field);
    const auto answer = [&](const TObjectPointer& object) {
        aldric.forget();
        aldric.use(object);
        return aldric.texts();
    };
    EXPECT_THAT(answer(lay("gold coin", field + QPoint(1, 0))), HasSubstr("Drag it into your bag."));
    EXPECT_THAT(answer(world.fields[field].objects.front()), HasSubstr("the menu changes your outfit"));
    EXPECT_THAT(answer(lay("bush", field + QPoint(0, 1))), HasSubstr("You can't use that.\n"));
    EXPECT_EQ(answer(world.fields[field + QPoint(-1, 0)].objects.front()), "") << "a monster has just left it";
    EXPECT_EQ(answer(lay("dirt edge", field + QPoint(-1, 0))), "");

    give(world, aldric.player, world.scenery.type("dagger"), 1);
    const TObjectPointer dagger = aldric.carried("dagger");
    EXPECT_THAT(answer(dagger), HasSubstr("Drag it onto its slot"));
    world.take(*dagger);
    aldric.player.wear(ESlot::Belt, dagger);
    EXPECT_THAT(answer(dagger), Not(HasSubstr("Drag")));
}

TEST_F(LivingWorld, WhatIsGivenIntoAnInnerBagIsFoundThere)
{
    TObject& backpack = *aldric.player.worn(ESlot::Back);
    backpack.content.clear();
    const TObjectPointer bag = TObject::make(*backpack.type);
    backpack.put(bag);
    const TObjectType& letter = world.scenery.type("letter");
    while (!backpack.isFull())
        give(world, aldric.player, letter, 1);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("Look")));
    give(world, aldric.player, letter, 1);
    EXPECT_EQ(bag->content.size(), 1u);
    EXPECT_THAT(aldric.texts(), HasSubstr("Look into the backpack inside your backpack."));

    openContainer(aldric.player, *bag);
    EXPECT_EQ(aldric.last<GameserverMessageContainer>().name(), "inner backpack");
}

TEST_F(LivingWorld, AChestHoldsSomethingOnceForEachCharacter)
{
    const TObjectPointer chest = onMap("chest");
    const auto findsIn = [&](TPeer& finder, const TObjectPointer& opened) {
        opened->content.clear();
        finder.goTo(*opened->field);
        finder.use(opened);
        const size_t finds = opened->content.size();
        finder.use(opened);
        finder.goTo(meadow());
        return finds;
    };
    TPeer brenna(world, "Brenna");
    EXPECT_GT(findsIn(aldric, chest), 0u);
    EXPECT_EQ(findsIn(aldric, chest), 0u);
    EXPECT_GT(findsIn(brenna, chest), 0u);
    EXPECT_EQ(findsIn(aldric, lay("chest", meadow())), 0u) << "who has bought one fills it himself";
}
