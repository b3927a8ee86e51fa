#include "config/sidebaroptions.h"

#include <functional>
#include <stdexcept>

namespace velmo::config {
namespace {

using TFlag = bool TBattleListWidgetOptions::*;

TBattleListWidgetOptions recordWith(TFlag flag)
{
    TBattleListWidgetOptions options;
    options.*flag = true;
    return options;
}

TSidebarOptions::TBattleLists::const_iterator firstWith(const TSidebarOptions::TBattleLists& lists, TFlag flag)
{
    return std::ranges::find_if(lists, [&](const auto& list) { return list.second.*flag; });
}

void makeUnique(TSidebarOptions::TBattleLists& lists, TFlag flag, TBattleListID numberOfNew)
{
    const auto first = firstWith(lists, flag);
    if (first == lists.end()) {
        lists[numberOfNew] = recordWith(flag);
        return;
    }
    const TBattleListID kept = first->first;
    for (auto& [number, options] : lists)
        options.*flag = number == kept;
}

}

TSidebarOptions::TRecordBase::TRecordBase(std::vector<TRecordBase*>& records, const char* key, TSignal changed)
    : key(key), changed(changed)
{
    records.push_back(this);
}

TSidebarOptions::TSidebarOptions()
{
    makeBattleListFlagsUnique();
}

QJsonObject TSidebarOptions::toJson() const
{
    QJsonObject object;
    for (const TRecordBase* record : records)
        object[QLatin1String(record->key)] = record->write();
    return object;
}

void TSidebarOptions::fromJson(const QJsonObject& object)
{
    for (TRecordBase* record : records)
        record->read(object[QLatin1String(record->key)]);
    makeBattleListFlagsUnique();

    for (const TRecordBase* record : records)
        emit std::invoke(record->changed, this);
}

void TSidebarOptions::setSidebarPanelsOptions(const TSidebarPanelsOptions& options)
{
    TSidebarPanelsOptions silent = options;
    silent.tactics.secureModeEnabled = panels.value.tactics.secureModeEnabled;
    silent.tactics.pvpMode = panels.value.tactics.pvpMode;
    const bool isAnnounced = silent != panels.value;

    panels.value = options;
    if (isAnnounced) {
        emit sidebarPanelsOptionsChanged();
        emit configurationChangedFromUserInput();
    }
}

const TBattleListWidgetOptions& TSidebarOptions::getPrimaryBattleListWidgetOptions() const
{
    const auto primary = firstWith(battleLists.value, &TBattleListWidgetOptions::isPrimary);
    if (primary == battleLists.value.end())
        throw std::runtime_error("there are no options for the primary battle list");
    return primary->second;
}

void TSidebarOptions::setBattleListWidgetOptions(TBattleListID battleList, const TBattleListWidgetOptions& options)
{
    battleLists.value[battleList] = options;
    emit battleListWidgetOptionsChanged(battleList);
    emit configurationChangedFromUserInput();
}

void TSidebarOptions::removeBattleListWidgetOptions(TBattleListID battleList)
{
    battleLists.value.erase(battleList);
    emit configurationChangedFromUserInput();
}

void TSidebarOptions::setAllBattleListWidgetOptions(const TBattleLists& options)
{
    battleLists.value = options;
    makeBattleListFlagsUnique();
    emitBattleListsChanged();
    emit configurationChangedFromUserInput();
}

void TSidebarOptions::setPrimaryBattleList(TBattleListID battleList)
{
    const TBattleListWidgetOptions primary = getPrimaryBattleListWidgetOptions();
    TBattleLists lists = battleLists.value;
    std::erase_if(lists, [](const auto& list) { return list.second.isPrimary; });
    lists[battleList] = primary;
    setAllBattleListWidgetOptions(lists);
}

void TSidebarOptions::setPartyBattleList(TBattleListID battleList)
{
    const auto first = firstWith(battleLists.value, &TBattleListWidgetOptions::isPartyView);
    const TBattleListWidgetOptions party =
        first == battleLists.value.end() ? recordWith(&TBattleListWidgetOptions::isPartyView) : first->second;

    TBattleLists lists = battleLists.value;
    std::erase_if(lists, [](const auto& list) { return list.second.isPartyView; });
    if (const auto replaced = lists.find(battleList); replaced != lists.end() && replaced->second.isPrimary)
        lists[PrimaryBattleList] = replaced->second;
    lists[battleList] = party;
    setAllBattleListWidgetOptions(lists);
}

void TSidebarOptions::makeBattleListFlagsUnique()
{
    makeUnique(battleLists.value, &TBattleListWidgetOptions::isPartyView, PartyBattleList);
    makeUnique(battleLists.value, &TBattleListWidgetOptions::isPrimary, PrimaryBattleList);
}

void TSidebarOptions::emitBattleListsChanged()
{
    const TBattleLists lists = battleLists.value;
    for (const auto& [number, options] : lists)
        emit battleListWidgetOptionsChanged(number);
}

}
