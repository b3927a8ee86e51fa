#pragma once

#include <QColor>

/// The colours that C++ gives to texts: to lines of the chat, over the game world and within rich texts. Those of the
/// documents stand in qmlcomponents/VelmoStyle.qml. Some, such as those of loot, stand where they are used.
namespace velmo::shared {

/// Of what has gone wrong or soon will, and of what nobody should miss. VelmoStyle.danger in documents.
inline constexpr QRgb WarningColor = qRgb(248, 96, 96);
/// Of what has happened, and of most lines that the client writes by itself.
inline constexpr QRgb NoticeColor = qRgb(240, 240, 240);
/// Of answers to what the player does, such as looking, of loot and of invitations to channels.
inline constexpr QRgb InfoColor = qRgb(0, 240, 0);
/// Of an offer that costs less for a while. VelmoStyle.positive in documents.
inline constexpr QRgb SaleColor = qRgb(111, 214, 111);
inline constexpr QRgb PremiumHintColor = qRgb(24, 114, 195);

/// Of what everybody nearby or in a channel can hear.
inline constexpr QRgb SpeechColor = qRgb(240, 240, 0);
inline constexpr QRgb HighlightColor = qRgb(240, 180, 0);
/// Of what is said to the player alone, and of what he says to one other.
inline constexpr QRgb ReceivedMessageColor = qRgb(96, 248, 248);
inline constexpr QRgb SentMessageColor = qRgb(160, 160, 255);
/// Of the words in an NPC's text that the player can answer with.
inline constexpr QRgb KeywordColor = qRgb(32, 160, 255);
inline constexpr QRgb SoundColor = qRgb(255, 102, 0);

}
