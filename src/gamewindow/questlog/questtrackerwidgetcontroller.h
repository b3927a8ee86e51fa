#pragma once

#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"
#include "questlog/questlogstorage.h"
#include "shared/qmlsupport/orderedvectorabstractlistmodel.h"

namespace velmo::gamewindow {

/// A tracked step of a quest.
struct TQuestTrackerInfo {
    questlog::TTrackedQuestflagData questflag;
    /// What the server has just changed stays lit for some seconds.
    bool isUpdated = false;

    quint16 identifier() const { return questflag.questflagId; }
    bool operator==(const TQuestTrackerInfo&) const = default;
};

class TQuestTrackerModel : public shared::TOrderedVectorAbstractListModel<TQuestTrackerInfo> {
public:
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TQuestTrackerInfo& entry, int role) const override;
};

/// The sidebar widget that tells what the tracked quests want of the player next.
class TQuestTrackerWidgetController : public TSizedWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* questTrackerList READ questTrackerList CONSTANT)

public:
    TQuestTrackerWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TQuestTrackerWidgetController() override { destroyWidgetItem(); }

    QObject* questTrackerList() { return &entries; }
    void triggerUpdate() override;

    Q_INVOKABLE void onShowContextMenuForQuestflag(int questflagId);
    Q_INVOKABLE void requestOpenQuestLogDialog();
    Q_INVOKABLE void requestConfigurationContextMenu();

protected:
    void onGameSessionChanged() override;

private:
    void onTrackedQuestFlagsChanged();
    void stopTracking(const std::vector<quint16>& questflagIds);

    std::shared_ptr<questlog::TQuestLogStorage> storage;
    TQuestTrackerModel entries;
    static constexpr qint64 Never = std::numeric_limits<qint64>::max();
    /// After this time the first of the lit entries is lit no more.
    qint64 nextFading = Never;
};

}
