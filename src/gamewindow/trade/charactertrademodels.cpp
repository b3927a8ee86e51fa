#include "gamewindow/trade/charactertrademodels.h"

namespace velmo::gamewindow {

QHash<int, QByteArray> TCharacterTradeNotificationsAbstractListModel::roleNames() const
{
    return {{Notification, "notification"}, {Status, "status"}};
}

QVariant TCharacterTradeNotificationsAbstractListModel::dataForEntry(const TCharacterTradeNotification& entry,
                                                                     int role) const
{
    return role == Notification ? entry.text : role == Status ? int(entry.status) : QVariant();
}

QHash<int, QByteArray> TItemHighlightsAbstractListModel::roleNames() const
{
    return {{Id, "id"}, {Name, "name"}, {Description, "description"}, {Amount, "amount"}};
}

QVariant TItemHighlightsAbstractListModel::dataForEntry(const TItemHighlight& entry, int role) const
{
    switch (role) {
    case Id:
        return entry.typeId;
    case Name:
        return entry.name;
    case Description:
        return entry.description;
    case Amount:
        return entry.amount;
    }
    return {};
}

QHash<int, QByteArray> TTextualHighlightsAbstractListModel::roleNames() const
{
    return {
        {Category, "category"}, {HighlightId, "highlightid"}, {Highlight, "highlight"}, {CategoryIcon, "categoryicon"}};
}

QVariant TTextualHighlightsAbstractListModel::dataForEntry(const TTextualHighlight& entry, int role) const
{
    switch (role) {
    case Category:
        return entry.category;
    case HighlightId:
        return entry.id;
    case Highlight:
        return entry.text;
    case CategoryIcon:
        return entry.categoryIcon;
    }
    return {};
}

THighlightsSortProxyModel::THighlightsSortProxyModel(EMode mode, const std::set<int>& chosenIds, int idRole,
                                                     QVector<int> searchedRoles, QObject* parent)
    : QSortFilterProxyModel(parent)
    , mode(mode)
    , chosenIds(chosenIds)
    , idRole(idRole)
    , searchedRoles(std::move(searchedRoles))
{
}

void THighlightsSortProxyModel::sortSourceBy(QAbstractItemModel* source, int role)
{
    setSourceModel(source);
    setSortRole(role);
    setSortCaseSensitivity(Qt::CaseInsensitive);
    sort(0);
}

void THighlightsSortProxyModel::setFilterString(const QString& text)
{
    if (std::exchange(filter, text) == text)
        return;
    invalidateFilter();
    emit filterStringChanged();
}

void THighlightsSortProxyModel::restart()
{
    filter.clear();
    invalidate();
    emit filterStringChanged();
}

bool THighlightsSortProxyModel::filterAcceptsRow(int row, const QModelIndex& parent) const
{
    const QModelIndex entry = sourceModel()->index(row, 0, parent);
    const auto holdsFilter = [&](int role) {
        return entry.data(role).toString().contains(filter, Qt::CaseInsensitive);
    };
    return chosenIds.contains(entry.data(idRole).toInt()) == (mode == Chosen) &&
           std::ranges::any_of(searchedRoles, holdsFilter);
}

/// Equals keep the order of the source. Else a row that the filter shows again could stand anywhere among them.
bool THighlightsSortProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    return QSortFilterProxyModel::lessThan(left, right) ||
           (!QSortFilterProxyModel::lessThan(right, left) && left.row() < right.row());
}

TItemHighlightsSortProxyModel::TItemHighlightsSortProxyModel(EMode mode, const std::set<int>& chosenIds,
                                                             QObject* parent)
    : THighlightsSortProxyModel(mode, chosenIds, TItemHighlightsAbstractListModel::Id,
                                {TItemHighlightsAbstractListModel::Name}, parent)
{
    sortSourceBy(&source, TItemHighlightsAbstractListModel::Id);
}

void TItemHighlightsSortProxyModel::setEntries(const std::vector<TItemHighlight>& entries)
{
    source.setEntries(entries);
    restart();
}

TTextualHighlightsSortProxyModel::TTextualHighlightsSortProxyModel(EMode mode, const std::set<int>& chosenIds,
                                                                   QObject* parent)
    : THighlightsSortProxyModel(
          mode, chosenIds, TTextualHighlightsAbstractListModel::HighlightId,
          {TTextualHighlightsAbstractListModel::Category, TTextualHighlightsAbstractListModel::Highlight}, parent)
{
    sortSourceBy(&source, TTextualHighlightsAbstractListModel::Category);
}

void TTextualHighlightsSortProxyModel::setEntries(const std::vector<TTextualHighlight>& entries)
{
    source.setEntries(entries);
    restart();
}

QString TTextualHighlightsSortProxyModel::iconOfCategory(const QString& category) const
{
    const QModelIndexList rows = source.match(source.index(0), source.Category, category, 1, Qt::MatchExactly);
    return rows.value(0).data(source.CategoryIcon).toString();
}

}
