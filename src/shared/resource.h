#pragma once

/// What the server counts for a player, by the numbers with which it is asked for and told in a resource balance.
namespace velmo::shared::EResource {

enum : int {
    BankGold = 0,
    InventoryGold = 1,
    GuildBankGold = 2,
    PreyWildcards = 10,
    InstantRewardAccess = 20,
    DailyRewardJoker = 21,
    CharmPoints = 30,
    TicketVouchers = 40,
    HuntingTaskTokens = 50,
    /// What a trader takes in place of gold.
    QuestFlag = 60,
};

}
