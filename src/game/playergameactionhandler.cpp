#include "game/playergameactionhandler.h"

#include "config/sidebaroptionrecords.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/inspectplayerrequest.h"
#include "game/playerdata.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/clientplayer.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"

namespace velmo::game {

using namespace input;
using namespace protobuf::protocol;

namespace {

enum EWearer { Character = 0, Hireling = 1 };

void writeColors(const payload::TOutfitColors& colors, OutfitColor* message)
{
    message->set_head(colors.head);
    message->set_torso(colors.torso);
    message->set_legs(colors.legs);
    message->set_detail(colors.detail);
}

GameclientMessageSetOutfit outfitMessage(EWearer wearer, quint16 outfitId, const payload::TOutfitColors& colors,
                                         quint32 addOns)
{
    GameclientMessageSetOutfit message;
    message.set_kind(wearer);
    message.mutable_outfit()->set_look_type(outfitId);
    writeColors(colors, message.mutable_outfit()->mutable_colors());
    message.mutable_outfit()->set_addons(addOns);
    return message;
}

}

TPlayerGameActionHandler::TPlayerGameActionHandler(std::shared_ptr<const creatures::TCreatureStorage> creatures,
                                                   std::shared_ptr<TPlayerData> playerData)
    : creatures(std::move(creatures)), playerData(std::move(playerData))
{
}

void TPlayerGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TPlayerGameActionHandler::sendMount, &TPlayerGameActionHandler::sendGetOutfit,
         &TPlayerGameActionHandler::sendSetOutfit, &TPlayerGameActionHandler::sendSetHirelingName,
         &TPlayerGameActionHandler::sendSetTactics, &TPlayerGameActionHandler::sendInspectPlayer);
}

void TPlayerGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    using namespace EGameActionType;
    // clang-format off
    act(pGameAction, this
        , on(AllowEveryoneToInspectPlayer, [this] { allowAllInspections(true); })
        , on(DontAllowEveryoneToInspectPlayer, [this] { allowAllInspections(false); })
        , on(MountPlayer, [this] { setMounted(true); })
        , on(UnmountPlayer, [this] { setMounted(false); })
        , on(ToggleMounted, &TPlayerGameActionHandler::toggleMounted)
        , on(RequestOutfitsFromServer, &TPlayerGameActionHandler::requestOutfits)
        , on(SetPlayerOutfit, &TPlayerGameActionHandler::setPlayerOutfit)
        , on(SetHirelingOutfit, &TPlayerGameActionHandler::setHirelingOutfit)
        , on(SetHirelingName, &TPlayerGameActionHandler::setHirelingName)
        , on(SetTactics, &TPlayerGameActionHandler::setTactics)
    );
    // clang-format on
}

void TPlayerGameActionHandler::setMounted(bool mounted)
{
    GameclientMessageMount message;
    message.set_mounted(mounted);
    emit sendMount(message);
}

void TPlayerGameActionHandler::toggleMounted()
{
    if (const auto player = creatures->getPlayerCreature())
        emit publishGameAction(player->isMounted() ? makeGameAction<TGameActionUnmountPlayer>()
                                                   : makeGameAction<TGameActionMountPlayer>());
}

void TPlayerGameActionHandler::requestOutfits(const payload::TOutfitRequest& request)
{
    GameclientMessageGetOutfit message;
    message.set_kind(protocol::OutfitRequestKinds.toProtocol(request.purpose));
    message.set_look_type(request.appearanceId);
    message.set_value(request.creatureId);
    emit sendGetOutfit(message);
}

void TPlayerGameActionHandler::setPlayerOutfit(const payload::TPlayerOutfit& outfit)
{
    auto message = outfitMessage(Character, outfit.outfitId, outfit.outfitColors, outfit.addOns);
    MountAndSummonOutfitData* companions = message.mutable_mount_data();
    companions->set_mount_id(outfit.mountId);
    writeColors(outfit.mountColors, companions->mutable_colors());
    companions->set_summon_look_type(outfit.summonId);
    emit sendSetOutfit(message);
}

void TPlayerGameActionHandler::setHirelingOutfit(const payload::THirelingOutfit& outfit)
{
    auto message =
        outfitMessage(Hireling, outfit.outfitId, outfit.outfitColors, outfit.firstAddOn + 2u * outfit.secondAddOn);
    message.set_value(outfit.hirelingId);
    emit sendSetOutfit(message);
}

void TPlayerGameActionHandler::setHirelingName(const payload::THirelingName& name)
{
    GameclientMessageSetHirelingName message;
    message.set_name(name.name.toStdString());
    message.set_first_value(name.creatureId);
    message.set_second_value(name.objectId);
    emit sendSetHirelingName(message);
}

void TPlayerGameActionHandler::setTactics(const config::TTactics& tactics)
{
    GameclientMessageSetTactics message;
    message.set_attack_mode(protocol::CombatModes.toProtocol(tactics.combatMode));
    message.set_chase_mode(tactics.chaseOpponents);
    message.set_secure_mode(tactics.secureModeEnabled);
    message.set_pvp_mode(protocol::PvpModes.toProtocol(tactics.pvpMode));

    // The buttons don't wait for the server.
    playerData->setCombatMode(tactics.combatMode);
    playerData->setChaseEnabled(tactics.chaseOpponents);
    playerData->setSecureModeEnabled(tactics.secureModeEnabled);
    playerData->setPvpMode(tactics.pvpMode);
    emit sendSetTactics(message);
}

void TPlayerGameActionHandler::allowAllInspections(bool allow)
{
    GameclientMessageInspectPlayer message;
    message.set_kind(int(allow ? EInspectPlayerRequest::AllowEveryone : EInspectPlayerRequest::DontAllowEveryone));
    emit sendInspectPlayer(message);
}

}
