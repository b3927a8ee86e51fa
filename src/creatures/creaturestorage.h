#pragma once

#include <map>
#include <memory>
#include <QObject>
#include <vector>

namespace velmo::worldmap {
class TWorldMapCuboid;
}

namespace velmo::creatures {

class TCreature;

/// All creatures that the client knows, by the server's ids, and the few that are singled out: the player's own, the
/// one under the mouse, the attacked and the followed one. It gives the last three their frames. The id 0 is nobody.
class TCreatureStorage : public QObject {
    Q_OBJECT

public:
    /// Empty for an unknown id.
    std::shared_ptr<TCreature> getCreature(quint32 id) const;
    /// Both replace a creature with the same id.
    std::shared_ptr<TCreature> createCreature(quint32 id);
    void addCreature(const std::shared_ptr<TCreature>& creature);
    /// Its id stays a target, if it is one.
    void removeCreature(quint32 id) { creatures.erase(id); }
    /// Whom battle lists choose from: the living who stand in the box or belong to the party, without the player. By
    /// ascending id, valid until a creature is removed or replaced.
    std::vector<TCreature*> getCreaturesInViewOrParty(const worldmap::TWorldMapCuboid& view) const;

    quint32 getPlayerId() const { return playerId; }
    void setPlayerId(quint32 id) { playerId = id; }
    /// Empty until the first map has arrived.
    std::shared_ptr<TCreature> getPlayerCreature() const { return getCreature(playerId); }
    void notifyPlayerAdded(const std::shared_ptr<TCreature>& player) { emit playerAdded(player); }

    // An unknown id counts as nobody. Setting one of the two targets clears the other.
    quint32 getHoveredCreatureId() const { return hoveredId; }
    void setHoveredCreature(quint32 id);
    quint32 getFollowTargetId() const { return followId; }
    void setFollowTarget(quint32 id) { setTargets(0, id); }
    quint32 getAttackTargetId() const { return attackId; }
    void setAttackTarget(quint32 id) { setTargets(id, 0); }

    void setCreaturePlaced(quint32 id);
    void clearCreaturePlaced(quint32 id);
    void clearAllCreaturesPlaced();

signals:
    /// With all that describes it but the position. Comes again whenever a new object replaces the player's.
    void playerAdded(std::weak_ptr<velmo::creatures::TCreature> player);

private:
    quint32 knownOrNobody(quint32 id) const { return creatures.contains(id) ? id : 0; }
    void setTargets(quint32 attacked, quint32 followed);
    void updateFrameMark(quint32 id);

    std::map<quint32, std::shared_ptr<TCreature>> creatures;
    quint32 playerId = 0;
    quint32 hoveredId = 0;
    quint32 followId = 0;
    quint32 attackId = 0;
};

}
