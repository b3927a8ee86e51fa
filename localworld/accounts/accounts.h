#pragma once

#include "accounts/records.h"

#include <deque>
#include <optional>
#include <QString>
#include <vector>

namespace localworld {

inline constexpr const char* WorldNames[] = {"Emberlake", "Silverfen"};
/// In the second world, players don't fight each other.
inline bool hasOptionalPvp(const QString& world)
{
    return world == WorldNames[1];
}

/// An account of the local world: one and the same for the login service and for all characters in both worlds.
/// The project's README.md names those that players can use. What only one subject needs stands in a record of its own.
struct TAccount {
    enum class ESecondFactor { None, Token, EMailCode };

    struct TCharacter {
        QString name;
        QString world;
        /// Begins with the tutorial.
        bool isNewcomer = false;
    };

    QString email;
    QString password = "lantern";
    /// In seconds since 1970: 0 for a free account, nothing for premium without an end.
    std::optional<qint64> premiumUntil;
    /// The first one is the main character.
    std::vector<TCharacter> characters;
    ESecondFactor secondFactor = ESecondFactor::None;
    /// What the second factor has to be.
    QString code;
    /// A character that was won at an auction and is not paid for yet.
    QString unpaidCharacter;
    /// Such a player is greeted, and gets more experience and loot.
    bool wasAwayForLong = false;

    /// Includes the transferable ones.
    int coins = 0;
    int transferableCoins = 0;

    bool isPremium() const { return premiumUntil != 0; }
    const QString& mainCharacter() const { return characters.front().name; }
    template <typename TRecord>
    TRecord& record()
    {
        return records.of<TRecord>(*this);
    }

private:
    TRecords records;
};

/// They stay where they are: characters point to theirs.
class TAccounts {
public:
    TAccounts();

    /// Makes one, with premium without an end, for a character who has none.
    TAccount& ofCharacter(const QString& name);

    std::deque<TAccount> all;
};

}
