#include "gamewindow/prey/preyracemodels.h"

namespace velmo::gamewindow {

namespace {

enum ERole { Id = Qt::UserRole + 1, Name };
enum ESelectionRole { IsHuntingTaskSelected = Name + 1 };
enum ETaskRole {
    SmallHuntAmount = Name + 1,
    BigHuntAmount,
    SmallHuntAmountMinimumReward,
    BigHuntAmountMinimumReward,
    SmallHuntAmountMaximumReward,
    BigHuntAmountMaximumReward,
    BigHuntAmountUnlocked,
    IsPreySelected
};

}

QHash<int, QByteArray> TPreyBestiarySelectionModel::roleNames() const
{
    return {{Id, "id"}, {Name, "name"}, {IsHuntingTaskSelected, "isHuntingTaskSelected"}};
}

QVariant TPreyBestiarySelectionModel::dataForEntry(const TBestiarySelectionInfo& race, int role) const
{
    switch (role) {
    case Id:
        return race.id;
    case Name:
        return race.name;
    case IsHuntingTaskSelected:
        return race.isHuntingTaskSelected;
    }
    return {};
}

QHash<int, QByteArray> TPreyHuntingTaskRaceInfoModel::roleNames() const
{
    return {{Id, "id"},
            {Name, "name"},
            {SmallHuntAmount, "smallHuntAmount"},
            {BigHuntAmount, "bigHuntAmount"},
            {SmallHuntAmountMinimumReward, "smallHuntAmountMinimumReward"},
            {BigHuntAmountMinimumReward, "bigHuntAmountMinimumReward"},
            {SmallHuntAmountMaximumReward, "smallHuntAmountMaximumReward"},
            {BigHuntAmountMaximumReward, "bigHuntAmountMaximumReward"},
            {BigHuntAmountUnlocked, "bigHuntAmountUnlocked"},
            {IsPreySelected, "isPreySelected"}};
}

QVariant TPreyHuntingTaskRaceInfoModel::dataForEntry(const prey::TPreyHuntingTaskRaceInfo& race, int role) const
{
    constexpr quint8 Lowest = 1, Highest = prey::TPreyHuntingTaskReward::HighestRating;
    switch (role) {
    case Id:
        return race.raceId;
    case Name:
        return race.name;
    case SmallHuntAmount:
        return race.reward(Lowest).smallHuntAmount;
    case BigHuntAmount:
        return race.reward(Lowest).bigHuntAmount;
    case SmallHuntAmountMinimumReward:
        return race.reward(Lowest).smallHuntReward;
    case BigHuntAmountMinimumReward:
        return race.reward(Lowest).bigHuntReward;
    case SmallHuntAmountMaximumReward:
        return race.reward(Highest).smallHuntReward;
    case BigHuntAmountMaximumReward:
        return race.reward(Highest).bigHuntReward;
    case BigHuntAmountUnlocked:
        return race.bigHuntAmountUnlocked;
    case IsPreySelected:
        return race.isPreySelected;
    }
    return {};
}

TPreyRaceSortProxyModel::TPreyRaceSortProxyModel(QAbstractItemModel& races)
    : nameRole(Name)
    , markRole(races.roleNames().contains(IsPreySelected) ? int(IsPreySelected) : int(IsHuntingTaskSelected))
{
    setDynamicSortFilter(true);
    setSourceModel(&races);
    sort(0);
}

void TPreyRaceSortProxyModel::setNameFilter(const QString& text)
{
    if (std::exchange(nameFilter, text) != text)
        invalidateFilter();
}

bool TPreyRaceSortProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const bool isLeftMarked = left.data(markRole).toBool();
    if (isLeftMarked != right.data(markRole).toBool())
        return isLeftMarked;
    return left.data(nameRole).toString().toLower() < right.data(nameRole).toString().toLower();
}

bool TPreyRaceSortProxyModel::filterAcceptsRow(int row, const QModelIndex& parent) const
{
    return sourceModel()->index(row, 0, parent).data(nameRole).toString().contains(nameFilter, Qt::CaseInsensitive);
}

}
