#include "world/messages/creatureprotocolmessagehandler.h"

#include "appearances/appearanceinstancefactory.h"
#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "creatures/creaturestorage.h"
#include "network/messageconnections.h"
#include "protocol/coordinates.h"
#include "protocol/enumconversions.h"
#include "shared/colors.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servercreatures.pb.h"
#include "velmoprotobuf/protocol/servermap.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "world/worldmapstorage.h"

namespace velmo::creatures {

using namespace protobuf::protocol;
using shared::colorFromEightBitIndex;
using worldmap::TWorldMapCoordinate;

namespace {

enum EMarkType { TemporaryMark = 1, SecondaryMark = 2 };
constexpr quint8 NoMarkColor = 255;

void setSecondaryMark(TCreature& creature, quint8 colorIndex)
{
    if (colorIndex == NoMarkColor)
        creature.clearSecondaryMark();
    else
        creature.setSecondaryMarkColor(colorFromEightBitIndex(colorIndex));
}

void updateCondition(TCreature& creature, const CreatureData& data)
{
    if (data.has_name())
        creature.setName(QString::fromStdString(data.name()));
    if (data.has_health_percent())
        creature.setHealthPercent(quint8(data.health_percent()));
    if (data.has_mana_percent())
        creature.setManaPercent(quint8(data.mana_percent()));
    if (data.has_direction())
        creature.setLookDirection(worldmap::ECreatureLookDirection(quint8(data.direction())));
    if (data.has_light_intensity())
        creature.setLight(quint8(data.light_intensity()), colorFromEightBitIndex(quint8(data.light_color())));
    if (data.has_speed())
        creature.setSpeed(quint16(data.speed()));
    if (data.has_unpassable())
        creature.setUnpassable(data.unpassable());
}

void updateStanding(TCreature& creature, const CreatureData& data)
{
    if (data.has_skull())
        creature.setPlayerKillerMark(quint8(data.skull()));
    if (data.has_party_flag())
        creature.setPartyFlag(EPartyFlag(quint8(data.party_flag())));
    if (data.has_inspection_state())
        creature.setInspectionState(quint8(data.inspection_state()));
    if (data.has_guild_flag())
        creature.setGuildFlag(quint8(data.guild_flag()));
    if (data.has_mark_color())
        setSecondaryMark(creature, quint8(data.mark_color()));
    if (data.has_status_flag())
        creature.setInSharedExperienceDistance(data.status_flag());
}

void updateKind(TCreature& creature, const CreatureData& data)
{
    if (data.has_creature_type())
        creature.setCreatureType(ECreatureType(quint8(data.creature_type())));
    if (data.has_summoner_id())
        creature.setMasterId(data.summoner_id());
    if (data.has_creature_category())
        creature.setSpeechCategory(quint8(data.creature_category()));
    if (data.has_vocation())
        creature.setVocation(EVocation(protocol::convertProtobufVocation(data.vocation())));
}

/// Which of its two numbers an icon means depends on the kind of creature.
void updateIcons(TCreature& creature, const CreatureData& data)
{
    if (!data.has_has_other_icons())
        return;
    creature.clearIcons();
    for (const CreatureOtherIcons& entry : data.other_icons()) {
        const auto number = quint16(entry.icon_count());
        if (creature.isPlayer())
            creature.addIcon({TCreatureIcon::EKind::Player,
                              protocol::CreatureFirstKindIcons.toClient<quint8>(entry.first_kind_icon()), number});
        else
            creature.addIcon({TCreatureIcon::EKind::Creature,
                              protocol::CreatureSecondKindIcons.toClient<quint8>(entry.second_kind_icon()), number});
    }
}

void updateLook(TCreature& creature, const CreatureData& data, const appearances::TAppearanceInstanceFactory& factory)
{
    if (data.has_outfit())
        creature.setOutfitInstance(factory.createFromOutfitData(data.outfit(), creature.getLookDirection()));
    if (data.has_mount_outfit()) {
        const bool isMounted = data.mount_outfit().look_type() != 0;
        if (isMounted)
            creature.setMountInstance(factory.createFromOutfitData(data.mount_outfit(), creature.getLookDirection()));
        creature.setMounted(isMounted);
    }
}

}

TCreatureProtocolMessageHandler::TCreatureProtocolMessageHandler(
    std::shared_ptr<worldmap::TWorldMapStorage> worldMap, std::shared_ptr<TCreatureStorage> creatures,
    std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
    std::shared_ptr<shared::IClockService> clock)
    : worldMap(std::move(worldMap))
    , creatures(std::move(creatures))
    , factory(std::move(factory))
    , clock(std::move(clock))
{
}

void TCreatureProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using THandler = TCreatureProtocolMessageHandler;
    receive(queue, this, &THandler::handleMoveCreatureMessage, &THandler::handleCreatureMarksMessage,
            &THandler::handleClearTargetMessage, &THandler::handlePlayerIdMessage<GameserverMessageLoginSuccess>,
            &THandler::handlePlayerIdMessage<GameserverMessageSessionDumpStart>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureData>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureUpdate>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureOutfit>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureHealth>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureSpeed>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureSkull>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureParty>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureUnpass>,
            &THandler::handleCreatureDataMessage<GameserverMessageCreatureLight>,
            &THandler::handleCreatureDataMessage<GameserverMessageInspectionState>);
}

template <typename Message>
void TCreatureProtocolMessageHandler::handlePlayerIdMessage(const Message& message)
{
    creatures->setPlayerId(message.player_creature_id());
}

template <typename Message>
void TCreatureProtocolMessageHandler::handleCreatureDataMessage(const Message& message)
{
    updateCreatureInPlace(message.creature());
}

// What a creature is like

std::shared_ptr<TCreature> TCreatureProtocolMessageHandler::updateOrCreateCreatureFromProtobuf(const CreatureData& data)
{
    const quint32 id = data.creature_id();
    if (id == data.known_creature_id()) {
        const auto known = creatures->getCreature(id);
        if (known)
            updateCreatureFromProtobuf(*known, data);
        else
            qWarning().noquote()
                << QStringLiteral("updateOrCreateCreatureFromProtobuf: no creature with id %1 found").arg(id);
        return known;
    }

    creatures->removeCreature(data.known_creature_id());
    const auto created = creatures->createCreature(id);
    updateCreatureFromProtobuf(*created, data);
    if (created->isPlayerCreature())
        creatures->notifyPlayerAdded(created);
    return created;
}

void TCreatureProtocolMessageHandler::updateCreatureInPlace(const CreatureData& data)
{
    const auto before = creatures->getCreature(data.creature_id());
    const auto after = updateOrCreateCreatureFromProtobuf(data);
    if (!before || after == before || !before->isPlaced())
        return;

    if (const auto field = worldMap->getField(before->getPosition())) {
        const quint8 stackPosition = field->getStackPosition(before->getPlaceholderInstance());
        if (stackPosition != worldmap::TWorldMapField::NoStackPosition)
            field->replaceAppearanceInstance(after->getPlaceholderInstance(), stackPosition);
    }
    after->setPosition(before->getPosition());
}

void TCreatureProtocolMessageHandler::updateCreatureFromProtobuf(TCreature& creature, const CreatureData& data) const
{
    updateCondition(creature, data);
    updateStanding(creature, data);
    // Before the icons, which mean something else for players.
    updateKind(creature, data);
    updateIcons(creature, data);
    updateLook(creature, data, *factory);
}

void TCreatureProtocolMessageHandler::handleCreatureMarksMessage(const GameserverMessageCreatureMarks& message)
{
    const auto creature = creatures->getCreature(message.creature_id());
    const auto colorIndex = quint8(message.mark_color());
    if (!creature)
        qWarning().noquote()
            << QStringLiteral("handleCreatureMarksMessage: no creature with id %1 found").arg(message.creature_id());
    else if (message.mark_type() == SecondaryMark)
        setSecondaryMark(*creature, colorIndex);
    else if (message.mark_type() == TemporaryMark)
        creature->setTemporaryMark(colorFromEightBitIndex(colorIndex), clock->nowMilliseconds());
}

void TCreatureProtocolMessageHandler::handleClearTargetMessage(const GameserverMessageClearTarget& message)
{
    // 0 is "no target" here, too: clearing the one that isn't set clears the other with it.
    if (message.creature_id() == creatures->getAttackTargetId())
        creatures->setAttackTarget(0);
    else if (message.creature_id() == creatures->getFollowTargetId())
        creatures->setFollowTarget(0);
}

// Where it is

void TCreatureProtocolMessageHandler::handleMoveCreatureMessage(const GameserverMessageMoveCreature& message)
{
    const TWorldMapCoordinate to = protocol::fromProtobuf(message.destination());
    if (message.has_creature_id()) {
        moveCreatureById(message.creature_id(), to);
    } else {
        const TWorldMapCoordinate from = protocol::fromProtobuf(message.origin());
        worldMap->moveCreature(from, quint8(message.stack_position()), to);
        emit fieldChanged(from);
    }
    emit fieldChanged(to);
}

/// Doesn't take the creature out of the stack of its old field.
void TCreatureProtocolMessageHandler::moveCreatureById(quint32 id, const TWorldMapCoordinate& to)
{
    const auto creature = creatures->getCreature(id);
    if (!creature)
        throw std::runtime_error(QStringLiteral("no creature with id %1 found").arg(id).toStdString());
    const TWorldMapCoordinate from = creature->getPosition();
    worldMap->placeCreature(creature->getPlaceholderInstance(), to);
    worldMap->startCreatureMovement(*creature, from, to, worldMap->getElevation(from), worldMap->getElevation(to));
}

}
