#include "world/messages/worldmapprotocolmessagehandler.h"

#include "appearances/appearanceinstancefactory.h"
#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "creatures/creaturestorage.h"
#include "effects/effectstorage.h"
#include "network/messageconnections.h"
#include "protocol/coordinates.h"
#include "shared/clientconstants.h"
#include "shared/colors.h"
#include "shared/crash/crashhandler.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"
#include "velmoprotobuf/protocol/servermap.pb.h"
#include "world/ambientlightstorage.h"
#include "world/messages/creatureprotocolmessagehandler.h"
#include "world/worldmapstorage.h"
#include "worldmap/protocolareas.h"
#include "worldmap/worldmapviewport.h"

namespace velmo::worldmap {

using namespace protobuf::protocol;
using protocol::fromProtobuf;

TWorldmapProtocolMessageHandler::TWorldmapProtocolMessageHandler(
    std::shared_ptr<TWorldMapStorage> worldMap, std::shared_ptr<TAmbientLightStorage> ambientLight,
    std::shared_ptr<creatures::TCreatureStorage> creatures, std::shared_ptr<effects::TEffectStorage> effects,
    std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
    std::shared_ptr<shared::IClockService> clock, std::shared_ptr<TWorldMapViewport> viewport,
    std::shared_ptr<creatures::TCreatureProtocolMessageHandler> creatureHandler)
    : worldMap(std::move(worldMap))
    , ambientLight(std::move(ambientLight))
    , creatures(std::move(creatures))
    , effects(std::move(effects))
    , factory(std::move(factory))
    , clock(std::move(clock))
    , viewport(std::move(viewport))
    , creatureHandler(std::move(creatureHandler))
{
}

void TWorldmapProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using THandler = TWorldmapProtocolMessageHandler;
    receive(queue, this, &THandler::handleFullMapMessage, &THandler::handleLeftColumnMessage,
            &THandler::handleRightColumnMessage, &THandler::handleTopRowMessage, &THandler::handleBottomRowMessage,
            &THandler::handleTopFloorMessage, &THandler::handleBottomFloorMessage, &THandler::handleFieldDataMessage,
            &THandler::handleCreateOnMapMessage, &THandler::handleChangeOnMapMessage,
            &THandler::handleDeleteOnMapMessage, &THandler::handleAmbientLightMessage,
            &THandler::handleVelmoTimeMessage);
}

// Areas

void TWorldmapProtocolMessageHandler::handleFullMapMessage(const GameserverMessageFullMap& message)
{
    viewport->setCenter(fromProtobuf(message.position()));
    moveStoredVolumeTo(fromProtobuf(message.position()));
    creatures->clearAllCreaturesPlaced();
    readArea(message.area(), position.calculateFullMapCuboid());
}

void TWorldmapProtocolMessageHandler::handleLeftColumnMessage(const GameserverMessageLeftColumn& message)
{
    scroll({-1, 0, 0}, message.area(), &TWorldMapCoordinate::calculateLeftColumnCuboid);
}

void TWorldmapProtocolMessageHandler::handleRightColumnMessage(const GameserverMessageRightColumn& message)
{
    scroll({1, 0, 0}, message.area(), &TWorldMapCoordinate::calculateRightColumnCuboid);
}

void TWorldmapProtocolMessageHandler::handleTopRowMessage(const GameserverMessageTopRow& message)
{
    scroll({0, -1, 0}, message.area(), &TWorldMapCoordinate::calculateTopRowCuboid);
}

void TWorldmapProtocolMessageHandler::handleBottomRowMessage(const GameserverMessageBottomRow& message)
{
    scroll({0, 1, 0}, message.area(), &TWorldMapCoordinate::calculateBottomRowCuboid);
}

void TWorldmapProtocolMessageHandler::handleTopFloorMessage(const GameserverMessageTopFloor& message)
{
    scroll({1, 1, -1}, message.area(), &TWorldMapCoordinate::calculateTopFloorCuboid);
}

void TWorldmapProtocolMessageHandler::handleBottomFloorMessage(const GameserverMessageBottomFloor& message)
{
    scroll({-1, -1, 1}, message.area(), &TWorldMapCoordinate::calculateBottomFloorCuboid);
}

void TWorldmapProtocolMessageHandler::handleFieldDataMessage(const GameserverMessageFieldData& message)
{
    readArea(message.area(), TWorldMapCuboid(fromProtobuf(message.position())));
}

void TWorldmapProtocolMessageHandler::scroll(const TWorldMapExtent& step, const MapArea& message,
                                             TAreaOfPosition uncoveredArea)
{
    moveStoredVolumeTo(position.translatedBy(step));
    readArea(message, (position.*uncoveredArea)());
}

void TWorldmapProtocolMessageHandler::moveStoredVolumeTo(const TWorldMapCoordinate& newPosition)
{
    position = newPosition;
    const TWorldMapCuboid volume = position.calculateFullMapCuboid();
    worldMap->setStoredVolume(volume);
    effects->removeEffectsOutside(volume);
    emit storedVolumeUpdated(position.z);
    shared::TCrashHandler::instance().setMetadata(
        shared::CrashMetadata::Position, QStringLiteral("[%1,%2,%3]").arg(position.x).arg(position.y).arg(position.z));
}

void TWorldmapProtocolMessageHandler::readArea(const MapArea& message, const TWorldMapCuboid& area)
{
    const qint64 now = clock->nowMilliseconds();
    const std::size_t expected = area.fieldCount();
    std::size_t index = 0;
    for (const MapField& field : message.field_data().fields().fields()) {
        if (index < expected)
            readField(field, calculateFieldOfArea(area, unsigned(index), position.z), now);
        index += std::size_t(field.skip_count()) + 1;
    }
    if (index != expected) {
        throw std::runtime_error(
            QStringLiteral("Number of processed fields (%1) doesn't fit the number of fields in the area to read (%2)")
                .arg(index)
                .arg(expected)
                .toStdString());
    }
}

void TWorldmapProtocolMessageHandler::readField(const MapField& message, const TWorldMapCoordinate& coordinate,
                                                qint64 now)
{
    if (!worldMap->isInsideStoredVolume(coordinate))
        return;

    TWorldMapField::TInstances instances;
    instances.reserve(std::size_t(message.objects_size()));
    for (const AppearanceInstance& object : message.objects()) {
        if (auto instance = createInstance(object, coordinate, now))
            instances.push_back(std::move(instance));
    }
    if (instances.empty())
        worldMap->setField(coordinate, nullptr);
    else
        worldMap->getOrCreateField(coordinate)->setAppearanceInstances(std::move(instances));
    emit fieldChanged(coordinate);
}

TWorldMapField::TInstance TWorldmapProtocolMessageHandler::createInstance(const AppearanceInstance& object,
                                                                          const TWorldMapCoordinate& coordinate,
                                                                          qint64 now)
{
    if (!object.HasExtension(CreatureData::extension))
        return factory->createFromProtocolObject(object, coordinate, now);

    const auto creature =
        creatureHandler->updateOrCreateCreatureFromProtobuf(object.GetExtension(CreatureData::extension));
    // The server counts an unknown creature all the same, and names what lies under it by that count.
    if (!creature)
        return std::make_shared<appearances::TCreaturePlaceholderAppearanceInstance>(creature);
    creature->setPosition(coordinate);
    return creature->getPlaceholderInstance();
}

// Single things

void TWorldmapProtocolMessageHandler::handleCreateOnMapMessage(const GameserverMessageCreateOnMap& message)
{
    const TWorldMapCoordinate coordinate = fromProtobuf(message.position());
    const auto field = worldMap->getOrCreateField(coordinate);
    auto instance = field ? createInstance(message.object(), coordinate, clock->nowMilliseconds()) : nullptr;
    if (!instance)
        return;

    const auto stackPosition = quint8(message.stack_position());
    if (stackPosition == TWorldMapField::NoStackPosition)
        field->insertAppearanceInstanceByStackOrder(std::move(instance));
    else
        field->insertAppearanceInstance(std::move(instance), stackPosition);
    emit fieldChanged(coordinate);
}

void TWorldmapProtocolMessageHandler::handleChangeOnMapMessage(const GameserverMessageChangeOnMap& message)
{
    if (!message.has_position()) {
        creatureHandler->updateCreatureInPlace(message.object().GetExtension(CreatureData::extension));
        return;
    }

    const TWorldMapCoordinate coordinate = fromProtobuf(message.position());
    const auto field = worldMap->getOrCreateField(coordinate);
    auto instance = field ? createInstance(message.object(), coordinate, clock->nowMilliseconds()) : nullptr;
    if (!instance)
        return;
    field->replaceAppearanceInstance(std::move(instance), quint8(message.stack_position()));
    emit fieldChanged(coordinate);
}

void TWorldmapProtocolMessageHandler::handleDeleteOnMapMessage(const GameserverMessageDeleteOnMap& message)
{
    if (!message.has_object_position()) {
        creatures->clearCreaturePlaced(message.creature_id());
        return;
    }

    const TWorldMapCoordinate coordinate = fromProtobuf(message.object_position().position());
    if (const auto field = worldMap->getOrCreateField(coordinate)) {
        field->removeAppearanceInstance(quint8(message.object_position().stack_position()));
        emit fieldChanged(coordinate);
    }
}

// The sky

void TWorldmapProtocolMessageHandler::handleAmbientLightMessage(const GameserverMessageAmbientLight& message)
{
    ambientLight->setAmbientLight(
        {quint8(message.intensity()), shared::colorFromEightBitIndex(quint8(message.color()))});
}

void TWorldmapProtocolMessageHandler::handleVelmoTimeMessage(const GameserverMessageVelmoTime& message)
{
    constexpr float HoursPerDay = 24;
    constexpr float MinutesPerDay = HoursPerDay * 60;
    ambientLight->setTimeOfDay(float(message.minute()) / MinutesPerDay + float(message.hour()) / HoursPerDay);
}

}
