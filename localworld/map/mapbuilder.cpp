#include "map/mapbuilder.h"

#include <cmath>
#include <QFile>
#include <QRegularExpression>
#include <QTextStream>
#include <stdexcept>

namespace localworld {

namespace {

constexpr int MostArguments = 5;

/// "50,60,7 12x8" as 50, 60, 7, 12, 8.
std::vector<int> numbersIn(const QString& text, std::size_t fewest)
{
    static const QRegularExpression Number(QStringLiteral("\\d+"));
    std::vector<int> numbers;
    for (auto match = Number.globalMatch(text); match.hasNext();)
        numbers.push_back(match.next().captured().toInt());
    if (numbers.size() < fewest)
        throw std::runtime_error("numbers are missing: " + text.toStdString());
    return numbers;
}

/// A rectangle of a floor: "x,y,floor WxH".
struct TPart {
    QRect fields;
    int floor;

    explicit TPart(const QString& text)
    {
        const auto numbers = numbersIn(text, 5);
        fields = QRect(numbers[0], numbers[1], numbers[3], numbers[4]);
        floor = numbers[2];
    }
};

template <class Function>
void forEachField(const QRect& fields, Function function)
{
    for (int y = fields.top(); y <= fields.bottom(); ++y) {
        for (int x = fields.left(); x <= fields.right(); ++x)
            function(QPoint(x, y));
    }
}

}

const TMapBuilder::TCommand TMapBuilder::Commands[] = {
    {"area", &TMapBuilder::setArea},
    {"start", &TMapBuilder::setStart},
    {"ground", &TMapBuilder::layGround},
    {"patch", &TMapBuilder::layPatch},
    {"road", &TMapBuilder::layRoad},
    {"scatter", &TMapBuilder::scatter},
    {"put", &TMapBuilder::put},
    {"legend", &TMapBuilder::setLegend},
    {"room", &TMapBuilder::startRoom},
    {"enclose", &TMapBuilder::enclose},
    {"house", &TMapBuilder::addHouse},
    {"person", &TMapBuilder::addPerson},
    {"district", &TMapBuilder::addDistrict},
};

void TMapBuilder::build(const QString& planFile)
{
    QFile file(planFile);
    if (!file.open(QIODevice::ReadOnly | QIODevice::Text))
        throw std::runtime_error("Not readable: " + planFile.toStdString());

    int number = 0;
    try {
        for (QTextStream stream(&file); !stream.atEnd();) {
            ++number;
            run(stream.readLine());
        }
    } catch (const std::exception& error) {
        throw std::runtime_error(QStringLiteral("%1:%2: ").arg(planFile).arg(number).toStdString() + error.what());
    }
    for (const auto& [z, cells] : floors)
        fillFloor(z, cells);
}

void TMapBuilder::run(const QString& line)
{
    if (line.trimmed().isEmpty()) {
        room.isOpen = false;
        return;
    }
    if (room.isOpen)
        return drawRoomLine(line);
    if (line.startsWith('#'))
        return;

    QStringList arguments = line.split('|');
    for (QString& argument : arguments)
        argument = argument.trimmed();
    const QString name = arguments.takeFirst();
    // What is missing reads as empty; a command refuses that where it matters.
    while (arguments.size() < MostArguments)
        arguments.append(QString());
    for (const TCommand& command : Commands) {
        if (name == QLatin1String(command.name))
            return (this->*command.run)(arguments);
    }
    throw std::runtime_error("no such command: " + name.toStdString());
}

void TMapBuilder::setArea(const QStringList& arguments)
{
    const auto numbers = numbersIn(arguments[0], 4);
    map.fieldArea = QRect(numbers[0], numbers[1], numbers[2], numbers[3]);
}

void TMapBuilder::setStart(const QStringList& arguments)
{
    map.startPosition = positionOf(arguments[0]);
}

void TMapBuilder::layGround(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    const TPart part(arguments[1]);
    forEachField(part.fields, [&](QPoint field) { floorAt(part.floor).at(field).ground = &ground; });
}

void TMapBuilder::layPatch(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    const auto numbers = numbersIn(arguments[1], 5);
    const QPoint middle(numbers[0], numbers[1]);
    TMapCells& cells = floorAt(numbers[2]);
    forEachField(QRect({}, map.fieldArea.size()), [&](QPoint field) {
        const double right = double((field - middle).x()) / numbers[3];
        const double down = double((field - middle).y()) / numbers[4];
        const double angle = std::atan2(down, right);
        // Every patch has bays of its own.
        const double outline = 1 + 0.12 * std::sin(3 * angle + middle.x()) + 0.07 * std::sin(7 * angle + middle.y());
        if (std::hypot(right, down) < outline)
            cells.at(field).ground = &ground;
    });
}

void TMapBuilder::layRoad(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    const int width = numbersIn(arguments[1], 1)[0];
    const auto corners = numbersIn(arguments[2], 4);
    for (std::size_t i = 2; i + 1 < corners.size(); i += 2) {
        const QPointF from(corners[i - 2], corners[i - 1]), to(corners[i], corners[i + 1]);
        const int steps = int(std::hypot((to - from).x(), (to - from).y())) * 2 + 1;
        for (int step = 0; step <= steps; ++step) {
            const QPointF middle = from + (to - from) * step / steps;
            const QRect fields(int(middle.x()) - width / 2, int(middle.y()) - width / 2, width, width);
            forEachField(fields, [&](QPoint field) { floorAt(TLocalMap::GroundFloor).at(field).ground = &ground; });
        }
    }
}

void TMapBuilder::scatter(const QStringList& arguments)
{
    const unsigned percent = unsigned(numbersIn(arguments[0], 1)[0]);
    const auto& ground = things.object(arguments[1]);
    const TPart part(arguments[2]);
    const QStringList names = arguments[3].split(QStringLiteral(", "));
    TMapCells& cells = floorAt(part.floor);
    forEachField(part.fields, [&](QPoint field) {
        TMapCell& cell = cells.at(field);
        const bool isBesideDoor = cells.isAnyNeighbour(field, [](const TMapCell& next) { return next.endsWalls; });
        if (cell.ground == &ground && cell.isFree() && !isBesideDoor && random() % 100 < percent)
            place(cell, names[int(random() % unsigned(names.size()))]);
    });
}

void TMapBuilder::put(const QStringList& arguments)
{
    const int amount = arguments[2].isEmpty() ? 1 : arguments[2].toInt();
    for (const QString& position : arguments[1].split(' ', Qt::SkipEmptyParts)) {
        const auto numbers = numbersIn(position, 3);
        place(floorAt(numbers[2]).at({numbers[0], numbers[1]}), arguments[0], amount);
    }
}

void TMapBuilder::setLegend(const QStringList& arguments)
{
    if (arguments[0].size() != 1)
        throw std::runtime_error("a legend explains one sign");
    legend[arguments[0][0]] = arguments[1];
}

void TMapBuilder::startRoom(const QStringList& arguments)
{
    const auto numbers = numbersIn(arguments[0], 3);
    room = {QPoint(numbers[0], numbers[1]), numbers[2], arguments[1], arguments[2], true};
}

void TMapBuilder::drawRoomLine(const QString& line)
{
    const auto isWall = [&](int i) { return i >= 0 && i < line.size() && line[i] == '#'; };
    for (int i = 0; i < line.size(); ++i) {
        const QChar sign = line[i];
        if (sign == ' ')
            continue;
        TMapCell& cell = floorAt(room.floor).at(room.nextLine + QPoint(i, 0));
        cell = TMapCell();
        cell.ground = &things.object(room.ground);
        if (sign == '#')
            cell.joined = &things.object(room.wall);
        else if (sign == 'w' || sign == '+')
            drawOpening(cell, sign == '+', !isWall(i - 1) || !isWall(i + 1));
        else if (sign != '.' && legend.count(sign) == 0)
            throw std::runtime_error("the legend doesn't tell what this is: " + QString(sign).toStdString());
        else if (sign != '.')
            place(cell, legend[sign]);
    }
    room.nextLine += QPoint(0, 1);
}

void TMapBuilder::drawOpening(TMapCell& cell, bool isDoor, bool isInSideWall)
{
    const QString side = isInSideWall ? "side " : "";
    place(cell, isDoor ? "closed " + side + "door" : room.wall + ' ' + side + "window");
    cell.endsWalls = true;
}

void TMapBuilder::enclose(const QStringList& arguments)
{
    const auto& wall = things.object(arguments[0]);
    const auto& ground = things.object(arguments[1]);
    TMapCells& cells = floorAt(numbersIn(arguments[2], 1)[0]);
    std::vector<TMapCell*> border;
    forEachField(QRect({}, map.fieldArea.size()), [&](QPoint field) {
        const auto isUsed = [](const TMapCell& next) { return next.ground != nullptr; };
        if (!cells.at(field).ground && cells.isAnyNeighbour(field, isUsed))
            border.push_back(&cells.at(field));
    });
    for (TMapCell* const cell : border) {
        cell->ground = &ground;
        cell->joined = &wall;
    }
}

void TMapBuilder::addHouse(const QStringList& arguments)
{
    TMapHouse house;
    house.id = numbersIn(arguments[0], 1)[0];
    house.name = arguments[1];
    house.rent = numbersIn(arguments[2], 1)[0];
    house.corner = positionOf(arguments[3]);
    house.entrance = positionOf(arguments[4]);

    const TPart highest(arguments[3]);
    house.size = {highest.fields.width(), highest.fields.height(), numbersIn(arguments[3], 6)[5]};
    for (int floor = 0; floor < house.size.z; ++floor) {
        forEachField(highest.fields, [&](QPoint field) {
            for (const auto& [thing, amount] : floorAt(highest.floor + floor).at(field).things)
                house.beds += thing->name == QLatin1String("bed") ? 1 : 0;
        });
    }
    map.allHouses.push_back(house);
}

void TMapBuilder::addPerson(const QStringList& arguments)
{
    map.allPersons.push_back({arguments[0], things.find("outfit", arguments[1]).name, positionOf(arguments[2])});
}

void TMapBuilder::addDistrict(const QStringList& arguments)
{
    const auto middle = numbersIn(arguments[2], 2);
    map.allDistricts.push_back(
        {numbersIn(arguments[0], 1)[0], arguments[1], map.fieldArea.topLeft() + QPoint(middle[0], middle[1])});
}

TMapCells& TMapBuilder::floorAt(int z)
{
    return floors.try_emplace(z, things, map.fieldArea.size()).first->second;
}

void TMapBuilder::place(TMapCell& cell, const QString& name, int amount)
{
    const TThing& thing = things.object(name);
    if (thing.isJoined())
        cell.joined = &thing;
    else
        cell.things.emplace_back(&thing, amount);
}

shared::TCoordinate TMapBuilder::positionOf(const QString& text) const
{
    const auto numbers = numbersIn(text, 3);
    return {map.fieldArea.x() + numbers[0], map.fieldArea.y() + numbers[1], numbers[2]};
}

void TMapBuilder::fillFloor(int z, const TMapCells& cells)
{
    auto& fields = map.floors[z];
    forEachField(QRect({}, map.fieldArea.size()), [&](QPoint field) {
        fields.push_back({cells.stackAt(field), cells.find(field)->isWalkable()});
    });
}

}
