#pragma once

#include "creatures/creatureicons.h"

#include <memory>
#include <QColor>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
struct TAppearanceInstanceSpriteInfoWrapper;
}

namespace velmo::creatures {

/// One creature as the battle lists show, filter and sort it.
struct TBattleListDrawCommand {
    quint32 creatureID = 0;
    QString creatureName = {};
    ECreatureType creatureType = ECreatureType::Player;
    EVocation playerProfession = EVocation::None;

    // From 0 to 1.
    float healthProgressbarPercent = 0;
    float manaProgressbarPercent = 0;
    QColor healthProgressbarColor = {};

    // Three pairs: what the creature has, and what QML gets for it. The second is made anew only when the first
    // changes.
    std::vector<QColor> frameColors = {};
    QStringList frameColorsOuterToInner = {};
    TCreatureHUDIcons stateFlags = {};
    /// Always ends with summon, guild, party and skull, each empty when the creature hasn't got it.
    QStringList statusIcons = {};
    std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo> creatureSpriteInfo = nullptr;
    std::shared_ptr<appearances::TAppearanceInstanceSpriteInfoWrapper> creatureIcon = nullptr;

    /// Lower for those who came into the list earlier.
    quint32 creatureBecomesVisibleOrder = 0;
    /// In steps, whatever the floors.
    int distanceToPlayer = 0;
    /// Marked with the mouse, here or on the map.
    bool isTemporarySelected = false;
    bool isPartyMember = false;
    bool showMana = false;
    bool isInSharedXPDistance = false;
    bool isInViewport = false;
    /// Of the tutorial's marker on the entry; 0 for none.
    int tutorialMarkerID = 0;

    bool operator==(const TBattleListDrawCommand&) const = default;
};

using TBattleListDrawCommands = std::vector<TBattleListDrawCommand>;

}
