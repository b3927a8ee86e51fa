#include "gamewindow/lenshelpcontroller.h"

#include <algorithm>

namespace velmo::gamewindow {

namespace {

constexpr int Margin = 5;

/// Small errors of the arithmetic don't count.
bool isInside(const QRectF& inner, const QRectF& bounds)
{
    const QRectF common = bounds & inner;
    return qFuzzyCompare(common.x(), inner.x()) && qFuzzyCompare(common.y(), inner.y()) &&
           qFuzzyCompare(common.width(), inner.width()) && qFuzzyCompare(common.height(), inner.height());
}

/// A rectangle outside ends on the nearest edge of the bounds.
QRectF clipped(const QRectF& rectangle, const QRectF& bounds)
{
    const auto clipX = [&](qreal x) { return std::clamp(x, bounds.left(), std::max(bounds.left(), bounds.right())); };
    const auto clipY = [&](qreal y) { return std::clamp(y, bounds.top(), std::max(bounds.top(), bounds.bottom())); };
    return {QPointF(clipX(rectangle.left()), clipY(rectangle.top())),
            QPointF(clipX(rectangle.right()), clipY(rectangle.bottom()))};
}

}

QPointF placeBeside(const QRectF& trigger, const QSizeF& panel, const QRectF& bounds)
{
    const QRectF t = clipped(trigger, bounds);
    const qreal width = panel.width(), height = panel.height();

    const QPointF besideTrigger[] = {
        {t.right(), t.top()},         {t.right(), t.bottom() - height},
        {t.left() - width, t.top()},  {t.left() - width, t.bottom() - height},
        {t.left(), t.top() - height}, {t.right() - width, t.top() - height},
        {t.left(), t.bottom()},       {t.right() - width, t.bottom()},
    };
    for (const QPointF& place : besideTrigger)
        if (isInside({place, panel}, bounds))
            return place;

    if (bounds.right() - t.right() > width)
        return {t.right(), bounds.top()};
    if (t.left() - bounds.left() > width)
        return {t.left() - width, bounds.top()};
    if (bounds.bottom() - t.bottom() > height)
        return {bounds.right() - width, t.bottom()};
    return bounds.topLeft();
}

TLenshelpController::TLenshelpController(QQuickItem* parentItem, QObject* parent)
    : QObject(parent), parentItem(parentItem)
{
}

TLenshelpController::~TLenshelpController()
{
    hideLenshelp();
    setLenshelpItem(nullptr);
}

void TLenshelpController::setLenshelpItem(QQuickItem* item)
{
    if (lenshelpItem) {
        lenshelpItem->setParent(nullptr);
        lenshelpItem->deleteLater();
    }
    lenshelpItem = item;
}

void TLenshelpController::showLenshelp(const QString& newCaption, const QString& newContent,
                                       const QRectF& newTriggerRect)
{
    caption = newCaption;
    content = newContent;
    emit contentChanged();
    if (!lenshelpVisible) {
        lenshelpVisible = true;
        emit lenshelpVisibleChanged();
    }
    if (!lenshelpItem)
        return;
    triggerRect = newTriggerRect;
    placeItem();
}

void TLenshelpController::hideLenshelp()
{
    if (lenshelpVisible) {
        lenshelpVisible = false;
        emit lenshelpVisibleChanged();
    }
    caption.clear();
    content.clear();
    emit contentChanged();
}

void TLenshelpController::placeItem()
{
    if (!parentItem)
        return;
    const QRectF bounds =
        parentItem->mapRectToScene(parentItem->boundingRect()).adjusted(Margin, Margin, -Margin, -Margin);
    const QPointF place = placeBeside(triggerRect, lenshelpItem->boundingRect().size(), bounds);
    lenshelpItem->setPosition(parentItem->mapFromScene(place.toPoint()));
}

}
