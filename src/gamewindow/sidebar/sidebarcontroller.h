#pragma once

#include "shared/sidebartypes.h"

#include <QObject>

class QQmlEngine;
class QQuickItem;

namespace velmo::gamewindow {

class TSidebarPanelControllerBase;
class TSidebarWidgetControllerBase;

/// One sidebar: a pane for panels above one for widgets. What stands in them belongs to others, and hears of the
/// sidebar's end through onSidebarDestroyed.
class TSidebarController : public QObject {
    Q_OBJECT
    Q_PROPERTY(uint sidebarId MEMBER sidebarId CONSTANT)
    Q_PROPERTY(bool acceptsWidgetDrops MEMBER acceptsWidgetDrops NOTIFY acceptsWidgetDropsChanged FINAL)

public:
    /// Throws std::runtime_error when the document has errors.
    TSidebarController(shared::TSidebarID id, QQmlEngine* engine, QQuickItem* parentItem);
    ~TSidebarController() override;

    // Each goes below the others.
    void addWidget(TSidebarWidgetControllerBase* widget);
    void addPanel(TSidebarPanelControllerBase* panel);
    void renumberPanel(TSidebarPanelControllerBase* panel);
    /// The widget keeps its size for its next place. False when it is not in this sidebar.
    bool removeWidget(TSidebarWidgetControllerBase* widget);

    /// What is free below the widgets, in pixels.
    int remainingHeight() const;
    void setAcceptsWidgetDrops(bool accepts);

signals:
    void acceptsWidgetDropsChanged();
    /// Unlike destroyed, it comes while the panes are still there.
    void closing();

private:
    uint sidebarId;
    bool acceptsWidgetDrops = false;
    int nextWidgetIdentifier = 1;
    int nextPanelIdentifier = 1;
    QQuickItem* const sidebarItem;
    QQuickItem* const upperPane;
    QQuickItem* const lowerPane;
};

}
