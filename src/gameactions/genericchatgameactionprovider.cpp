#include "gameactions/genericchatgameactionprovider.h"

#include "chat/chatchannelstorage.h"
#include "chat/whiteblacklist.h"
#include "friends/vipstorage.h"
#include "input/gameactions.h"

namespace velmo::input {

void TGenericChatGameActionProvider::addPlayerNameGameActions(TGameActionList& actions, const QString& name) const
{
    addGameAction<TGameActionOpenMessageToChatChannel>(actions,
                                                       std::make_shared<chat::TMessageToChatChannelIdentifier>(name));
    if (const auto ownChannel = channels->ownPrivateChannelIdentifier())
        addGameAction<TGameActionInvitePlayerToPrivateChatChannel>(actions, ownChannel->channelId, name);
    addGameAction<TGameActionReportCharacter>(actions, EGameActionType::ReportName, name);

    if (ignoreList && ignoreList->isBlacklisted(name))
        addGameAction<TGameActionUnignoreName>(actions, name);
    else if (ignoreList)
        addGameAction<TGameActionIgnoreName>(actions, name);

    if (vips->getVipDataByName(name).isEmpty())
        addGameAction<TGameActionAddNewVip>(actions, name);
}

}
