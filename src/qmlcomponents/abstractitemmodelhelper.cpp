#include "qmlcomponents/abstractitemmodelhelper.h"

#include <QQmlEngine>

namespace velmo::qmlcomponents {

QVariant THelperProxyModel::sourceItemData(const QModelIndex& pSourceModelIndex) const
{
    const QModelIndex index = mapFromSource(pSourceModelIndex);
    if (!index.isValid())
        return {};

    QVariantMap row;
    const QHash<int, QByteArray> roles = sourceModel()->roleNames();
    for (auto role = roles.begin(); role != roles.end(); ++role) {
        if (!role->isEmpty())
            row.insert(QString::fromUtf8(*role), data(index, role.key()));
    }
    return row;
}

QVariant THelperProxyModel::sourceDataByName(const QModelIndex& pSourceModelIndex, const QString& RoleName) const
{
    const QModelIndex index = mapFromSource(pSourceModelIndex);
    if (!index.isValid())
        return {};

    const QHash<int, QByteArray> roles = sourceModel()->roleNames();
    const QByteArray name = RoleName.toUtf8();
    const auto role = std::find(roles.begin(), roles.end(), name);
    return role == roles.end() ? QVariant() : data(index, role.key());
}

QVariant THelperProxyModel::sourceDataByRowIndex(int RowIndex, const QString& RoleName) const
{
    return sourceModel() ? sourceDataByName(sourceModel()->index(RowIndex, 0), RoleName) : QVariant();
}

QVariant THelperProxyModel::sourceItemDataByRowIndex(int RowIndex) const
{
    return sourceModel() ? sourceItemData(sourceModel()->index(RowIndex, 0)) : QVariant();
}

QObject* TAbstractItemModelHelper::wrapInHelperProxyModel(QAbstractItemModel* pAbstractItemModel) const
{
    // QML frees nothing that has a parent.
    auto* const proxy = new THelperProxyModel;
    proxy->setSourceModel(pAbstractItemModel);
    QQmlEngine::setObjectOwnership(proxy, QQmlEngine::JavaScriptOwnership);
    return proxy;
}

}
