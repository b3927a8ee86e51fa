#include "gamewindow/widgets/removedsidebars.h"

namespace velmo::gamewindow {

using config::TSidebarOptions;
using config::TSidebarWidgetEntry;
using shared::EWidgetType;

namespace {

config::TBattleListID putBack(const config::TBattleListWidgetOptions& record, TSidebarOptions& options)
{
    if (record.isPrimary)
        return TSidebarOptions::PrimaryBattleList;
    if (record.isPartyView)
        return TSidebarOptions::PartyBattleList;
    config::TBattleListID number = 0;
    while (options.getBattleListWidgetOptions().contains(number))
        ++number;
    options.setBattleListWidgetOptions(number, record);
    return number;
}

}

void TRemovedSidebars::keep(shared::TSidebarID sidebar, TEntries widgets, const TSidebarOptions& options)
{
    const TSidebarOptions::TBattleLists& records = options.getBattleListWidgetOptions();
    std::erase_if(widgets, [&records](const TSidebarWidgetEntry& entry) {
        return entry.widgetType == EWidgetType::Container || (entry.widgetType == EWidgetType::BattleList &&
                                                              !records.contains(config::TBattleListID(entry.instance)));
    });
    sidebars[sidebar] = {std::move(widgets), records};
}

TRemovedSidebars::TEntries TRemovedSidebars::takeBack(shared::TSidebarID sidebar, TSidebarOptions& options)
{
    TRemovedSidebar removed = std::exchange(sidebars[sidebar], {});
    for (TSidebarWidgetEntry& entry : removed.widgets) {
        if (entry.widgetType == EWidgetType::BattleList)
            entry.instance = putBack(removed.battleLists.at(config::TBattleListID(entry.instance)), options);
    }
    return removed.widgets;
}

}
