#pragma once

#include "game/skills/skillswidgetentryupdater.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

#include <set>

namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

/// The widget with the character's level, supplies, skills and bonuses. Its rows stay for its whole life and keep their
/// last values without a session. Its menu hides their bars, which is remembered for each character, and begins anew to
/// count the experience of an hour.
class TSkillsWidgetController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> skillsModel READ getSkillsModel CONSTANT)

public:
    TSkillsWidgetController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine);
    ~TSkillsWidgetController() override;

    /// May be empty.
    void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage);

    QList<QObject*> getSkillsModel() const { return {rows.begin(), rows.end()}; }

    void triggerUpdate() override;
    void saveWidgetOptions() override;

public slots:
    void onPlayerDataChanged();
    void onBeforeTooltipShow() { onPlayerDataChanged(); }
    void onRequestContextMenu();
    void onStoreXpBoostButtonClicked();

private:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;

    void setProgressBarsVisible(const std::vector<game::ESkillType>& types, bool visible);
    void applyHiddenBars();

    /// Children of this controller, from top to bottom.
    std::vector<game::TSkillsWidgetEntryData*> rows;
    game::TSkillsWidgetEntryUpdater updater;
    /// By the numbers of ESkillType, as the options have them.
    std::set<int> hiddenBars;
    shared::TQtConnectionManager premiumConnections;
};

}
