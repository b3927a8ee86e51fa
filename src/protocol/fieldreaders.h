#pragma once

#include "protocol/protobufservermessagetranslator.h"

/// Groups of fields that several messages have in common without a record for them.
namespace velmo::protocol {

/// One byte tells the vocation and whether it is promoted.
template <typename TRecord>
void readVocation(TProtobufServerMessageTranslator& in, TRecord* record)
{
    constexpr int FirstPromoted = TProtobufServerMessageTranslator::FirstPromotedVocation;

    const quint8 vocation = in.readUInt8();
    record->set_vocation(vocation % FirstPromoted);
    record->set_promoted(vocation >= FirstPromoted);
}

}
