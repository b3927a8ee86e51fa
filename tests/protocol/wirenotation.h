#pragma once

#include "protocol/protobufservermessagetranslator.h"

#include <gtest/gtest.h>
#include <initializer_list>
#include <string>

/// Messages as the tests write them, on the wire of the game and in memory.
namespace velmo::protocol {

/// Hexadecimal bytes, and texts in quotes, which stand for their length in 16 bits and their characters:
/// "AA 0500 'Bob'".
QByteArray gameBytes(const char* text);

/// The serialised form of a record: the numbers of its fields with their values, in rising order. Values are
/// whole numbers, doubles (2.0), floats (2.0f), texts ('Bob') and records ({1:5 2:'x'}); a repeated field is
/// written as often as it has entries. An empty text is a record without fields.
std::string serialised(const char* fields);

/// Objects of these types are followed by more than their type.
constexpr quint16 CumulativeType = 0x0101;
constexpr quint16 LiquidType = 0x0102;
constexpr quint16 ContainerType = 0x0103;
/// In both sets.
constexpr quint16 CumulativeLiquidType = 0x0104;

/// Reads these bytes as if the session had just begun.
TProtobufServerMessageTranslator makeServerMessageTranslator(const char* bytes);

struct TServerMessageCase {
    /// The first byte is the message's type.
    const char* bytes;
    /// Of the message, without its envelope.
    const char* fields;
};

/// The bytes give exactly these fields, and all of them are read.
void expectServerMessages(std::initializer_list<TServerMessageCase> cases);

/// What reading the message throws.
std::string errorOfServerMessage(const char* bytes);

struct TClientMessageCase {
    int type;
    const char* fields;
    /// With the type.
    const char* bytes;
};

void expectClientMessages(std::initializer_list<TClientMessageCase> cases);

}
