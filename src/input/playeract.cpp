#include "input/playeract.h"

#include "input/gameactiontype.h"

#include <algorithm>
#include <iterator>

namespace velmo::input {

using namespace EGameActionType;

namespace {

constexpr struct {
    int first, last;
    EPlayerAct act;
} Acts[] = {
    {Use, UseOnYourself, EPlayerAct::MayOpenDialog},
    {TryToEquip, StopFollowing, EPlayerAct::Refusable},
    {MoveObject, MoveObject, EPlayerAct::Refusable},
    {PlayerMovementIntent, OpenChatChannel, EPlayerAct::Refusable},
    {InvitePlayerToChatChannel, ExcludePlayerFromChatChannel, EPlayerAct::Refusable},
    {MountPlayer, ToggleMounted, EPlayerAct::Refusable},
    {RequestOutfitsFromServer, SetHirelingName, EPlayerAct::Refusable},
    {JoinAggression, SetSharedExperience, EPlayerAct::Refusable},
    {PlayerTradeItem, PlayerTradeItem, EPlayerAct::Refusable},
    {SendChatMessageWithSpeechVolume, SendChatMessageToNpc, EPlayerAct::MayOpenDialog},
    {RerollPreyList, SelectPreyMonsterFromBestiary, EPlayerAct::Refusable},
    {StashStowType, MarketBrowse, EPlayerAct::Refusable},
};

}

EPlayerAct playerActOf(int gameActionType)
{
    const auto* const found = std::ranges::find_if(
        Acts, [=](const auto& row) { return gameActionType >= row.first && gameActionType <= row.last; });
    return found == std::end(Acts) ? EPlayerAct::None : found->act;
}

}
