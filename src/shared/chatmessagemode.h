#pragma once

#include <QColor>

namespace velmo::chat {

/// What kind of line the server sends or the player says; the numbers are those of the protocol, and the few without a
/// name mean nothing to the client. Sound2 and its like are shown as the modes without the 2.
enum class EChatmessageMode {
    Say = 1,
    Whisper = 2,
    Yell = 3,
    PrivateMessageReceived = 4,
    PrivateMessageSent = 5,
    ChannelInvitation = 6,
    ChannelStatement = 7,
    ChannelHighlight = 8,
    Spell = 9,
    NpcSpeechBegin = 10,
    NpcSpeechContinuation = 11,
    SpeechToNpc = 12,
    Broadcast = 13,
    ChannelAnnouncement = 14,
    PrivateAnnouncementReceived = 15,
    PrivateAnnouncementSent = 16,
    Login = 17,
    Warning = 18,
    Event = 19,
    Warning2 = 20,
    Refusal = 21,
    Look = 22,
    DamageDealt = 23,
    DamageReceived = 24,
    Healing = 25,
    Experience = 26,
    DamageOfOthers = 27,
    HealingOfOthers = 28,
    ExperienceOfOthers = 29,
    Status = 30,
    Loot = 31,
    Trade = 32,
    ChannelText = 33,
    ChannelInfo = 34,
    ChannelText2 = 35,
    Sound = 36,
    Sound2 = 37,
    ReportConfirmation = 38,
    HotkeyUsage = 39,
    MarketMessage = 42,
    Mana = 43,
    Notice = 44,
    TournamentMessage = 45,
    CharacterTracking = 46,
    OwnNumber = 47,
    LogText = 48,
    BoostedCreature = 49,
    OfflineTraining = 50,
    Store = 51,
    Potion = 52,
    Last = Potion
};

enum class ESpeechVolume { Whisper, Say, Yell, Sound, Spell };

/// Throws std::runtime_error for a number below 0 or above Last.
EChatmessageMode convertProtobufChatMessageMode(int mode);

/// Not every mode has a line in the chat, a text over the game world or a volume. These throw std::runtime_error
/// for one that hasn't, so ask only when the mode's text is going to be shown.
QColor chatChannelColorForMessageMode(EChatmessageMode mode);
QColor textOverlayColorForMessageMode(EChatmessageMode mode);
ESpeechVolume speechVolumeForMessageMode(EChatmessageMode mode);

}
