#include "cyclopedia/analysers/analyserstorages.h"

#include "cyclopedia/analysers/damageinputstorage.h"
#include "cyclopedia/analysers/gainwastestorage.h"
#include "cyclopedia/analysers/huntingsessionstorage.h"
#include "cyclopedia/analysers/impactstorage.h"
#include "cyclopedia/analysers/itemtrackingstorage.h"
#include "cyclopedia/analysers/progressstorage.h"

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
