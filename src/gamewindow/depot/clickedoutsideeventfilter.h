#pragma once

#include <QPointer>
#include <QQuickItem>

namespace velmo::gamewindow {

/// Installed on the application, tells of every mouse button that goes down or up beside an item. It takes no event
/// away.
class TClickedOutsideEventFilter : public QObject {
    Q_OBJECT

public:
    /// Without an item nothing is told.
    void setWatchedItem(QQuickItem* item) { watchedItem = item; }

    bool eventFilter(QObject* receiver, QEvent* event) override;

signals:
    void clickedOutside();

private:
    QPointer<QQuickItem> watchedItem;
};

}
