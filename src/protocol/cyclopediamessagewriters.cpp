#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/analyser.pb.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeTrackBestiaryRace(TProtobufClientMessageTranslator& out, const GameclientMessageTrackBestiaryRace& message)
{
    out.writeUInt16(message.race_id());
    out.writeBool(message.track());
}

void writeOpenMonsterCyclopediaMonsters(TProtobufClientMessageTranslator& out,
                                        const GameclientMessageOpenMonsterCyclopediaMonsters& message)
{
    enum { Classification = 0, Races = 1 };

    out.writeUInt8(message.kind());
    switch (message.kind()) {
    case Classification:
        out.writeString(message.class_name());
        break;
    case Races:
        out.writeList<quint16>(message.race_ids(), [&](quint32 raceId) { out.writeUInt16(raceId); });
        break;
    }
}

void writeOpenMonsterCyclopediaRace(TProtobufClientMessageTranslator& out,
                                    const GameclientMessageOpenMonsterCyclopediaRace& message)
{
    out.writeUInt16(message.race_id());
}

void writeMonsterBonusEffectAction(TProtobufClientMessageTranslator& out,
                                   const GameclientMessageMonsterBonusEffectAction& message)
{
    constexpr int Assign = 1;

    out.writeUInt8(message.charm_id());
    out.writeUInt8(message.action());
    if (message.action() == Assign)
        out.writeUInt16(message.race_id());
}

void writeOpenCyclopediaCharacterInfo(TProtobufClientMessageTranslator& out,
                                      const GameclientMessageOpenCyclopediaCharacterInfo& message)
{
    enum { Deaths = 3, Kills = 4 };

    out.writeUInt32(message.character_id());
    out.writeUInt8(message.info_type());
    if (message.info_type() == Deaths || message.info_type() == Kills) {
        out.writeUInt16(message.page_size());
        out.writeUInt16(message.page());
    }
}

void writeCyclopediaHouseAction(TProtobufClientMessageTranslator& out,
                                const GameclientMessageCyclopediaHouseAction& message)
{
    enum { ShowTown = 0, Bid = 1, MoveOut = 2, Transfer = 3 };

    out.writeUInt8(message.action());
    if (message.action() == ShowTown) {
        out.writeString(message.text());
        return;
    }
    out.writeUInt32(message.house_id());
    switch (message.action()) {
    case Bid:
        out.writeUInt64(message.amount());
        break;
    case MoveOut:
        out.writeUInt32(message.number());
        break;
    case Transfer:
        out.writeUInt32(message.number());
        out.writeString(message.second_text());
        out.writeUInt64(message.amount());
        break;
    }
}

void writeCyclopediaMapAction(TProtobufClientMessageTranslator& out,
                              const GameclientMessageCyclopediaMapAction& message)
{
    enum { ExploreSubArea = 0, Donate = 1 };

    if (message.has_first_id()) {
        out.writeUInt8(ExploreSubArea);
        out.writeUInt16(message.first_id());
    } else if (message.has_second_id()) {
        out.writeUInt8(Donate);
        out.writeUInt16(message.second_id());
        out.writeUInt32(message.value());
    }
}

void writePartyHuntAnalyser(TProtobufClientMessageTranslator& out, const GameclientMessagePartyHuntAnalyser& message)
{
    enum { ChangeLootType = 1, SendPrices = 2 };

    out.writeUInt8(message.action());
    switch (message.action()) {
    case ChangeLootType:
        out.writeUInt8(message.value());
        break;
    case SendPrices:
        out.writeList<quint16>(message.prices(), [&](const PartyLootPrice& price) {
            out.writeUInt16(price.type_id());
            out.writeUInt32(price.price());
        });
        break;
    }
}

const TClientMessageWriter writers[] = {
    writes<writeTrackBestiaryRace>,
    isTypeOnly<GameclientMessageOpenMonsterCyclopedia>,
    writes<writeOpenMonsterCyclopediaMonsters>,
    writes<writeOpenMonsterCyclopediaRace>,
    writes<writeMonsterBonusEffectAction>,
    writes<writeOpenCyclopediaCharacterInfo>,
    writes<writeCyclopediaHouseAction>,
    writes<writeCyclopediaMapAction>,
    writes<writePartyHuntAnalyser>,
};

}

TClientMessageWriters cyclopediaMessageWriters()
{
    return writers;
}

}
