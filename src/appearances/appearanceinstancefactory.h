#pragma once

#include "appearances/appearanceinstancetracker.h"
#include "appearances/objectappearanceinstance.h"
#include "appearances/outfitappearanceinstance.h"

namespace velmo::protobuf::protocol {
class AppearanceInstance;
class Outfit;
}

namespace velmo::appearances {

class TAppearancesManager;
class TEffectInstance;

/// Makes and counts all appearance instances but creatures' placeholders and delayed effects. A type that the
/// appearances file doesn't know draws nothing, so that an old file never stops the game. All start times are
/// milliseconds of the session's clock.
class TAppearanceInstanceFactory {
public:
    explicit TAppearanceInstanceFactory(std::shared_ptr<const TAppearancesManager> appearancesManager);
    virtual ~TAppearanceInstanceFactory() = default;

    /// Any object without data of its own. The coordinate is for one that looks different from field to field.
    virtual std::shared_ptr<TObjectAppearanceInstance>
    createPatternObject(quint16 typeId, const worldmap::TWorldMapCoordinate& coordinate, qint64 animationStart) const;
    virtual std::shared_ptr<TCumulativeObjectAppearanceInstance> createCumulativeObject(quint16 typeId, quint8 count,
                                                                                        qint64 animationStart) const;
    virtual std::shared_ptr<TLiquidObjectAppearanceInstance> createLiquidObject(quint16 typeId, ELiquidType liquidType,
                                                                                qint64 animationStart) const;
    virtual std::shared_ptr<TContainerObjectAppearanceInstance>
    createContainerObject(quint16 typeId, std::optional<std::set<int>> categories, std::optional<quint32> count,
                          qint64 animationStart) const;
    virtual std::shared_ptr<TObjectAppearanceInstance> createObjectFromKey(const TObjectAppearanceInstanceKey& key,
                                                                           qint64 animationStart) const;
    virtual std::shared_ptr<TObjectAppearanceInstance>
    createFromProtocolObject(const protobuf::protocol::AppearanceInstance& message,
                             const worldmap::TWorldMapCoordinate& coordinate, qint64 animationStart) const;

    virtual std::shared_ptr<TEffectInstance> createFieldEffect(quint16 typeId,
                                                               const worldmap::TWorldMapCoordinate& coordinate,
                                                               quint8 elevation, qint64 animationStart) const;
    virtual std::shared_ptr<TEffectInstance> createMissileEffect(quint16 typeId,
                                                                 const worldmap::TWorldMapCoordinate& source,
                                                                 quint8 sourceElevation,
                                                                 const worldmap::TWorldMapCoordinate& target,
                                                                 quint8 targetElevation, qint64 animationStart) const;
    /// There are the kinds 0 and 1; empty for any other.
    virtual std::shared_ptr<TEffectInstance>
    createTutorialFieldEffect(int kind, const worldmap::TWorldMapCoordinate& coordinate) const;

    /// The colours and add-ons only matter to a type that can be coloured.
    virtual std::shared_ptr<TOutfitAppearanceInstance> createOutfitById(quint16 typeId,
                                                                        ECreatureLookDirection direction,
                                                                        const TOutfitConfiguration& configuration,
                                                                        qint64 animationStart) const;
    virtual std::shared_ptr<TCustomizableOutfitAppearanceInstance>
    createCustomizableOutfit(const TAppearanceType& type, ECreatureLookDirection direction,
                             const TOutfitConfiguration& configuration, qint64 animationStart) const;
    virtual std::shared_ptr<TOutfitAppearanceInstance>
    createPlainOutfitById(quint16 typeId, ECreatureLookDirection direction, qint64 animationStart) const;
    virtual std::shared_ptr<TOutfitAppearanceInstance>
    createOutfit(const TAppearanceType& type, ECreatureLookDirection direction, qint64 animationStart) const;
    /// A creature that looks like an object.
    virtual std::shared_ptr<TObjectOutfitAppearanceInstance> createObjectOutfit(quint16 objectTypeId,
                                                                                qint64 animationStart) const;
    /// Empty when the message names no look.
    virtual std::shared_ptr<TOutfitAppearanceInstance> createFromOutfitData(const protobuf::protocol::Outfit& message,
                                                                            ECreatureLookDirection direction) const;

    /// A type with the id 0 that draws nothing stands in for an unknown one.
    virtual const TAppearanceType& getAppearanceType(EAppearanceCategory category, quint16 typeId) const;
    virtual std::shared_ptr<TAppearanceInstanceTracker> getAppearanceInstanceTracker() const { return tracker; }

private:
    template <class Instance, class... Arguments>
    std::shared_ptr<Instance> create(const TAppearanceType& type, Arguments&&... arguments) const;

    std::shared_ptr<const TAppearancesManager> appearancesManager;
    TAppearanceType unknownType;
    std::shared_ptr<TAppearanceInstanceTracker> tracker;
};

}
