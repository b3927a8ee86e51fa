#pragma once

#include "map/mapcells.h"

#include <random>

namespace localworld {

/// Carries out the commands of a plan and fills a map with the result. The top of village.txt explains them.
class TMapBuilder {
public:
    TMapBuilder(const TThingTable& things, TLocalMap& map) : things(things), map(map)
    {
        sea.ground = &things.object("deep water");
    }

    /// Throws std::runtime_error with the line that isn't understood.
    void build(const QString& planFile);

private:
    struct TCommand {
        const char* name;
        void (TMapBuilder::*run)(const QStringList& arguments);
    };
    static const TCommand Commands[];

    /// A room or a plan, whose lines follow its command up to an empty one.
    struct TDrawing {
        void (TMapBuilder::*draw)(const TDrawing& drawing);
        QStringList arguments;
        QStringList lines;
    };

    /// A rectangle of a floor.
    struct TPart {
        QRect fields;
        int floor;
    };

    void run(const QString& line);
    void setArea(const QStringList& arguments);
    void setOrigin(const QStringList& arguments);
    void setStart(const QStringList& arguments);
    void setTemple(const QStringList& arguments);
    void layGround(const QStringList& arguments);
    void layPatch(const QStringList& arguments);
    void layRoad(const QStringList& arguments);
    void scatter(const QStringList& arguments);
    void put(const QStringList& arguments);
    void setLegend(const QStringList& arguments);
    void startRoom(const QStringList& arguments) { drawing = {&TMapBuilder::drawRoom, arguments, {}}; }
    void startPlan(const QStringList& arguments) { drawing = {&TMapBuilder::drawPlan, arguments, {}}; }
    void addHouse(const QStringList& arguments);
    void addPerson(const QStringList& arguments);
    void addRegion(const QStringList& arguments);
    void addDistrict(const QStringList& arguments);

    void finishDrawing();
    void drawPlan(const TDrawing& plan);
    void drawRoom(const TDrawing& room);
    void drawRoomField(const TDrawing& room, const TPart& part, QPoint field, QChar sign);
    void drawByLegend(TMapCell& cell, QChar sign);
    void layRoof(const TThing& roof, const TPart& house);
    void castShadow(const QRect& house);

    TMapCells& floorAt(int z);
    /// What lay on the field gives way.
    void cover(TMapCell& cell, const TThing& groundOrRock);
    void place(TMapCell& cell, const TThing& thing, int amount = 1);
    /// "x,y,floor" or "x,y,floor WxH", counted from the origin, as fields of the map.
    TPart partOf(const QString& text) const;
    /// The same as a position of the game.
    velmo::shared::TCoordinate positionOf(const QString& text) const;
    /// Without a floor.
    QPoint placeOf(const QString& text) const;
    void fillFloor(int z, const TMapCells& cells);
    /// To be asked at the end, since the plan may furnish a house after naming it.
    int bedsIn(const TMapHouse& house);

    const TThingTable& things;
    TLocalMap& map;
    /// Lies around the land.
    TMapCell sea;
    std::map<int, TMapCells> floors;
    std::map<QChar, QStringList> legend;
    /// One sequence for all that is scattered: what is laid earlier in the plan moves the trees that come later.
    std::minstd_rand random{7};
    QPoint origin;
    std::optional<TDrawing> drawing;
};

}
