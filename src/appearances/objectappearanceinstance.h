#pragma once

#include "appearances/appearanceinstance.h"

#include <set>

namespace velmo::appearances {

/// Shown by the pattern of a vessel or a pool; several have one colour.
enum class ELiquidType : quint8 {
    Empty = 0,
    Water = 1,
    Wine = 2,
    Beer = 3,
    Mud = 4,
    Blood = 5,
    Slime = 6,
    Oil = 7,
    Urine = 8,
    Milk = 9,
    ManaFluid = 10,
    LifeFluid = 11,
    Lemonade = 12,
    Rum = 13,
    FruitJuice = 14,
    CoconutMilk = 15,
    Mead = 16,
    Tea = 17,
    Ink = 18,
    End = 19
};

/// An object, on the map or in a window.
class TObjectAppearanceInstance : public TWorldMapAppearanceInstance {
public:
    using TWorldMapAppearanceInstance::TWorldMapAppearanceInstance;

    void appendDrawEntries(const worldmap::TWorldMapCoordinate& coordinate,
                           std::vector<TAppearanceInstanceSpriteDrawCommandInfo>& entries) const override;
    void setPattern(const TSpritePattern& pattern, qint64 startTime) override;

private:
    /// Of an object that isn't animated, once it has been drawn. The map asks thousands of them in every frame, and
    /// this spares it the way to their sequences.
    mutable TSpriteInfoPointer stillPicture;
};

/// An object that looks different from field to field, as grounds do. Also any object without a class of its own.
class TPatternObjectAppearanceInstance : public TObjectAppearanceInstance {
public:
    TPatternObjectAppearanceInstance(const TAppearanceType& type, const worldmap::TWorldMapCoordinate& coordinate,
                                     qint64 animationStart);

    void calculatePatternForCoordinate(const worldmap::TWorldMapCoordinate& coordinate);
};

/// A stack of things.
class TCumulativeObjectAppearanceInstance : public TObjectAppearanceInstance {
public:
    TCumulativeObjectAppearanceInstance(const TAppearanceType& type, quint8 count, qint64 animationStart);

    quint8 getCount() const { return count; }

private:
    quint8 count;
};

/// A vessel or a pool. The server may send liquids that have no name here.
class TLiquidObjectAppearanceInstance : public TObjectAppearanceInstance {
public:
    TLiquidObjectAppearanceInstance(const TAppearanceType& type, ELiquidType liquidType, qint64 animationStart);

    ELiquidType getLiquidType() const { return liquidType; }

private:
    ELiquidType liquidType;
};

/// An object that looks different when it hangs on a wall.
class THangableObjectAppearanceInstance : public TObjectAppearanceInstance {
public:
    using TObjectAppearanceInstance::TObjectAppearanceInstance;

    virtual void setHookDirection(EHookDirection direction);
    virtual EHookDirection getHookDirection() const { return hookDirection; }

private:
    EHookDirection hookDirection = EHookDirection::None;
};

/// A container with what its slot shows besides the picture.
class TContainerObjectAppearanceInstance : public TObjectAppearanceInstance {
public:
    /// Absent is what the server didn't send. A category is a number from 1 to 31.
    TContainerObjectAppearanceInstance(const TAppearanceType& type, std::optional<std::set<int>> categories,
                                       std::optional<quint32> count, qint64 animationStart);

    const std::optional<std::set<int>>& getCategories() const { return categories; }
    const std::optional<quint32>& getCount() const { return count; }

private:
    std::optional<std::set<int>> categories;
    std::optional<quint32> count;
};

/// Names an object without an instance of it: enough to make another instance that looks the same, but for what looks
/// different from field to field.
struct TObjectAppearanceInstanceKey {
    enum class EKind { Plain = 0, Liquid = 1, Cumulative = 2, Hangable = 3 };

    quint16 typeId = 0;
    EKind kind = EKind::Plain;
    /// These three are 0 unless the kind has them.
    ELiquidType liquidType = ELiquidType::Empty;
    quint8 count = 0;
    EHookDirection hookDirection = EHookDirection::None;

    friend auto operator<=>(const TObjectAppearanceInstanceKey&, const TObjectAppearanceInstanceKey&) = default;
};

TObjectAppearanceInstanceKey makeObjectInstanceKey(const TAppearanceInstance& instance);

}
