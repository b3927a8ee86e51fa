#pragma once

#include "config/sidebaroptionrecords.h"
#include "gamewindow/battlelist/battlelistdatamodel.h"

namespace velmo::gamewindow {

/// What one battle list shows of the model: the party list its members, any other the creatures in view, less those
/// that its filters hide, in its order.
///
/// It is no QSortFilterProxyModel, which would sort again for every single creature that has taken a step, and for all
/// of them when the player has. This one follows the source at once in everything but the order.
class TBattleListDataModelSortFilterProxy : public QAbstractListModel {
public:
    /// The source outlives the proxy.
    explicit TBattleListDataModelSortFilterProxy(const TBattleListDataModel& source);

    int rowCount(const QModelIndex& parent = {}) const override
    {
        return parent.isValid() ? 0 : int(sourceRows.size());
    }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return source.roleNames(); }

    void setOptions(const config::TBattleListWidgetOptions& newOptions);
    /// Once for a frame; costs nothing when the source hasn't changed.
    void restoreOrder();
    /// The row that the tutorial marks; -1 for none.
    int markedRow() const;

private:
    bool filterAcceptsRow(int sourceRow) const;
    bool lessThan(int leftSourceRow, int rightSourceRow) const;
    /// -1 for one that is not shown.
    int rowOf(int sourceRow) const;
    void setShown(int sourceRow, bool shown);
    void shiftSourceRows(int firstSourceRow, int distance);

    void onSourceRowsInserted(const QModelIndex& parent, int first, int last);
    void onSourceRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last);
    void onSourceRowsRemoved(const QModelIndex& parent, int first, int last);
    void onSourceDataChanged(const QModelIndex& first, const QModelIndex& last, const QVector<int>& roles);

    const TBattleListDataModel& source;
    config::TBattleListWidgetOptions options;
    /// By the rows here.
    std::vector<int> sourceRows;
    bool mayBeOutOfOrder = false;
};

}
