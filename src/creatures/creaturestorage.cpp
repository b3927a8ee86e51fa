#include "creatures/creaturestorage.h"

#include "creatures/creature.h"
#include "worldmap/worldmapcuboid.h"

namespace velmo::creatures {

namespace {
constexpr QRgb HoveredColor = qRgb(255, 255, 255);
constexpr QRgb AttackedColor = qRgb(255, 0, 0);
constexpr QRgb FollowedColor = qRgb(0, 255, 0);
constexpr QRgb HoveredAttackedColor = qRgb(255, 128, 128);
constexpr QRgb HoveredFollowedColor = qRgb(128, 255, 128);
}

std::shared_ptr<TCreature> TCreatureStorage::getCreature(quint32 id) const
{
    const auto found = creatures.find(id);
    return found != creatures.end() && id != 0 ? found->second : nullptr;
}

std::shared_ptr<TCreature> TCreatureStorage::createCreature(quint32 id)
{
    const auto creature = TCreature::createCreature(id);
    addCreature(creature);
    return creature;
}

void TCreatureStorage::addCreature(const std::shared_ptr<TCreature>& creature)
{
    const quint32 id = creature->getId();
    creatures[id] = creature;
    if (id == playerId)
        creature->setPlayerCreature();
    if (id == followId || id == attackId)
        updateFrameMark(id);
}

std::vector<TCreature*> TCreatureStorage::getCreaturesInViewOrParty(const worldmap::TWorldMapCuboid& view) const
{
    std::vector<TCreature*> listed;
    listed.reserve(creatures.size());
    for (const auto& [id, creature] : creatures) {
        const bool isInView = creature->isPlaced() && view.contains(creature->getPosition());
        if (id != playerId && !creature->isDead() && (isInView || creature->isPartyMember()))
            listed.push_back(creature.get());
    }
    return listed;
}

void TCreatureStorage::setHoveredCreature(quint32 id)
{
    updateFrameMark(std::exchange(hoveredId, knownOrNobody(id)));
    updateFrameMark(hoveredId);
}

void TCreatureStorage::setTargets(quint32 attacked, quint32 followed)
{
    const quint32 formerlyAttacked = std::exchange(attackId, knownOrNobody(attacked));
    const quint32 formerlyFollowed = std::exchange(followId, knownOrNobody(followed));
    for (const quint32 id : {formerlyAttacked, formerlyFollowed, attackId, followId})
        updateFrameMark(id);
}

void TCreatureStorage::updateFrameMark(quint32 id)
{
    const auto creature = getCreature(id);
    if (!creature)
        return;

    const bool isHovered = id == hoveredId;
    if (id == attackId)
        creature->setFrameMarkColor(isHovered ? HoveredAttackedColor : AttackedColor);
    else if (id == followId)
        creature->setFrameMarkColor(isHovered ? HoveredFollowedColor : FollowedColor);
    else if (isHovered)
        creature->setFrameMarkColor(HoveredColor);
    else
        creature->clearFrameMark();
}

void TCreatureStorage::setCreaturePlaced(quint32 id)
{
    if (const auto creature = getCreature(id))
        creature->setPlaced();
}

void TCreatureStorage::clearCreaturePlaced(quint32 id)
{
    if (const auto creature = getCreature(id))
        creature->clearPlaced();
}

void TCreatureStorage::clearAllCreaturesPlaced()
{
    for (const auto& [id, creature] : creatures)
        creature->clearPlaced();
}

}
