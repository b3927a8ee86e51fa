#pragma once

#include <QAbstractListModel>

namespace velmo::shared {

/// A list model that tells QML how many rows it has. Templates derive from it, since they can't have properties
/// of their own.
class TCountedListModel : public QAbstractListModel {
    Q_OBJECT
    Q_PROPERTY(int count READ count NOTIFY rowCountChanged)

public:
    explicit TCountedListModel(QObject* parent = nullptr);

    int count() const { return rowCount(); }

signals:
    void rowCountChanged();
};

}
