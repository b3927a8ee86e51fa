#include "gamewindow/cyclopedia/titlesmodel.h"

#include <algorithm>

namespace velmo::gamewindow {

using cyclopedia::TCharacterTitle;

QHash<int, QByteArray> TTitlesModel::roleNames() const
{
    return {{TitleId, "titleId"},         {Name, "name"},
            {Description, "description"}, {IsPermanent, "isPermanent"},
            {IsUnlocked, "isUnlocked"},   {CanBeChosen, "canBeChosen"}};
}

QVariant TTitlesModel::dataForEntry(const TCharacterTitle& title, int role) const
{
    switch (role) {
    case TitleId:
        return int(title.titleId);
    case Name:
        return title.name;
    case Description:
        return title.description;
    case IsPermanent:
        return title.isPermanent;
    case IsUnlocked:
        return title.isUnlocked;
    case CanBeChosen:
        return !title.isPermanent || title.isUnlocked;
    }
    return {};
}

TTitlesSortProxyModel::TTitlesSortProxyModel(std::vector<TCharacterTitle> titles)
{
    source.setEntries(std::move(titles));
    setSourceModel(&source);
    sort(0);
}

bool TTitlesSortProxyModel::filterAcceptsRow(int row, const QModelIndex&) const
{
    const TCharacterTitle& title = source.getEntries()[row];
    if (!title.name.contains(nameFilter, Qt::CaseInsensitive))
        return false;
    switch (titleFilter) {
    case ShowPermanentTitles:
        return title.isPermanent;
    case ShowTemporaryTitles:
        return !title.isPermanent;
    case ShowUnlockedTitles:
        return title.isUnlocked;
    case ShowLockedTitles:
        return !title.isUnlocked;
    case ShowAllTitles:
        break;
    }
    return true;
}

bool TTitlesSortProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const auto& titles = source.getEntries();
    return titles[left.row()].name.toLower() < titles[right.row()].name.toLower();
}

TCharacterTitlesInfoQmlData::TCharacterTitlesInfoQmlData(const cyclopedia::TCharacterTitlesInfoStorage& storage)
    : wearsTitle(storage.currentTitleId != 0), titles(storage.titles)
{
    const auto worn = std::ranges::find(storage.titles, storage.currentTitleId, &TCharacterTitle::titleId);
    if (wearsTitle && worn != storage.titles.end())
        current = *worn;
}

QString TCharacterTitlesInfoQmlData::currentTitle() const
{
    return current ? current->name : qtTrId("charinfo_character_title_no_title");
}

}
