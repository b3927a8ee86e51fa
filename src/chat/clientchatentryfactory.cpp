#include "chat/clientchatentryfactory.h"

#include "shared/text/textcolors.h"
#include "shared/time/clockservice.h"

namespace velmo::chat {

TChatEntry TClientChatEntryFactory::makeChannelClosedEntry() const
{
    return makeEntry(qtTrId("chat_channel_closed_message"), shared::WarningColor);
}

TChatEntry TClientChatEntryFactory::makeTeamFinderChannelClosedEntry() const
{
    return makeEntry(qtTrId("chat_team_finder_channel_closed_message"), shared::WarningColor);
}

TChatEntry TClientChatEntryFactory::makeHelpChannelIntroductionEntry() const
{
    return makeEntry(qtTrId("chat_help_channel_introduction"), shared::NoticeColor);
}

TChatEntry TClientChatEntryFactory::makeAdvertisingChannelIntroductionEntry() const
{
    return makeEntry(qtTrId("chat_advertising_channel_introduction"), shared::NoticeColor);
}

TChatEntry TClientChatEntryFactory::makeEntry(const QString& text, QRgb color) const
{
    return {.time = clock->currentDateTime(), .text = text, .color = color};
}

}
