#include "chat/chatprotocolmessagehandler.h"

#include "animation/displaydurations.h"
#include "chat/chatchannelstorage.h"
#include "chat/textstorage.h"
#include "chat/whiteblacklist.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "cyclopedia/itempricestorage.h"
#include "effects/effectstorage.h"
#include "effects/numericaleffect.h"
#include "network/messageconnections.h"
#include "protocol/coordinates.h"
#include "shared/colors.h"
#include "shared/text/richtext.h"
#include "shared/text/textcolors.h"
#include "shared/time/clockservice.h"
#include "shared/web/velmourltools.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

namespace velmo::chat {

using namespace config;
using namespace protobuf::protocol;
using enum EChatmessageMode;

namespace {

/// Stands in the list of channels for the player's own one, which has no number before it is opened.
constexpr quint16 OwnChannelOnOffer = 65535;

enum class EChannelEvent { Joined, Left, Last = 4 };

// In the place of the option that a text depends on.
constexpr int Always = -1;
constexpr int Never = -2;

/// Where a message without a speaker goes besides its channel.
struct TRoute {
    EChatmessageMode mode;
    int toServerLog;
    int toMap = Never;
    EScreenMessage place = {};
    int risingNumbers = 0;
};

constexpr auto StatusLine = EScreenMessage::StatusLine;
constexpr auto Middle = EScreenMessage::Middle;
constexpr auto BeneathMiddle = EScreenMessage::BeneathMiddle;

constexpr TRoute Routes[] = {
    {Login, ConsoleShowEventMessages, Always, StatusLine},
    {Status, ConsoleShowStatusMessagesOwn, Always, StatusLine},
    {Refusal, Never, Always, StatusLine},
    {Warning, Always, Always, BeneathMiddle},
    {Warning2, Always, Always, BeneathMiddle},
    {Event, ConsoleShowEventMessages, Always, BeneathMiddle},
    {ReportConfirmation, Always, Always, BeneathMiddle},
    {ChannelInfo, Never, Always, BeneathMiddle},
    {BoostedCreature, Always, GameWindowShowBoostedCreatureMessages, BeneathMiddle},
    {OfflineTraining, Always, GameWindowShowOfflineTrainingMessages, BeneathMiddle},
    {Store, Always, GameWindowShowStoreMessages, BeneathMiddle},
    {Look, ConsoleShowInfoMessages, Always, Middle},
    {Trade, ConsoleShowInfoMessages, Always, Middle},
    {Notice, Always, Always, Middle},
    {HotkeyUsage, ConsoleShowInfoMessages, GameWindowShowHotkeyUsageMessages, Middle},
    {.mode = DamageDealt, .toServerLog = ConsoleShowStatusMessagesOwn, .risingNumbers = 2},
    {.mode = DamageReceived, .toServerLog = ConsoleShowStatusMessagesOwn, .risingNumbers = 2},
    {.mode = Healing, .toServerLog = ConsoleShowStatusMessagesOwn, .risingNumbers = 1},
    {.mode = Experience, .toServerLog = ConsoleShowStatusMessagesOwn, .risingNumbers = 1},
    {.mode = Mana, .toServerLog = ConsoleShowStatusMessagesOwn, .risingNumbers = 1},
    {.mode = OwnNumber, .toServerLog = ConsoleShowStatusMessagesOwn, .risingNumbers = 1},
    {.mode = DamageOfOthers, .toServerLog = ConsoleShowStatusMessagesOfOthers, .risingNumbers = 2},
    {.mode = HealingOfOthers, .toServerLog = ConsoleShowStatusMessagesOfOthers, .risingNumbers = 1},
    {.mode = ExperienceOfOthers, .toServerLog = ConsoleShowStatusMessagesOfOthers, .risingNumbers = 1},
    {LogText, Always},
};

QString readText(const std::string& text)
{
    return shared::TVelmoUrlTools().sanitizeUrls(QString::fromStdString(text));
}

/// The server names the owner of the channel only in the text.
QString senderOfInvitation(const QString& text)
{
    if (const int end = text.indexOf(QLatin1String(" invites you to ")); end > 0)
        return text.left(end);

    const QLatin1String exclusion("You have been excluded from the channel ");
    const int end = text.indexOf(QLatin1String("'s Channel."));
    return text.contains(exclusion) && end >= exclusion.size() ? text.left(end).mid(exclusion.size()) : QString();
}

template <typename Message>
void openServerChannel(TChatChannelStorage& channels, const Message& message, bool own, const QDateTime& now)
{
    QStringList participants;
    for (const std::string& name : message.participants().members())
        participants.append(QString::fromStdString(name));
    channels.openServerChannel(message.channel_id(), QString::fromStdString(message.name()), own, participants, now);
}

}

struct TChatProtocolMessageHandler::TTalk {
    EChatmessageMode mode;
    TChatSpeaker speaker;
    QString text;
    worldmap::TWorldMapCoordinate position;
    quint16 channelId;
};

TChatProtocolMessageHandler::TChatProtocolMessageHandler(std::shared_ptr<effects::TEffectStorage> effectStorage,
                                                         std::shared_ptr<TTextStorage> texts,
                                                         std::shared_ptr<TChatChannelStorage> channels,
                                                         std::shared_ptr<cyclopedia::TItemPriceStorage> itemPrices,
                                                         std::shared_ptr<shared::IClockService> clock,
                                                         std::shared_ptr<TClientOptions> clientOptions)
    : effectStorage(std::move(effectStorage))
    , texts(std::move(texts))
    , channels(std::move(channels))
    , itemPrices(std::move(itemPrices))
    , clock(std::move(clock))
    , clientOptions(std::move(clientOptions))
{
}

void TChatProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TChatProtocolMessageHandler;
    receive(queue, this, &T::handleTalkMessage, &T::handleMessageMessage, &T::handleOpenChannelMessage,
            &T::handleOpenOwnChannelMessage, &T::handleCloseChannelMessage, &T::handleChannelsMessage,
            &T::handlePrivateChannelMessage, &T::handleChannelEventMessage);
}

void TChatProtocolMessageHandler::handleTalkMessage(const GameserverMessageTalk& message)
{
    const TTalk talk{.mode = convertProtobufChatMessageMode(message.mode()),
                     .speaker = {QString::fromStdString(message.speaker_name()), quint16(message.speaker_level()),
                                 message.speaker_flag(), qint32(message.statement_id())},
                     .text = readText(message.text()),
                     .position = protocol::fromProtobuf(message.position()),
                     .channelId = quint16(message.channel_id())};
    if (isIgnored(talk.speaker.name, talk.mode))
        return;
    writeToChat(talk);
    if (isOn(GameWindowShowMessages))
        showOnMap(talk);
}

void TChatProtocolMessageHandler::handleMessageMessage(const GameserverMessageMessage& message)
{
    const EChatmessageMode mode = convertProtobufChatMessageMode(message.mode());
    const QString text = readText(message.text());
    writeToChannel(mode, message.channel_id(), text);

    const auto* route = std::ranges::find(Routes, mode, &TRoute::mode);
    if (route == std::end(Routes))
        return;

    if (isOn(route->toMap) && isOn(GameWindowShowMessages)) {
        const QColor color = textOverlayColorForMessageMode(mode);
        if (route->place == StatusLine)
            texts->setStatusLine(text, color);
        else if (route->place == Middle)
            texts->setMiddleMessage(text, color);
        else
            texts->addBeneathMiddleMessage(text, color);
    }
    if (route->risingNumbers >= 1)
        addNumericalEffect(message, message.primary_value(), message.primary_color());
    if (route->risingNumbers >= 2)
        addNumericalEffect(message, message.secondary_value(), message.secondary_color());
    if (isOn(route->toServerLog))
        channels->addServerLogText(clock->currentDateTime(), chatChannelColorForMessageMode(mode), text);
}

void TChatProtocolMessageHandler::handleOpenChannelMessage(const GameserverMessageOpenChannel& message)
{
    openServerChannel(*channels, message, false, clock->currentDateTime());
}

void TChatProtocolMessageHandler::handleOpenOwnChannelMessage(const GameserverMessageOpenOwnChannel& message)
{
    openServerChannel(*channels, message, true, clock->currentDateTime());
}

void TChatProtocolMessageHandler::handleCloseChannelMessage(const GameserverMessageCloseChannel& message)
{
    channels->closeServerChannel(message.channel_id());
}

void TChatProtocolMessageHandler::handleChannelsMessage(const GameserverMessageChannels& message)
{
    TChatChannelIdentifierList list;
    for (const Channel& channel : message.channels()) {
        const QString name = QString::fromStdString(channel.name());
        if (quint16(channel.channel_id()) == OwnChannelOnOffer)
            list.push_back(std::make_shared<TOwnPrivateChannelToOpenIdentifier>(name));
        else
            list.push_back(std::make_shared<TChannelIDChatChannelIdentifier>(channel.channel_id(), name));
    }
    list.push_back(makeNpcChatChannelIdentifier());
    list.push_back(makeLootChannelIdentifier());
    if (worldTournamentType != game::EWorldTournamentType::None)
        list.push_back(makeCharacterTrackingChannelIdentifier());
    emit currentlyAvailableChannels(list);
}

void TChatProtocolMessageHandler::handlePrivateChannelMessage(const GameserverMessagePrivateChannel& message)
{
    channels->openPrivateMessageChannel(QString::fromStdString(message.name()));
}

void TChatProtocolMessageHandler::handleChannelEventMessage(const GameserverMessageChannelEvent& message)
{
    const auto event = EChannelEvent(message.event());
    if (event < EChannelEvent::Joined || event > EChannelEvent::Last)
        throw std::runtime_error(
            QStringLiteral("EChannelEvent %1 couldn't be converted").arg(int(event)).toStdString());
    if (event > EChannelEvent::Left || !isOn(ConsoleShowJoinLeaveMessages))
        return;

    const QString deed =
        event == EChannelEvent::Joined ? qtTrId("chat_user_entered_channel") : qtTrId("chat_user_left_channel");
    channels->addChannelText(clock->currentDateTime(), shared::NoticeColor, message.channel_id(),
                             QString::fromStdString(message.name()) + deed);
}

void TChatProtocolMessageHandler::onPlayerCreatureAddedToCreatureStorage(std::weak_ptr<creatures::TCreature> player)
{
    if (const auto creature = player.lock())
        ownCharacterNameLower = creature->getName().toLower();
}

bool TChatProtocolMessageHandler::isOn(int option) const
{
    return option == Always || (option != Never && clientOptions->getBoolOption(option));
}

bool TChatProtocolMessageHandler::isOwnName(const QString& name) const
{
    return name.toLower() == ownCharacterNameLower;
}

bool TChatProtocolMessageHandler::isIgnored(const QString& name, EChatmessageMode mode) const
{
    if (!whiteBlacklist || TWhiteBlacklist::isModeExemptFromFiltering(mode) || isOwnName(name))
        return false;
    return whiteBlacklist->isMessageFromNameFiltered(name) ||
           (mode == Yell && whiteBlacklist->isYellFromNameFiltered(name)) ||
           (mode == PrivateMessageReceived && whiteBlacklist->isPrivateMessageFromNameFiltered(name));
}

void TChatProtocolMessageHandler::writeToChat(const TTalk& talk)
{
    const QDateTime now = clock->currentDateTime();
    const auto color = [&] { return chatChannelColorForMessageMode(talk.mode); };

    switch (talk.mode) {
    case Say:
    case Whisper:
    case Spell:
        return channels->addLocalChatStatement(now, color(), talk.text, talk.speaker);
    case Yell:
        return channels->addLocalChatStatement(now, color(), talk.text.toUpper(), talk.speaker);
    case PrivateMessageReceived:
        return channels->addPrivateMessage(now, color(), talk.speaker.name, talk.text, talk.speaker);
    case ChannelStatement:
    case ChannelHighlight:
    case ChannelAnnouncement:
        return channels->addChannelStatement(now, color(), talk.channelId, talk.text, talk.speaker);
    case NpcSpeechBegin:
    case NpcSpeechContinuation:
        return channels->addNpcText(now, color(), talk.text, talk.speaker.name);
    case Broadcast:
    case PrivateAnnouncementReceived:
        return channels->addServerLogStatement(now, color(), talk.text, talk.speaker);
    case Event:
        return channels->addServerLogText(now, color(), talk.text);
    default:
        return;
    }
}

void TChatProtocolMessageHandler::showOnMap(const TTalk& talk)
{
    const auto color = [&] { return textOverlayColorForMessageMode(talk.mode); };

    switch (talk.mode) {
    case Say:
    case Whisper:
    case Yell:
    case Spell:
    case Sound:
    case Sound2:
    case Potion:
        return showSpeechBubble(talk);
    case PrivateMessageReceived:
        if (isOn(GameWindowShowPrivateMessages))
            texts->addPrivateMessage(talk.speaker.name, talk.text, color());
        return;
    case NpcSpeechBegin:
        texts->startNpcSpeechBubble(talk.speaker.name, color(), talk.position);
        [[fallthrough]];
    case NpcSpeechContinuation:
        return texts->addNpcSpeechBubbleText(talk.speaker.name, talk.text);
    case Broadcast:
    case PrivateAnnouncementReceived:
        return texts->addBeneathMiddleTalk(talk.speaker.name, talk.text, color());
    case Event:
        return texts->addBeneathMiddleMessage(talk.text, color());
    default:
        return;
    }
}

void TChatProtocolMessageHandler::showSpeechBubble(const TTalk& talk)
{
    int option = Always;
    if (talk.mode == Spell)
        option = isOwnName(talk.speaker.name) ? GameWindowShowOwnSpells : GameWindowShowOthersSpells;
    else if (talk.mode == Potion)
        option = GameWindowShowPotionMessages;

    if (isOn(option))
        texts->addSpeechBubbleText(talk.speaker.name, speechVolumeForMessageMode(talk.mode), talk.text,
                                   textOverlayColorForMessageMode(talk.mode), talk.position);
}

void TChatProtocolMessageHandler::writeToChannel(EChatmessageMode mode, quint16 channelId, const QString& text)
{
    const QDateTime now = clock->currentDateTime();

    switch (mode) {
    case ChannelInvitation:
        if (isIgnored(senderOfInvitation(text), mode))
            return;
        [[fallthrough]];
    case ChannelText:
    case ChannelText2:
    case ChannelInfo:
        return channels->addChannelTextOrServerLog(now, chatChannelColorForMessageMode(mode), channelId, text);
    case CharacterTracking:
        return channels->addCharacterTrackingText(now, chatChannelColorForMessageMode(mode), text);
    case Loot:
        return showLoot(text);
    default:
        return;
    }
}

void TChatProtocolMessageHandler::showLoot(QString text)
{
    const bool isColored = itemPrices && clientOptions->getIntOption(ColorizeLootStyle) != 0;
    const QColor color = isColored ? QColor(shared::NoticeColor) : textOverlayColorForMessageMode(Loot);
    shared::convertNumberedLinkMarkup(text, [&](quint16 typeId, const QString& name) {
        return isColored ? itemPrices->formatWithValueColor(typeId, name) : name;
    });

    if (isOn(GameWindowShowLootMessages) && isOn(GameWindowShowMessages)) {
        QString richText = text.toHtmlEscaped();
        shared::convertColorMarkup(richText);
        texts->setMiddleMessage(richText, color, true);
    }
    if (channels->getLootChannel() || isOn(ConsoleShowInfoMessages))
        channels->addLootText(clock->currentDateTime(), color, text);
}

void TChatProtocolMessageHandler::showTrackedLoot(const QString& text)
{
    const QColor color = chatChannelColorForMessageMode(ChannelHighlight);
    channels->addLootText(clock->currentDateTime(), color, text);
    QString richText = text.toHtmlEscaped();
    shared::convertColorMarkup(richText);
    texts->setStatusLine(richText, color, true);
}

void TChatProtocolMessageHandler::addNumericalEffect(const GameserverMessageMessage& message, int value, quint8 color)
{
    if (value == 0 || !isOn(GameWindowShowTextualEffects))
        return;
    const qint64 now = clock->nowMilliseconds();
    effectStorage->addNumericalEffect(std::make_shared<effects::TNumericalEffect>(
        protocol::fromProtobuf(message.position()), value, shared::colorFromEightBitIndex(color), now,
        now + animation::displayDurations.numericalEffect));
}

}
