#include "chat/clientchatentryfactory.h"

#include "shared/time/clockservice.h"

namespace velmo::chat {

namespace {
constexpr QRgb ClosedColor = qRgb(248, 96, 96);
}

TChatEntry TClientChatEntryFactory::makeChannelClosedEntry() const
{
    return makeEntry(qtTrId("chat_channel_closed_message"), ClosedColor);
}

TChatEntry TClientChatEntryFactory::makeTeamFinderChannelClosedEntry() const
{
    return makeEntry(qtTrId("chat_team_finder_channel_closed_message"), ClosedColor);
}

TChatEntry TClientChatEntryFactory::makeHelpChannelIntroductionEntry() const
{
    return makeEntry(qtTrId("chat_help_channel_introduction"), NoticeColor);
}

TChatEntry TClientChatEntryFactory::makeAdvertisingChannelIntroductionEntry() const
{
    return makeEntry(qtTrId("chat_advertising_channel_introduction"), NoticeColor);
}

TChatEntry TClientChatEntryFactory::makeEntry(const QString& text, QRgb color) const
{
    return {.time = clock->currentDateTime(), .text = text, .color = color};
}

}
