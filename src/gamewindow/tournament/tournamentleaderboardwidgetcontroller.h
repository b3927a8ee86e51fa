#pragma once

#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "gamewindow/tournament/tournamentleaderboarddata.h"

namespace velmo::gamewindow {

/// The sidebar widget with the ranks around the player, or with the top ten. The server sends them while it is open.
class TTournamentLeaderboardWidgetController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* tournamentLeaderboardData READ getLeaderboardData NOTIFY dataChanged)
    Q_PROPERTY(QString widgetCaption READ getCaption NOTIFY displayRangeChanged)

public:
    TTournamentLeaderboardWidgetController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine);
    ~TTournamentLeaderboardWidgetController() override;

    void saveWidgetOptions() override;

    QObject* getLeaderboardData() const { return data.get(); }
    QString getCaption() const;

    Q_INVOKABLE void requestConfigurationContextMenu();

signals:
    void dataChanged();
    void displayRangeChanged();

private:
    enum EDisplayRange { OwnRank, TopTen };

    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;
    void onEntriesUpdated();
    void setDisplayRange(int range);
    void subscribe(bool on);

    int displayRange = OwnRank;
    std::unique_ptr<tournament::TTournamentLeaderboardData> data;
};

}
