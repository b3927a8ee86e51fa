#pragma once

#include <QString>

namespace velmo::friends {

/// What an account has earned and, as its owner likes, shows to others.
struct TAccountBadge {
    quint32 badgeID = 0;
    QString badgeName;
    QString badgeDescription;
    bool isBadgeUnlocked = false;
    /// For other players.
    bool isBadgeVisible = false;
};

}
