#pragma once

#include "gamewindow/bestiarytracker/bestiarytrackermodel.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

namespace velmo::gamewindow {

/// The sidebar widget that shows the kills of the races which the player has chosen in the bestiary.
class TBestiaryTrackerWidgetController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* trackedMonsters READ trackedMonsters CONSTANT)

public:
    TBestiaryTrackerWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TBestiaryTrackerWidgetController() override { destroyWidgetItem(); }

    QObject* trackedMonsters() { return &races; }
    void saveWidgetOptions() override;

    Q_INVOKABLE void requestOpenBestiary() { requestOpenBestiaryEntry(0); }
    Q_INVOKABLE void requestOpenBestiaryEntry(uint RaceID);
    /// For a race in the list.
    Q_INVOKABLE void requestContextMenu(uint RaceID, const QString& RaceName);
    Q_INVOKABLE void requestWidgetConfigurationMenu();

private:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;
    void onTrackedMonstersChanged();

    TBestiaryTrackerSortProxyModel races;
    std::shared_ptr<cyclopedia::TBestiaryTrackerStorage> storage;
};

}
