#pragma once

#include "gamewindow/inventory/playerstateicons.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::creatures {
class TCreature;
}
namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// What is shown of the character beside its equipment: soul, capacity, blessings and the signs of its condition.
/// Without a session the last values stay.
class TPlayerStatusController : public QObject {
    Q_OBJECT
    Q_PROPERTY(int soulpoints MEMBER soulPoints NOTIFY soulpointsChanged)
    Q_PROPERTY(int capacity READ capacity NOTIFY capacityChanged)
    Q_PROPERTY(bool hasZeroCapacity READ hasZeroCapacity NOTIFY capacityChanged)
    Q_PROPERTY(bool hasCapacityBoost MEMBER hasCapacityBoost NOTIFY capacityChanged)
    Q_PROPERTY(QVariantList playerStates READ getPlayerStates NOTIFY playerStatesChanged)
    Q_PROPERTY(bool adventurersBlessing MEMBER adventurersBlessing NOTIFY blessingChanged)
    Q_PROPERTY(QString blessingButtonColor READ blessingButtonColor NOTIFY blessingChanged)
    Q_PROPERTY(QString blessings READ blessingsTooltip NOTIFY blessingChanged)

public:
    void setGameSession(std::shared_ptr<game::IGameSession> session);
    void onRestingAreaStateChanged(bool inRestingArea, bool hasBonus, const QString& bonusText);

    /// What is free, in whole ounces.
    int capacity() const { return freeCapacity / 100; }
    bool hasZeroCapacity() const { return freeCapacity == 0; }
    QVariantList getPlayerStates() const { return playerStates; }
    QString blessingButtonColor() const;
    QString blessingsTooltip() const;

signals:
    void soulpointsChanged();
    void capacityChanged();
    void playerStatesChanged();
    void blessingChanged();

private:
    void onPlayerCreatureAdded(const std::weak_ptr<creatures::TCreature>& player);
    void onPlayerDataChanged();
    void setCondition(const TPlayerCondition& newCondition);

    std::shared_ptr<game::TPlayerData> playerData;
    std::weak_ptr<creatures::TCreature> playerCreature;
    shared::TQtConnectionManager sessionConnections;

    int soulPoints = 0;
    /// In hundredths.
    int freeCapacity = 0;
    bool hasCapacityBoost = false;
    std::set<int> blessings;
    bool adventurersBlessing = false;
    game::EBlessingStatus blessingStatus = game::EBlessingStatus::None;
    TPlayerCondition condition;
    QVariantList playerStates;
};

}
