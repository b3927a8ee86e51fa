#pragma once

#include "game/unjustifiedpoints.h"
#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"

namespace velmo::gamewindow {

/// The sidebar widget that tells how many unjustified kills stand between the player and the next skull. Without a
/// session its numbers are 0 and it shows no skulls.
class TUnjustifiedPointsWidgetController : public TSizedWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(float progressDay READ progressDay NOTIFY displayDataChanged)
    Q_PROPERTY(uint fullKillsToNextSkullDay READ fullKillsToNextSkullDay NOTIFY displayDataChanged)
    Q_PROPERTY(float progressWeek READ progressWeek NOTIFY displayDataChanged)
    Q_PROPERTY(uint fullKillsToNextSkullWeek READ fullKillsToNextSkullWeek NOTIFY displayDataChanged)
    Q_PROPERTY(float progressMonth READ progressMonth NOTIFY displayDataChanged)
    Q_PROPERTY(uint fullKillsToNextSkullMonth READ fullKillsToNextSkullMonth NOTIFY displayDataChanged)
    Q_PROPERTY(uint skullDuration READ skullDuration NOTIFY displayDataChanged)
    Q_PROPERTY(uint openPvpSituationCount READ openPvpSituationCount NOTIFY displayDataChanged)
    Q_PROPERTY(QString currentSkullSource READ currentSkullSource NOTIFY displayDataChanged)
    Q_PROPERTY(QString nextSkullSource READ nextSkullSource NOTIFY displayDataChanged)

public:
    TUnjustifiedPointsWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TUnjustifiedPointsWidgetController() override { destroyWidgetItem(); }

    // From 0 to 1.
    float progressDay() const { return points().day.progress / 100.0f; }
    float progressWeek() const { return points().week.progress / 100.0f; }
    float progressMonth() const { return points().month.progress / 100.0f; }

    uint fullKillsToNextSkullDay() const { return points().day.killsToNextSkull; }
    uint fullKillsToNextSkullWeek() const { return points().week.killsToNextSkull; }
    uint fullKillsToNextSkullMonth() const { return points().month.killsToNextSkull; }
    uint skullDuration() const { return points().skullDuration; }
    uint openPvpSituationCount() const { return storage ? storage->getOpenPvpSituationCount() : 0; }

    /// Only the two skulls that unjustified kills earn count here. Both are empty until the player's creature is seen.
    QString currentSkullSource() const;
    QString nextSkullSource() const;

signals:
    void displayDataChanged();

private:
    void onGameSessionChanged() override;
    void followPlayerCreature();

    game::TUnjustifiedPoints points() const;

    std::shared_ptr<game::TUnjustifiedPointsStorage> storage;
};

}
