#include "config/sidebaroptionrecords.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/playerdata.h"
#include "game/playergameactionhandler.h"
#include "game/playerprotocolmessagehandler.h"
#include "game/spells/cooldownstorage.h"
#include "input/gameactions.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientplayer.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"
#include "world/smallworld.h"

#include <gmock/gmock.h>

using namespace velmo::game;
using namespace velmo::input;
using namespace velmo::protobuf::protocol;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PlayerHandlers : testing::Test, TSmallWorld {
    const std::shared_ptr<TPlayerData> player = std::make_shared<TPlayerData>();
    const std::shared_ptr<TCooldownStorage> cooldowns = std::make_shared<TCooldownStorage>();
    TPlayerProtocolMessageHandler messages{player, creatures, cooldowns, clock, false};
    TPlayerGameActionHandler actions{creatures, player};
    TGameProtocolMessageHandler game{speeds, factory, clock};
};

}

TEST_F(PlayerHandlers, SortSkillsAndKeepTheTournamentsBonus)
{
    GameserverMessageLoginSuccess login;
    login.set_tournament_experience_percent(-25);
    messages.handleLoginSuccessMessage(login);
    GameserverMessagePlayerDataCurrent current;
    current.set_experience_factor_1(100);
    current.set_experience_factor_4(150);
    messages.handlePlayerDataCurrentMessage(current);
    EXPECT_EQ(player->experienceGainFactors(), (TExperienceGainFactors{1, 0, 0, 1.5, -0.25}));

    GameserverMessagePlayerSkills skills;
    skills.mutable_skill_2()->set_value(12);
    skills.mutable_skill_5()->set_base_value(15);
    skills.mutable_skill_7()->set_second_base_value(17);
    skills.mutable_capacity()->set_value(47000);
    messages.handlePlayerSkillsMessage(skills);
    EXPECT_EQ(player->skill(ESkillType::FistFighting).value, 12);
    EXPECT_EQ(player->skill(ESkillType::AxeFighting).baseValue, 15);
    EXPECT_EQ(player->skill(ESkillType::Shielding).loyaltyValue, 17);
    EXPECT_EQ(player->capacity(), 47000);
}

TEST_F(PlayerHandlers, ShowChosenTacticsAtOnceThenWhatTheServerTells)
{
    actions.handleGameAction(makeGameAction<TGameActionSetTactics>(1, false, true, 0));
    EXPECT_TRUE(player->secureModeEnabled());
    GameserverMessageSetTactics tactics;
    tactics.set_combat_mode(1);
    messages.handleSetTacticsMessage(tactics);
    EXPECT_FALSE(player->secureModeEnabled());
}

TEST_F(PlayerHandlers, RefuseUnknownTacticsAndBlessingsAsAWhole)
{
    GameserverMessageSetTactics tactics;
    tactics.set_combat_mode(1);
    tactics.set_pvp_mode(4);
    EXPECT_THROW(messages.handleSetTacticsMessage(tactics), std::runtime_error);
    EXPECT_THROW(actions.handleGameAction(makeGameAction<TGameActionSetTactics>(1, false, false, 4)),
                 std::runtime_error);
    EXPECT_EQ(player->combatMode(), 2);

    GameserverMessageBlessings blessings;
    blessings.add_blessings(1);
    blessings.set_blessing_status(3);
    messages.handleBlessingsMessage(blessings);
    EXPECT_TRUE(player->hasAdventurersBlessing());
    EXPECT_EQ(player->blessingStatus(), EBlessingStatus::Full);
    blessings.set_blessings(0, 3);
    EXPECT_THROW(messages.handleBlessingsMessage(blessings), std::invalid_argument);
    EXPECT_THAT(player->blessings(), ElementsAre(1));
}

TEST_F(PlayerHandlers, OfferTheFirstOutfitWhenTheWornOneIsMissing)
{
    GameserverMessageOutfit message;
    message.mutable_current_outfit()->set_look_type(7);
    message.mutable_current_outfit()->set_addons(3);
    message.set_current_summon_id(4);
    for (const quint32 id : {5, 6}) {
        AvailableOutfitData* offer = message.add_outfits();
        offer->set_look_type(id);
        offer->set_availability(int(id - 5));
        offer->set_store_offer_id(900);
        message.add_both_gender_outfits()->set_male_look_type(5);
    }
    auto data = readSelectOutfitDialogData(message);
    EXPECT_EQ(std::tuple(data.outfitID, data.addOns, data.summonID), std::tuple(5, 0, 0));
    EXPECT_EQ(std::pair(data.outfits[0].storeOfferID, data.outfits[1].storeOfferID), std::pair(0, 900));
    EXPECT_EQ(data.bothGenderOutfits.size(), 1u);

    message.mutable_current_outfit()->set_look_type(6);
    message.add_summons()->set_look_type(8);
    data = readSelectOutfitDialogData(message);
    EXPECT_EQ(std::tuple(data.outfitID, data.addOns, data.summonID), std::tuple(6, 3, 8));
    message.set_current_summon_id(0);
    EXPECT_EQ(readSelectOutfitDialogData(message).summonID, 0) << "the player wants none";
}

TEST_F(PlayerHandlers, SendPathsInTheServersDirections)
{
    using enum velmo::worldmap::ECreatureMoveDirection;
    std::vector<int> sent;
    QObject::connect(&messages, &TPlayerProtocolMessageHandler::sendGoPath,
                     [&](const auto& path) { sent.assign(path.directions().begin(), path.directions().end()); });
    EXPECT_THROW(messages.goPath({North, None}), std::invalid_argument);
    EXPECT_THAT(sent, IsEmpty());
    messages.goPath({East, NorthEast, North, NorthWest, West, SouthWest, South, SouthEast});
    EXPECT_THAT(sent, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
}

TEST_F(PlayerHandlers, ToggleTheMountOnceThereIsACharacter)
{
    std::vector<bool> sent;
    QObject::connect(&actions, &TPlayerGameActionHandler::publishGameAction, &actions,
                     &TPlayerGameActionHandler::handleGameAction);
    QObject::connect(&actions, &TPlayerGameActionHandler::sendMount,
                     [&](const auto& mount) { sent.push_back(mount.mounted()); });
    const auto toggle = makeGameAction<TGameActionToggleMounted>();
    actions.handleGameAction(toggle);
    const auto character = spawn(PlayerId);
    actions.handleGameAction(toggle);
    character->setMounted(true);
    actions.handleGameAction(toggle);
    EXPECT_THAT(sent, ElementsAre(true, false));
}

TEST_F(PlayerHandlers, DressAndRenameAHireling)
{
    GameclientMessageSetHirelingName renamed;
    QObject::connect(&actions, &TPlayerGameActionHandler::sendSetHirelingName,
                     [&](const auto& name) { renamed = name; });
    actions.handleGameAction(makeGameAction<TGameActionSetHirelingName>("Odo", /*objectId=*/5, /*creatureId=*/7));
    EXPECT_EQ(std::tuple(renamed.name(), renamed.first_value(), renamed.second_value()), std::tuple("Odo", 7u, 5u));

    GameclientMessageSetOutfit sent;
    QObject::connect(&actions, &TPlayerGameActionHandler::sendSetOutfit, [&](const auto& outfit) { sent = outfit; });
    actions.handleGameAction(
        makeGameAction<TGameActionSetHirelingOutfit>(payload::THirelingOutfit{9, {1, 2, 3, 4}, false, true, 77}));
    EXPECT_EQ(std::tuple(sent.kind(), sent.outfit().addons(), sent.outfit().colors().legs(), sent.value()),
              std::tuple(1, 2u, 3u, 77u));
}

TEST_F(PlayerHandlers, EnterTheWorldAfterADeathOnlyWhenThePlayerSaysSo)
{
    int entered = 0;
    std::vector<std::pair<EDeathType, int>> deaths;
    QObject::connect(&game, &TGameProtocolMessageHandler::sendEnterWorldMessage, [&] { ++entered; });
    QObject::connect(&game, &TGameProtocolMessageHandler::requestOpenDeathDialog,
                     [&](EDeathType type, int factor) { deaths.emplace_back(type, factor); });
    game.handlePendingStateEnteredMessage({});
    EXPECT_EQ(entered, 1);

    for (const auto& [type, fairness] : {std::pair(0, 70), {0, 100}, {1, 70}, {2, 70}}) {
        GameserverMessageDead dead;
        dead.set_death_type(type);
        dead.set_regular_death_value(quint32(fairness));
        game.handleDeadMessage(dead);
    }
    using enum EDeathType;
    EXPECT_THAT(deaths, ElementsAre(std::pair(Unfair, 70), std::pair(Regular, 0), std::pair(AdventurersBlessing, 0),
                                    std::pair(NoPenalty, 0)));
    game.handlePendingStateEnteredMessage({});
    EXPECT_EQ(entered, 1);
    game.emitSendEnterWorldMessage();
    game.handlePendingStateEnteredMessage({});
    EXPECT_EQ(entered, 3);
}

TEST_F(PlayerHandlers, PassInspectionsOnToTheirDialogs)
{
    std::vector<TInspectObjectData> objects, equipment;
    QObject::connect(&game, &TGameProtocolMessageHandler::inspectObjectDataReceived,
                     [&](const auto& list) { objects = list; });
    QObject::connect(&game, &TGameProtocolMessageHandler::requestOpenInspectPlayerDialog,
                     [&](const auto& list) { equipment = list; });
    GameserverMessageInspectionList message;
    InspectObjectInformation* coins = message.add_entries();
    coins->mutable_object()->set_type_id(Coins);
    coins->mutable_object()->MutableExtension(CumulativeObject::extension)->set_count(25);
    coins->set_slot(10);
    message.add_entries()->mutable_outfit()->set_look_type(Human);

    game.handleInspectionListMessage(message);
    ASSERT_EQ(objects.size(), 2u);
    EXPECT_EQ(objects[0].textOnSprite, "25");
    EXPECT_EQ(objects[0].inventorySlot, 10);
    EXPECT_EQ(objects[1].inventorySlot, TInspectObjectData::NoInventorySlot);
    EXPECT_EQ(objects[1].appearanceInstance->getAppearanceType().id, Human);
    EXPECT_EQ(equipment.size(), 0u);

    message.set_inspection_type(1);
    game.handleInspectionListMessage(message);
    EXPECT_EQ(equipment.size(), 2u);
}
