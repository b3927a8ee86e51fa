#pragma once

#include "game/playerdata.h"

#include <QVariantList>

namespace velmo::gamewindow {

/// One sign of the row that tells the character's condition.
struct TStateQMLInfo {
    Q_GADGET
    Q_PROPERTY(QString imageSource MEMBER imageSource CONSTANT)
    Q_PROPERTY(QString tooltip MEMBER tooltip CONSTANT)

public:
    QString imageSource;
    /// Plain text.
    QString tooltip;
    int displayOrder = 0;
};

/// All that has a sign in that row.
struct TPlayerCondition {
    std::vector<game::EPlayerState> states = {};
    bool inRestingArea = false;
    bool restingAreaHasBonus = false;
    /// The server's own words.
    QString restingAreaText = {};
    bool hasGuildWarFlag = false;
    bool isHungry = false;
    /// 0 for none.
    quint8 playerKillerFlag = 0;

    bool operator==(const TPlayerCondition&) const = default;
};

/// TStateQMLInfo values in the order in which they are shown.
QVariantList createPlayerStateInfos(const TPlayerCondition& condition);

/// Hexes and taints name the effects of their lower stages, too.
QString playerStateTooltip(game::EPlayerState state);

}

Q_DECLARE_METATYPE(velmo::gamewindow::TStateQMLInfo)
