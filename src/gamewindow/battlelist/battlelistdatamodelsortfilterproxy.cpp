#include "gamewindow/battlelist/battlelistdatamodelsortfilterproxy.h"

#include "battlelist/battlelistselection.h"

namespace velmo::gamewindow {

TBattleListDataModelSortFilterProxy::TBattleListDataModelSortFilterProxy(const TBattleListDataModel& source)
    : source(source)
{
    using TProxy = TBattleListDataModelSortFilterProxy;
    connect(&source, &TBattleListDataModel::rowsInserted, this, &TProxy::onSourceRowsInserted);
    connect(&source, &TBattleListDataModel::rowsAboutToBeRemoved, this, &TProxy::onSourceRowsAboutToBeRemoved);
    connect(&source, &TBattleListDataModel::rowsRemoved, this, &TProxy::onSourceRowsRemoved);
    connect(&source, &TBattleListDataModel::dataChanged, this, &TProxy::onSourceDataChanged);
    setOptions({});
}

QVariant TBattleListDataModelSortFilterProxy::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || index.row() >= rowCount())
        return {};
    return source.data(source.index(sourceRows[index.row()]), role);
}

void TBattleListDataModelSortFilterProxy::setOptions(const config::TBattleListWidgetOptions& newOptions)
{
    options = newOptions;
    for (int sourceRow = 0; sourceRow < source.rowCount(); ++sourceRow)
        setShown(sourceRow, filterAcceptsRow(sourceRow));
    restoreOrder();
}

// Which rows

bool TBattleListDataModelSortFilterProxy::filterAcceptsRow(int sourceRow) const
{
    const creatures::TBattleListDrawCommand& entry = source.entryAt(sourceRow);
    return (options.isPartyView ? entry.isPartyMember : entry.isInViewport) && !creatures::isHidden(entry, options);
}

int TBattleListDataModelSortFilterProxy::rowOf(int sourceRow) const
{
    const auto found = std::ranges::find(sourceRows, sourceRow);
    return found != sourceRows.end() ? int(found - sourceRows.begin()) : -1;
}

void TBattleListDataModelSortFilterProxy::setShown(int sourceRow, bool shown)
{
    const int row = rowOf(sourceRow);
    if (shown && row < 0) {
        beginInsertRows({}, rowCount(), rowCount());
        sourceRows.push_back(sourceRow);
        endInsertRows();
    } else if (!shown && row >= 0) {
        beginRemoveRows({}, row, row);
        sourceRows.erase(sourceRows.begin() + row);
        endRemoveRows();
    }
    mayBeOutOfOrder |= shown;
}

// Their order

bool TBattleListDataModelSortFilterProxy::lessThan(int leftSourceRow, int rightSourceRow) const
{
    return creatures::comesBefore(source.entryAt(leftSourceRow), source.entryAt(rightSourceRow), options);
}

void TBattleListDataModelSortFilterProxy::restoreOrder()
{
    const auto less = std::bind_front(&TBattleListDataModelSortFilterProxy::lessThan, this);
    if (!std::exchange(mayBeOutOfOrder, false) || std::ranges::is_sorted(sourceRows, less))
        return;

    emit layoutAboutToBeChanged({}, VerticalSortHint);
    const std::vector<int> before = sourceRows;
    std::ranges::stable_sort(sourceRows, less);
    for (const QModelIndex& held : persistentIndexList())
        changePersistentIndex(held, index(rowOf(before[held.row()])));
    emit layoutChanged({}, VerticalSortHint);
}

int TBattleListDataModelSortFilterProxy::markedRow() const
{
    const auto isMarked = [this](int sourceRow) { return source.entryAt(sourceRow).tutorialMarkerID != 0; };
    const auto found = std::ranges::find_if(sourceRows, isMarked);
    return found != sourceRows.end() ? int(found - sourceRows.begin()) : -1;
}

// Following the source

void TBattleListDataModelSortFilterProxy::shiftSourceRows(int firstSourceRow, int distance)
{
    for (int& sourceRow : sourceRows) {
        if (sourceRow >= firstSourceRow)
            sourceRow += distance;
    }
}

void TBattleListDataModelSortFilterProxy::onSourceRowsInserted(const QModelIndex&, int first, int last)
{
    shiftSourceRows(first, last - first + 1);
    for (int sourceRow = first; sourceRow <= last; ++sourceRow)
        setShown(sourceRow, filterAcceptsRow(sourceRow));
}

void TBattleListDataModelSortFilterProxy::onSourceRowsAboutToBeRemoved(const QModelIndex&, int first, int last)
{
    for (int sourceRow = first; sourceRow <= last; ++sourceRow)
        setShown(sourceRow, false);
}

void TBattleListDataModelSortFilterProxy::onSourceRowsRemoved(const QModelIndex&, int first, int last)
{
    shiftSourceRows(last + 1, -(last - first + 1));
}

void TBattleListDataModelSortFilterProxy::onSourceDataChanged(const QModelIndex& first, const QModelIndex& last,
                                                              const QVector<int>& roles)
{
    for (int sourceRow = first.row(); sourceRow <= last.row(); ++sourceRow) {
        setShown(sourceRow, filterAcceptsRow(sourceRow));
        if (const int row = rowOf(sourceRow); row >= 0)
            emit dataChanged(index(row), index(row), roles);
    }
}

}
