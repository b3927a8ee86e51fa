#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <memory>
#include <QString>

namespace velmo::appearances {
class TObjectAppearanceInstance;
}

namespace velmo::input {

/// Tells a game action where an object is (a location) or what it is (an object type or a creature). It never
/// changes.
class IGameActionContext {
public:
    enum ELocationType : int {
        Inventory = 0,
        ContainerWithSlot = 1,
        BattleList = 2,
        WorldMap = 3,
        NpcTrade = 4,
        PlayerTrade = 5,
        Unknown = 6,
        NpcChatKeyword = 7,
        ObjectType = 8,
        Creature = 9,
        WorldMapCoordinate = 10,
        WorldMapCoordinateWithStackPosition = 11,
        DepotSearchDepotItem = 12,
        DepotSearchInboxItem = 13
    };

    virtual ~IGameActionContext() = default;

    virtual int getLocationType() const = 0;

    bool equals(const IGameActionContext& other) const
    {
        return getLocationType() == other.getLocationType() && hasSameContent(other);
    }
    /// Also true for one field of the map when only one of the two knows the place in the field's stack.
    bool compareGameActionContexts(const IGameActionContext& other) const;

private:
    /// The other one has the same location type.
    virtual bool hasSameContent(const IGameActionContext& other) const = 0;
};

/// Content is a plain struct: its members are the context's own, and its values are the arguments of the constructor.
template <int LocationType, typename Content>
class TGameActionContextOf : public IGameActionContext, public Content {
public:
    template <typename... Values>
    explicit TGameActionContextOf(Values&&... values) : Content(std::forward<Values>(values)...)
    {
    }

    int getLocationType() const override { return LocationType; }

private:
    bool hasSameContent(const IGameActionContext& other) const override
    {
        return static_cast<const Content&>(*this) == static_cast<const TGameActionContextOf&>(other);
    }
};

namespace content {

struct TAlwaysSame {
    bool operator==(const TAlwaysSame&) const { return true; }
};
struct TNeverSame {
    bool operator==(const TNeverSame&) const { return false; }
};
struct TInventorySlot {
    int inventorySlot = 0;

    bool operator==(const TInventorySlot&) const = default;
};
struct TContainerSlot {
    static constexpr int ParentContainer = 254;
    static constexpr int NoSlot = 255;

    quint8 containerId = 0;
    int slot = NoSlot;
    /// The container is the corpse of a monster.
    bool isCorpseContainer = false;
    /// The container lists what lies on a field of the map.
    bool containerFlag = false;

    bool operator==(const TContainerSlot& other) const
    {
        return containerId == other.containerId && slot == other.slot;
    }
};
struct TTradeGood : TNeverSame {
    explicit TTradeGood(std::shared_ptr<const appearances::TObjectAppearanceInstance> object)
        : object(std::move(object))
    {
    }

    std::shared_ptr<const appearances::TObjectAppearanceInstance> object;
};
struct TTradeItem : TNeverSame {
    TTradeItem(int index, int side) : index(index), side(side) {}

    int index;
    /// 0 the player's own offer, 1 the partner's.
    int side;
};
struct TKeyword {
    QString keyword;

    bool operator==(const TKeyword&) const = default;
};
struct TCreature {
    quint32 creatureId = 0;

    bool operator==(const TCreature&) const = default;
};
struct TCoordinate {
    worldmap::TWorldMapCoordinate coordinate;

    bool operator==(const TCoordinate&) const = default;
};
struct TCoordinateWithStackPosition {
    worldmap::TWorldMapCoordinate coordinate;
    int stackPosition = 0;

    bool operator==(const TCoordinateWithStackPosition&) const = default;
};
struct TSearchResult {
    int index = 0;

    bool operator==(const TSearchResult&) const = default;
};

}

using TLocationInventoryGameActionContext =
    TGameActionContextOf<IGameActionContext::Inventory, content::TInventorySlot>;
using TLocationContainerWithSlotGameActionContext =
    TGameActionContextOf<IGameActionContext::ContainerWithSlot, content::TContainerSlot>;
using TLocationBattleListGameActionContext = TGameActionContextOf<IGameActionContext::BattleList, content::TAlwaysSame>;
using TLocationWorldMapGameActionContext = TGameActionContextOf<IGameActionContext::WorldMap, content::TAlwaysSame>;
using TLocationNpcTradeGameActionContext = TGameActionContextOf<IGameActionContext::NpcTrade, content::TTradeGood>;
using TLocationPlayerTradeGameActionContext =
    TGameActionContextOf<IGameActionContext::PlayerTrade, content::TTradeItem>;
/// For hotkeys: the server looks for an object of the type.
using TLocationUnknownContext = TGameActionContextOf<IGameActionContext::Unknown, content::TNeverSame>;
using TLocationNPCChatKeywordGameActionContext =
    TGameActionContextOf<IGameActionContext::NpcChatKeyword, content::TKeyword>;
using TObjectCreatureGameActionContext = TGameActionContextOf<IGameActionContext::Creature, content::TCreature>;
using TLocationWorldMapCoordinateContext =
    TGameActionContextOf<IGameActionContext::WorldMapCoordinate, content::TCoordinate>;
using TLocationWorldMapCoordinateWithStackPositionContext =
    TGameActionContextOf<IGameActionContext::WorldMapCoordinateWithStackPosition,
                         content::TCoordinateWithStackPosition>;
using TLocationDepotSearchDepotItemGameActionContext =
    TGameActionContextOf<IGameActionContext::DepotSearchDepotItem, content::TSearchResult>;
using TLocationDepotSearchInboxItemGameActionContext =
    TGameActionContextOf<IGameActionContext::DepotSearchInboxItem, content::TSearchResult>;

/// Of the field on the map, whether the context tells the place in its stack or not. Null for any other location.
const worldmap::TWorldMapCoordinate* coordinateOf(const IGameActionContext& context);

class TObjectApperanceTypeGameActionContext : public IGameActionContext {
public:
    explicit TObjectApperanceTypeGameActionContext(quint16 typeId) : typeId(typeId) {}

    int getLocationType() const override { return ObjectType; }
    virtual quint16 getTypeId() const { return typeId; }
    /// 1 for a TLiquidObjectApperanceTypeGameActionContext, otherwise 0.
    virtual int isLiquidVariant() const { return 0; }

protected:
    bool hasSameContent(const IGameActionContext& other) const override;

private:
    const quint16 typeId;
};

/// A container for liquids together with what is in it.
class TLiquidObjectApperanceTypeGameActionContext : public TObjectApperanceTypeGameActionContext {
public:
    TLiquidObjectApperanceTypeGameActionContext(quint16 typeId, quint8 liquidType)
        : TObjectApperanceTypeGameActionContext(typeId), liquidType(liquidType)
    {
    }

    int isLiquidVariant() const override { return 1; }
    virtual quint8 getLiquidType() const { return liquidType; }

protected:
    bool hasSameContent(const IGameActionContext& other) const override;

private:
    const quint8 liquidType;
};

}
