#include "gamewindow/cyclopedia/cyclopediabuttoncontroller.h"

#include "cyclopedia/cyclopediamapstorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using T = TCyclopediaButtonController;
using input::ECyclopediaPage;
using input::payload::TCyclopediaPage;

namespace {

constexpr int HighlightMilliseconds = 10 * 60 * 1000;

}

TCyclopediaButtonController::TCyclopediaButtonController() : highlight(HighlightMilliseconds)
{
    connect(&highlight, &shared::THighlightTimer::changed, this, &T::changed);
    connect(&highlight, &shared::THighlightTimer::timeout, this, &T::onHighlightCyclopediaButtonEnds);
}

void TCyclopediaButtonController::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    onHighlightCyclopediaButtonEnds();
    sessionConnections.disconnectAll();
    if (!session)
        return;
    using cyclopedia::TCyclopediaMapStorage;
    const auto map = session->getCyclopediaMapStorage();
    sessionConnections.follow(session->getCyclopediaProtocolMessageHandler(),
                              &cyclopedia::TCyclopediaProtocolMessageHandler::monsterCyclopediaNewDetailsForMonster,
                              this, &T::onMonsterCyclopediaNewDetailsMessage);
    sessionConnections.follow(map, &TCyclopediaMapStorage::activeRaidAdded, this, &T::onCyclopediaMapActiveRaidAdded);
    sessionConnections.follow(map, &TCyclopediaMapStorage::imminentRaidAnnouncement, this,
                              &T::onCyclopediaMapImminentRaidsChanged);
}

void TCyclopediaButtonController::onCyclopediaButtonClicked()
{
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenCyclopedia>(newPage));
    onHighlightCyclopediaButtonEnds();
}

void TCyclopediaButtonController::onMonsterCyclopediaNewDetailsMessage(cyclopedia::TMonsterRaceID race)
{
    callTo({.page = ECyclopediaPage::Bestiary, .raceId = race});
}

void TCyclopediaButtonController::onCyclopediaMapActiveRaidAdded(const worldmap::TWorldMapCoordinate& coordinate)
{
    callTo({.page = ECyclopediaPage::Map, .coordinate = coordinate});
}

void TCyclopediaButtonController::onCyclopediaMapImminentRaidsChanged(const worldmap::TWorldMapCoordinate& coordinate,
                                                                      float scaleFactor)
{
    callTo({.page = ECyclopediaPage::Map, .coordinate = coordinate, .mapScaleFactor = scaleFactor});
}

void TCyclopediaButtonController::callTo(const TCyclopediaPage& page)
{
    constexpr bool IsPersistent = false;
    newPage = page;
    highlight.startHighlight(IsPersistent);
}

void TCyclopediaButtonController::onHighlightCyclopediaButtonEnds()
{
    constexpr bool ByForce = false;
    newPage = {};
    highlight.stopHighlight(ByForce);
}

}
