#include "appearances/objectappearanceinstance.h"

#include <algorithm>
#include <iterator>

namespace velmo::appearances {

namespace {

const TAppearanceTypeSpritesInfo& spritesOf(const TAppearanceType& type)
{
    return *type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial);
}

TSpritePattern patternForCoordinate(const TAppearanceType& type, const worldmap::TWorldMapCoordinate& coordinate)
{
    const auto& sprites = spritesOf(type);
    return {quint32(coordinate.x) % sprites.patternWidth, quint32(coordinate.y) % sprites.patternHeight,
            quint32(coordinate.z) % sprites.patternDepth};
}

/// Eight pictures, four in a row.
TSpritePattern patternForCount(const TAppearanceType& type, quint8 count)
{
    constexpr quint8 FirstCountOfPicture[] = {0, 2, 3, 4, 5, 10, 25, 50};

    const auto& sprites = spritesOf(type);
    if (sprites.patternWidth <= 1 && sprites.patternHeight <= 1 && sprites.patternDepth <= 1)
        return {};
    const auto next = std::upper_bound(std::begin(FirstCountOfPicture), std::end(FirstCountOfPicture), count);
    const auto picture = quint32(next - std::begin(FirstCountOfPicture) - 1);
    return {picture % 4, picture / 4, 0};
}

TSpritePattern patternForLiquid(const TAppearanceType& type, ELiquidType liquidType)
{
    constexpr struct {
        quint8 column, row;
    } Pictures[] = {
        {0, 0}, // Empty
        {1, 0}, // Water
        {3, 1}, // Wine
        {3, 0}, // Beer
        {3, 0}, // Mud
        {2, 0}, // Blood
        {0, 1}, // Slime
        {3, 0}, // Oil
        {1, 1}, // Urine
        {2, 1}, // Milk
        {3, 1}, // ManaFluid
        {2, 0}, // LifeFluid
        {1, 1}, // Lemonade
        {3, 0}, // Rum
        {1, 1}, // FruitJuice
        {2, 1}, // CoconutMilk
        {3, 0}, // Mead
        {3, 0}, // Tea
        {0, 2}, // Ink
    };
    static_assert(std::size(Pictures) == std::size_t(ELiquidType::End));

    const auto& sprites = spritesOf(type);
    const auto known = liquidType < ELiquidType::End ? liquidType : ELiquidType::Water;
    const auto picture = Pictures[std::size_t(known)];
    return {picture.column % sprites.patternWidth, picture.row % sprites.patternHeight, 0};
}

}

void TObjectAppearanceInstance::appendDrawEntries(const worldmap::TWorldMapCoordinate& coordinate,
                                                  std::vector<TAppearanceInstanceSpriteDrawCommandInfo>& entries) const
{
    if (!stillPicture && !getSpriteSequence()->getAnimator())
        stillPicture = getCurrentSpriteInfo();
    entries.push_back({&getAppearanceType(), stillPicture ? stillPicture : getCurrentSpriteInfo(), coordinate,
                       getDisplacement(), getSubfieldOffset(), 0, isCreatureAppearance()});
}

void TObjectAppearanceInstance::setPattern(const TSpritePattern& pattern, qint64 startTime)
{
    stillPicture.reset();
    TWorldMapAppearanceInstance::setPattern(pattern, startTime);
}

TPatternObjectAppearanceInstance::TPatternObjectAppearanceInstance(const TAppearanceType& type,
                                                                   const worldmap::TWorldMapCoordinate& coordinate,
                                                                   qint64 animationStart)
    : TObjectAppearanceInstance(type, animationStart, patternForCoordinate(type, coordinate))
{
}

void TPatternObjectAppearanceInstance::calculatePatternForCoordinate(const worldmap::TWorldMapCoordinate& coordinate)
{
    setPattern(patternForCoordinate(getAppearanceType(), coordinate), getAnimationStart());
}

TCumulativeObjectAppearanceInstance::TCumulativeObjectAppearanceInstance(const TAppearanceType& type, quint8 count,
                                                                         qint64 animationStart)
    : TObjectAppearanceInstance(type, animationStart, patternForCount(type, count)), count(count)
{
}

TLiquidObjectAppearanceInstance::TLiquidObjectAppearanceInstance(const TAppearanceType& type, ELiquidType liquidType,
                                                                 qint64 animationStart)
    : TObjectAppearanceInstance(type, animationStart, patternForLiquid(type, liquidType)), liquidType(liquidType)
{
}

void THangableObjectAppearanceInstance::setHookDirection(EHookDirection direction)
{
    hookDirection = direction;
    const quint32 lastPicture = spritesOf(getAppearanceType()).patternWidth - 1;
    setPattern({std::min(quint32(direction), lastPicture), 0, 0}, getAnimationStart());
}

TContainerObjectAppearanceInstance::TContainerObjectAppearanceInstance(const TAppearanceType& type,
                                                                       std::optional<std::set<int>> categories,
                                                                       std::optional<quint32> count,
                                                                       qint64 animationStart)
    : TObjectAppearanceInstance(type, animationStart), categories(std::move(categories)), count(count)
{
}

TObjectAppearanceInstanceKey makeObjectInstanceKey(const TAppearanceInstance& instance)
{
    using EKind = TObjectAppearanceInstanceKey::EKind;

    TObjectAppearanceInstanceKey key;
    key.typeId = instance.getAppearanceType().id;
    if (const auto* const liquid = dynamic_cast<const TLiquidObjectAppearanceInstance*>(&instance)) {
        key.kind = EKind::Liquid;
        key.liquidType = liquid->getLiquidType();
    } else if (const auto* const stack = dynamic_cast<const TCumulativeObjectAppearanceInstance*>(&instance)) {
        key.kind = EKind::Cumulative;
        key.count = stack->getCount();
    } else if (const auto* const hanging = dynamic_cast<const THangableObjectAppearanceInstance*>(&instance)) {
        key.kind = EKind::Hangable;
        key.hookDirection = hanging->getHookDirection();
    }
    return key;
}

}
