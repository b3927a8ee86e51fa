#pragma once

#include "protocol/protobufservermessagetranslator.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/envelope.pb.h"
#include "world/world.h"

#include <gmock/gmock.h>
#include <QBuffer>

namespace localworld {

using namespace velmo::protobuf::protocol;

/// A player's client without network and windows. It speaks through the client's own translators, and keeps the map,
/// the equipment and the containers as the messages describe them.
class TPeer {
public:
    /// Logs in and enters the world.
    TPeer(TWorld& world, const QString& name);

    TWorld& world;
    TPlayer& player;

    /// Also reads the answer, and checks that the peer still holds what the world has.
    template <typename TMessage>
    void send(const TMessage& fields = {})
    {
        GameclientMessage envelope;
        envelope.set_type(TMessage::extension.number());
        *envelope.MutableExtension(TMessage::extension) = fields;
        sendEnvelope(envelope);
    }
    /// For a message with an object and its place.
    template <typename TMessage>
    TMessage about(const TObjectPointer& object)
    {
        TMessage message;
        *message.mutable_position() = placeOf(*object);
        message.mutable_object()->set_type_id(quint32(object->type->id));
        return message;
    }
    /// For a message that names a creature.
    template <typename TMessage>
    void sendAbout(const TCreature& creature)
    {
        TMessage message;
        message.set_creature_id(creature.id);
        send(message);
    }
    /// Lets the world's time pass.
    void wait(int milliseconds);
    void read();

    /// All of a type since the last `forget`.
    template <typename TMessage>
    std::vector<TMessage> all()
    {
        read();
        std::vector<TMessage> found;
        for (const auto& message : received) {
            if (message->HasExtension(TMessage::extension))
                found.push_back(message->GetExtension(TMessage::extension));
        }
        return found;
    }
    /// Throws when there is none.
    template <typename TMessage>
    TMessage last()
    {
        const auto found = all<TMessage>();
        return found.at(found.size() - 1);
    }
    /// What was said and told since the last `forget`, a line each, also what a villager says in parts.
    std::string texts();
    void forget();

    void goTo(const TPosition& field);
    void say(const std::string& text, ETextMode mode = ETextMode::Say);
    /// A container opens in the first free window.
    void use(const TObjectPointer& object);
    void useOn(const TObjectPointer& object, const TPosition& field);
    void move(const TObjectPointer& object, const ObjectPosition& destination, int pieces = TObject::LargestPile);
    /// The first of its name; null when there is none.
    TObjectPointer carried(const QString& name) const;
    int count(const QString& name) const;
    /// In a container only while that is open.
    ObjectPosition placeOf(const TObject& object) const;
    static ObjectPosition placeOf(const TPosition& field);

private:
    /// A type with its amount, or a creature.
    using TEntry = std::pair<int, quint32>;
    using TStack = std::vector<TEntry>;

    void sendEnvelope(const GameclientMessage& envelope);
    void keepMap(const GameserverMessage& message);
    void keepContainers(const GameserverMessage& message);
    TEntry entryOf(const AppearanceInstance& object);
    void expectMapOfWorld();
    void expectContainersOfWorld();

    std::shared_ptr<QBuffer> incoming = std::make_shared<QBuffer>();
    std::unique_ptr<velmo::protocol::TProtobufServerMessageTranslator> translator;
    std::vector<std::shared_ptr<GameserverMessage>> received;
    std::map<TPosition, TStack> map;
    std::set<quint32> knownCreatures;
    std::map<ESlot, TEntry> equipment;
    std::map<int, TStack> containers;
};

/// A world in which nobody strolls about, and Aldric in it.
class LivingWorld : public testing::Test {
protected:
    LivingWorld() { world.isStill = true; }

    /// The first of its name on the map, from the highest floor down.
    TObjectPointer onMap(const QString& name);
    TObjectPointer lay(const QString& name, const TPosition& field, int amount = 1);
    /// The middle of 7 x 7 free fields on the ground floor where one may fight.
    TPosition meadow();

    TWorld world;
    TPeer aldric{world, "Aldric"};
};

}
