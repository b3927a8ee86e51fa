#include "gamewindow/bestiarytracker/bestiarytrackermodel.h"

namespace velmo::gamewindow {

using cyclopedia::TBestiaryTrackerEntry;

namespace {

float completionOf(const TBestiaryTrackerEntry& entry)
{
    return float(entry.currentKills) / float(std::max<int>(1, entry.killsForDetails3));
}

int remainingKillsOf(const TBestiaryTrackerEntry& entry)
{
    return int(std::max<qint64>(0, qint64(entry.killsForDetails3) - entry.currentKills));
}

}

QHash<int, QByteArray> TBestiaryTrackerModel::roleNames() const
{
    return {{RaceId, "raceID"},
            {Name, "name"},
            {CurrentKills, "currentKills"},
            {KillsForDetails1, "killsForDetails1"},
            {KillsForDetails2, "killsForDetails2"},
            {KillsForDetails3, "killsForDetails3"},
            {CompletionPercent, "completionPercent"},
            {RemainingKills, "remainingKills"},
            {IsFullyUnlocked, "isFullyUnlocked"}};
}

QVariant TBestiaryTrackerModel::dataForEntry(const TBestiaryTrackerEntry& entry, int role) const
{
    switch (role) {
    case RaceId:
        return int(entry.raceId);
    case Name:
        return entry.name;
    case CurrentKills:
        return entry.currentKills;
    case KillsForDetails1:
        return int(entry.killsForDetails1);
    case KillsForDetails2:
        return int(entry.killsForDetails2);
    case KillsForDetails3:
        return int(entry.killsForDetails3);
    case CompletionPercent:
        return completionOf(entry);
    case RemainingKills:
        return remainingKillsOf(entry);
    case IsFullyUnlocked:
        return entry.isFullyUnlocked;
    default:
        return {};
    }
}

TBestiaryTrackerSortProxyModel::TBestiaryTrackerSortProxyModel()
{
    setSourceModel(&model);
    sort(0);
}

void TBestiaryTrackerSortProxyModel::setTrackedMonsters(std::vector<TBestiaryTrackerEntry> monsters)
{
    model.setEntries(std::move(monsters));
}

void TBestiaryTrackerSortProxyModel::setSorting(EBestiaryTrackerSorting newSorting)
{
    if (std::exchange(sorting, newSorting) != newSorting)
        invalidate();
}

void TBestiaryTrackerSortProxyModel::setDescending(bool isDescending)
{
    if (std::exchange(descending, isDescending) != isDescending)
        invalidate();
}

bool TBestiaryTrackerSortProxyModel::lessThan(const QModelIndex& leftIndex, const QModelIndex& rightIndex) const
{
    const TBestiaryTrackerEntry& left = model.entryAt(leftIndex.row());
    const TBestiaryTrackerEntry& right = model.entryAt(rightIndex.row());
    const QString leftName = left.name.toLower(), rightName = right.name.toLower();
    const auto compare = [&](auto leftValue, auto rightValue) {
        if (leftValue == rightValue)
            return leftName < rightName;
        return descending ? leftValue > rightValue : leftValue < rightValue;
    };
    switch (sorting) {
    case EBestiaryTrackerSorting::Completion:
        return compare(completionOf(left), completionOf(right));
    case EBestiaryTrackerSorting::RemainingKills:
        return compare(remainingKillsOf(left), remainingKillsOf(right));
    default:
        return compare(leftName, rightName);
    }
}

}
