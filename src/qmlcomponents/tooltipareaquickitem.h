#pragma once

#include "shared/qtconnectionmanager.h"

#include <QPointer>
#include <QQmlComponent>
#include <QQuickItem>
#include <QTimer>

namespace velmo::qmlcomponents {

/// Tells the area that shows a tooltip to close it, so that the whole program shows one at most.
class TTooltipAreaGlobal : public QObject {
    Q_OBJECT

public:
    static TTooltipAreaGlobal& instance();

signals:
    void closeTooltips();
};

/// Shows any component as a tooltip above the mouse once the mouse has rested on the area. For a text there is
/// TTooltipQuickItem. Clicks and the wheel still reach what lies below.
class TTooltipAreaQuickItem : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(int delayInMs READ delayInMs WRITE setDelayInMs NOTIFY showTooltipDelayMsChanged)
    Q_PROPERTY(bool tooltipVisible READ isTooltipVisible NOTIFY tooltipVisibleChanged)
    Q_PROPERTY(bool autoShow READ autoShow WRITE setAutoShow NOTIFY autoShowChanged)
    Q_PROPERTY(QQmlComponent* delegate READ delegate WRITE setDelegate NOTIFY delegateChanged)

public:
    explicit TTooltipAreaQuickItem(QQuickItem* parent = nullptr);
    ~TTooltipAreaQuickItem() override;

    int delayInMs() const { return delayTimer.interval(); }
    void setDelayInMs(int delay);

    bool isTooltipVisible() const { return tooltip != nullptr; }

    /// An area that does not show its tooltip by itself feels the mouse only while it shows one.
    bool autoShow() const { return showsByItself; }
    void setAutoShow(bool autoShow);

    QQmlComponent* delegate() const { return tooltipDelegate; }
    void setDelegate(QQmlComponent* delegate);

    Q_INVOKABLE void showTooltip();
    Q_INVOKABLE void hideTooltip();

signals:
    void showTooltipDelayMsChanged();
    /// The tooltip exists but is not complete yet: the time to fill in its properties.
    void beforeTooltipShow();
    void hoverEnter();
    void hoverLeave();
    void tooltipVisibleChanged();
    void autoShowChanged();
    void delegateChanged();

public slots:
    void onTimerTimeout();
    void onHideTooltipThroughSignal();
    /// Left alone at the right edge of the window and at its top, the tooltip would hang outside; moved inside, it
    /// may come to lie under the mouse.
    bool calculateTooltipPositionAndReturnsIfItContainsCursor();
    void internalHideTooltip(bool throughGlobalSignal);
    void onTooltipComponentResized();

protected:
    QQuickItem* tooltipItem() const { return tooltip; }
    void setSuppressed(bool suppress) { suppressed = suppress; }

    bool event(QEvent* event) override;
    /// Keys go to another item, and end the tooltip as well.
    bool eventFilter(QObject* watched, QEvent* event) override;
    void hoverEnterEvent(QHoverEvent* event) override;
    void hoverMoveEvent(QHoverEvent* event) override;
    void hoverLeaveEvent(QHoverEvent* event) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    void feelMouse(bool feel);
    void placeTooltip();
    void releaseMouse();
    /// Qt tells only the topmost item of a move. What the area lies in may follow the mouse as well.
    void handMoveOn(const QPointF& position, const QInputEvent& move);
    /// For what lies below: the area held the mouse, so the press came to nothing else.
    void repeatPress(const QMouseEvent& press);

    QPointer<QQuickItem> tooltip;
    bool suppressed = false;
    shared::TQtConnectionManager connections;
    QTimer delayTimer;
    /// The tooltip was placed under the mouse; the area then holds the mouse, or the tooltip would flicker.
    bool cursorCovered = false;
    bool showsByItself = true;
    QPointer<QQmlComponent> tooltipDelegate;
};

}
