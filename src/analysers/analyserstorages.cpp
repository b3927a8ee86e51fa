#include "analysers/analyserstorages.h"

#include "analysers/damageinputstorage.h"
#include "analysers/gainwastestorage.h"
#include "analysers/huntingsessionstorage.h"
#include "analysers/impactstorage.h"
#include "analysers/itemtrackingstorage.h"
#include "analysers/progressstorage.h"

namespace velmo::cyclopedia {

void TAnalyserStorages::onTimeTick(qint64 now) const
{
    itemTracking->onTimeTick(now);
    gainWaste->onTimeTick(now);
    impact->onTimeTick(now);
    damageInput->onTimeTick(now);
    progress->advanceTo(now);
    huntingSession->onTimeTick(now);
}

void TAnalyserStorages::reset() const
{
    gainWaste->resetLootedItems();
    gainWaste->resetWastedItems();
    impact->reset();
    damageInput->reset();
    huntingSession->reset();
    itemTracking->removeRecentDrops();
}

}
