#include "shared/chatmessagemode.h"

#include "shared/text/textcolors.h"

#include <stdexcept>

namespace velmo::chat {

namespace {
using enum EChatmessageMode;

/// Modes as bits: all of them fit into one number.
constexpr quint64 modes(std::initializer_list<EChatmessageMode> list)
{
    quint64 bits = 0;
    for (const EChatmessageMode mode : list)
        bits |= quint64(1) << int(mode);
    return bits;
}

template <typename T>
struct TRow {
    T value;
    quint64 modes;
};

constexpr TRow<QRgb> ChatColors[] = {
    {shared::SpeechColor, modes({Say, Whisper, Yell, ChannelStatement, Spell})},
    {shared::HighlightColor, modes({ChannelHighlight})},
    {shared::ReceivedMessageColor, modes({PrivateMessageReceived, NpcSpeechBegin, NpcSpeechContinuation})},
    {shared::SentMessageColor, modes({PrivateMessageSent, SpeechToNpc, PrivateAnnouncementSent})},
    {shared::WarningColor, modes({Broadcast, ChannelAnnouncement, PrivateAnnouncementReceived, Warning, Warning2})},
    {shared::InfoColor, modes({ChannelInvitation, Look, Loot, Trade, ChannelInfo, HotkeyUsage})},
    {shared::NoticeColor, modes({Login,
                                 Event,
                                 DamageDealt,
                                 DamageReceived,
                                 Healing,
                                 Experience,
                                 DamageOfOthers,
                                 HealingOfOthers,
                                 ExperienceOfOthers,
                                 Status,
                                 ChannelText,
                                 ChannelText2,
                                 ReportConfirmation,
                                 Mana,
                                 Notice,
                                 CharacterTracking,
                                 OwnNumber,
                                 LogText,
                                 BoostedCreature,
                                 OfflineTraining,
                                 Store})},
};

constexpr TRow<QRgb> OverlayColors[] = {
    {shared::SpeechColor, modes({Say, Whisper, Yell, Spell})},
    {shared::ReceivedMessageColor, modes({PrivateMessageReceived, NpcSpeechBegin, NpcSpeechContinuation})},
    {shared::WarningColor, modes({Broadcast, PrivateAnnouncementReceived, Warning, Warning2})},
    {shared::InfoColor, modes({Look, Loot, Trade, ChannelInfo, HotkeyUsage})},
    {shared::NoticeColor,
     modes({Login, Event, Refusal, Status, ReportConfirmation, Notice, BoostedCreature, OfflineTraining, Store})},
    {shared::SoundColor, modes({Sound, Sound2, Potion})},
};

constexpr TRow<ESpeechVolume> Volumes[] = {
    {ESpeechVolume::Say, modes({Say})},     {ESpeechVolume::Whisper, modes({Whisper})},
    {ESpeechVolume::Yell, modes({Yell})},   {ESpeechVolume::Sound, modes({Sound, Sound2, Potion})},
    {ESpeechVolume::Spell, modes({Spell})},
};

[[noreturn]] void refuse(const char* text, EChatmessageMode mode)
{
    throw std::runtime_error(QString::fromLatin1(text).arg(int(mode)).toStdString());
}

bool isKnown(EChatmessageMode mode)
{
    return int(mode) >= 0 && mode <= Last;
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
