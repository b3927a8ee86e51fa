#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

// What the client needs to know to move creatures as the server does.
template <typename TMessage>
void readMovementConstants(TTranslator& in, TMessage& message)
{
    message.set_player_creature_id(in.readUInt32());
    message.set_server_beat(in.readUInt16());
    message.set_speed_formula_a(in.readDecimal());
    message.set_speed_formula_b(in.readDecimal());
    message.set_speed_formula_c(in.readDecimal());
}

constexpr auto readSessionDumpStart = readMovementConstants<GameserverMessageSessionDumpStart>;

void readReadyForSecondaryConnection(TTranslator& in, GameserverMessageReadyForSecondaryConnection& message)
{
    message.set_secondary_login_text(in.readString());
}

template <typename TMessage>
void readText(TTranslator& in, TMessage& message)
{
    message.set_text(in.readString());
}

constexpr auto readLoginError = readText<GameserverMessageLoginError>;
constexpr auto readLoginAdvice = readText<GameserverMessageLoginAdvice>;

void readLoginWait(TTranslator& in, GameserverMessageLoginWait& message)
{
    message.set_text(in.readString());
    message.set_wait_time(in.readUInt8());
}

void readLoginSuccess(TTranslator& in, GameserverMessageLoginSuccess& message)
{
    constexpr int NoTournament = 0;

    readMovementConstants(in, message);
    message.set_can_report_bugs(in.readBool());
    message.set_setting_hints(in.readBool());
    message.set_export_mode_button_enabled(in.readBool());
    message.set_store_image_base_url(in.readString());
    message.set_store_setting(in.readUInt16());
    message.set_world_type(in.readUInt8());
    message.set_world_tournament_type(in.readUInt8());
    if (message.world_tournament_type() == NoTournament) {
        message.set_tournament_experience_percent(0);
    } else {
        message.set_tournament_experience_percent(in.readInt32());
        message.set_tournament_price_percent(in.readUInt8());
    }
}

void readLoginChallenge(TTranslator& in, GameserverMessageLoginChallenge& message)
{
    message.set_challenge_time(in.readUInt32());
    message.set_challenge_random(in.readUInt8());
}

void readDead(TTranslator& in, GameserverMessageDead& message)
{
    constexpr int RegularDeath = 0;

    message.set_death_type(in.readUInt8());
    if (message.death_type() == RegularDeath)
        message.set_regular_death_value(in.readUInt8());
    message.set_death_flag(in.readBool());
}

void readWait(TTranslator& in, GameserverMessageWait& message)
{
    message.set_wait_duration(in.readUInt16());
}

const TServerMessageReader readers[] = {
    reads<readSessionDumpStart>,
    hasNoFields<GameserverMessagePendingStateEntered>,
    reads<readReadyForSecondaryConnection>,
    hasNoFields<GameserverMessageWorldEntered>,
    reads<readLoginError>,
    reads<readLoginAdvice>,
    reads<readLoginWait>,
    reads<readLoginSuccess>,
    hasNoFields<GameserverMessagePing>,
    hasNoFields<GameserverMessagePingBack>,
    reads<readLoginChallenge>,
    reads<readDead>,
    reads<readWait>,
    hasNoFields<GameserverMessageStop>,
};

}

TServerMessageReaders connectionMessageReaders()
{
    return readers;
}

}
