#pragma once

#include "map/localmap.h"

#include <random>

class QTextStream;

namespace localworld {

/// Carries out the commands of a plan and fills a map with the result. The top of village.txt explains them.
class TMapBuilder {
public:
    TMapBuilder(const TThingTable& things, TLocalMap& map) : things(things), map(map) {}

    void build(const QString& planFile);

private:
    /// A field while the plan is being carried out.
    struct TCell {
        const TThing* ground = nullptr;
        /// A wall or the like, whose form depends on its neighbours.
        const TThing* joined = nullptr;
        /// A door or a window: walls run up to it.
        bool endsWalls = false;
        std::vector<std::pair<const TThing*, int>> things;

        bool isWall() const { return (joined && joined->has("unsight")) || endsWalls; }
        bool isFree() const { return !joined && things.empty(); }
    };
    using TFloor = std::vector<TCell>;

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
    void enclose(const QStringList& arguments);
    void addHouse(const QStringList& arguments);
    void addPerson(const QStringList& arguments);
    void addDistrict(const QStringList& arguments);

    /// Coordinates of the plan, which begin at the map's corner. Throws for a place outside.
    TCell& cell(int x, int y, int floor);
    const TCell* neighbour(int x, int y, int floor) const;
    bool isBesideDoor(int x, int y, int floor) const;
    void place(TCell& cell, const QString& thing, int amount = 1);
    shared::TCoordinate positionOf(const QString& text) const;

    void finishField(int x, int y, int floor);
    int joinedForm(int x, int y, int floor) const;
    std::vector<TMapObject> edgesOn(int x, int y, int floor) const;

    const TThingTable& things;
    TLocalMap& map;
    std::map<int, TFloor> floors;
    std::map<QChar, QString> legend;
    std::minstd_rand random{7};

    struct {
        int x = 0, y = 0, floor = 0;
        QString wall, ground;
        /// While its lines follow.
        bool isOpen = false;
    } room;
};

}
