#include "shared/qmlsupport/countedlistmodel.h"

namespace velmo::shared {

TCountedListModel::TCountedListModel(QObject* parent) : QAbstractListModel(parent)
{
    connect(this, &TCountedListModel::rowsInserted, this, &TCountedListModel::rowCountChanged);
    connect(this, &TCountedListModel::rowsRemoved, this, &TCountedListModel::rowCountChanged);
}

}
