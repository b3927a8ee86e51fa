#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readStash(TTranslator& in, GameserverMessageStash& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        InventoryTypeInfo* entry = message.add_entries();
        entry->set_type_id(in.readUInt16());
        entry->set_count(in.readUInt32());
    }
    message.set_remaining_slots(in.readUInt16());
}

void readSpecialContainersAvailable(TTranslator& in, GameserverMessageSpecialContainersAvailable& message)
{
    message.set_first_available(in.readBool());
    message.set_second_available(in.readBool());
}

void readContainer(TTranslator& in, GameserverMessageContainer& message)
{
    message.set_container_id(in.readUInt8());
    in.readObject(message.mutable_container_object());
    message.set_name(in.readString());
    message.set_capacity(in.readUInt8());
    message.set_has_parent(in.readBool());
    message.set_option_1(in.readBool());
    message.set_option_2(in.readBool());
    message.set_option_3(in.readBool());
    message.set_total_objects(in.readUInt16());
    message.set_first_index(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count)
        in.readObject(message.add_objects());
}

void readCloseContainer(TTranslator& in, GameserverMessageCloseContainer& message)
{
    message.set_container_id(in.readUInt8());
}

template <typename TMessage>
void readSlotWithOptionalObject(TTranslator& in, TMessage& message)
{
    message.set_container_id(in.readUInt8());
    message.set_slot(in.readUInt16());
    if (const quint16 typeId = in.readUInt16())
        in.readObject(message.mutable_object(), typeId);
}

constexpr auto readCreateInContainer = readSlotWithOptionalObject<GameserverMessageCreateInContainer>;
constexpr auto readDeleteInContainer = readSlotWithOptionalObject<GameserverMessageDeleteInContainer>;

void readChangeInContainer(TTranslator& in, GameserverMessageChangeInContainer& message)
{
    message.set_container_id(in.readUInt8());
    message.set_slot(in.readUInt16());
    in.readObject(message.mutable_object());
}

void readSetInventory(TTranslator& in, GameserverMessageSetInventory& message)
{
    message.set_inventory_slot(in.readUInt8());
    in.readObject(message.mutable_object());
}

void readDeleteInventory(TTranslator& in, GameserverMessageDeleteInventory& message)
{
    message.set_inventory_slot(in.readUInt8());
}

void readDepotSearchResult(TTranslator& in, GameserverMessageDepotSearchResult& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        InventoryTypeInfo* entry = message.add_entries();
        entry->set_type_id(in.readUInt16());
        entry->set_count(in.readUInt16());
    }
}

void readDepotSearchDetailList(TTranslator& in, GameserverMessageDepotSearchDetailList& message)
{
    message.set_type_id(in.readUInt16());
    message.set_depot_count(in.readUInt32());
    for (int count = in.readUInt8(); count > 0; --count)
        in.readObject(message.add_depot_objects());
    message.set_inbox_count(in.readUInt32());
    for (int count = in.readUInt8(); count > 0; --count)
        in.readObject(message.add_inbox_objects());
    for (int count = in.readUInt8(); count > 0; --count) {
        InventoryTypeInfo* entry = message.add_type_counts();
        entry->set_type_id(in.readUInt16());
        entry->set_count(in.readUInt32());
    }
}

void readUpdateLootContainers(TTranslator& in, GameserverMessageUpdateLootContainers& message)
{
    message.set_use_main_backpack_as_fallback(in.readBool());
    for (int count = in.readUInt8(); count > 0; --count) {
        LootContainerInfo* container = message.add_loot_containers();
        container->set_category(in.readUInt8());
        container->set_container_type_id(in.readUInt16());
    }
}

void readObjectInfo(TTranslator& in, GameserverMessageObjectInfo& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        ObjectInfo* info = message.add_infos();
        in.readObjectIdentifier(info->mutable_identifier());
        info->set_name(in.readString());
    }
}

void readPlayerInventory(TTranslator& in, GameserverMessagePlayerInventory& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        InventoryItemInfo* item = message.add_items();
        in.readObjectIdentifier(item->mutable_identifier());
        item->set_count(in.readUInt16());
    }
}

const TServerMessageReader readers[] = {
    reads<readStash>,
    reads<readSpecialContainersAvailable>,
    reads<readContainer>,
    reads<readCloseContainer>,
    reads<readCreateInContainer>,
    reads<readChangeInContainer>,
    reads<readDeleteInContainer>,
    reads<readSetInventory>,
    reads<readDeleteInventory>,
    reads<readDepotSearchResult>,
    reads<readDepotSearchDetailList>,
    hasNoFields<GameserverMessageCloseDepotSearch>,
    reads<readUpdateLootContainers>,
    reads<readObjectInfo>,
    reads<readPlayerInventory>,
};

}

TServerMessageReaders containerMessageReaders()
{
    return readers;
}

}
