#pragma once

#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "gamewindow/analysers/trackedlootmodel.h"

namespace velmo::cyclopedia {
struct TTrackedItem;
}

namespace velmo::gamewindow {

/// The things whose drops the player follows, with what has dropped them of late.
class TLootTrackingWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* trackedItems READ trackedItems CONSTANT)

public:
    TLootTrackingWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TLootTrackingWidgetController() override { destroyWidgetItem(); }

    QObject* trackedItems() { return &rows; }

    /// Where the player chooses what to track.
    Q_INVOKABLE void requestOpenItemInfoDialog();
    Q_INVOKABLE void requestContextMenu(int TrackedItemType);
    /// Asks for the value from which on things are tracked by themselves, which needs premium.
    Q_INVOKABLE void requestConfigurationMenu();

private:
    void onGameSessionChanged() override;
    void refresh();
    void onItemDropTracked();

    std::shared_ptr<cyclopedia::TItemTrackingStorage> storage;
    TTrackedLootModel rows;
};

}
