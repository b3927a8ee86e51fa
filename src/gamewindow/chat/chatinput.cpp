#include "gamewindow/chat/chatinput.h"

#include "input/gameactions.h"
#include "shared/web/velmourltools.h"

namespace velmo::gamewindow {

using namespace chat;
using namespace input;

namespace {

using TAction = std::shared_ptr<IGameAction>;

QString textToSend(const QString& typed)
{
    return shared::TVelmoUrlTools().sanitizeUrls(typed.trimmed());
}

TAction speak(const QString& text, ESpeechVolume volume)
{
    return makeGameAction<TGameActionSendChatMessageWithSpeechVolume>(text, int(volume));
}

TAction tell(const QString& recipient, const QString& text, bool isAnnouncement, const TChatInputContext& context)
{
    return makeGameAction<TGameActionSendChatMessageWithRecipient>(text, recipient, context.ownName, context.ownLevel,
                                                                   int(isAnnouncement));
}

TAction writeInChannel(const QString& text, const TChatInputContext& context)
{
    if (!context.channel)
        return speak(text, context.volume);

    switch (context.channel->identifierType()) {
    case EChatChannelIdentifierType::Npc:
        return makeGameAction<TGameActionSendChatMessageToNpc>(text, context.ownName, context.ownLevel);
    case EChatChannelIdentifierType::ChannelId:
        return makeGameAction<TGameActionSendChatMessageWithChannelID>(text, *channelIdOf(*context.channel), false);
    case EChatChannelIdentifierType::MessageTo:
        return tell(context.channel->displayName(), text, false, context);
    default:
        return nullptr;
    }
}

TAction announceInChannel(const QString& text, const TChatInputContext& context)
{
    if (const auto channelId = context.channel ? channelIdOf(*context.channel) : std::nullopt)
        return makeGameAction<TGameActionSendChatMessageWithChannelID>(text, *channelId, true);
    return makeGameAction<TGameActionSetStatusLine>(qtTrId("chat_invalid_channel"));
}

template <typename Action>
TAction moderateOwnChannel(const QString& name, const TChatInputContext& context)
{
    return context.ownPrivateChannelId ? makeGameAction<Action>(*context.ownPrivateChannelId, name) : nullptr;
}

TAction runCommand(QChar letter, const QString& text, const TChatInputContext& context)
{
    switch (letter.toLower().unicode()) {
    case 's':
        return speak(text, ESpeechVolume::Say);
    case 'w':
        return speak(text, ESpeechVolume::Whisper);
    case 'y':
        return speak(text, ESpeechVolume::Yell);
    case 'b':
        return makeGameAction<TGameActionSendChatMessage>(text);
    case 'c':
        return announceInChannel(text, context);
    case 'i':
        return moderateOwnChannel<TGameActionInvitePlayerToChatChannel>(text, context);
    case 'x':
        return moderateOwnChannel<TGameActionExcludePlayerFromChatChannel>(text, context);
    default:
        return writeInChannel(text, context);
    }
}

TChatInputResult interpretPrivateMessage(const QString& line, const TChatInputContext& context)
{
    const int nameEnd = line.indexOf(line.front(), 1);
    if (nameEnd <= 1)
        return {};

    const QString name = line.mid(1, nameEnd - 1);
    const QString address = line.left(nameEnd + 1) + ' ';
    const QString text = textToSend(line.mid(nameEnd + 1));
    if (text.isEmpty())
        return {nullptr, address};

    const bool isAnnouncement = line.front() == '@';
    const bool tabHasAddress =
        !isAnnouncement && context.channel && *context.channel == TMessageToChatChannelIdentifier(name);
    return {tell(name, text, isAnnouncement, context), tabHasAddress ? QString() : address};
}

}

void TChatInputHistory::add(const QString& line)
{
    if (line.isEmpty())
        return;
    if (lines.value(0) != line)
        lines.prepend(line);
    if (lines.size() > capacity)
        lines.removeLast();
    shown = -1;
}

void TChatInputHistory::clear()
{
    lines.clear();
    shown = -1;
}

QString TChatInputHistory::older(const QString& written)
{
    if (!written.isEmpty() && written != lines.value(shown)) {
        add(written);
        shown = 0;
    }
    shown = std::min(shown + 1, lines.size() - 1);
    return lines.value(shown);
}

QString TChatInputHistory::newer(const QString& written)
{
    if (!written.isEmpty() && written != lines.value(shown))
        return written;
    shown = std::max(shown - 1, -1);
    return lines.value(shown);
}

TChatInputResult interpretChatInput(const QString& typed, const TChatInputContext& context)
{
    const QString line = typed.trimmed();
    if (line.isEmpty())
        return {};
    if (line.front() == '*' || line.front() == '@')
        return interpretPrivateMessage(line, context);

    const auto firstSpace = std::ranges::find_if(line, [](QChar character) { return character.isSpace(); });
    if (line.front() == '#' && firstSpace != line.end())
        return {runCommand(line[1], textToSend(line.mid(int(firstSpace - line.begin()))), context)};
    return {writeInChannel(textToSend(line), context)};
}

bool hasWords(const QString& line)
{
    const QString typed = line.trimmed();
    const bool isAddressed = typed.startsWith('*') || typed.startsWith('@');
    return !typed.isEmpty() && !(isAddressed && typed.indexOf(typed.front(), 1) == typed.size() - 1);
}

}
