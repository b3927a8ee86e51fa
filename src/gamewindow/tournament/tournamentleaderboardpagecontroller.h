#pragma once

#include "gamewindow/idialogtabpage.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/tournament/tournamentleaderboarddata.h"
#include "shared/qtconnectionmanager.h"

#include <QTimer>

namespace velmo::game {
enum class EWorldTournamentType;
}
namespace velmo::tournament {
class TTournamentLeaderboardStorage;
class TTournamentProtocolMessageHandler;
}

namespace velmo::gamewindow {

/// The leaderboard of a tournament world, page by page. While a page is shown, it is asked for again after the time
/// that the server has named with it.
class TTournamentLeaderboardPageController : public IDialogTabPage {
    Q_OBJECT
    Q_PROPERTY(QStringList availableWorlds READ getAvailableWorlds NOTIFY dataChanged)
    Q_PROPERTY(QObject* tournamentLeaderboardData READ getLeaderboardData NOTIFY dataChanged)
    Q_PROPERTY(QString selectedWorld READ getSelectedWorld NOTIFY dataChanged)
    Q_PROPERTY(int selectedPage READ getSelectedPage NOTIFY dataChanged)
    Q_PROPERTY(int totalPages READ getTotalPages NOTIFY dataChanged)
    Q_PROPERTY(int indexOfSelectedWorld READ getIndexOfSelectedWorld NOTIFY dataChanged)
    /// The row to highlight; -1 for none.
    Q_PROPERTY(int selectedIndex READ getSelectedIndex NOTIFY dataChanged)
    /// Until the page is asked for again.
    Q_PROPERTY(int remainingSeconds MEMBER remainingSeconds NOTIFY remainingSecondsChanged)
    Q_PROPERTY(bool showLoadingComponent MEMBER isLoading NOTIFY showLoadingComponentChanged)
    /// The character plays on a tournament world.
    Q_PROPERTY(bool showOwnRankEnabled MEMBER hasOwnRank NOTIFY showOwnRankEnabledChanged)
    /// False when the server has no leaderboard.
    Q_PROPERTY(bool dataAvailable MEMBER isDataAvailable NOTIFY dataAvailableChanged)

public:
    TTournamentLeaderboardPageController(QQmlEngine* qmlEngine, QQuickItem* parentItem);

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;

    QStringList getAvailableWorlds() const;
    QObject* getLeaderboardData() const { return data.get(); }
    QString getSelectedWorld() const;
    int getSelectedPage() const;
    int getTotalPages() const;
    int getIndexOfSelectedWorld() const;
    int getSelectedIndex() const;

public slots:
    void showDialogTab() override;
    void hideDialogTab() override;
    void onSelectedWorldChanged(int index);
    void onClickedFirstPage() { requestPage(1); }
    void onClickedPreviousPage() { requestPage(getSelectedPage() - 1); }
    void onClickedNextPage() { requestPage(getSelectedPage() + 1); }
    void onClickedLastPage() { requestPage(getTotalPages()); }
    /// Does nothing for a page that doesn't exist.
    void requestPage(int page);
    void onClickedShowMyPlaceButton();
    void onClickedSearchForCharacter(const QString& name);

signals:
    void dataChanged();
    void remainingSecondsChanged();
    void showLoadingComponentChanged();
    void dataAvailableChanged();
    void showOwnRankEnabledChanged();

private:
    void onWorldTournamentTypeSet(game::EWorldTournamentType type);
    void onLeaderboardUpdated();
    void onLeaderboardError();
    void refresh();
    void updateRemainingSeconds();

    void startLoading();
    void stopTimers();
    void setLoading(bool loading);
    void setDataAvailable(bool available);

    // Both are there while a session is.
    std::shared_ptr<tournament::TTournamentLeaderboardStorage> storage;
    std::shared_ptr<tournament::TTournamentProtocolMessageHandler> handler;
    shared::TQtConnectionManager connections;

    std::unique_ptr<tournament::TTournamentLeaderboardData> data;
    TSelfClosingMessageDialog noResultDialog;
    QTimer refreshTimer;
    QTimer countdownTimer;
    int remainingSeconds = 0;
    bool isShown = false;
    bool isLoading = true;
    bool hasOwnRank = false;
    bool isDataAvailable = true;
};

}
