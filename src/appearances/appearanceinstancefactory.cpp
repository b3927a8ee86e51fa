#include "appearances/appearanceinstancefactory.h"

#include "appearances/appearancesmanager.h"
#include "appearances/effectinstance.h"
#include "velmoprotobuf/protocol/common.pb.h"

namespace velmo::appearances {

using protobuf::protocol::ContainerObject;
using protobuf::protocol::CumulativeObject;
using protobuf::protocol::LiquidObject;
using worldmap::TWorldMapCoordinate;

namespace {

constexpr quint16 TutorialEffects[] = {56, 57};

std::set<int> categoriesOfMask(quint32 mask)
{
    std::set<int> categories;
    for (int category = 1; category < 32; ++category) {
        if (mask >> category & 1)
            categories.insert(category);
    }
    return categories;
}

}

TAppearanceInstanceFactory::TAppearanceInstanceFactory(std::shared_ptr<const TAppearancesManager> manager)
    : appearancesManager(std::move(manager))
    , tracker(std::make_shared<TAppearanceInstanceTracker>(appearancesManager->spritesheetMapping()))
{
    const auto nothing = std::make_shared<const TAppearanceTypeSpritesInfo>();
    for (const auto group : {EFrameGroup::ObjectInitial, EFrameGroup::OutfitIdle, EFrameGroup::OutfitMoving})
        unknownType.setFrameGroup(group, nothing);
}

/// The instance is counted as long as anybody holds it. Instances may outlive the factory.
template <class Instance, class... Arguments>
std::shared_ptr<Instance> TAppearanceInstanceFactory::create(const TAppearanceType& type,
                                                             Arguments&&... arguments) const
{
    auto instance = std::make_unique<Instance>(type, std::forward<Arguments>(arguments)...);
    const TAppearanceTypeKey key{type.id, type.category};
    tracker->increaseInstanceCount(key);
    return {instance.release(), [key, counter = std::weak_ptr(tracker)](Instance* finished) {
                if (const auto held = counter.lock())
                    held->decreaseInstanceCount(key);
                delete finished;
            }};
}

const TAppearanceType& TAppearanceInstanceFactory::getAppearanceType(EAppearanceCategory category, quint16 typeId) const
{
    return appearancesManager->hasAppearanceType(category, typeId)
               ? appearancesManager->getAppearanceType(category, typeId)
               : unknownType;
}

std::shared_ptr<TObjectAppearanceInstance>
TAppearanceInstanceFactory::createPatternObject(quint16 typeId, const TWorldMapCoordinate& coordinate,
                                                qint64 animationStart) const
{
    const auto& type = getAppearanceType(EAppearanceCategory::Objects, typeId);
    if (type.hang)
        return create<THangableObjectAppearanceInstance>(type, animationStart);
    return create<TPatternObjectAppearanceInstance>(type, coordinate, animationStart);
}

std::shared_ptr<TCumulativeObjectAppearanceInstance>
TAppearanceInstanceFactory::createCumulativeObject(quint16 typeId, quint8 count, qint64 animationStart) const
{
    return create<TCumulativeObjectAppearanceInstance>(getAppearanceType(EAppearanceCategory::Objects, typeId), count,
                                                       animationStart);
}

std::shared_ptr<TLiquidObjectAppearanceInstance>
TAppearanceInstanceFactory::createLiquidObject(quint16 typeId, ELiquidType liquidType, qint64 animationStart) const
{
    return create<TLiquidObjectAppearanceInstance>(getAppearanceType(EAppearanceCategory::Objects, typeId), liquidType,
                                                   animationStart);
}

std::shared_ptr<TContainerObjectAppearanceInstance>
TAppearanceInstanceFactory::createContainerObject(quint16 typeId, std::optional<std::set<int>> categories,
                                                  std::optional<quint32> count, qint64 animationStart) const
{
    return create<TContainerObjectAppearanceInstance>(getAppearanceType(EAppearanceCategory::Objects, typeId),
                                                      std::move(categories), count, animationStart);
}

std::shared_ptr<TObjectAppearanceInstance>
TAppearanceInstanceFactory::createObjectFromKey(const TObjectAppearanceInstanceKey& key, qint64 animationStart) const
{
    using EKind = TObjectAppearanceInstanceKey::EKind;

    if (key.kind == EKind::Liquid)
        return createLiquidObject(key.typeId, key.liquidType, animationStart);
    if (key.kind == EKind::Cumulative)
        return createCumulativeObject(key.typeId, key.count, animationStart);

    auto object = createPatternObject(key.typeId, {}, animationStart);
    if (auto* const hanging = dynamic_cast<THangableObjectAppearanceInstance*>(object.get());
        hanging && key.kind == EKind::Hangable)
        hanging->setHookDirection(key.hookDirection);
    return object;
}

std::shared_ptr<TObjectAppearanceInstance>
TAppearanceInstanceFactory::createFromProtocolObject(const protobuf::protocol::AppearanceInstance& message,
                                                     const TWorldMapCoordinate& coordinate, qint64 animationStart) const
{
    const auto typeId = quint16(message.type_id());
    if (message.HasExtension(LiquidObject::extension)) {
        const auto& liquid = message.GetExtension(LiquidObject::extension);
        return createLiquidObject(typeId, ELiquidType(liquid.liquid_type()), animationStart);
    }
    if (message.HasExtension(CumulativeObject::extension)) {
        const auto& stack = message.GetExtension(CumulativeObject::extension);
        return createCumulativeObject(typeId, quint8(stack.count()), animationStart);
    }
    if (message.HasExtension(ContainerObject::extension)) {
        const auto& container = message.GetExtension(ContainerObject::extension);
        std::optional<std::set<int>> categories;
        if (container.with_category_mask())
            categories = categoriesOfMask(container.category_mask());
        std::optional<quint32> count;
        if (container.with_container_value())
            count = container.container_value();
        return createContainerObject(typeId, std::move(categories), count, animationStart);
    }
    return createPatternObject(typeId, coordinate, animationStart);
}

std::shared_ptr<TEffectInstance> TAppearanceInstanceFactory::createFieldEffect(quint16 typeId,
                                                                               const TWorldMapCoordinate& coordinate,
                                                                               quint8 elevation,
                                                                               qint64 animationStart) const
{
    return create<TFieldEffectInstance>(getAppearanceType(EAppearanceCategory::Effects, typeId), coordinate, elevation,
                                        animationStart);
}

std::shared_ptr<TEffectInstance>
TAppearanceInstanceFactory::createMissileEffect(quint16 typeId, const TWorldMapCoordinate& source,
                                                quint8 sourceElevation, const TWorldMapCoordinate& target,
                                                quint8 targetElevation, qint64 animationStart) const
{
    return create<TMissileEffectInstance>(getAppearanceType(EAppearanceCategory::Missiles, typeId), source,
                                          sourceElevation, target, targetElevation, animationStart);
}

std::shared_ptr<TEffectInstance>
TAppearanceInstanceFactory::createTutorialFieldEffect(int kind, const TWorldMapCoordinate& coordinate) const
{
    if (kind < 0 || kind >= int(std::size(TutorialEffects)))
        return {};
    const auto& type = getAppearanceType(EAppearanceCategory::Effects, TutorialEffects[kind]);
    return create<TTutorialFieldEffectInstance>(type, coordinate, quint8(0), qint64(0));
}

std::shared_ptr<TOutfitAppearanceInstance>
TAppearanceInstanceFactory::createOutfitById(quint16 typeId, ECreatureLookDirection direction,
                                             const TOutfitConfiguration& configuration, qint64 animationStart) const
{
    const auto& type = getAppearanceType(EAppearanceCategory::Outfits, typeId);
    if (type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial)->layers < 2)
        return createOutfit(type, direction, animationStart);
    return createCustomizableOutfit(type, direction, configuration, animationStart);
}

std::shared_ptr<TCustomizableOutfitAppearanceInstance>
TAppearanceInstanceFactory::createCustomizableOutfit(const TAppearanceType& type, ECreatureLookDirection direction,
                                                     const TOutfitConfiguration& configuration,
                                                     qint64 animationStart) const
{
    return create<TCustomizableOutfitAppearanceInstance>(type, direction, configuration, animationStart);
}

std::shared_ptr<TOutfitAppearanceInstance>
TAppearanceInstanceFactory::createPlainOutfitById(quint16 typeId, ECreatureLookDirection direction,
                                                  qint64 animationStart) const
{
    return createOutfit(getAppearanceType(EAppearanceCategory::Outfits, typeId), direction, animationStart);
}

std::shared_ptr<TOutfitAppearanceInstance> TAppearanceInstanceFactory::createOutfit(const TAppearanceType& type,
                                                                                    ECreatureLookDirection direction,
                                                                                    qint64 animationStart) const
{
    return create<TOutfitAppearanceInstance>(type, direction, animationStart);
}

std::shared_ptr<TObjectOutfitAppearanceInstance>
TAppearanceInstanceFactory::createObjectOutfit(quint16 objectTypeId, qint64 animationStart) const
{
    return create<TObjectOutfitAppearanceInstance>(getAppearanceType(EAppearanceCategory::Objects, objectTypeId),
                                                   animationStart);
}

std::shared_ptr<TOutfitAppearanceInstance>
TAppearanceInstanceFactory::createFromOutfitData(const protobuf::protocol::Outfit& message,
                                                 ECreatureLookDirection direction) const
{
    if (message.has_look_type())
        return createOutfitById(quint16(message.look_type()), direction, makeOutfitConfiguration(message), 0);
    if (message.has_object_look_type())
        return createObjectOutfit(quint16(message.object_look_type()), 0);
    return {};
}

}
