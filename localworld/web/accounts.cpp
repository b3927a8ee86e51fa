#include "web/accounts.h"

namespace localworld {

std::vector<TAccount> defaultAccounts()
{
    using enum TAccount::ESecondFactor;
    const auto [emberlake, silverfen] = WorldNames;
    return {
        {"player@velmo.example",
         "lantern",
         90,
         {{"Aldric", emberlake},
          {"Brenna", emberlake},
          {"Corvin", emberlake},
          {"Dagny", silverfen},
          {"Newt", silverfen}}},
        {"token@velmo.example", "lantern", 2, {{"Fenna", emberlake}}, Token, "246810"},
        {"code@velmo.example", "lantern", 30, {{"Garrick", emberlake}}, EMailCode, "135790"},
        {"free@velmo.example", "lantern", 0, {{"Pia", emberlake}}},
        {"bidder@velmo.example", "lantern", 30, {{"Quill", emberlake}}, None, {}, "Ilvane"},
    };
}

}
