#include "map/mapbuilder.h"

#include <cmath>
#include <QFile>
#include <QRegularExpression>
#include <QTextStream>
#include <stdexcept>

namespace localworld {

namespace {

constexpr int MostArguments = 7;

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

/// Each field slopes to the nearest edge of the roof.
ERoofForm roofFormAt(const QRect& roof, QPoint field)
{
    using enum ERoofForm;
    const int north = field.y() - roof.top(), south = roof.bottom() - field.y();
    const int west = field.x() - roof.left(), east = roof.right() - field.x();
    const int nearest = std::min({north, south, west, east});
    const bool isEaves = nearest == 0;
    if (south == nearest && east == nearest)
        return isEaves ? SouthEastEaves : SouthEast;
    if (south == nearest && west == nearest)
        return isEaves ? SouthWestEaves : SouthWest;
    if (north == nearest && east == nearest)
        return isEaves ? NorthEastEaves : NorthEast;
    if (north == nearest)
        return west == nearest ? NorthWest : North;
    if (south == nearest)
        return isEaves ? SouthEaves : north == south + 1 ? SouthRidge : South;
    if (east == nearest)
        return isEaves ? EastEaves : west == east + 1 ? EastRidge : East;
    return West;
}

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
    {"area", &TMapBuilder::setArea},         {"origin", &TMapBuilder::setOrigin}, {"start", &TMapBuilder::setStart},
    {"temple", &TMapBuilder::setTemple},     {"ground", &TMapBuilder::layGround}, {"patch", &TMapBuilder::layPatch},
    {"road", &TMapBuilder::layRoad},         {"scatter", &TMapBuilder::scatter},  {"put", &TMapBuilder::put},
    {"legend", &TMapBuilder::setLegend},     {"room", &TMapBuilder::startRoom},   {"plan", &TMapBuilder::startPlan},
    {"house", &TMapBuilder::addHouse},       {"person", &TMapBuilder::addPerson}, {"region", &TMapBuilder::addRegion},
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
        finishDrawing();
    } catch (const std::exception& error) {
        throw std::runtime_error(QStringLiteral("%1:%2: ").arg(planFile).arg(number).toStdString() + error.what());
    }
    for (const auto& [z, cells] : floors)
        fillFloor(z, cells);
    for (TMapHouse& house : map.allHouses)
        house.beds = bedsIn(house);
}

void TMapBuilder::run(const QString& line)
{
    if (line.trimmed().isEmpty())
        return finishDrawing();
    if (drawing)
        return drawing->lines.append(line);
    if (line.startsWith('#'))
        return;

    QStringList arguments = line.split('|');
    for (QString& argument : arguments)
        argument = argument.trimmed();
    const QString name = arguments.takeFirst();
    // A last argument that is left out reads as empty.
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

void TMapBuilder::setOrigin(const QStringList& arguments)
{
    const auto numbers = numbersIn(arguments[0], 2);
    origin = QPoint(numbers[0], numbers[1]);
}

void TMapBuilder::setStart(const QStringList& arguments)
{
    map.startPosition = positionOf(arguments[0]);
}

void TMapBuilder::setTemple(const QStringList& arguments)
{
    map.templePosition = positionOf(arguments[0]);
}

void TMapBuilder::layGround(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    for (const QString& rectangle : arguments[1].split(QStringLiteral(", "))) {
        const TPart part = partOf(rectangle);
        forEachField(part.fields, [&](QPoint field) { cover(floorAt(part.floor).at(field), ground); });
    }
}

void TMapBuilder::layPatch(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    const TPart part = partOf(arguments[1]);
    const QPoint middle = part.fields.topLeft();
    TMapCells& cells = floorAt(part.floor);
    forEachField(QRect({}, map.fieldArea.size()), [&](QPoint field) {
        const double right = double((field - middle).x()) / part.fields.width();
        const double down = double((field - middle).y()) / part.fields.height();
        const double angle = std::atan2(down, right);
        // Every patch has bays of its own.
        const double outline = 1 + 0.12 * std::sin(3 * angle + middle.x()) + 0.07 * std::sin(7 * angle + middle.y());
        if (std::hypot(right, down) < outline)
            cover(cells.at(field), ground);
    });
}

void TMapBuilder::layRoad(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    const int width = numbersIn(arguments[1], 1)[0];
    const auto corners = numbersIn(arguments[2], 4);
    const auto pave = [&](QPoint middle) {
        const QRect fields(origin + middle - QPoint(width / 2, width / 2), QSize(width, width));
        forEachField(fields, [&](QPoint field) { cover(floorAt(TLocalMap::GroundFloor).at(field), ground); });
    };
    for (std::size_t i = 2; i + 1 < corners.size(); i += 2) {
        const QPoint from(corners[i - 2], corners[i - 1]), way = QPoint(corners[i], corners[i + 1]) - from;
        const int steps = std::max(1, way.manhattanLength());
        for (int step = 1; step <= steps; ++step) {
            const QPoint last = from + way * (step - 1) / steps, next = from + way * step / steps;
            // Fields that only touch at a corner would make no road.
            for (const QPoint middle : {last, QPoint(next.x(), last.y()), next})
                pave(middle);
        }
    }
}

void TMapBuilder::scatter(const QStringList& arguments)
{
    const unsigned percent = unsigned(numbersIn(arguments[0], 1)[0]);
    const auto& ground = things.object(arguments[1]);
    const TPart part = partOf(arguments[2]);
    const QStringList names = arguments[3].split(QStringLiteral(", "));
    const auto liesOn = [&](QPoint field) {
        if (!ground.isJoined())
            return floorAt(part.floor).at(field).ground == &ground;
        const TMapCells& below = floorAt(part.floor + 1);
        return below.find(field)->joined == &ground && below.isHighRock(field);
    };
    forEachField(part.fields, [&](QPoint field) {
        TMapCell& cell = floorAt(part.floor).at(field);
        if (liesOn(field) && cell.isFree() && random() % 100 < percent)
            place(cell, things.object(names[int(random() % unsigned(names.size()))]));
    });
}

void TMapBuilder::put(const QStringList& arguments)
{
    const int amount = arguments[2].isEmpty() ? 1 : arguments[2].toInt();
    for (const QString& position : arguments[1].split(' ', Qt::SkipEmptyParts)) {
        const TPart part = partOf(position);
        place(floorAt(part.floor).at(part.fields.topLeft()), things.object(arguments[0]), amount);
    }
}

void TMapBuilder::setLegend(const QStringList& arguments)
{
    if (arguments[0].size() != 1)
        throw std::runtime_error("a legend explains one sign");
    legend[arguments[0][0]] = arguments[1].split(QStringLiteral(", "));
}

void TMapBuilder::finishDrawing()
{
    if (const auto finished = std::exchange(drawing, std::nullopt); finished && !finished->lines.isEmpty())
        (this->*finished->draw)(*finished);
}

void TMapBuilder::drawPlan(const TDrawing& plan)
{
    const TPart part = partOf(plan.arguments[0]);
    for (int y = 0; y < plan.lines.size(); ++y) {
        for (int x = 0; x < plan.lines[y].size(); ++x) {
            const QChar sign = plan.lines[y][x];
            if (sign == ' ')
                continue;
            TMapCell& cell = floorAt(part.floor).at(part.fields.topLeft() + QPoint(x, y));
            if (!plan.arguments[1].isEmpty())
                cover(cell, things.object(plan.arguments[1]));
            if (sign != '.')
                drawByLegend(cell, sign);
        }
    }
}

void TMapBuilder::drawRoom(const TDrawing& room)
{
    TPart part = partOf(room.arguments[0]);
    part.fields.setSize({room.lines[0].size(), room.lines.size()});
    forEachField(part.fields, [&](QPoint field) {
        const QPoint inRoom = field - part.fields.topLeft();
        const QString& line = room.lines[inRoom.y()];
        if (line.size() != part.fields.width())
            throw std::runtime_error("the lines of a room differ in length");
        drawRoomField(room, part, field, line[inRoom.x()]);
    });
    if (part.floor == TLocalMap::GroundFloor)
        castShadow(part.fields);
    if (!room.arguments[3].isEmpty())
        layRoof(things.object(room.arguments[3]), part);
}

/// Walls run along the southern and eastern edges of their fields, so the northern row and the western column lie
/// outside. On the ground all outer walls stand on what was there before.
void TMapBuilder::drawRoomField(const TDrawing& room, const TPart& part, QPoint field, QChar sign)
{
    const QString& wall = room.arguments[1];
    const int inset = part.floor == TLocalMap::GroundFloor ? -1 : 0;
    const bool isDoorway = sign == '+' || sign == '-';
    TMapCell& cell = floorAt(part.floor).at(field);
    cell.things.clear();
    if (isDoorway || part.fields.adjusted(1, 1, inset, inset).contains(field))
        cover(cell, things.object(room.arguments[2]));

    if (sign == '#')
        place(cell, things.object(wall));
    else if (sign == 'w')
        place(cell, things.object(wall + (field.x() == part.fields.right() ? " side window" : " window")));
    else if (isDoorway)
        place(cell, things.object(wall + " doorway"));
    else if (sign != '.')
        drawByLegend(cell, sign);
    if (sign == '+')
        place(cell, things.object("closed door"));
}

void TMapBuilder::drawByLegend(TMapCell& cell, QChar sign)
{
    const auto names = legend.find(sign);
    if (names == legend.end())
        throw std::runtime_error("the legend doesn't tell what this is: " + QString(sign).toStdString());
    for (const QString& name : names->second)
        place(cell, things.object(name));
}

void TMapBuilder::layRoof(const TThing& roof, const TPart& house)
{
    const QRect fields = house.fields.adjusted(1, 1, 0, 0);
    forEachField(fields, [&](QPoint field) {
        TMapCell& cell = floorAt(house.floor - 1).at(field);
        cover(cell, roof);
        cell.groundForm = int(roofFormAt(fields, field));
    });
}

void TMapBuilder::castShadow(const QRect& house)
{
    TMapCells& cells = floorAt(TLocalMap::GroundFloor);
    const QPoint corner = house.bottomRight() + QPoint(1, 1);
    for (int x = house.left() + 1; x < corner.x(); ++x)
        cells.at({x, corner.y()}).shadow = x == house.left() + 1 ? EShadowForm::SouthStart : EShadowForm::South;
    for (int y = house.top() + 1; y < corner.y(); ++y)
        cells.at({corner.x(), y}).shadow = y == house.top() + 1 ? EShadowForm::EastStart : EShadowForm::East;
    cells.at(corner).shadow = EShadowForm::Corner;
}

void TMapBuilder::addHouse(const QStringList& arguments)
{
    TMapHouse house;
    house.id = numbersIn(arguments[0], 1)[0];
    house.name = arguments[1];
    house.rent = numbersIn(arguments[2], 1)[0];
    house.corner = positionOf(arguments[3]);
    house.entrance = positionOf(arguments[4]);
    house.town = arguments[5].section(QStringLiteral(", "), 0, 0);
    house.kind = arguments[5].section(QStringLiteral(", "), 1);
    house.description = arguments[6];

    const auto place = numbersIn(arguments[3], 6);
    house.size = {place[3], place[4], place[5]};
    map.allHouses.push_back(house);
}

void TMapBuilder::addPerson(const QStringList& arguments)
{
    for (const QString& home : arguments[2].split(' ', Qt::SkipEmptyParts))
        map.allPersons.push_back({arguments[0], things.find("outfit", arguments[1]).name, positionOf(home)});
}

void TMapBuilder::addRegion(const QStringList& arguments)
{
    map.allRegions.push_back({numbersIn(arguments[0], 1)[0], arguments[1], arguments[2] == QLatin1String("gold")});
}

void TMapBuilder::addDistrict(const QStringList& arguments)
{
    TMapDistrict district{numbersIn(arguments[0], 1)[0], arguments[1], numbersIn(arguments[2], 1)[0], arguments[4]};
    if (arguments[3].contains('x')) {
        const TPart part = partOf(arguments[3]);
        district.cellar = part.fields.translated(map.fieldArea.topLeft());
        district.floor = part.floor;
    } else {
        for (const QString& middle : arguments[3].split(' '))
            district.middles.push_back(placeOf(middle));
    }
    if (!arguments[5].isEmpty())
        district.namePlace = placeOf(arguments[5]);
    map.allDistricts.push_back(district);
}

TMapCells& TMapBuilder::floorAt(int z)
{
    const TMapCell* const outside = z == TLocalMap::GroundFloor ? &sea : nullptr;
    return floors.try_emplace(z, things, map.fieldArea.size(), outside).first->second;
}

void TMapBuilder::cover(TMapCell& cell, const TThing& groundOrRock)
{
    cell.joined = nullptr;
    cell.things.clear();
    place(cell, groundOrRock);
}

void TMapBuilder::place(TMapCell& cell, const TThing& thing, int amount)
{
    if (thing.has("opening")) {
        cell.isOpening = true;
        cell.joined = nullptr;
    }
    if (thing.has("fullbank"))
        cell.ground = &thing;
    else if (thing.isJoined())
        cell.joined = &thing;
    else
        cell.things.emplace_back(&thing, amount);
}

TMapBuilder::TPart TMapBuilder::partOf(const QString& text) const
{
    const auto numbers = numbersIn(text, 3);
    const QSize size = numbers.size() < 5 ? QSize(1, 1) : QSize(numbers[3], numbers[4]);
    return {QRect(origin + QPoint(numbers[0], numbers[1]), size), numbers[2]};
}

velmo::shared::TCoordinate TMapBuilder::positionOf(const QString& text) const
{
    const TPart part = partOf(text);
    const QPoint field = map.fieldArea.topLeft() + part.fields.topLeft();
    return {field.x(), field.y(), part.floor};
}

QPoint TMapBuilder::placeOf(const QString& text) const
{
    const auto numbers = numbersIn(text, 2);
    return map.fieldArea.topLeft() + origin + QPoint(numbers[0], numbers[1]);
}

void TMapBuilder::fillFloor(int z, const TMapCells& cells)
{
    auto& fields = map.floors[z];
    forEachField(QRect({}, map.fieldArea.size()).marginsAdded(TLocalMap::Shore), [&](QPoint field) {
        const TMapCell* const cell = cells.find(field);
        fields.push_back(cell ? TLocalMap::TField{cells.stackAt(field), cell->isWalkable()} : TLocalMap::TField());
    });
}

int TMapBuilder::bedsIn(const TMapHouse& house)
{
    const QRect fields(house.corner.x, house.corner.y, house.size.x, house.size.y);
    int beds = 0;
    for (int floor = house.corner.z; floor < house.corner.z + house.size.z; ++floor) {
        forEachField(fields.translated(-map.fieldArea.topLeft()), [&](QPoint field) {
            for (const auto& [thing, amount] : floorAt(floor).at(field).things)
                beds += thing->name == QLatin1String("bed") ? 1 : 0;
        });
    }
    return beds;
}

}
