#include "config/sidebaroptionrecords.h"

#include "config/sidebarwidgets.h"

#include <cmath>

namespace velmo::config {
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
    const auto* const widget = std::ranges::find(SidebarWidgets, json["type"].toString(), &TSidebarWidget::layoutName);
    if (widget == std::end(SidebarWidgets))
        return false;
    entry = {widget->type, json["instance"].toInt()};
    return true;
}

QJsonValue writeValue(const TSidebarWidgetEntry& entry)
{
    using enum shared::EWidgetType;
    const auto* const widget = std::ranges::find(SidebarWidgets, entry.widgetType, &TSidebarWidget::type);
    QJsonObject object;
    if (widget != std::end(SidebarWidgets))
        object["type"] = widget->layoutName;
    if (entry.widgetType == BattleList || entry.widgetType == Container)
        object["instance"] = entry.instance;
    return object;
}

}
