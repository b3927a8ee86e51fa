#include "gamewindow/tournament/tournamentleaderboardpagecontroller.h"

#include "game/igamesession.h"
#include "gamewindow/qmlrows.h"
#include "tournament/tournamentprotocolmessagehandler.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace tournament;

constexpr int CountdownInterval = 200;

TTournamentLeaderboardPageController::TTournamentLeaderboardPageController(QQmlEngine* qmlEngine,
                                                                           QQuickItem* parentItem)
    : data(std::make_unique<TTournamentLeaderboardData>()), noResultDialog(qmlEngine, parentItem)
{
    refreshTimer.setSingleShot(true);
    countdownTimer.setInterval(CountdownInterval);
    connect(&refreshTimer, &QTimer::timeout, this, &TTournamentLeaderboardPageController::refresh);
    connect(&countdownTimer, &QTimer::timeout, this, &TTournamentLeaderboardPageController::updateRemainingSeconds);
}

void TTournamentLeaderboardPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    using T = TTournamentLeaderboardPageController;
    connections.disconnectAll();
    noResultDialog.close();
    stopTimers();
    storage = session ? session->getTournamentLeaderboardStorage() : nullptr;
    handler = session ? session->getTournamentProtocolMessageHandler() : nullptr;
    if (storage) {
        using TStorage = TTournamentLeaderboardStorage;
        connections.follow(storage, &TStorage::tournamentLeaderboardUpdated, this, &T::onLeaderboardUpdated);
        connections.follow(storage, &TStorage::tournamentLeaderboardError, this, &T::onLeaderboardError);
        connections.follow(session, &game::IGameSession::worldTournamentTypeSet, this, &T::onWorldTournamentTypeSet);
    }
    onWorldTournamentTypeSet(session ? session->getWorldTournamentType() : game::EWorldTournamentType::None);
    setLoading(true);
}

// What the server says

void TTournamentLeaderboardPageController::onLeaderboardUpdated()
{
    // An answer that comes after the page was left begins no countdown.
    if (!isShown)
        return;
    stopTimers();
    // Without a time of its own the page stays as it is.
    if (const int seconds = storage->getPage().refreshSeconds; seconds > 0) {
        refreshTimer.start(seconds * 1000);
        countdownTimer.start();
    }
    updateRemainingSeconds();

    auto shown = std::exchange(data, std::make_unique<TTournamentLeaderboardData>(storage->getPage().entries));
    emit dataChanged();
    // After the rows that read it.
    releaseLater(std::move(shown));
    setDataAvailable(true);
    setLoading(false);
}

void TTournamentLeaderboardPageController::onLeaderboardError()
{
    if (!isShown)
        return;
    if (storage->getError() == ELeaderboardError::NoData) {
        setDataAvailable(false);
    } else if (storage->getError() == ELeaderboardError::NoSearchResult) {
        // The page stays.
        onLeaderboardUpdated();
        noResultDialog.showMessage(qtTrId("tournament_leaderboard_no_search_results_caption"),
                                   qtTrId("tournament_leaderboard_no_search_results_text"),
                                   createOkMessageDialogButtons());
    }
}

void TTournamentLeaderboardPageController::onWorldTournamentTypeSet(game::EWorldTournamentType type)
{
    const bool enabled = int(type) != 0;
    if (std::exchange(hasOwnRank, enabled) != enabled)
        emit showOwnRankEnabledChanged();
}

// The tab

void TTournamentLeaderboardPageController::showDialogTab()
{
    isShown = true;
    setDataAvailable(true);
    if (!handler)
        return;
    handler->requestLeaderboardPage({}, 1);
    startLoading();
}

void TTournamentLeaderboardPageController::hideDialogTab()
{
    isShown = false;
    stopTimers();
    setLoading(true);
    remainingSeconds = 0;
    if (storage)
        storage->clear();
    noResultDialog.close();
}

// Requests

void TTournamentLeaderboardPageController::onSelectedWorldChanged(int index)
{
    if (!storage || index < 0 || index >= int(storage->getPage().worlds.size()))
        return;
    handler->requestLeaderboardPage(storage->getPage().worlds[index].name, 1);
    startLoading();
}

void TTournamentLeaderboardPageController::requestPage(int page)
{
    if (!handler || page < 1 || page > getTotalPages())
        return;
    handler->requestLeaderboardPage(getSelectedWorld(), page);
    startLoading();
}

void TTournamentLeaderboardPageController::onClickedShowMyPlaceButton()
{
    if (!handler)
        return;
    handler->requestOwnLeaderboardPage();
    startLoading();
}

void TTournamentLeaderboardPageController::onClickedSearchForCharacter(const QString& name)
{
    if (!handler)
        return;
    handler->searchLeaderboardCharacter(name, getSelectedWorld());
    startLoading();
}

void TTournamentLeaderboardPageController::refresh()
{
    countdownTimer.stop();
    if (handler)
        handler->requestLeaderboardPage(getSelectedWorld(), getSelectedPage());
}

// The state of the page

void TTournamentLeaderboardPageController::updateRemainingSeconds()
{
    const int seconds = refreshTimer.isActive() ? qRound(refreshTimer.remainingTime() / 1000.0) : 0;
    if (std::exchange(remainingSeconds, seconds) != seconds)
        emit remainingSecondsChanged();
}

void TTournamentLeaderboardPageController::startLoading()
{
    stopTimers();
    setLoading(true);
}

void TTournamentLeaderboardPageController::stopTimers()
{
    refreshTimer.stop();
    countdownTimer.stop();
}

void TTournamentLeaderboardPageController::setLoading(bool loading)
{
    if (std::exchange(isLoading, loading) != loading)
        emit showLoadingComponentChanged();
}

void TTournamentLeaderboardPageController::setDataAvailable(bool available)
{
    if (std::exchange(isDataAvailable, available) != available)
        emit dataAvailableChanged();
}

QStringList TTournamentLeaderboardPageController::getAvailableWorlds() const
{
    QStringList worlds;
    if (storage)
        for (const TTournamentLeaderboardWorldInfo& world : storage->getPage().worlds)
            worlds += qtTrId("tournament_leaderboard_world_info").arg(world.name, world.info);
    return worlds;
}

QString TTournamentLeaderboardPageController::getSelectedWorld() const
{
    return storage ? storage->getPage().selectedWorld : QString();
}

int TTournamentLeaderboardPageController::getSelectedPage() const
{
    return storage ? storage->getPage().currentPage : 0;
}

int TTournamentLeaderboardPageController::getTotalPages() const
{
    return storage ? storage->getPage().totalPages : 0;
}

int TTournamentLeaderboardPageController::getIndexOfSelectedWorld() const
{
    if (!storage)
        return 0;
    const auto& worlds = storage->getPage().worlds;
    const auto found = std::ranges::find(worlds, getSelectedWorld(), &TTournamentLeaderboardWorldInfo::name);
    return found == worlds.end() ? 0 : int(found - worlds.begin());
}

int TTournamentLeaderboardPageController::getSelectedIndex() const
{
    return storage ? storage->getPage().selectedIndex : -1;
}

}
