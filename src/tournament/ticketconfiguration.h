#pragma once

#include <QMetaType>
#include <QString>
#include <set>

namespace velmo::tournament {

/// What a player can choose for the character of a tournament ticket, and what was chosen so far.
struct TTournamentInfoTicketConfigurationData {
    std::set<QString> regularRegions{};
    std::set<QString> restrictedRegions{};
    std::set<int> vocations{};
    std::set<QString> startingLocations{};
    QString currentRegion{};
    int currentVocation = 0;
    QString currentStartingLocation{};
};

}

Q_DECLARE_METATYPE(velmo::tournament::TTournamentInfoTicketConfigurationData)
