#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "gamewindow/barbuttoncontroller.h"
#include "input/gameactionpayloads.h"
#include "shared/qtconnectionmanager.h"
#include "shared/time/highlighttimer.h"

namespace velmo::gamewindow {

/// The button that opens the encyclopedia. For ten minutes it calls the player to what is new there, a raid or more
/// about a creature, and a click leads to the latest of that.
class TCyclopediaButtonController : public TBarButtonController {
    Q_OBJECT

public:
    TCyclopediaButtonController();

    bool isHighlighted() const override { return highlight.isHighlighted(); }
    void click() override { onCyclopediaButtonClicked(); }

public slots:
    void onCyclopediaButtonClicked();
    void connectToGameSession(const std::shared_ptr<velmo::game::IGameSession>& pGameSession) override;
    void onMonsterCyclopediaNewDetailsMessage(velmo::cyclopedia::TMonsterRaceID NewDetailsMonsterRaceID);
    void onCyclopediaMapActiveRaidAdded(const velmo::worldmap::TWorldMapCoordinate& WorldMapCoordinate);
    void onCyclopediaMapImminentRaidsChanged(const velmo::worldmap::TWorldMapCoordinate& WorldMapCoordinate,
                                             float MapScaleFactor);
    void onHighlightCyclopediaButtonEnds();

private:
    void callTo(const input::payload::TCyclopediaPage& page);

    shared::THighlightTimer highlight;
    /// Where a click leads.
    input::payload::TCyclopediaPage newPage;
    shared::TQtConnectionManager sessionConnections;
};

}
