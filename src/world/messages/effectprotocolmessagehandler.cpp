#include "world/messages/effectprotocolmessagehandler.h"

#include "appearances/appearanceinstancefactory.h"
#include "appearances/effectinstance.h"
#include "effects/effectstorage.h"
#include "network/messageconnections.h"
#include "protocol/coordinates.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"
#include "world/worldmapstorage.h"

namespace velmo::effects {

using namespace protobuf::protocol;
using protocol::fromProtobuf;
using worldmap::SubfieldsPerField;

TEffectProtocolMessageHandler::TEffectProtocolMessageHandler(
    std::shared_ptr<TEffectStorage> effects, std::shared_ptr<const worldmap::TWorldMapStorage> worldMap,
    std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
    std::shared_ptr<shared::IClockService> clock)
    : effects(std::move(effects)), worldMap(std::move(worldMap)), factory(std::move(factory)), clock(std::move(clock))
{
}

void TEffectProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TEffectProtocolMessageHandler::handleGraphicalEffectsMessage,
            &TEffectProtocolMessageHandler::handleRemoveGraphicalEffectMessage);
}

void TEffectProtocolMessageHandler::handleGraphicalEffectsMessage(const GameserverMessageGraphicalEffects& message)
{
    const qint64 now = clock->nowMilliseconds();
    for (const AppearanceInstance& entry : message.effects()) {
        const auto typeId = quint16(entry.type_id());
        if (entry.HasExtension(GraphicalEffectAppearanceInstance::extension))
            addFieldEffect(typeId, entry.GetExtension(GraphicalEffectAppearanceInstance::extension), now);
        else if (entry.HasExtension(MissileEffectAppearanceInstance::extension))
            addMissile(typeId, entry.GetExtension(MissileEffectAppearanceInstance::extension), now);
    }
}

void TEffectProtocolMessageHandler::addFieldEffect(quint16 typeId, const GraphicalEffectAppearanceInstance& effect,
                                                   qint64 now)
{
    const auto field = fromProtobuf(effect.position());
    auto instance = factory->createFieldEffect(typeId, field, worldMap->getElevation(field), now);
    if (effect.start_delay() != 0)
        instance = std::make_shared<appearances::TDelayedEffectInstance>(instance, now, effect.start_delay());
    effects->addEffect(std::move(instance));
}

void TEffectProtocolMessageHandler::addMissile(quint16 typeId, const MissileEffectAppearanceInstance& missile,
                                               qint64 now)
{
    const auto from = fromProtobuf(missile.origin());
    const auto to = fromProtobuf(missile.target());
    effects->addEffect(
        factory->createMissileEffect(typeId, from, worldMap->getElevation(from), to, worldMap->getElevation(to), now));
}

void TEffectProtocolMessageHandler::handleRemoveGraphicalEffectMessage(
    const GameserverMessageRemoveGraphicalEffect& message)
{
    const auto field =
        fromProtobuf(message.effect().GetExtension(GraphicalEffectAppearanceInstance::extension).position());
    const int elevation = worldMap->getElevation(field);
    effects->removeEffect(quint16(message.effect().type_id()),
                          {field.x * SubfieldsPerField - elevation, field.y * SubfieldsPerField - elevation, field.z});
}

}
