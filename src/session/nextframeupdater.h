#pragma once

#include "analysers/analyserstorages.h"

#include <memory>
#include <QtGlobal>

// clang-format off
namespace velmo::chat { class TTextStorage; }
namespace velmo::cyclopedia { class TMonsterRaceStorage; }
namespace velmo::effects { class TEffectStorage; }
namespace velmo::game { class TCooldownStorage; }
namespace velmo::prey { class TPreyStorage; }
namespace velmo::worldmap { class TAmbientLightStorage; }
namespace velmo::worldmap { class TWorldMapStorage; }
// clang-format on

namespace velmo::renderer {

/// Moves its members, in their order, on to a moment, such as that at which the next frame will be seen.
class TNextFrameUpdater {
public:
    std::shared_ptr<prey::TPreyStorage> preys;
    std::shared_ptr<worldmap::TWorldMapStorage> worldMap;
    std::shared_ptr<effects::TEffectStorage> effects;
    std::shared_ptr<chat::TTextStorage> texts;
    std::shared_ptr<game::TCooldownStorage> cooldowns;
    std::shared_ptr<worldmap::TAmbientLightStorage> ambientLight;
    cyclopedia::TAnalyserStorages analysers;
    std::shared_ptr<cyclopedia::TMonsterRaceStorage> monsterRaces;

    /// In milliseconds.
    void update(qint64 timestamp) const;
};

}
