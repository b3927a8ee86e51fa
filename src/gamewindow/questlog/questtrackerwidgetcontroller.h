#pragma once

#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "questlog/questlogstorage.h"

namespace velmo::gamewindow {

/// A tracked step of a quest.
class TQuestTrackerInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(int questflagID READ questflagID CONSTANT)
    Q_PROPERTY(QString questLineName READ questLineName CONSTANT)
    Q_PROPERTY(QString questLinePart READ questLinePart CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)
    Q_PROPERTY(QString tooltip READ tooltip CONSTANT)
    Q_PROPERTY(bool updated MEMBER isUpdated NOTIFY updatedChanged)

public:
    TQuestTrackerInfo(questlog::TTrackedQuestflagData questflag, qint64 now);

    int questflagID() const { return questflag.questflagId; }
    QString questLineName() const { return questflag.questLineName; }
    QString questLinePart() const { return questflag.questLinePart; }
    QString description() const { return questflag.description; }
    QString tooltip() const { return QString("%1 / %2").arg(questflag.questLineName, questflag.questLinePart); }

    /// What the server has just changed stays lit for some seconds. Returns whether it is.
    bool refresh(qint64 now);

signals:
    void updatedChanged();

private:
    const questlog::TTrackedQuestflagData questflag;
    bool isUpdated = false;
};

/// The sidebar widget that tells what the tracked quests want of the player next.
class TQuestTrackerWidgetController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> questTrackerList MEMBER entries NOTIFY questTrackerListChanged)

public:
    TQuestTrackerWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TQuestTrackerWidgetController() override { destroyWidgetItem(); }

    void triggerUpdate() override;
    void saveWidgetOptions() override;

    Q_INVOKABLE void onShowContextMenuForQuestflag(int questflagId);
    Q_INVOKABLE void requestOpenQuestLogDialog();
    Q_INVOKABLE void requestConfigurationContextMenu();

signals:
    void questTrackerListChanged();

protected:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;

private:
    void onTrackedQuestFlagsChanged();
    void stopTracking(const std::vector<quint16>& questflagIds);

    std::shared_ptr<questlog::TQuestLogStorage> storage;
    /// The children.
    QList<QObject*> entries;
    /// Something was lit when it was looked at last.
    bool isAnythingUpdated = false;
};

}
