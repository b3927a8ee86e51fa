#pragma once

#include "map/mapcells.h"

#include <random>

namespace localworld {

/// Carries out the commands of a plan and fills a map with the result. The top of village.txt explains them.
class TMapBuilder {
public:
    TMapBuilder(const TThingTable& things, TLocalMap& map) : things(things), map(map) {}

    /// Throws std::runtime_error with the line that isn't understood.
    void build(const QString& planFile);

private:
    struct TCommand {
        const char* name;
        void (TMapBuilder::*run)(const QStringList& arguments);
    };
    static const TCommand Commands[];

    void run(const QString& line);
    void setArea(const QStringList& arguments);
    void setStart(const QStringList& arguments);
    void layGround(const QStringList& arguments);
    void layPatch(const QStringList& arguments);
    void layRoad(const QStringList& arguments);
    void scatter(const QStringList& arguments);
    void put(const QStringList& arguments);
    void setLegend(const QStringList& arguments);
    void startRoom(const QStringList& arguments);
    void drawRoomLine(const QString& line);
    void drawOpening(TMapCell& cell, bool isDoor, bool isInSideWall);
    void enclose(const QStringList& arguments);
    void addHouse(const QStringList& arguments);
    void addPerson(const QStringList& arguments);
    void addDistrict(const QStringList& arguments);

    TMapCells& floorAt(int z);
    void place(TMapCell& cell, const QString& thing, int amount = 1);
    /// Plans count from the map's corner.
    shared::TCoordinate positionOf(const QString& text) const;
    void fillFloor(int z, const TMapCells& cells);

    const TThingTable& things;
    TLocalMap& map;
    std::map<int, TMapCells> floors;
    std::map<QChar, QString> legend;
    std::minstd_rand random{7};

    struct {
        QPoint nextLine;
        int floor = 0;
        QString wall, ground;
        /// While its lines follow.
        bool isOpen = false;
    } room;
};

}
