#include "qmlcomponents/keyedlistquickitem.h"

#include <private/qquickitem_p.h>
#include <QQmlComponent>
#include <QQmlInfo>
#include <QtMath>

namespace velmo::qmlcomponents {

namespace {

/// As Qt's own views do it. Changing an item's visibility would take the nodes of its neighbours out of the scene and
/// put them in again.
void setInSight(QQuickItem* item, bool isInSight)
{
    QQuickItemPrivate::get(item)->setCulled(!isInSight);
}

}

TKeyedListQuickItem::TKeyedListQuickItem(QQuickItem* parent) : QQuickItem(parent)
{
    connect(this, &TKeyedListQuickItem::sightChanged, this, &TKeyedListQuickItem::polish);
    connect(this, &TKeyedListQuickItem::widthChanged, this, &TKeyedListQuickItem::polish);
    connect(this, &TKeyedListQuickItem::pointerYChanged, this, &TKeyedListQuickItem::findPointedKey);
}

void TKeyedListQuickItem::setModel(QAbstractItemModel* newModel)
{
    using TModel = QAbstractItemModel;
    if (model)
        model->disconnect(this);
    model = newModel;
    releaseAllItems();
    if (model) {
        connect(model, &TModel::dataChanged, this, &TKeyedListQuickItem::onDataChanged);
        connect(model, &TModel::rowsAboutToBeRemoved, this, &TKeyedListQuickItem::onRowsAboutToBeRemoved);
        connect(model, &TModel::modelReset, this, &TKeyedListQuickItem::releaseAllItems);
        connect(model, &TModel::rowsInserted, this, &TKeyedListQuickItem::polish);
        connect(model, &TModel::rowsMoved, this, &TKeyedListQuickItem::polish);
        connect(model, &TModel::layoutChanged, this, &TKeyedListQuickItem::polish);
    }
    emit modelChanged();
}

// Arranging

void TKeyedListQuickItem::updatePolish()
{
    const int count = model && delegate ? model->rowCount() : 0;
    if (count > 0 && keyRole < 0)
        keyRole = model->roleNames().key(keyRoleName.toUtf8(), -1);
    setImplicitHeight(count * rowHeight);

    firstShownRow = std::max(0, qFloor(sightY / rowHeight));
    const int endRow = std::min(count, qCeil((sightY + sightHeight) / rowHeight));
    const std::vector<TShownRow> formerRows = std::exchange(shownRows, {});
    shownRows.reserve(formerRows.size());
    for (int row = firstShownRow; row < endRow; ++row) {
        const int key = keyOf(row);
        QQuickItem* const item = itemFor(row, key);
        if (!item)
            break;
        item->setY(row * rowHeight);
        item->setWidth(width());
        setInSight(item, true);
        shownRows.push_back({key, item});
    }

    for (const TShownRow& former : formerRows) {
        if (std::ranges::find(shownRows, former.item, &TShownRow::item) == shownRows.end())
            setInSight(former.item, false);
    }
    for (QQuickItem* const spare : spareItems)
        spare->setVisible(false);
    findPointedKey();
}

QQuickItem* TKeyedListQuickItem::itemFor(int row, int key)
{
    if (const auto found = itemsByKey.find(key); found != itemsByKey.end())
        return found->second;

    QQuickItem* const item = spareItems.empty() ? createItem(row) : reuseItem(row);
    if (item)
        itemsByKey[key] = item;
    return item;
}

QQuickItem* TKeyedListQuickItem::reuseItem(int row)
{
    QQuickItem* const item = spareItems.back();
    spareItems.pop_back();
    fill(*item, row);
    item->setVisible(true);
    return item;
}

QQuickItem* TKeyedListQuickItem::createItem(int row)
{
    auto* const item = qobject_cast<QQuickItem*>(delegate->beginCreate(delegate->creationContext()));
    if (!item) {
        qmlWarning(this, delegate->errors()) << "The delegate makes no item.";
        return nullptr;
    }

    if (roleProperties.empty()) {
        const QHash<int, QByteArray> names = model->roleNames();
        for (auto name = names.begin(); name != names.end(); ++name) {
            if (item->metaObject()->indexOfProperty(*name) >= 0)
                roleProperties.push_back({name.key(), *name});
        }
    }
    item->setParent(this);
    item->setParentItem(this);
    item->setSize({width(), qreal(rowHeight)});
    delegate->completeCreate();
    // Only now: a start value such as [] is a binding, which completing evaluates.
    fill(*item, row);
    return item;
}

void TKeyedListQuickItem::fill(QQuickItem& item, int row, const QVector<int>& roles) const
{
    for (const auto& [role, name] : roleProperties) {
        if (roles.isEmpty() || roles.contains(role))
            item.setProperty(name, model->index(row, 0).data(role));
    }
}

// The pointer

int TKeyedListQuickItem::keyAt(qreal y) const
{
    const int index = qFloor(y / rowHeight) - firstShownRow;
    return index >= 0 && index < std::ssize(shownRows) ? shownRows[index].key : 0;
}

void TKeyedListQuickItem::findPointedKey()
{
    if (const int key = keyAt(pointerY); std::exchange(pointedKey, key) != key)
        emit pointedKeyChanged();
}

// What the model announces

void TKeyedListQuickItem::onDataChanged(const QModelIndex& first, const QModelIndex& last, const QVector<int>& roles)
{
    for (int row = first.row(); row <= last.row(); ++row) {
        if (const auto found = itemsByKey.find(keyOf(row)); found != itemsByKey.end())
            fill(*found->second, row, roles);
    }
}

void TKeyedListQuickItem::onRowsAboutToBeRemoved(const QModelIndex&, int first, int last)
{
    for (int row = first; row <= last; ++row) {
        if (const auto released = itemsByKey.extract(keyOf(row)))
            spareItems.push_back(released.mapped());
    }
    polish();
}

void TKeyedListQuickItem::releaseAllItems()
{
    for (const auto& [key, item] : std::exchange(itemsByKey, {}))
        spareItems.push_back(item);
    keyRole = -1;
    polish();
}

}
