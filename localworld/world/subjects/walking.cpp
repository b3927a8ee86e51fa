#include "world/subjects/walking.h"

#include <cmath>
#include <numeric>
#include <span>

namespace localworld {

namespace {

/// How far ways are searched, in fields.
constexpr int SearchRange = 12;
/// How many straight steps a diagonal one takes.
constexpr int DiagonalPenalty = 3;
/// Longer than any way round what is avoided.
constexpr int DetourRoundTheAvoided = 1000;

constexpr std::pair<EFromClient, QPoint> StepMessages[] = {
    {EFromClient::GoNorth, {0, -1}},     {EFromClient::GoEast, {1, 0}},        {EFromClient::GoSouth, {0, 1}},
    {EFromClient::GoWest, {-1, 0}},      {EFromClient::GoNorthEast, {1, -1}},  {EFromClient::GoSouthEast, {1, 1}},
    {EFromClient::GoSouthWest, {-1, 1}}, {EFromClient::GoNorthWest, {-1, -1}},
};
constexpr std::pair<EFromClient, EFacing> TurnMessages[] = {
    {EFromClient::RotateNorth, EFacing::North},
    {EFromClient::RotateEast, EFacing::East},
    {EFromClient::RotateSouth, EFacing::South},
    {EFromClient::RotateWest, EFacing::West},
};
/// The steps of a path count from 1: from the east against the clock.
constexpr QPoint PathSteps[] = {{1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}};

std::optional<TPosition> wayFrom(const TField& field)
{
    for (const TObjectPointer& object : field.objects) {
        if (const auto end = otherEndOf(*object))
            return end;
    }
    return {};
}

bool mayEnter(TWorld& world, const TCreature& creature, const TPosition& position)
{
    const TField& field = world.fields[position];
    if (creature.kind == ECreatureKind::Player)
        return field.isWalkable() && std::ranges::none_of(field.creatures, &TCreature::blocksWay);
    const bool isForbidden =
        creature.kind == ECreatureKind::Monster && (field.isProtected() || isKeptOut(world, creature, position));
    return isFree(world, position) && !isForbidden;
}

QString whatBlocks(TWorld& world, const TPosition& position)
{
    const TField& field = world.fields[position];
    const auto shut =
        std::ranges::find_if(field.objects, [](const auto& object) { return object->type->thing->has("shut"); });
    if (shut != field.objects.end()) {
        const QString& name = (*shut)->type->name;
        return QString("The %1 is %2.").arg(name.section(' ', 1), name.section(' ', 0, 0));
    }
    if (field.creatures.empty())
        return "The way is blocked.";
    QString text = field.creatures.back()->called() + " is in the way.";
    text[0] = text[0].toUpper();
    return text;
}

/// Null where none is, or a locked one.
TObjectPointer closedDoorAt(TWorld& world, const TPosition& position)
{
    const TObjects& objects = world.fields[position].objects;
    const auto door = std::ranges::find_if(objects, [](const auto& object) {
        return object->type->thing->has("shut") && object->type->name.startsWith("closed ");
    });
    return door == objects.end() ? nullptr : *door;
}

/// A player who walks into a door that is only closed opens it: so clients may lead him into houses.
void openDoor(TWorld& world, const TPosition& position)
{
    if (const TObjectPointer door = closedDoorAt(world, position))
        world.change(*door, world.scenery.type("open " + door->type->name.section(' ', 1)));
}

int stepDuration(const TCreature& creature, QPoint step, const TField& field)
{
    const auto [factor, offset, constant] = SpeedFormula;
    const int pace = int(factor * std::log(creature.speed + offset) + constant + 0.5);
    const int cost = field.ground()->stepCost * (step.manhattanLength() > 1 ? DiagonalPenalty : 1);
    return (cost * 1000 / pace + TWorld::Beat - 1) / TWorld::Beat * TWorld::Beat;
}

/// The cheapest way to a field that passes the test. `costOf` tells what a straight step onto a field costs, and is 0
/// where nobody gets in.
std::optional<std::deque<QPoint>> findWay(const TPosition& start, const auto& costOf, const auto& isGoal)
{
    struct TReached {
        int fieldCost = 0;
        int wayCost = std::numeric_limits<int>::max();
        QPoint lastStep = {};
    };
    std::map<TPosition, TReached> reached = {{start, {.wayCost = 0}}};
    // Of ways that cost the same, the one that was found first counts.
    std::multimap<int, TPosition> next = {{0, start}};
    for (; !next.empty(); next.erase(next.begin())) {
        const auto [cost, field] = *next.begin();
        if (isGoal(field)) {
            std::deque<QPoint> way;
            for (TPosition end = field; end != start; end = end + -reached[end].lastStep)
                way.push_front(reached[end].lastStep);
            return way;
        }
        for (const QPoint step : Steps) {
            const TPosition neighbour = field + step;
            if (!neighbour.isNear(start, SearchRange))
                continue;
            const auto [entry, isNew] = reached.try_emplace(neighbour);
            TReached& there = entry->second;
            if (isNew)
                there.fieldCost = costOf(neighbour);
            const int wayCost = cost + there.fieldCost * (step.manhattanLength() > 1 ? DiagonalPenalty : 1);
            if (there.fieldCost == 0 || wayCost >= there.wayCost)
                continue;
            there.wayCost = wayCost;
            there.lastStep = step;
            next.emplace(wayCost, neighbour);
        }
    }
    return {};
}

void refuseStep(TCreature& creature, const QString& reason)
{
    creature.path.clear();
    if (TPlayer* const player = creature.asPlayer()) {
        player->client.errand.clear();
        player->client.sought = nullptr;
        if (!reason.isEmpty())
            player->tell(ETextMode::Refusal, reason);
        player->send(message(EToClient::SnapBack).u8(player->facing));
    }
}

/// Null where nobody stands to whom a way may lead. Summons are walked through.
const TCreature* whoIsMet(const TField& field)
{
    const auto found = std::ranges::find_if(
        field.creatures, [](const TCreature* creature) { return !creature->blocksWay() && !creature->master; });
    return found == field.creatures.end() ? nullptr : *found;
}

/// Whose way ends on the field of a person wants to talk. To an animal he only walks up.
void meet(TWorld& world, TPlayer& player, const TCreature& other)
{
    player.client.sought = nullptr;
    player.send(message(EToClient::Stop));
    world.turn(player, facingAlong(other.position - player.position));
    // Who holds a key runs into her again and again, and a greeting closes the shop.
    constexpr int BetweenGreetings = 3000;
    const bool isListening = player.client.listener == &other;
    if (other.kind != ECreatureKind::Person ||
        (isListening && (player.client.isShopping || world.now() < player.client.nextGreetingTime)))
        return;
    player.client.nextGreetingTime = world.now() + BetweenGreetings;
    world.receive(player, TByteWriter().u8(EFromClient::Greet).u32(other.id));
}

void takeStep(TWorld& world, TCreature& creature, QPoint step)
{
    const TPosition to = creature.position + step;
    creature.nextStepTime = world.now() + stepDuration(creature, step, world.fields[to]);
    world.move(creature, to);
    if (const auto end = wayFrom(world.fields[to]))
        teleport(world, creature, *end);
    world.after(creature.nextStepTime - world.now(), [&world, &creature] { walkOn(world, creature); });
}

std::deque<QPoint> readPath(TByteReader& in)
{
    std::deque<QPoint> path(in.u8());
    for (QPoint& step : path) {
        const size_t code = in.u8();
        checkProtocol(code >= 1 && code <= std::size(PathSteps), "no such step");
        step = PathSteps[code - 1];
    }
    return path;
}

/// Clients ask for a long way piece by piece, of at most ten steps that stay near the player.
bool mayLeadOn(const std::deque<QPoint>& path)
{
    const QPoint way = std::accumulate(path.begin(), path.end(), QPoint());
    return path.size() >= 10 || std::abs(way.x()) >= 8 || std::abs(way.y()) >= 6;
}

void setOut(TRequest& request, const std::deque<QPoint>& path)
{
    TPlayer& player = request.player;
    const TPosition end = std::accumulate(path.begin(), path.end(), player.position);
    player.path = path;
    player.client.errand.clear();
    player.client.mayLeadOn = mayLeadOn(path);
    // A single step may be a key's, and means only the field.
    const bool isSeeking = path.size() > 1 && !player.client.mayLeadOn;
    player.client.sought = isSeeking ? whoIsMet(request.world.fields[end]) : nullptr;
    walkOn(request.world, player);
}

/// For whose way has ended where the other isn't any more.
void catchUp(TWorld& world, TPlayer& player)
{
    const TCreature& other = *std::exchange(player.client.sought, nullptr);
    if (!other.isInWorld)
        return;
    if (other.position.isNear(player.position))
        return meet(world, player, other);
    if (walkTowards(world, player, other.position)) {
        player.client.sought = &other;
        walkOn(world, player);
    }
}

}

std::optional<TPosition> otherEndOf(const TObject& object)
{
    static const QStringList Up = {"stairs up", "ladder up"};
    static const QStringList Down = {"stairs down", "ladder down", "trapdoor", "hole in the ground", "cave entrance"};
    if (object.field && Up.contains(object.type->name))
        return object.field->above();
    if (object.field && Down.contains(object.type->name))
        return object.field->below();
    return {};
}

bool isInVillage(const TWorld& world, const TPosition& field)
{
    constexpr int Village = 1;
    const TMapDistrict* const district = world.scenery.map.districtAt({field.x, field.y, field.z});
    return district && district->id == Village;
}

bool isKeptOut(const TWorld& world, const TCreature& monster, const TPosition& field)
{
    return isInVillage(world, field) && !isInVillage(world, monster.home);
}

bool likesToStepOn(TWorld& world, const TCreature& creature, const TPosition& position)
{
    const TField& field = world.fields[position];
    if (creature.kind == ECreatureKind::Person)
        return !field.isWater();
    return creature.kind == ECreatureKind::Player || std::ranges::none_of(field.objects, [](const auto& object) {
               return object->type->thing->has("corpse") && !object->content.empty();
           });
}

bool isFree(TWorld& world, const TPosition& position)
{
    const TField& field = world.fields[position];
    return field.isWalkable() && field.creatures.empty() && !wayFrom(field);
}

TPosition freeFieldNear(TWorld& world, const TPosition& field)
{
    const auto way = findWay(
        field, [&](const TPosition& next) { return world.fields[next].isWalkable() ? 1 : 0; },
        [&](const TPosition& next) { return isFree(world, next); });
    return way ? std::accumulate(way->begin(), way->end(), field) : field;
}

void teleport(TWorld& world, TCreature& creature, const TPosition& field)
{
    creature.path.clear();
    if (field != creature.position)
        world.move(creature, freeFieldNear(world, field));
}

bool walkTowards(TWorld& world, TCreature& creature, const TPosition& goal)
{
    const auto costOf = [&](const TPosition& next) {
        const bool opensDoor = creature.asPlayer() && closedDoorAt(world, next);
        if (!opensDoor && !(isFree(world, next) && mayEnter(world, creature, next)))
            return 0;
        return likesToStepOn(world, creature, next) ? 1 : DetourRoundTheAvoided;
    };
    const auto way = findWay(creature.position, costOf, [&](const TPosition& next) { return next.isNear(goal); });
    creature.path = way.value_or(std::deque<QPoint>());
    return way.has_value();
}

void approach(TRequest& request, const TPosition& field)
{
    TPlayer& player = request.player;
    if (player.position.isNear(field))
        return;
    refuseUnless(player.position.z == field.z, "That is on another floor.");
    refuseUnless(walkTowards(request.world, player, field), "No way leads there.");
    player.client.errand = request.message;
    player.client.errandReceiver = request.receiver;
    player.client.sought = nullptr;
    walkOn(request.world, player);
    throw TRefusal();
}

void walkOn(TWorld& world, TCreature& creature)
{
    if (!creature.isInWorld || world.now() < creature.nextStepTime)
        return;
    TPlayer* const player = creature.asPlayer();
    if (creature.path.empty()) {
        if (player && !player->client.errand.isEmpty())
            world.receive(*player, std::exchange(player->client.errand, {}), player->client.errandReceiver.lock());
        else if (player && player->client.sought)
            catchUp(world, *player);
        return;
    }

    const QPoint step = creature.path.front();
    creature.path.pop_front();
    // On an errand the server leads him: nobody asks for a step that it could refuse, or for whoever stands there.
    const bool isAskedFor = player && player->client.errand.isEmpty();
    const TCreature* const other = whoIsMet(world.fields[creature.position + step]);
    // Refused, the client asks again: for the rest of a way that leads past the other, or for the last step to him.
    if (isAskedFor && other && creature.path.empty())
        return player->client.mayLeadOn ? refuseStep(creature, {}) : meet(world, *player, *other);
    if (player)
        openDoor(world, creature.position + step);
    if (!mayEnter(world, creature, creature.position + step))
        refuseStep(creature, whatBlocks(world, creature.position + step));
    else if (isAskedFor && world.refusedStep > 0 && ++player->client.stepCount % world.refusedStep == 0)
        refuseStep(creature, {});
    else
        takeStep(world, creature, step);
}

void addWalking(TWorld& world)
{
    for (const auto& [type, step] : StepMessages)
        world.on(type, [step](TRequest& request) { setOut(request, {step}); });
    for (const auto& [type, facing] : TurnMessages)
        world.on(type, [facing](TRequest& request) { request.world.turn(request.player, facing); });
    world.on(EFromClient::GoPath, [](TRequest& request) { setOut(request, readPath(request.in)); });
    world.on(EFromClient::Stop, [](TRequest& request) {
        setOut(request, {});
        request.player.send(message(EToClient::Stop));
    });
}

}
