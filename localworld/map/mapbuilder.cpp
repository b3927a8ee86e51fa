#include "map/mapbuilder.h"

#include <array>
#include <cmath>
#include <QFile>
#include <QRegularExpression>
#include <QTextStream>
#include <stdexcept>

namespace localworld {

namespace {

constexpr struct {
    int x, y;
} Neighbours[] = {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}};

/// "50,60,7 12x8" as 50, 60, 7, 12, 8.
std::vector<int> numbersIn(const QString& text, std::size_t count)
{
    static const QRegularExpression Number(QStringLiteral("\\d+"));
    std::vector<int> numbers;
    for (auto match = Number.globalMatch(text); match.hasNext();)
        numbers.push_back(match.next().captured().toInt());
    if (numbers.size() < count)
        throw std::runtime_error("numbers are missing: " + text.toStdString());
    return numbers;
}

/// Objects lie on a field in this order, from the bottom.
int stackOrder(const TThing& thing)
{
    return thing.has("clip") ? 1 : thing.has("bottom") ? 2 : thing.has("top") ? 3 : 5;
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

    for (auto& [floor, cells] : floors) {
        map.floors[floor].resize(cells.size());
        for (int y = 0; y < map.fieldArea.height(); ++y) {
            for (int x = 0; x < map.fieldArea.width(); ++x)
                finishField(x, y, floor);
        }
    }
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
    for (const TCommand& command : Commands) {
        if (name == QLatin1String(command.name)) {
            // What is missing reads as empty and is refused there.
            while (arguments.size() < 6)
                arguments.append(QString());
            return (this->*command.run)(arguments);
        }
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
    const auto numbers = numbersIn(arguments[1], 5);
    for (int y = numbers[1]; y < numbers[1] + numbers[4]; ++y) {
        for (int x = numbers[0]; x < numbers[0] + numbers[3]; ++x)
            cell(x, y, numbers[2]).ground = &ground;
    }
}

void TMapBuilder::layPatch(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    const auto numbers = numbersIn(arguments[1], 5);
    const int middleX = numbers[0], middleY = numbers[1], floor = numbers[2];
    for (int y = 0; y < map.fieldArea.height(); ++y) {
        for (int x = 0; x < map.fieldArea.width(); ++x) {
            const double right = double(x - middleX) / numbers[3], down = double(y - middleY) / numbers[4];
            const double angle = std::atan2(down, right);
            const double outline = 1 + 0.12 * std::sin(3 * angle + middleX) + 0.07 * std::sin(7 * angle + middleY);
            if (std::hypot(right, down) < outline)
                cell(x, y, floor).ground = &ground;
        }
    }
}

void TMapBuilder::layRoad(const QStringList& arguments)
{
    const auto& ground = things.object(arguments[0]);
    const int width = numbersIn(arguments[1], 1)[0];
    const auto corners = numbersIn(arguments[2], 4);
    for (std::size_t i = 2; i + 1 < corners.size(); i += 2) {
        const double right = corners[i] - corners[i - 2], down = corners[i + 1] - corners[i - 1];
        const int steps = int(std::hypot(right, down)) * 2 + 1;
        for (int step = 0; step <= steps; ++step) {
            const int left = int(corners[i - 2] + right * step / steps) - width / 2;
            const int top = int(corners[i - 1] + down * step / steps) - width / 2;
            for (int field = 0; field < width * width; ++field)
                cell(left + field % width, top + field / width, TLocalMap::GroundFloor).ground = &ground;
        }
    }
}

void TMapBuilder::scatter(const QStringList& arguments)
{
    const unsigned percent = unsigned(numbersIn(arguments[0], 1)[0]);
    const auto& ground = things.object(arguments[1]);
    const auto numbers = numbersIn(arguments[2], 5);
    const QStringList names = arguments[3].split(QStringLiteral(", "));
    for (int y = numbers[1]; y < numbers[1] + numbers[4]; ++y) {
        for (int x = numbers[0]; x < numbers[0] + numbers[3]; ++x) {
            TCell& target = cell(x, y, numbers[2]);
            if (target.ground == &ground && target.isFree() && !isBesideDoor(x, y, numbers[2]) &&
                random() % 100 < percent)
                place(target, names[int(random() % unsigned(names.size()))]);
        }
    }
}

void TMapBuilder::put(const QStringList& arguments)
{
    const int amount = arguments[2].isEmpty() ? 1 : arguments[2].toInt();
    for (const QString& position : arguments[1].split(' ', Qt::SkipEmptyParts)) {
        const auto numbers = numbersIn(position, 3);
        place(cell(numbers[0], numbers[1], numbers[2]), arguments[0], amount);
    }
}

void TMapBuilder::setLegend(const QStringList& arguments)
{
    legend[arguments[0].at(0)] = arguments[1];
}

void TMapBuilder::startRoom(const QStringList& arguments)
{
    const auto numbers = numbersIn(arguments[0], 3);
    room = {numbers[0], numbers[1], numbers[2], arguments[1], arguments[2], true};
}

void TMapBuilder::drawRoomLine(const QString& line)
{
    for (int i = 0; i < line.size(); ++i) {
        if (line[i] == ' ')
            continue;
        TCell& target = cell(room.x + i, room.y, room.floor);
        target = TCell();
        target.ground = &things.object(room.ground);
        const bool inSideWall = i > 0 && i + 1 < line.size() && line[i - 1] != '#' && line[i + 1] != '#';
        if (line[i] == '#') {
            target.joined = &things.object(room.wall);
        } else if (line[i] == 'w' || line[i] == '+') {
            const bool isSide = inSideWall || i == 0 || i + 1 == line.size();
            const QString kind = line[i] == 'w' ? room.wall + (isSide ? " side window" : " window")
                                                : QString(isSide ? "closed side door" : "closed door");
            place(target, kind);
            target.endsWalls = true;
        } else if (line[i] != '.') {
            const auto sign = legend.find(line[i]);
            if (sign == legend.end())
                throw std::runtime_error("the legend doesn't tell what this is: " + std::string(1, line[i].toLatin1()));
            place(target, sign->second);
        }
    }
    ++room.y;
}

/// Puts a wall on everything that is still empty around the fields of a floor.
void TMapBuilder::enclose(const QStringList& arguments)
{
    const auto& wall = things.object(arguments[0]);
    const auto& ground = things.object(arguments[1]);
    const int floor = numbersIn(arguments[2], 1)[0];
    std::vector<TCell*> border;
    for (int y = 0; y < map.fieldArea.height(); ++y) {
        for (int x = 0; x < map.fieldArea.width(); ++x) {
            const auto isOpen = [&](const auto& step) {
                const TCell* const next = neighbour(x + step.x, y + step.y, floor);
                return next && next->ground;
            };
            TCell& target = cell(x, y, floor);
            if (!target.ground && std::any_of(Neighbours, std::end(Neighbours), isOpen))
                border.push_back(&target);
        }
    }
    for (TCell* const target : border) {
        target->ground = &ground;
        target->joined = &wall;
    }
}

void TMapBuilder::addHouse(const QStringList& arguments)
{
    const auto numbers = numbersIn(arguments[3], 6);
    TMapHouse house{arguments[0].toInt(),     arguments[1],
                    arguments[2].toInt(),     0,
                    positionOf(arguments[3]), {numbers[3], numbers[4], numbers[5]},
                    positionOf(arguments[4])};
    for (int z = numbers[2]; z < numbers[2] + numbers[5]; ++z) {
        for (int y = numbers[1]; y < numbers[1] + numbers[4]; ++y) {
            for (int x = numbers[0]; x < numbers[0] + numbers[3]; ++x) {
                for (const auto& [thing, amount] : cell(x, y, z).things)
                    house.beds += thing->name == QLatin1String("bed");
            }
        }
    }
    map.allHouses.push_back(house);
}

void TMapBuilder::addPerson(const QStringList& arguments)
{
    things.find("outfit", arguments[1]);
    map.allPersons.push_back({arguments[0], arguments[1], positionOf(arguments[2])});
}

void TMapBuilder::addDistrict(const QStringList& arguments)
{
    const auto numbers = numbersIn(arguments[2], 2);
    map.allDistricts.push_back(
        {arguments[0].toInt(), arguments[1], map.fieldArea.topLeft() + QPoint(numbers[0], numbers[1])});
}

TMapBuilder::TCell& TMapBuilder::cell(int x, int y, int floor)
{
    if (!QRect(QPoint(), map.fieldArea.size()).contains(x, y))
        throw std::runtime_error("outside of the map: " + std::to_string(x) + ',' + std::to_string(y));
    TFloor& cells = floors[floor];
    cells.resize(std::size_t(map.fieldArea.width() * map.fieldArea.height()));
    return cells[std::size_t(y * map.fieldArea.width() + x)];
}

const TMapBuilder::TCell* TMapBuilder::neighbour(int x, int y, int floor) const
{
    if (!QRect(QPoint(), map.fieldArea.size()).contains(x, y))
        return nullptr;
    return &floors.at(floor)[std::size_t(y * map.fieldArea.width() + x)];
}

bool TMapBuilder::isBesideDoor(int x, int y, int floor) const
{
    return std::any_of(Neighbours, std::end(Neighbours), [&](const auto& step) {
        const TCell* const next = neighbour(x + step.x, y + step.y, floor);
        return next && next->endsWalls;
    });
}

void TMapBuilder::place(TCell& cell, const QString& name, int amount)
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

/// Makes the stack of a field out of what the plan has put there.
void TMapBuilder::finishField(int x, int y, int floor)
{
    const TCell& cell = *neighbour(x, y, floor);
    auto& field = map.floors[floor][std::size_t(y * map.fieldArea.width() + x)];
    if (!cell.ground)
        return;

    std::vector<std::pair<int, TMapObject>> stack = {{0, {cell.ground->id}}};
    for (const TMapObject& edge : edgesOn(x, y, floor))
        stack.push_back({1, edge});
    if (cell.joined)
        stack.push_back({stackOrder(*cell.joined), {cell.joined->id + joinedForm(x, y, floor)}});
    field.walkable = !cell.ground->has("unpass") && !(cell.joined && cell.joined->has("unpass"));
    for (const auto& [thing, amount] : cell.things) {
        stack.push_back({stackOrder(*thing), {thing->id, amount}});
        field.walkable = field.walkable && !thing->has("unpass");
    }
    std::stable_sort(stack.begin(), stack.end(), [](auto& a, auto& b) { return a.first < b.first; });
    for (const auto& [order, object] : stack)
        field.objects.push_back(object);
}

/// 1 for a neighbour in the north, 2 east, 4 south, 8 west.
int TMapBuilder::joinedForm(int x, int y, int floor) const
{
    int form = 0;
    for (int side = 0; side < 4; ++side) {
        const auto& step = Neighbours[side * 2];
        const TCell* const next = neighbour(x + step.x, y + step.y, floor);
        if (next && (next->joined == neighbour(x, y, floor)->joined || next->endsWalls))
            form |= 1 << side;
    }
    return form;
}

/// Grounds that stand later in the table run out over earlier ones, and all of them over the feet of walls. A corner
/// only shows where neither side beside it does.
std::vector<TMapObject> TMapBuilder::edgesOn(int x, int y, int floor) const
{
    const TCell& own = *neighbour(x, y, floor);
    std::array<const TThing*, 8> grounds = {};
    for (std::size_t side = 0; side < grounds.size(); ++side) {
        const TCell* const next = neighbour(x + Neighbours[side].x, y + Neighbours[side].y, floor);
        if (next && next->ground && next->ground != own.ground &&
            (next->ground->id > own.ground->id || (own.isWall() && !next->isWall())))
            grounds[side] = next->ground;
    }

    std::vector<TMapObject> edges;
    const auto add = [&](const TThing* ground, std::size_t form) {
        if (const TThing* const edge = things.findOrNull("object", ground->name + " edge"))
            edges.push_back({edge->id + int(form)});
    };
    for (std::size_t side = 0; side < grounds.size(); side += 2) {
        const TThing* const ground = grounds[side];
        const std::size_t next = (side + 2) % grounds.size();
        const bool meetsNext = ground && ground == grounds[next];
        const bool meetsPrevious = ground && ground == grounds[(side + 6) % grounds.size()];
        if (meetsNext)
            add(ground, 8 + side / 2);
        if (ground && !meetsNext && !meetsPrevious)
            add(ground, side);
        const TThing* const corner = grounds[side + 1];
        if (corner && corner != ground && corner != grounds[next])
            add(corner, side + 1);
    }
    std::sort(edges.begin(), edges.end(), [](auto& a, auto& b) { return a.id < b.id; });
    return edges;
}

}
