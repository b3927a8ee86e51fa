#pragma once

#include "creatures/creatureproperties.h"

#include <QStringList>
#include <vector>

namespace velmo::creatures {

enum class ESummonMark : quint8 { None, Own, Foreign };

/// The signs beside a creature's name, on the map or in a list. 0 is none, any other number chooses a picture.
struct TCreatureHUDIcons {
    ESummonMark summonMark = ESummonMark::None;
    quint8 speechCategory = 0;
    quint8 guildFlag = 0;
    EPartyFlag partyFlag = EPartyFlag::None;
    quint8 playerKillerMark = 0;
    std::vector<TCreatureIcon> otherIcons = {};

    bool operator==(const TCreatureHUDIcons&) const = default;

    // Sources for QML: those that stand side by side, and those beneath them.
    QStringList horizontalImageSources() const;
    QStringList verticalImageSources() const;
};

/// Empty for the icon 0.
QString getCreatureOtherIconImageSource(const TCreatureIcon& icon);

}
