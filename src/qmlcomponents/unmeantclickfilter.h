#pragma once

#include <QDeadlineTimer>
#include <QObject>
#include <QPointer>
#include <QQuickItem>
#include <vector>

class QMouseEvent;

namespace velmo::qmlcomponents {

/// Stands between a window and its items and keeps from them the clicks that the player doesn't mean for them. Who
/// double-clicks a button or an entry of a menu means it both times: when the first click has closed or covered it, the
/// second one hits nothing. What stays gets both, and so does a list whose rows change under the mouse. And what comes
/// up by itself gets no click that was meant for what it covers.
class TUnmeantClickFilter : public QObject {
    Q_OBJECT

public:
    /// The window's own, made when it is first asked for.
    static TUnmeantClickFilter& of(QQuickWindow& window);

    /// Whether the press, which no item knows of yet, makes a double click of the last one.
    bool isSecondClick(const QMouseEvent& press) const;
    /// For one that somebody takes before it gets to the window. What lies there isn't meant by a second click either.
    void noteTakenPress(const QMouseEvent& press);
    /// For a click that is meant once, although what was clicked stays. Call it while that is being handled.
    void dropSecondClick();

    /// For what comes up by itself. As long as it is seen, no press counts before a hand that was about to click has
    /// had the time to stop.
    void startle(QQuickItem& newcomer);
    /// Whether that time is running.
    bool isStartled() const { return newcomer && newcomer->isVisible() && !surprise.hasExpired(); }

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    explicit TUnmeantClickFilter(QQuickWindow& window);

    bool isMeant(const QMouseEvent& event);
    void notePress(const QMouseEvent& press);
    /// What has to stay for a second click; null when that is meant for whatever is there.
    QQuickItem* whatIsClicked() const;
    bool isClickedItemReached(const QMouseEvent& press) const;

    const QQuickWindow& window;
    /// Their press was kept from the items, and so is all that follows it.
    Qt::MouseButtons heldBack;
    QPointer<QQuickItem> newcomer;
    QDeadlineTimer surprise;

    // The last press that came through.
    Qt::MouseButton button = Qt::NoButton;
    ulong time = 0;
    QPointF place;
    /// All that take the button there.
    std::vector<QPointer<QQuickItem>> itemsAtPlace;
    // Known from the release on, or as soon as the second click is dropped.
    bool mustStay = false;
    QPointer<QQuickItem> clicked;
};

}
