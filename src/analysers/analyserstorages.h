#pragma once

#include <memory>
#include <QtGlobal>

namespace velmo::cyclopedia {

class TDamageInputStorage;
class TGainWasteStorage;
class THuntingSessionStorage;
class TImpactStorage;
class TItemTrackingStorage;
class TProgressStorage;

/// The storages of the character's own hunt, for what happens to all of them.
struct TAnalyserStorages {
    std::shared_ptr<TItemTrackingStorage> itemTracking;
    std::shared_ptr<TGainWasteStorage> gainWaste;
    std::shared_ptr<TImpactStorage> impact;
    std::shared_ptr<TDamageInputStorage> damageInput;
    std::shared_ptr<TProgressStorage> progress;
    std::shared_ptr<THuntingSessionStorage> huntingSession;

    /// With each frame, in milliseconds of the session's clock.
    void onTimeTick(qint64 now) const;
    /// A new hunt begins. What the player has set stays.
    void reset() const;
};

}
