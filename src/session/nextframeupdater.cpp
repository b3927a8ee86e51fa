#include "session/nextframeupdater.h"

#include "chat/textstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "effects/effectstorage.h"
#include "game/spells/cooldownstorage.h"
#include "prey/preystorage.h"
#include "world/ambientlightstorage.h"
#include "world/worldmapstorage.h"

namespace velmo::renderer {

void TNextFrameUpdater::update(qint64 timestamp) const
{
    preys->advanceAnimations(timestamp);
    worldMap->advanceAnimations(timestamp);
    effects->update(timestamp);
    texts->updateTexts(timestamp);
    cooldowns->removeExpiredCooldowns(timestamp);
    ambientLight->advanceToTimestamp(timestamp);
    analysers.onTimeTick(timestamp);
    monsterRaces->updateAppearanceInstances(timestamp);
}

}
