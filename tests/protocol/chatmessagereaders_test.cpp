#include "protocol/wirenotation.h"

#include <string>

namespace velmo::protocol {

namespace {

std::string hex(int byte)
{
    return QByteArray(1, char(byte)).toHex().toStdString();
}

}

TEST(ServerMessages, Talk)
{
    expectServerMessages({
        // Only statements with a number carry the flag.
        {"AA 00000000 'Ann' 0800 04 'Hi'", "1:0 2:'Ann' 3:8 4:4 7:'Hi'"},
        {"AA 05000000 'Ann' 01 0800 04 'Hi'", "1:5 2:'Ann' 3:8 4:4 7:'Hi' 8:1"},
    });
    for (const int mode : {1, 2, 3, 9, 10, 36, 37, 52})
        expectServerMessages(
            {{("AA 00000000 'Ann' 0800 " + hex(mode) + " E803 D007 07 'Hi'").c_str(),
              ("1:0 2:'Ann' 3:8 4:" + std::to_string(mode) + " 5:{1:1000 2:2000 3:7} 7:'Hi'").c_str()}});
    for (const int mode : {7, 8, 14})
        expectServerMessages({{("AA 00000000 'Ann' 0800 " + hex(mode) + " 0501 'Hi'").c_str(),
                               ("1:0 2:'Ann' 3:8 4:" + std::to_string(mode) + " 6:261 7:'Hi'").c_str()}});
}

TEST(ServerMessages, TextMessages)
{
    expectServerMessages({{"B4 14 'Hi'", "1:20 8:'Hi'"}});
    for (const int mode : {6, 33, 34, 35})
        expectServerMessages(
            {{("B4 " + hex(mode) + " 0501 'Hi'").c_str(), ("1:" + std::to_string(mode) + " 7:261 8:'Hi'").c_str()}});
    for (const int mode : {23, 24, 27})
        expectServerMessages(
            {{("B4 " + hex(mode) + " E803 D007 07 0A000000 01 0B000000 02 'Hi'").c_str(),
              ("1:" + std::to_string(mode) + " 2:{1:1000 2:2000 3:7} 3:10 4:1 5:11 6:2 8:'Hi'").c_str()}});
    for (const int mode : {25, 26, 28, 29, 43, 47})
        expectServerMessages({{("B4 " + hex(mode) + " E803 D007 07 0A000000 01 'Hi'").c_str(),
                               ("1:" + std::to_string(mode) + " 2:{1:1000 2:2000 3:7} 3:10 4:1 8:'Hi'").c_str()}});
}

TEST(ServerMessages, Channels)
{
    expectServerMessages({
        {"AB 00", ""},
        {"AB 02 0100 'Help' 0200 'Trade'", "1:{1:1 2:'Help'} 1:{1:2 2:'Trade'}"},
        {"AC 0100 'Help' 0000 0000", "1:1 2:'Help' 3:{}"},
        {"AC 0100 'Help' 0200 'Ann' 'Bob' 0100 'Cid'", "1:1 2:'Help' 3:{1:'Ann' 1:'Bob' 2:'Cid'}"},
        {"B2 0100 'Mine' 0000 0100 'Cid'", "1:1 2:'Mine' 3:{2:'Cid'}"},
        {"AD 'Ann'", "1:'Ann'"},
        {"AE 'Welcome'", "1:'Welcome'"},
        {"B3 0501", "1:261"},
        {"B5 03", "1:3"},
        {"F3 0501 'Ann' 02", "1:261 2:'Ann' 3:2"},
    });
}

TEST(ServerMessages, TextsComeInLatin1)
{
    expectServerMessages({{"AD 0500 4772FCDF65", "1:'Gr\u00fc\u00dfe'"}});
}

}
