#include "config/sidebaroptionrecords.h"

#include <cmath>

namespace velmo::config {
namespace {

constexpr int BattleListType = 1;
constexpr int ContainerType = 8;

constexpr TNumberName WidgetTypeNames[] = {
    {0, "skills"},
    {BattleListType, "battleList"},
    {3, "vip"},
    {4, "unjustifiedPoints"},
    {5, "prey"},
    {6, "spellList"},
    {ContainerType, "container"},
    {10, "questTracker"},
    {11, "bestiaryTracker"},
    {12, "lootTracker"},
    {13, "xpAnalyser"},
    {14, "lootAnalyser"},
    {15, "wasteAnalyser"},
    {16, "impactAnalyser"},
    {17, "damageInputAnalyser"},
    {18, "huntingSessionAnalyser"},
    {19, "analyticsSelector"},
    {20, "tournamentLeaderboard"},
    {21, "partyHuntAnalyser"},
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
    entry.widgetType = numberOfName(WidgetTypeNames, json["type"], -1);
    entry.instance = json["instance"].toInt();
    return entry.widgetType != -1;
}

QJsonValue writeValue(const TSidebarWidgetEntry& entry)
{
    QJsonObject object{{"type", nameOfNumber(WidgetTypeNames, entry.widgetType)}};
    if (entry.widgetType == BattleListType || entry.widgetType == ContainerType)
        object["instance"] = entry.instance;
    return object;
}

}
