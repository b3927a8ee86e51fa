#pragma once

#include "worldmap/worldmapcuboid.h"

#include <QColor>
#include <QSize>
#include <QString>
#include <variant>
#include <vector>

/// What the encyclopedia's world map draws and what can be clicked on it: a place and one of eleven kinds of things.
namespace velmo::worldmap {

struct TNPCMarkerWorldMapAreaData {
    QString name;
    quint16 areaId = 0;
    quint16 subAreaId = 0;
};

/// How the name of an area or a sub-area looks. TMinimapRenderInfoStorage fills it in when it hands out the names.
struct TAreaCaptionLook {
    quint8 imminentRaids = 0;
    QColor color = Qt::white;
    bool hasImprovedRespawn = false;

    bool operator==(const TAreaCaptionLook&) const = default;
};

struct TSubAreaWorldMapAreaData {
    quint16 subAreaId = 0;
    QString name;
    /// The picture that tells its fields, and their columns and rows.
    QString maskFile = {};
    QSize maskSize = {};
    TAreaCaptionLook look = {};
};

/// A picture of the map file.
struct TMapTileMapAreaData {
    QString file;
    /// Pixels of the picture for one field.
    float scaleFactor = 1;
};

/// A tile of the player's own minimap: a pixel for each field.
struct TMinimapTileMapAreaData {
    TWorldMapCoordinate tile;
};

struct TMinimapMarkerWorldMapAreaData {
    quint8 symbol = 0;
    QString text;
};

struct TAreaWorldMapAreaData {
    quint16 areaId = 0;
    QString name;
    TAreaCaptionLook look = {};
};

struct TPassageMapAreaData {
    bool isSelected = false;
    /// Where it leads.
    std::vector<quint16> subAreaIds;
    TWorldMapCoordinate coordinate;
};

struct TViewpointMapAreaData {
    bool isFound = false;
};

struct TActiveRaidMapAreaData {};

struct TPlayerPositionMapAreaData {};

enum class EHouseMarkerKind { Owned = 0, Auctioned = 1, NotAuctionable = 2 };

struct THouseMarkerWorldMapAreaData {
    quint32 houseId = 0;
    EHouseMarkerKind kind = EHouseMarkerKind::NotAuctionable;
};

struct TGenericWorldMapAreaData {
    TWorldMapCuboid area;
    std::variant<TNPCMarkerWorldMapAreaData, TSubAreaWorldMapAreaData, TMapTileMapAreaData, TMinimapTileMapAreaData,
                 TMinimapMarkerWorldMapAreaData, TAreaWorldMapAreaData, TPassageMapAreaData, TViewpointMapAreaData,
                 TActiveRaidMapAreaData, TPlayerPositionMapAreaData, THouseMarkerWorldMapAreaData>
        item;

    /// Null for an item of another kind.
    template <typename TItem>
    const TItem* as() const
    {
        return std::get_if<TItem>(&item);
    }
};

using TMapItems = std::vector<TGenericWorldMapAreaData>;

}
