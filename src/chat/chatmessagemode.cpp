#include "chat/chatmessagemode.h"

#include <stdexcept>

namespace velmo::chat {

namespace {
/// Modes as bits: all of them fit into one number.
constexpr quint64 modes(std::initializer_list<int> numbers)
{
    quint64 bits = 0;
    for (const int number : numbers)
        bits |= quint64(1) << number;
    return bits;
}

template <typename T>
struct TRow {
    T value;
    quint64 modes;
};

constexpr TRow<QRgb> ChatColors[] = {
    {qRgb(240, 240, 0), modes({1, 2, 3, 7, 9})},
    {qRgb(240, 180, 0), modes({8})},
    {qRgb(96, 248, 248), modes({4, 10, 11})},
    {qRgb(160, 160, 255), modes({5, 12, 16})},
    {qRgb(248, 96, 96), modes({13, 14, 15, 18, 20})},
    {qRgb(0, 240, 0), modes({6, 22, 31, 32, 34, 39})},
    {qRgb(240, 240, 240), modes({17, 19, 23, 24, 25, 26, 27, 28, 29, 30, 33, 35, 38, 43, 44, 46, 47, 48, 49, 50, 51})},
};

constexpr TRow<QRgb> OverlayColors[] = {
    {qRgb(240, 240, 0), modes({1, 2, 3, 9})},
    {qRgb(96, 248, 248), modes({4, 10, 11})},
    {qRgb(248, 96, 96), modes({13, 15, 18, 20})},
    {qRgb(0, 240, 0), modes({22, 31, 32, 34, 39})},
    {qRgb(240, 240, 240), modes({17, 19, 21, 30, 38, 44, 49, 50, 51})},
    {qRgb(255, 102, 0), modes({36, 37, 52})},
};

constexpr TRow<ESpeechVolume> Volumes[] = {
    {ESpeechVolume::Say, modes({1})},   {ESpeechVolume::Whisper, modes({2})},
    {ESpeechVolume::Yell, modes({3})},  {ESpeechVolume::Sound, modes({36, 37, 52})},
    {ESpeechVolume::Spell, modes({9})},
};

[[noreturn]] void refuse(const char* text, EChatmessageMode mode)
{
    throw std::runtime_error(QString::fromLatin1(text).arg(int(mode)).toStdString());
}

bool isKnown(EChatmessageMode mode)
{
    return int(mode) >= 0 && mode <= EChatmessageMode::Last;
}

template <typename T, std::size_t Size>
T find(const TRow<T> (&rows)[Size], EChatmessageMode mode, const char* errorText)
{
    for (const auto& row : rows) {
        if (isKnown(mode) && (row.modes >> int(mode) & 1))
            return row.value;
    }
    refuse(errorText, mode);
}
}

EChatmessageMode convertProtobufChatMessageMode(int number)
{
    const auto mode = EChatmessageMode(number);
    if (!isKnown(mode))
        refuse("EChatmessageMode %1 couldn't be converted", mode);
    return mode;
}

QColor chatChannelColorForMessageMode(EChatmessageMode mode)
{
    return find(ChatColors, mode, "No chat channel color selected for EChatmessageMode %1!");
}

QColor textOverlayColorForMessageMode(EChatmessageMode mode)
{
    return find(OverlayColors, mode, "No text overlay color selected for EChatmessageMode %1!");
}

ESpeechVolume speechVolumeForMessageMode(EChatmessageMode mode)
{
    return find(Volumes, mode, "EChatmessageMode %1 has no speech volume!");
}

}
