#include "game/playerprotocolmessagehandler.h"

#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/blessings.h"
#include "game/playerdata.h"
#include "game/skillvalue.h"
#include "game/spells/cooldownstorage.h"
#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "shared/resource.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servercreatures.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"
#include "walking/playermovementintenthandler.h"

namespace velmo::game {

using namespace protobuf::protocol;
using std::chrono::minutes;
using std::chrono::seconds;
using TWalker = walking::TPlayerMovementIntentHandler;

namespace {

using TSkills = GameserverMessagePlayerSkills;
constexpr struct {
    const SkillInfo& (TSkills::*field)() const;
    ESkillType type;
} SkillFields[] = {
    {&TSkills::skill_1, ESkillType::MagicLevel},        {&TSkills::skill_2, ESkillType::FistFighting},
    {&TSkills::skill_3, ESkillType::ClubFighting},      {&TSkills::skill_4, ESkillType::SwordFighting},
    {&TSkills::skill_5, ESkillType::AxeFighting},       {&TSkills::skill_6, ESkillType::DistanceFighting},
    {&TSkills::skill_7, ESkillType::Shielding},         {&TSkills::skill_8, ESkillType::Fishing},
    {&TSkills::skill_9, ESkillType::CriticalHitChance}, {&TSkills::skill_10, ESkillType::CriticalExtraDamage},
    {&TSkills::skill_11, ESkillType::LifeLeechChance},  {&TSkills::skill_12, ESkillType::LifeLeechAmount},
    {&TSkills::skill_13, ESkillType::ManaLeechChance},  {&TSkills::skill_14, ESkillType::ManaLeechAmount},
};

/// By ECreatureMoveDirection. The server counts from the east, against the clock.
constexpr int WireDirections[worldmap::StepDirectionCount] = {3, 2, 1, 8, 7, 6, 5, 4};
/// By vocation, from the knight on.
constexpr const char* HotkeyPresets[] = {"Knight", "Paladin", "Sorcerer", "Druid"};

/// More than the highest level needs. Sums and rates of it stay within 64 bits.
constexpr quint64 MostExperience = 10'000'000'000'000'000;

double fromPercent(double percent)
{
    return percent / 100;
}

}

TPlayerProtocolMessageHandler::TPlayerProtocolMessageHandler(std::shared_ptr<TPlayerData> playerData,
                                                             std::shared_ptr<creatures::TCreatureStorage> creatures,
                                                             std::shared_ptr<TCooldownStorage> cooldowns,
                                                             std::shared_ptr<shared::IClockService> clock,
                                                             bool inspectPlayerAllowAll)
    : playerData(std::move(playerData))
    , creatures(std::move(creatures))
    , cooldowns(std::move(cooldowns))
    , clock(std::move(clock))
    , inspectPlayerAllowAll(inspectPlayerAllowAll)
{
    qRegisterMetaType<std::shared_ptr<TSelectOutfitDialogData>>();
}

void TPlayerProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using THandler = TPlayerProtocolMessageHandler;
    receive(queue, this, &THandler::handlePlayerDataBasicMessage, &THandler::handlePlayerDataCurrentMessage,
            &THandler::handlePlayerSkillsMessage, &THandler::handlePlayerStateMessage,
            &THandler::handleCreatureSpeedMessage, &THandler::handleSetTacticsMessage,
            &THandler::handleBlessingsMessage, &THandler::handleLoginSuccessMessage,
            &THandler::handleResourceBalanceMessage, &THandler::handlePlayerDataTournamentMessage,
            &THandler::handleTournamentInformationMessage, &THandler::handleSpellDelayMessage,
            &THandler::handleSpellGroupDelayMessage, &THandler::handleMultiUseDelayMessage,
            &THandler::handleOutfitMessage, &THandler::handleSwitchPresetMessage,
            &THandler::handleHirelingNameChangeMessage, &THandler::handleSnapBackMessage, &THandler::handleStopMessage);
    send(this, queue, &THandler::sendGoNorth, &THandler::sendGoNorthEast, &THandler::sendGoEast,
         &THandler::sendGoSouthEast, &THandler::sendGoSouth, &THandler::sendGoSouthWest, &THandler::sendGoWest,
         &THandler::sendGoNorthWest, &THandler::sendRotateNorth, &THandler::sendRotateEast, &THandler::sendRotateSouth,
         &THandler::sendRotateWest, &THandler::sendStop, &THandler::sendCancel, &THandler::sendGoPath);
}

void TPlayerProtocolMessageHandler::receiveLiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TPlayerProtocolMessageHandler::handleWorldEnteredMessage);
}

// Its values

void TPlayerProtocolMessageHandler::handlePlayerDataBasicMessage(const GameserverMessagePlayerDataBasic& message)
{
    playerData->setVocation(creatures::EVocation(protocol::convertProtobufVocation(message.vocation())));
    playerData->setPromoted(message.promoted());
    playerData->setHasReachedMain(message.has_reached_main());
    playerData->setShowManaShield(message.show_mana_shield());
    playerData->clearKnownSpells();
    for (const quint32 spell : message.known_spells())
        playerData->addKnownSpell(quint8(spell));
}

void TPlayerProtocolMessageHandler::handlePlayerDataCurrentMessage(const GameserverMessagePlayerDataCurrent& message)
{
    TPlayerData& player = *playerData;
    player.setHitPoints(quint16(message.hit_points()));
    player.setMaxHitPoints(quint16(message.max_hit_points()));
    player.setFreeCapacity(qint32(message.free_capacity()));
    player.setExperience(qint64(std::min<quint64>(message.experience(), MostExperience)));
    player.setLevel(quint16(message.level()));
    player.setLevelPercent(quint8(message.level_percent()));
    player.setExperienceGainFactors({.baseRate = fromPercent(message.experience_factor_1()),
                                     .lowLevelBonus = fromPercent(message.experience_factor_2()),
                                     .storeBoost = fromPercent(message.experience_factor_3()),
                                     .huntingFactor = fromPercent(message.experience_factor_4()),
                                     .tournamentBonus = player.experienceGainFactors().tournamentBonus});
    player.setMana(quint16(message.mana()));
    player.setMaxMana(quint16(message.max_mana()));
    player.setSoulPoints(quint8(message.soul_points()));
    player.setBaseSpeed(quint16(message.base_speed()));
    player.setStamina(minutes(message.stamina_minutes()));
    player.setFood(seconds(message.food_seconds()));
    player.setOfflineTraining(minutes(message.offline_training_minutes()));
    player.setStoreXpBoostRemaining(seconds(message.experience_boost_seconds()));
    player.setStoreXpBoostButtonVisible(message.experience_boost_flag());
    player.setManaShield(quint16(message.mana_shield()));
    player.setMaxManaShield(quint16(message.max_mana_shield()));
}

void TPlayerProtocolMessageHandler::handlePlayerSkillsMessage(const GameserverMessagePlayerSkills& message)
{
    for (const auto& [field, type] : SkillFields) {
        playerData->setSkill(type, readSkillValue((message.*field)()));
    }
    playerData->setCapacity(qint32(message.capacity().value()));
    playerData->setBaseCapacity(qint32(message.capacity().base_value()));
}

void TPlayerProtocolMessageHandler::handlePlayerStateMessage(const GameserverMessagePlayerState& message)
{
    std::vector<EPlayerState> states;
    for (const qint32 state : message.states())
        states.push_back(EPlayerState(state));
    playerData->setPlayerStates(states);
}

void TPlayerProtocolMessageHandler::handleCreatureSpeedMessage(const GameserverMessageCreatureSpeed& message)
{
    const auto player = creatures->getPlayerCreature();
    if (player && player->getId() == message.creature().creature_id())
        playerData->setSpeedAndBaseSpeed(quint16(message.creature().speed()), quint16(message.base_speed()));
}

void TPlayerProtocolMessageHandler::handleSetTacticsMessage(const GameserverMessageSetTactics& message)
{
    const int combatMode = protocol::CombatModes.toClient(message.combat_mode());
    const int pvpMode = protocol::PvpModes.toClient(message.pvp_mode());
    playerData->setCombatMode(combatMode);
    playerData->setChaseEnabled(message.chase_mode());
    playerData->setSecureModeEnabled(message.secure_mode());
    playerData->setPvpMode(pvpMode);
}

void TPlayerProtocolMessageHandler::handleBlessingsMessage(const GameserverMessageBlessings& message)
{
    for (const int blessing : message.blessings()) {
        if (!isBlessing(blessing))
            throw std::invalid_argument("invalid enum value");
    }
    playerData->setBlessings({message.blessings().begin(), message.blessings().end()});

    const qint64 status = qint64(message.blessing_status()) - 1;
    if (status < int(EBlessingStatus::None) || status > int(EBlessingStatus::Full))
        throw std::invalid_argument("invalid enum value");
    playerData->setBlessingStatus(EBlessingStatus(status));
}

void TPlayerProtocolMessageHandler::handleLoginSuccessMessage(const GameserverMessageLoginSuccess& message)
{
    playerData->setExportModeButtonEnable(message.export_mode_button_enabled());
    TExperienceGainFactors factors = playerData->experienceGainFactors();
    factors.tournamentBonus = fromPercent(message.tournament_experience_percent());
    playerData->setExperienceGainFactors(factors);
}

void TPlayerProtocolMessageHandler::handleResourceBalanceMessage(const GameserverMessageResourceBalance& message)
{
    const auto amount = qint64(message.amount());
    if (message.resource_type() == shared::EResource::BankGold)
        playerData->setBankGoldBalance(amount);
    else if (message.resource_type() == shared::EResource::InventoryGold)
        playerData->setInventoryGoldBalance(amount);
    else if (message.resource_type() == shared::EResource::GuildBankGold)
        playerData->setGuildBankGoldBalance(amount);
}

void TPlayerProtocolMessageHandler::handlePlayerDataTournamentMessage(
    const GameserverMessagePlayerDataTournament& message)
{
    playerData->setTournamentPlaytime(
        protocol::TournamentPlaytimeTypes.toClient<ETournamentPlaytimeType>(message.playtime_type()),
        seconds(message.daily_remaining_seconds()), seconds(message.total_remaining_seconds()));
}

void TPlayerProtocolMessageHandler::handleTournamentInformationMessage(
    const GameserverMessageTournamentInformation& message)
{
    if (message.has_playtime())
        playerData->setPlaytimeReductionOnActiveBattleSign(message.playtime().playtime_flag());
}

// Cooldowns

void TPlayerProtocolMessageHandler::handleSpellDelayMessage(const GameserverMessageSpellDelay& message)
{
    cooldowns->setSpellCooldown(ESpell(quint8(message.spell_id())), clock->nowMilliseconds() + message.delay());
}

void TPlayerProtocolMessageHandler::handleSpellGroupDelayMessage(const GameserverMessageSpellGroupDelay& message)
{
    const qint64 now = clock->nowMilliseconds();
    cooldowns->setSpellGroupCooldown(ESpellGroup(quint8(message.spell_group())), now, now + message.delay());
}

void TPlayerProtocolMessageHandler::handleMultiUseDelayMessage(const GameserverMessageMultiUseDelay& message)
{
    const qint64 now = clock->nowMilliseconds();
    cooldowns->setMultiUseCooldown(now, now + message.delay());
}

// What the server wants of the client

void TPlayerProtocolMessageHandler::handleWorldEnteredMessage(const GameserverMessageWorldEntered&)
{
    using namespace input::EGameActionType;
    emit publishGameAction(input::makeGameAction<input::TGameActionSimple>(
        inspectPlayerAllowAll ? AllowEveryoneToInspectPlayer : DontAllowEveryoneToInspectPlayer));
    emit worldEntered();
}

void TPlayerProtocolMessageHandler::handleOutfitMessage(const GameserverMessageOutfit& message)
{
    emit showSelectOutfitDialog(std::make_shared<TSelectOutfitDialogData>(readSelectOutfitDialogData(message)));
}

void TPlayerProtocolMessageHandler::handleSwitchPresetMessage(const GameserverMessageSwitchPreset& message)
{
    const std::size_t index = std::size_t(message.preset()) - std::size_t(creatures::EVocation::Knight);
    if (index < std::size(HotkeyPresets))
        emit publishGameAction(
            input::makeGameAction<input::TGameActionTryToSwitchHotkeySet>(HotkeyPresets[index], true));
}

void TPlayerProtocolMessageHandler::handleHirelingNameChangeMessage(const GameserverMessageHirelingNameChange& message)
{
    emit showHirelingNameChangeConfiguration(message.hireling_creature_id(), message.hireling_data());
}

// Walking

template <typename Message>
void TPlayerProtocolMessageHandler::relay(void (TWalker::*wish)(),
                                          void (TPlayerProtocolMessageHandler::*signal)(const Message&))
{
    connect(movementIntentHandler.get(), wish, this, [this, signal] { emit(this->*signal)({}); });
}

void TPlayerProtocolMessageHandler::setMovementIntentHandler(std::shared_ptr<TWalker> handler)
{
    using THandler = TPlayerProtocolMessageHandler;
    movementIntentHandler = std::move(handler);
    relay(&TWalker::sendGoNorth, &THandler::sendGoNorth);
    relay(&TWalker::sendGoNorthEast, &THandler::sendGoNorthEast);
    relay(&TWalker::sendGoEast, &THandler::sendGoEast);
    relay(&TWalker::sendGoSouthEast, &THandler::sendGoSouthEast);
    relay(&TWalker::sendGoSouth, &THandler::sendGoSouth);
    relay(&TWalker::sendGoSouthWest, &THandler::sendGoSouthWest);
    relay(&TWalker::sendGoWest, &THandler::sendGoWest);
    relay(&TWalker::sendGoNorthWest, &THandler::sendGoNorthWest);
    relay(&TWalker::sendRotateNorth, &THandler::sendRotateNorth);
    relay(&TWalker::sendRotateEast, &THandler::sendRotateEast);
    relay(&TWalker::sendRotateSouth, &THandler::sendRotateSouth);
    relay(&TWalker::sendRotateWest, &THandler::sendRotateWest);
    relay(&TWalker::sendStop, &THandler::sendStop);
    connect(movementIntentHandler.get(), &TWalker::sendGoPath, this, &THandler::goPath);
}

void TPlayerProtocolMessageHandler::handleSnapBackMessage(const GameserverMessageSnapBack& message)
{
    const auto facing = worldmap::ECreatureLookDirection(quint8(message.direction()));
    if (movementIntentHandler) {
        movementIntentHandler->onSnapBack(facing);
    } else if (const auto player = creatures->getPlayerCreature()) {
        player->resetMovement();
        player->setLookDirection(facing);
    }
}

void TPlayerProtocolMessageHandler::handleStopMessage(const GameserverMessageStop&)
{
    if (movementIntentHandler)
        movementIntentHandler->onServerStop();
    else if (const auto player = creatures->getPlayerCreature())
        player->resetMovement();
}

void TPlayerProtocolMessageHandler::goPath(const std::vector<worldmap::ECreatureMoveDirection>& path)
{
    GameclientMessageGoPath message;
    for (const auto direction : path) {
        if (!isStep(direction))
            throw std::invalid_argument("Invalid direction");
        message.add_directions(WireDirections[int(direction)]);
    }
    emit sendGoPath(message);
}

void TPlayerProtocolMessageHandler::cancel()
{
    emit sendCancel({});
}

}
