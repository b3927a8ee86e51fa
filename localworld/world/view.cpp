#include "world/view.h"

#include "world/marks.h"

namespace localworld {

namespace {

/// Counted from the player.
constexpr QRect Window(-8, -6, 18, 14);
constexpr int FloorsSeenUnderground = 2;
constexpr int DeepestFloor = 15;
/// A client keeps no more of a field.
constexpr int TallestStack = 10;

/// In the order of the messages.
std::vector<int> floorsSeenFrom(int z)
{
    std::vector<int> floors;
    if (z <= TLocalMap::GroundFloor) {
        for (int floor = TLocalMap::GroundFloor; floor >= 0; --floor)
            floors.push_back(floor);
    } else {
        for (int floor = z - FloorsSeenUnderground; floor <= std::min(z + FloorsSeenUnderground, DeepestFloor); ++floor)
            floors.push_back(floor);
    }
    return floors;
}

bool isFloorSeenFrom(int floor, int z)
{
    return z <= TLocalMap::GroundFloor ? floor <= TLocalMap::GroundFloor : std::abs(floor - z) <= FloorsSeenUnderground;
}

/// Higher floors are drawn further up and left, so the window over them lies further down and right.
QPoint shear(int floor, int z)
{
    return {z - floor, z - floor};
}

}

bool TView::sees(const TPosition& field) const
{
    return isFloorSeenFrom(field.z, centre.z) && Window.contains(field - centre - shear(field.z, centre.z));
}

void TView::showAll()
{
    centre = player.position;
    player.send(message(EToClient::FullMap).position(centre).raw(area(Window, floorsSeenFrom(centre.z))));
}

void TView::showAdded(const TObject& object)
{
    const TField& field = world.fields[*object.field];
    if (sees(*object.field) && !showCrowded(*object.field, field.stackSize()))
        player.send(message(EToClient::CreateOnMap)
                        .position(*object.field)
                        .u8(field.stackPosition(object))
                        .raw(object.record()));
}

void TView::showAdded(const TCreature& creature)
{
    const TField& field = world.fields[creature.position];
    if (sees(creature.position) && !showCrowded(creature.position, field.stackSize()))
        player.send(message(EToClient::CreateOnMap)
                        .position(creature.position)
                        .u8(field.stackPosition(creature))
                        .raw(record(creature)));
}

void TView::showChanged(const TObject& object)
{
    const int stackPosition = world.fields[*object.field].stackPosition(object);
    if (sees(*object.field) && stackPosition < TallestStack)
        player.send(message(EToClient::ChangeOnMap).position(*object.field).u8(stackPosition).raw(object.record()));
}

void TView::showRemoved(const TPosition& field, int stackPosition)
{
    if (sees(field) && !showCrowded(field, world.fields[field].stackSize() + 1))
        player.send(message(EToClient::DeleteOnMap).position(field).u8(stackPosition));
}

/// A field that has more than the client keeps of it, or just had, is sent anew.
bool TView::showCrowded(const TPosition& field, int stackSize)
{
    if (stackSize > TallestStack)
        player.send(message(EToClient::FieldData).position(field).raw(fields({field})));
    return stackSize > TallestStack;
}

void TView::showTurned(const TCreature& creature)
{
    constexpr quint16 CreatureInsteadOfField = 0xFFFF;
    if (!sees(creature.position) || !player.client.knownCreatures.contains(creature.id))
        return;
    auto out = message(EToClient::ChangeOnMap).u16(CreatureInsteadOfField).u32(creature.id);
    player.send(out.u16(TurnedCreature).u32(creature.id).u8(creature.facing).u8(creature.blocksWay()));
}

void TView::showMoved(const TCreature& creature, const TPosition& from, int stackPosition)
{
    const TPosition to = creature.position;
    const bool isFar = !TPosition{from.x, from.y, to.z}.isNear(to, 2) || std::abs(from.z - to.z) > 1;
    if (sees(from) && sees(to) && !isFar && stackPosition < TallestStack) {
        player.send(message(EToClient::MoveCreature).position(from).u8(stackPosition).position(to));
        showCrowded(from, world.fields[from].stackSize() + 1);
    } else {
        showRemoved(from, stackPosition);
        if (&creature == &player && isFar)
            return showAll();
        showAdded(creature);
    }
    if (&creature == &player)
        follow();
}

void TView::showMarks(const TCreature& creature)
{
    constexpr int WholeCreature = 0;
    if (player.client.knownCreatures.contains(creature.id))
        player.send(message(EToClient::CreatureUpdate).u32(creature.id).u8(WholeCreature).raw(record(creature)));
}

void TView::introduce(const TCreature& creature)
{
    if (!player.client.knownCreatures.contains(creature.id))
        player.send(message(EToClient::CreatureData).raw(introduction(creature)));
}

void TView::follow()
{
    if (centre.z != player.position.z)
        changeFloor(player.position.z - centre.z);
    while (centre.x != player.position.x)
        scroll({centre.x < player.position.x ? 1 : -1, 0});
    while (centre.y != player.position.y)
        scroll({0, centre.y < player.position.y ? 1 : -1});
}

void TView::scroll(QPoint step)
{
    constexpr EToClient Edges[] = {EToClient::TopRow, EToClient::RightColumn, EToClient::BottomRow,
                                   EToClient::LeftColumn};
    centre = centre + step;
    const QRect edge = Window & Window.translated(step.x() * (Window.width() - 1), step.y() * (Window.height() - 1));
    player.send(message(Edges[size_t(facingAlong(step))]).raw(area(edge, floorsSeenFrom(centre.z))));
}

/// The window keeps its place on the floors that it has, so its middle moves along the shear.
void TView::changeFloor(int floors)
{
    const int before = centre.z;
    centre = {centre.x - floors, centre.y - floors, centre.z + floors};
    std::vector<int> newFloors = floorsSeenFrom(centre.z);
    std::erase_if(newFloors, [&](int floor) { return isFloorSeenFrom(floor, before); });
    player.send(message(floors < 0 ? EToClient::TopFloor : EToClient::BottomFloor).raw(area(Window, newFloors)));
}

QByteArray TView::area(const QRect& part, const std::vector<int>& floors)
{
    std::vector<TPosition> positions;
    for (const int floor : floors) {
        for (int x = part.left(); x <= part.right(); ++x) {
            for (int y = part.top(); y <= part.bottom(); ++y)
                positions.push_back(TPosition{centre.x + x, centre.y + y, floor} + shear(floor, centre.z));
        }
    }
    return fields(positions);
}

/// The mark at the end of a field tells how many empty ones follow.
QByteArray TView::fields(const std::vector<TPosition>& positions)
{
    constexpr int EndOfField = 0xFF00;
    constexpr int MostSkipped = 0xFF;
    TByteWriter out;
    for (auto next = positions.begin(); next != positions.end();) {
        out.raw(stack(world.fields[*next++]));
        int skipped = 0;
        for (; next != positions.end() && skipped < MostSkipped && world.fields[*next].stackSize() == 0; ++next)
            ++skipped;
        out.u16(EndOfField | skipped);
    }
    return out;
}

QByteArray TView::stack(const TField& field)
{
    const int fixed = field.fixedCount();
    const int creatures = int(field.creatures.size());
    QByteArray out;
    for (int position = 0; position < std::min(field.stackSize(), TallestStack); ++position) {
        if (position >= fixed && position < fixed + creatures)
            out += record(*field.creatures[size_t(position - fixed)]);
        else
            out += field.objects[size_t(position < fixed ? position : position - creatures)]->record();
    }
    return out;
}

QByteArray TView::record(const TCreature& creature)
{
    if (player.client.knownCreatures.contains(creature.id))
        return TByteWriter().u16(KnownCreature).u32(creature.id).raw(description(creature, false));
    return TByteWriter().u16(NewCreature).raw(introduction(creature));
}

/// For a new creature the client forgets one that has left the world, if there is one.
QByteArray TView::introduction(const TCreature& creature)
{
    std::set<quint32>& known = player.client.knownCreatures;
    const auto gone = std::ranges::find_if(known, [&](quint32 id) { return !world.creature(id); });
    const quint32 forgotten = gone == known.end() ? 0 : *gone;
    known.erase(forgotten);
    known.insert(creature.id);
    return TByteWriter()
        .u32(forgotten)
        .u32(creature.id)
        .raw(creature.kindRecord())
        .text(creature.name)
        .raw(description(creature, true));
}

QByteArray TView::description(const TCreature& creature, bool isNew) const
{
    constexpr int NoIcons = 0;
    constexpr int NoGuild = 0;
    constexpr int NoFrame = 255;
    TByteWriter out;
    out.u8(creature.healthPercent()).u8(creature.facing).raw(creature.lookRecord());
    out.u8(creature.light.intensity).u8(creature.light.colour).u16(creature.speed).u8(NoIcons);
    out.u8(skullOf(creature)).u8(partyMark(player, creature));
    if (isNew)
        out.u8(NoGuild);
    out.raw(creature.kindRecord());
    if (const TPlayer* const other = creature.asPlayer())
        out.u8(other->vocationNumber());
    return out.u8(speechMark(player, creature))
        .u8(NoFrame)
        .u8(inspectionMarks(player, creature))
        .u8(creature.blocksWay());
}

}
