#include "config/sidebaroptionrecords.h"

#include <cmath>

namespace velmo::config {
namespace {

using enum shared::EWidgetType;

constexpr TNumberName WidgetTypeNames[] = {
    {int(Skills), "skills"},
    {int(BattleList), "battleList"},
    {int(Vip), "vip"},
    {int(UnjustifiedPoints), "unjustifiedPoints"},
    {int(Prey), "prey"},
    {int(SpellList), "spellList"},
    {int(Container), "container"},
    {int(QuestTracker), "questTracker"},
    {int(BestiaryTracker), "bestiaryTracker"},
    {int(LootTracker), "lootTracker"},
    {int(ProgressAnalyser), "xpAnalyser"},
    {int(LootAnalyser), "lootAnalyser"},
    {int(WasteAnalyser), "wasteAnalyser"},
    {int(ImpactAnalyser), "impactAnalyser"},
    {int(DamageInputAnalyser), "damageInputAnalyser"},
    {int(HuntingSessionAnalyser), "huntingSessionAnalyser"},
    {int(AnalyticsSelector), "analyticsSelector"},
    {int(TournamentLeaderboard), "tournamentLeaderboard"},
    {int(PartyHuntAnalyser), "partyHuntAnalyser"},
};

}

void TBattleListWidgetOptions::TSortField::read(const QJsonValue& json, TBattleListWidgetOptions& options) const
{
    int criterion = -1;
    for (const QJsonValue& name : json.toArray())
        if (criterion == -1)
            criterion = numberOfName(BattleListSortNames, name, -1);
    options.setSortCriterion(std::max(criterion, 0));
}

QJsonValue TBattleListWidgetOptions::TSortField::write(const TBattleListWidgetOptions& options) const
{
    QJsonArray names;
    for (const int criterion : options.sortCriteria)
        names.append(nameOfNumber(BattleListSortNames, criterion));
    return names;
}

void TSidebarPanelsOptions::TZoomField::read(const QJsonValue& json, TSidebarPanelsOptions& options) const
{
    options.minimapZoomLevel = static_cast<float>(std::clamp(json.toInt(), -100, 200)) / 100;
}

QJsonValue TSidebarPanelsOptions::TZoomField::write(const TSidebarPanelsOptions& options) const
{
    return static_cast<int>(std::lround(options.minimapZoomLevel * 100));
}

bool readValue(const QJsonValue& json, TSidebarWidgetEntry& entry)
{
    const int type = numberOfName(WidgetTypeNames, json["type"], -1);
    entry.widgetType = shared::EWidgetType(type);
    entry.instance = json["instance"].toInt();
    return type != -1;
}

QJsonValue writeValue(const TSidebarWidgetEntry& entry)
{
    QJsonObject object{{"type", nameOfNumber(WidgetTypeNames, int(entry.widgetType))}};
    if (entry.widgetType == BattleList || entry.widgetType == Container)
        object["instance"] = entry.instance;
    return object;
}

}
