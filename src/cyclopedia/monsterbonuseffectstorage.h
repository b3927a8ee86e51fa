#pragma once

#include "cyclopedia/monsterrace.h"

#include <map>
#include <QObject>

namespace velmo::cyclopedia {

/// The charms, and what the player has to unlock and to assign more.
class TMonsterBonusEffectStorage : public QObject {
    Q_OBJECT

public:
    static constexpr quint8 UnlimitedAssignments = 255;

    /// Charms that are not among them stay as they are.
    void updateBonusEffects(const std::vector<TMonsterBonusEffect>& changed);
    /// A default record for an unknown charm.
    TMonsterBonusEffect getBonusEffect(quint8 id) const;
    // By id.
    std::vector<TMonsterBonusEffect> getAllBonusEffects() const;
    /// Unlocked, and free.
    std::vector<TMonsterBonusEffect> getAssignableBonusEffects() const;

    int getBonusPoints() const { return bonusPoints; }
    void setBonusPoints(int points);
    quint8 getRemainingNumberOfAssignableBonusEffects() const { return remainingAssignments; }
    void setRemainingNumberOfAssignableBonusEffects(quint8 number);

    /// Announces nothing.
    void clear();

signals:
    void bonusEffectsChanged();
    void bonusPointsChanged();
    void remainingNumberOfAssignableBonusEffectsChanged();

private:
    std::map<quint8, TMonsterBonusEffect> effects;
    int bonusPoints = 0;
    quint8 remainingAssignments = 0;
};

}
