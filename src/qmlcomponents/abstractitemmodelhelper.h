#pragma once

#include <QIdentityProxyModel>

namespace velmo::qmlcomponents {

/// Lets a QML document read whole rows of a list model, as one object with a property for each role.
class THelperProxyModel : public QIdentityProxyModel {
    Q_OBJECT

public:
    using QIdentityProxyModel::QIdentityProxyModel;

    /// Undefined in QML for an index outside the model.
    Q_INVOKABLE QVariant sourceItemData(const QModelIndex& pSourceModelIndex) const;
    Q_INVOKABLE QVariant sourceDataByName(const QModelIndex& pSourceModelIndex, const QString& RoleName) const;
    Q_INVOKABLE QVariant sourceItemDataByRowIndex(int RowIndex) const;
    /// For who looks through many rows: it reads nothing else of them.
    Q_INVOKABLE QVariant sourceDataByRowIndex(int RowIndex, const QString& RoleName) const;
};

class TAbstractItemModelHelper : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    /// A new THelperProxyModel, which goes when no document needs it. It is empty when the model has gone before.
    Q_INVOKABLE QObject* wrapInHelperProxyModel(QAbstractItemModel* pAbstractItemModel) const;
};

}
