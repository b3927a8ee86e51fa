#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "gamewindow/livequestion.h"

namespace velmo::gamewindow {

/// Asks the player before a charm is unlocked, given to a creature or taken back, and does it after his "Yes".
class TCharmQuestion : public TLiveQuestion {
    Q_OBJECT

public:
    using TLiveQuestion::TLiveQuestion;

    void askToUnlock(quint8 charm);
    void askToAssign(quint8 charm, cyclopedia::TMonsterRaceID race);
    void askToTakeBack(quint8 charm);
};

}
