#include "accounts/accounts.h"

#include <algorithm>
#include <QDateTime>

namespace localworld {

namespace {

constexpr const char* Emberlake = WorldNames[0];
constexpr const char* Silverfen = WorldNames[1];

struct TAccountRow {
    const char* email;
    int premiumDays;
    std::vector<TAccount::TCharacter> characters;
    int coins;
    int transferableCoins;
    TAccount::ESecondFactor secondFactor = TAccount::ESecondFactor::None;
    const char* code = "";
    const char* unpaidCharacter = "";
};

std::vector<TAccountRow> rows()
{
    using enum TAccount::ESecondFactor;
    return {
        {"player@velmo.example",
         90,
         {{"Aldric", Emberlake},
          {"Brenna", Emberlake},
          {"Corvin", Emberlake},
          {"Dagny", Silverfen},
          {"Newt", Emberlake, true}},
         3050,
         2310},
        {"token@velmo.example", 2, {{"Fenna", Emberlake}}, 3050, 2310, Token, "246810"},
        {"code@velmo.example", 30, {{"Garrick", Emberlake}}, 3050, 2310, EMailCode, "135790"},
        {"free@velmo.example", 0, {{"Pia", Emberlake}}, 60, 0},
        {"bidder@velmo.example", 30, {{"Quill", Emberlake}}, 3050, 2310, None, "", "Ilvane"},
        {"new@velmo.example", 0, {{"Wick", Emberlake, true}}, 60, 0},
        {"back@velmo.example", 0, {{"Runa", Emberlake}}, 60, 0},
        {"edda@velmo.example", 90, {{"Edda Lindqvist", Emberlake}, {"Little Edda", Silverfen}}, 60, 0},
    };
}

/// With an hour to spare, so that clients count all days as whole.
qint64 endOfPremium(int days)
{
    return days > 0 ? QDateTime::currentSecsSinceEpoch() + (days * 24 + 1) * 60 * 60 : 0;
}

}

TAccounts::TAccounts()
{
    for (const TAccountRow& row : rows()) {
        TAccount& account = all.emplace_back();
        account.email = row.email;
        account.premiumUntil = endOfPremium(row.premiumDays);
        account.characters = row.characters;
        account.secondFactor = row.secondFactor;
        account.code = row.code;
        account.unpaidCharacter = row.unpaidCharacter;
        account.wasAwayForLong = account.email.startsWith("back@");
        account.coins = row.coins;
        account.transferableCoins = row.transferableCoins;
    }
}

TAccount& TAccounts::ofCharacter(const QString& name)
{
    for (TAccount& account : all) {
        if (std::ranges::find(account.characters, name, &TAccount::TCharacter::name) != account.characters.end())
            return account;
    }
    TAccount& account = all.emplace_back();
    account.characters = {{name, Emberlake}};
    return account;
}

}
