#include "livingworld/peer.h"

#include "protocol/protobufclientmessagetranslator.h"
#include "shared/files/iodevicereader.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"
#include "velmoprotobuf/protocol/servercreatures.pb.h"
#include "velmoprotobuf/protocol/servermap.pb.h"
#include "world/subjects/characters.h"
#include "world/subjects/containers.h"
#include "world/subjects/entering.h"
#include "world/subjects/walking.h"
#include "worldmap/protocolareas.h"

#include <ranges>

namespace localworld {

using namespace velmo::protocol;
using velmo::worldmap::TWorldMapCoordinate;

namespace {

constexpr int CreatureEntry = -1;
constexpr size_t TallestStack = 10;

TPosition positionOf(const Coordinate& field)
{
    return {int(field.x()), int(field.y()), int(field.z())};
}

template <typename TMessage>
const TMessage* as(const GameserverMessage& message)
{
    return message.HasExtension(TMessage::extension) ? &message.GetExtension(TMessage::extension) : nullptr;
}

template <typename... TMessages>
const MapArea* areaOf(const GameserverMessage& message)
{
    const MapArea* area = nullptr;
    ((area = as<TMessages>(message) ? &as<TMessages>(message)->area() : area), ...);
    return area;
}

std::pair<int, quint32> expectedEntry(const TObject& object)
{
    return {object.type->id, object.pieces()};
}

}

TPeer::TPeer(TWorld& world, const QString& name) : world(world), player(characterNamed(world, name))
{
    TProtobufServerMessageTranslator::TObjectTypeIds cumulative, liquid, container;
    for (const TThing& thing : world.scenery.things.all("object")) {
        if (thing.has("cumulative"))
            cumulative.insert(quint16(thing.id));
        if (thing.has("liquidcontainer") || thing.has("liquidpool"))
            liquid.insert(quint16(thing.id));
        if (thing.has("container"))
            container.insert(quint16(thing.id));
    }
    incoming->open(QIODevice::ReadOnly | QIODevice::Unbuffered);
    translator = std::make_unique<TProtobufServerMessageTranslator>(
        std::make_shared<TProtocolReader>(
            std::make_shared<velmo::shared::TIODeviceReader>(incoming, QDataStream::LittleEndian)),
        cumulative, liquid, container);
    logIn(player);
    send<GameclientMessageEnterWorld>();
}

void TPeer::sendEnvelope(const GameclientMessage& envelope)
{
    const auto buffer = std::make_shared<QBuffer>();
    buffer->open(QIODevice::WriteOnly);
    const auto device = std::make_shared<velmo::shared::TIODeviceWriter>(buffer, QDataStream::LittleEndian);
    TProtobufClientMessageTranslator(std::make_shared<TProtocolWriter>(device), nullptr,
                                     std::make_shared<TProtobufObjectPositionHelper>())
        .translateMessage(envelope);
    world.receive(player, buffer->data());
    read();
}

void TPeer::wait(int milliseconds)
{
    world.advance(milliseconds);
    read();
}

void TPeer::read()
{
    world.sendReports();
    if (player.outbox.isEmpty())
        return;
    incoming->buffer() = std::exchange(player.outbox, {});
    incoming->seek(0);
    while (!incoming->atEnd()) {
        received.push_back(translator->translateMessage());
        ASSERT_FALSE(received.back()->HasExtension(GameserverMessageUnknown::extension));
        keepMap(*received.back());
        keepContainers(*received.back());
    }
    if (player.isInWorld) {
        expectMapOfWorld();
        expectContainersOfWorld();
    }
}

TPeer::TEntry TPeer::entryOf(const AppearanceInstance& object)
{
    if (!object.HasExtension(CreatureData::extension))
        return {object.type_id(), std::max(1u, object.GetExtension(CumulativeObject::extension).count())};
    const CreatureData& creature = object.GetExtension(CreatureData::extension);
    const bool isNew = creature.known_creature_id() != creature.creature_id();
    EXPECT_TRUE(isNew || knownCreatures.contains(creature.creature_id()));
    knownCreatures.erase(creature.known_creature_id());
    knownCreatures.insert(creature.creature_id());
    return {CreatureEntry, creature.creature_id()};
}

void TPeer::keepMap(const GameserverMessage& message)
{
    const auto insert = [](TStack& stack, size_t index, TEntry entry) {
        ASSERT_LE(index, stack.size());
        stack.insert(stack.begin() + long(index), entry);
        stack.resize(std::min(stack.size(), TallestStack));
    };
    const auto remove = [](TStack& stack, size_t index) {
        const TEntry entry = stack.at(index);
        stack.erase(stack.begin() + long(index));
        return entry;
    };

    if (const MapArea* const area =
            areaOf<GameserverMessageFullMap, GameserverMessageTopRow, GameserverMessageRightColumn,
                   GameserverMessageBottomRow, GameserverMessageLeftColumn, GameserverMessageTopFloor,
                   GameserverMessageBottomFloor, GameserverMessageFieldData>(message)) {
        const auto volume = translator->currentPosition().calculateFullMapCuboid();
        std::erase_if(map, [&](const auto& field) {
            return !volume.contains(TWorldMapCoordinate(field.first.x, field.first.y, field.first.z));
        });
        for (const MapField& field : area->field_data().fields().fields()) {
            TStack& stack = map[positionOf(field.GetExtension(MapFieldExtraData::extension).position())] = {};
            for (const AppearanceInstance& object : field.objects())
                stack.push_back(entryOf(object));
        }
    } else if (const auto* const created = as<GameserverMessageCreateOnMap>(message)) {
        insert(map[positionOf(created->position())], created->stack_position(), entryOf(created->object()));
    } else if (const auto* const changed = as<GameserverMessageChangeOnMap>(message)) {
        const TEntry entry = entryOf(changed->object());
        if (changed->has_position())
            map[positionOf(changed->position())].at(changed->stack_position()) = entry;
    } else if (const auto* const deleted = as<GameserverMessageDeleteOnMap>(message)) {
        remove(map[positionOf(deleted->object_position().position())], deleted->object_position().stack_position());
    } else if (const auto* const moved = as<GameserverMessageMoveCreature>(message)) {
        const TEntry creature = remove(map[positionOf(moved->origin())], moved->stack_position());
        EXPECT_EQ(creature.first, CreatureEntry);
        TStack& stack = map[positionOf(moved->destination())];
        const auto isLoose = [&](const TEntry& entry) {
            return entry.first != CreatureEntry && world.scenery.findType(entry.first)->layer == ELayer::Loose;
        };
        insert(stack, size_t(std::ranges::find_if(stack, isLoose) - stack.begin()), creature);
    } else if (const auto* const introduced = as<GameserverMessageCreatureData>(message)) {
        knownCreatures.insert(introduced->creature().creature_id());
    }
}

void TPeer::keepContainers(const GameserverMessage& message)
{
    if (const auto* const worn = as<GameserverMessageSetInventory>(message)) {
        equipment[ESlot(worn->inventory_slot())] = entryOf(worn->object());
    } else if (const auto* const bare = as<GameserverMessageDeleteInventory>(message)) {
        equipment.erase(ESlot(bare->inventory_slot()));
    } else if (const auto* const opened = as<GameserverMessageContainer>(message)) {
        TStack& page = containers[int(opened->container_id())] = {};
        for (const AppearanceInstance& object : opened->objects())
            page.push_back(entryOf(object));
    } else if (const auto* const closed = as<GameserverMessageCloseContainer>(message)) {
        containers.erase(int(closed->container_id()));
    } else if (const auto* const created = as<GameserverMessageCreateInContainer>(message)) {
        TStack& page = containers.at(int(created->container_id()));
        page.insert(page.begin() + created->slot(), entryOf(created->object()));
    } else if (const auto* const changed = as<GameserverMessageChangeInContainer>(message)) {
        containers.at(int(changed->container_id())).at(changed->slot()) = entryOf(changed->object());
    } else if (const auto* const deleted = as<GameserverMessageDeleteInContainer>(message)) {
        const int window = int(deleted->container_id());
        TStack& page = containers.at(window);
        page.erase(page.begin() + int(deleted->slot()) - player.client.containers.at(window).firstIndex);
        if (deleted->has_object())
            page.push_back(entryOf(deleted->object()));
    }
}

void TPeer::expectMapOfWorld()
{
    const TWorldMapCoordinate centre = translator->currentPosition();
    ASSERT_TRUE(TPosition::of(centre) == player.position);
    const auto volume = centre.calculateFullMapCuboid();
    for (int index = 0; index < volume.extent.x * volume.extent.y * volume.extent.z; ++index) {
        const TWorldMapCoordinate position = velmo::worldmap::calculateFieldOfArea(volume, unsigned(index), centre.z);
        const TField& field = world.fields[TPosition::of(position)];
        TStack expected;
        for (const TObjectPointer& object : field.objects)
            expected.push_back(expectedEntry(*object));
        for (const TCreature* creature : field.creatures)
            expected.emplace(expected.begin() + field.stackPosition(*creature), CreatureEntry, creature->id);
        expected.resize(std::min(expected.size(), TallestStack));
        const auto held = map.find(TPosition::of(position));
        ASSERT_EQ(held == map.end() ? TStack() : held->second, expected) << position;
    }
}

void TPeer::expectContainersOfWorld()
{
    constexpr int PageOfAField = 24;
    std::map<ESlot, TEntry> worn;
    for (const auto& [slot, object] : player.equipment)
        worn[slot] = expectedEntry(*object);
    EXPECT_EQ(equipment, worn);

    std::map<int, TStack> pages;
    for (const auto& [window, open] : player.client.containers) {
        const TObjectPointer container = open.object.lock();
        const TObjects content = contentOf(world, open);
        TStack& page = pages[window];
        for (const TObjectPointer& object : content | std::views::drop(open.firstIndex) |
                                                std::views::take(container ? container->capacity() : PageOfAField))
            page.push_back(expectedEntry(*object));
    }
    EXPECT_EQ(containers, pages);
}

std::string TPeer::texts()
{
    read();
    std::string lines;
    for (const auto& message : received) {
        const auto* const talk = as<GameserverMessageTalk>(*message);
        if (talk && ETextMode(talk->mode()) == ETextMode::NpcSpeechContinuation)
            lines.replace(lines.size() - 1, 1, ' ' + talk->text() + '\n');
        else if (talk)
            lines += talk->speaker_name() + ": " + talk->text() + '\n';
        else if (const auto* const text = as<GameserverMessageMessage>(*message))
            lines += text->text() + '\n';
    }
    return lines;
}

void TPeer::forget()
{
    read();
    received.clear();
}

void TPeer::goTo(const TPosition& field)
{
    teleport(world, player, field);
    read();
}

void TPeer::say(const std::string& text, ETextMode mode)
{
    ASSERT_FALSE(QString::fromStdString(text).contains(player.account->password)) << "clients hold it back";
    GameclientMessageTalk talk;
    talk.set_mode(int(mode));
    talk.set_text(text);
    send(talk);
}

void TPeer::use(const TObjectPointer& object)
{
    auto message = about<GameclientMessageUseObject>(object);
    while (containers.contains(int(message.container_index())))
        message.set_container_index(message.container_index() + 1);
    send(message);
}

void TPeer::useOn(const TObjectPointer& object, const TPosition& field)
{
    ASSERT_TRUE(object->type->thing->has("multiuse")) << "for all others, clients ask for no target";
    GameclientMessageUseTwoObjects message;
    *message.mutable_source_position() = placeOf(*object);
    message.mutable_source_object()->set_type_id(quint32(object->type->id));
    *message.mutable_target_position() = placeOf(field);
    send(message);
}

void TPeer::move(const TObjectPointer& object, const ObjectPosition& destination, int pieces)
{
    GameclientMessageMoveObject message;
    *message.mutable_source() = placeOf(*object);
    message.mutable_object()->set_type_id(quint32(object->type->id));
    *message.mutable_destination() = destination;
    message.set_count(quint32(pieces));
    send(message);
}

TObjectPointer TPeer::carried(const QString& name) const
{
    const TObjects objects = player.carried();
    const auto found = std::ranges::find_if(objects, [&](const auto& object) { return object->type->name == name; });
    return found == objects.end() ? nullptr : *found;
}

int TPeer::count(const QString& name) const
{
    return countByType(player.carried())[world.scenery.type(name).id];
}

ObjectPosition TPeer::placeOf(const TPosition& field)
{
    ObjectPosition place;
    Coordinate* const position = place.mutable_worldmap()->mutable_position();
    position->set_x(quint32(field.x));
    position->set_y(quint32(field.y));
    position->set_z(quint32(field.z));
    return place;
}

ObjectPosition TPeer::placeOf(const TObject& object) const
{
    ObjectPosition place;
    place.set_without_position(true);
    if (object.field) {
        place = placeOf(*object.field);
        place.mutable_worldmap()->set_stack_position(quint32(world.fields[*object.field].stackPosition(object)));
    }
    for (const auto& [slot, worn] : player.equipment) {
        if (worn.get() == &object)
            place.mutable_inventory()->set_slot(int(slot));
    }
    for (const auto& [id, open] : player.client.containers) {
        if (object.container && open.object.lock().get() == object.container) {
            const TObjects& content = object.container->content;
            const auto index = std::ranges::find(content, &object, &TObjectPointer::get) - content.begin();
            place.mutable_container()->set_container_id(quint32(id));
            place.mutable_container()->set_slot(quint32(index - open.firstIndex));
        }
    }
    return place;
}

TObjectPointer LivingWorld::onMap(const QString& name)
{
    const auto fields = world.scenery.map.fieldsWith(world.scenery.type(name).id);
    if (fields.empty())
        throw std::out_of_range("The map has no " + name.toStdString());
    return world.fields[TPosition::of(fields.front())].find(name);
}

TObjectPointer LivingWorld::lay(const QString& name, const TPosition& field, int amount)
{
    const TObjectPointer object = TObject::make(world.scenery.type(name), amount);
    world.lay(object, field);
    return object;
}

TPosition LivingWorld::meadow()
{
    constexpr int Side = 7;
    const QRect area = world.scenery.map.area();
    for (int y = area.top(); y <= area.bottom(); ++y) {
        for (int x = area.left(); x <= area.right(); ++x) {
            const TPosition corner{x, y, TLocalMap::GroundFloor};
            int free = 0;
            while (free < Side * Side && isFree(world, corner + QPoint(free % Side, free / Side)) &&
                   !world.fields[corner + QPoint(free % Side, free / Side)].isProtected())
                ++free;
            if (free == Side * Side)
                return corner + QPoint(Side / 2, Side / 2);
        }
    }
    throw std::out_of_range("The map has no meadow");
}

}
