#pragma once

#include "accounts/accounts.h"

namespace localworld {

/// What an account has bought in the store. Who pays for premium has bought a few things before.
struct TPurchases {
    explicit TPurchases(const TAccount& account)
    {
        if (account.isPremium())
            pieces = {{"Blessing of the Star", 1}, {"Blessing of the Hermit", 3}, {"Wall Clock", 1}, {"Hireling", 2}};
    }

    int count(const QString& offer) const
    {
        const auto found = pieces.find(offer);
        return found == pieces.end() ? 0 : found->second;
    }

    /// By the names of the offers.
    std::map<QString, int> pieces;
};

/// As whom and where an account begins with its tournament ticket, whoever has sold that.
struct TTicketChoices {
    QString region;
    int vocation = 0;
    QString start;
};

inline constexpr const char* CharmExpansion = "Charm Expansion";
inline constexpr const char* RestrictedTicket = "Ticket, Restricted World";
/// Whom it lets in, whoever buys it.
inline constexpr const char* RestrictedContender = "Brenna the Thrifty";

}
