#pragma once

#include <QPointer>
#include <QQuickItem>

class QQmlEngine;

namespace velmo::gamewindow {

/// The base of everything that drives a panel at the top of the first sidebar. Unlike a widget, a panel can only be
/// hidden, not closed or taken to another sidebar. Its document has a VelmoSidebarPanel as root.
class TSidebarPanelControllerBase : public QObject {
    Q_OBJECT

public:
    ~TSidebarPanelControllerBase() override;

    /// Makes the panel's item, which has this controller as "panelController" from its first binding to its last.
    /// Throws std::runtime_error for a document with errors.
    void createPanelItem(const QString& documentUrl, QQmlEngine* engine);
    /// Takes the item over.
    virtual void setPanelQuickItem(QQuickItem* item);
    /// Deletes the item at once.
    virtual void releasePanelQuickItem();
    QQuickItem* getPanelQuickItem() const { return panelQuickItem; }

    void hide();
    void show();
    /// Orders the panels from top to bottom; -1 before the panel is placed.
    int identifier() const;

    void onSidebarDestroyed();

signals:
    void requestClose();
    void positionInSidebarChanged();

protected:
    QPointer<QQuickItem> panelQuickItem;
};

}
