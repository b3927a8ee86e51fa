#pragma once

#include <QString>
#include <vector>

namespace localworld {

/// An account of the local world. README.md names them for players.
struct TAccount {
    enum class ESecondFactor { None, Token, EMailCode };

    struct TCharacter {
        QString name;
        QString world;
    };

    QString email;
    QString password;
    /// 0 for a free account.
    int premiumDays = 0;
    /// The first one is the main character.
    std::vector<TCharacter> characters;
    ESecondFactor secondFactor = ESecondFactor::None;
    /// What the second factor has to be.
    QString code = {};
    /// A character that was won at an auction and is not paid for yet.
    QString unpaidCharacter = {};
};

inline constexpr const char* WorldNames[] = {"Emberlake", "Silverfen"};

std::vector<TAccount> defaultAccounts();

}
