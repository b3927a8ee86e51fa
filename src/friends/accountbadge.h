#pragma once

#include <QString>

namespace velmo::friends {

/// What an account can earn and, as its owner likes, show to others.
struct TAccountBadge {
    quint32 badgeID = 0;
    QString badgeName;
    QString badgeDescription;
    bool isBadgeUnlocked = false;
    /// For other players.
    bool isBadgeVisible = false;
};

}
