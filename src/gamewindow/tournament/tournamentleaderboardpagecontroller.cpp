#include "gamewindow/tournament/tournamentleaderboardpagecontroller.h"

#include "game/igamesession.h"
#include "gamewindow/qmlrows.h"
#include "tournament/tournamentprotocolmessagehandler.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace tournament;
using T = TTournamentLeaderboardPageController;

constexpr int CountdownInterval = 200;

TTournamentLeaderboardPageController::TTournamentLeaderboardPageController(QQmlEngine* qmlEngine,
                                                                           QQuickItem* parentItem)
    : data(std::make_unique<TTournamentLeaderboardData>()), noResultDialog(qmlEngine, parentItem)
{
    noResultDialog.closeOnButtonClick = true;
    refreshTimer.setSingleShot(true);
    countdownTimer.setInterval(CountdownInterval);
    connect(&refreshTimer, &QTimer::timeout, this, &T::refresh);
    connect(&countdownTimer, &QTimer::timeout, this, &T::updateRemainingSeconds);
}

void T::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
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
        connections.follow(session, &game::IGameSession::somethingRefused, this, [this] { answers.fail(); });
    }
    onWorldTournamentTypeSet(session ? session->getWorldTournamentType() : game::EWorldTournamentType::None);
    answers.forget();
}

// What the server says

void T::onLeaderboardUpdated()
{
    // An answer that comes after the page was left begins no countdown.
    if (!isShown)
        return;
    stopTimers();
    scheduleRefresh();
    if (isLoading() || getSelectedIndex() < 0)
        onRowSelected(storage->getPage().selectedIndex);

    auto shown = std::exchange(data, std::make_unique<TTournamentLeaderboardData>(storage->getPage().entries));
    emit dataChanged();
    // After the rows that read it.
    releaseLater(std::move(shown));
    chosenPlace.receive({getSelectedWorld(), getSelectedPage()});
    setDataAvailable(true);
    answers.forget();
}

void T::onLeaderboardError()
{
    if (!isShown)
        return;
    answers.forget();
    if (storage->getError() == ELeaderboardError::NoData) {
        setDataAvailable(false);
    } else if (storage->getError() == ELeaderboardError::NoSearchResult) {
        // The page stays, with its selection.
        onLeaderboardUpdated();
        noResultDialog.showMessage(qtTrId("tournament_leaderboard_no_search_results_caption"),
                                   qtTrId("tournament_leaderboard_no_search_results_text"),
                                   createOkMessageDialogButtons());
    }
}

void T::onWorldTournamentTypeSet(game::EWorldTournamentType type)
{
    const bool enabled = int(type) != 0;
    if (std::exchange(hasOwnRank, enabled) != enabled)
        emit showOwnRankEnabledChanged();
}

// The tab

void T::showDialogTab()
{
    isShown = true;
    setDataAvailable(true);
    if (!handler)
        return;
    handler->requestLeaderboardPage({}, 1);
    startLoading();
}

void T::hideDialogTab()
{
    isShown = false;
    stopTimers();
    answers.forget();
    remainingSeconds = 0;
    if (storage)
        storage->clear();
    noResultDialog.close();
}

// What the player wants

void T::onSelectedWorldChanged(int index)
{
    if (!storage || index < 0 || index >= int(storage->getPage().worlds.size()))
        return;
    request({storage->getPage().worlds[index].name, 1});
}

void T::requestPage(int page)
{
    // How many pages another world has, only its answer tells.
    const bool areCounted = lastPlace().world == getSelectedWorld();
    if (handler && areCounted && page >= 1 && page <= getTotalPages())
        request({getSelectedWorld(), page});
}

void T::request(const TPlace& place)
{
    handler->requestLeaderboardPage(place.world, place.page);
    startLoading();
    chosenPlace.set(place);
}

void T::onClickedShowMyPlaceButton()
{
    if (!handler)
        return;
    handler->requestOwnLeaderboardPage();
    startLoading();
}

void T::onClickedSearchForCharacter(const QString& name)
{
    if (!handler)
        return;
    handler->searchLeaderboardCharacter(name, getSelectedWorld());
    startLoading();
}

void T::onRowSelected(int row)
{
    const bool exists = storage && row >= 0 && row < std::ssize(storage->getPage().entries);
    selectedCharacter = exists ? storage->getPage().entries[row].character : QString();
}

void T::refresh()
{
    if (!handler)
        return;
    handler->requestLeaderboardPage(getSelectedWorld(), getSelectedPage());
    // In case that no answer comes.
    scheduleRefresh();
}

void T::scheduleRefresh()
{
    // Without a time of its own the page stays as it is.
    if (const int seconds = storage->getPage().refreshSeconds; seconds > 0) {
        refreshTimer.start(seconds * 1000);
        countdownTimer.start();
    }
    updateRemainingSeconds();
}

// The state of the page

void T::onLoadingChanged()
{
    // The ranks from before are shown again.
    if (isShown && answers.haveNotCome())
        scheduleRefresh();
    emit showLoadingComponentChanged();
}

void T::updateRemainingSeconds()
{
    const int seconds = refreshTimer.isActive() ? qRound(refreshTimer.remainingTime() / 1000.0) : 0;
    if (std::exchange(remainingSeconds, seconds) != seconds)
        emit remainingSecondsChanged();
}

void T::startLoading()
{
    stopTimers();
    answers.ask();
}

void T::stopTimers()
{
    refreshTimer.stop();
    countdownTimer.stop();
}

void T::setDataAvailable(bool available)
{
    if (std::exchange(isDataAvailable, available) != available)
        emit dataAvailableChanged();
}

QStringList T::getAvailableWorlds() const
{
    QStringList worlds;
    if (storage)
        for (const TTournamentLeaderboardWorldInfo& world : storage->getPage().worlds)
            worlds += qtTrId("tournament_leaderboard_world_info").arg(world.name, world.info);
    return worlds;
}

QString T::getSelectedWorld() const
{
    return storage ? storage->getPage().selectedWorld : QString();
}

int T::getSelectedPage() const
{
    return storage ? storage->getPage().currentPage : 0;
}

int T::getTotalPages() const
{
    return storage ? storage->getPage().totalPages : 0;
}

int T::getIndexOfSelectedWorld() const
{
    if (!storage)
        return 0;
    const auto& worlds = storage->getPage().worlds;
    const auto found = std::ranges::find(worlds, getSelectedWorld(), &TTournamentLeaderboardWorldInfo::name);
    return found == worlds.end() ? 0 : int(found - worlds.begin());
}

int T::getSelectedIndex() const
{
    if (!storage)
        return -1;
    const auto& entries = storage->getPage().entries;
    const auto found = std::ranges::find(entries, selectedCharacter, &TTournamentLeaderboardEntry::character);
    return found == entries.end() ? -1 : int(found - entries.begin());
}

}
