#include "qmlcomponents/markerquickitems.h"

#include <algorithm>

namespace velmo::qmlcomponents {

namespace {

bool isOfClass(const QQuickItem* item, const QString& className)
{
    // A component, and an item with properties of its own, is of a class derived from the one that it names.
    return item->inherits(className.toLatin1());
}

/// Among items of equal z the later one is drawn above.
QList<QQuickItem*> topmostFirst(QList<QQuickItem*> items)
{
    std::stable_sort(items.begin(), items.end(), [](auto* a, auto* b) { return a->z() < b->z(); });
    std::reverse(items.begin(), items.end());
    return items;
}

bool hasOneOf(const QStringList& keys, const QQuickItem* item)
{
    const QStringList itemKeys = item->property("keys").toStringList();
    return keys.isEmpty() ||
           std::any_of(keys.begin(), keys.end(), [&](const QString& key) { return itemKeys.contains(key); });
}

}

TTutorialMarkerQuickItem::TTutorialMarkerQuickItem(QQuickItem* parent) : QQuickItem(parent)
{
    all.push_back(this);
}

TTutorialMarkerQuickItem::~TTutorialMarkerQuickItem()
{
    std::erase(all, this);
}

void TTutorialMarkerQuickItem::setMarkerID(int markerID)
{
    if (markerID == marker)
        return;
    marker = markerID;
    emit markerIDChanged();
}

TRenderDriver::TRenderDriver(QQuickItem* parent) : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    setTransformOrigin(TopLeft);
}

QQuickItem* findTopmostItemAtPoint(const QPointF& scenePoint, const QList<QQuickItem*>& candidates,
                                   const QString& className)
{
    return findItemWithKeysAtPoint(scenePoint, candidates, className, {});
}

QQuickItem* findItemWithKeysAtPoint(const QPointF& scenePoint, const QList<QQuickItem*>& candidates,
                                    const QString& className, const QStringList& keys)
{
    for (QQuickItem* item : topmostFirst(candidates)) {
        if (!item->isVisible() || !item->isEnabled())
            continue;
        const QPointF point = item->mapFromScene(scenePoint);
        if (item->clip() && !item->clipRect().contains(point))
            continue;
        QQuickItem* inside = findItemWithKeysAtPoint(scenePoint, item->childItems(), className, keys);
        if (inside && hasOneOf(keys, inside))
            return inside;
        if (item->contains(point) && isOfClass(item, className))
            return item;
    }
    return nullptr;
}

void collectItemsOfClass(const QList<QQuickItem*>& candidates, const QString& className, QList<QQuickItem*>& found)
{
    for (QQuickItem* item : topmostFirst(candidates)) {
        if (!item->isVisible())
            continue;
        collectItemsOfClass(item->childItems(), className, found);
        if (isOfClass(item, className))
            found.append(item);
    }
}

std::vector<TTutorialMarkerQuickItem*> findTutorialMarkerItems(const QQuickItem* root)
{
    std::vector<TTutorialMarkerQuickItem*> markers;
    std::ranges::copy_if(TTutorialMarkerQuickItem::all, std::back_inserter(markers),
                         [root](const auto* marker) { return marker->isVisible() && root->isAncestorOf(marker); });
    return markers;
}

}
