#include "gamewindow/statusbar/statusdisplayswitches.h"

#include "config/clientoptions.h"
#include "gamewindow/contextmenucontroller.h"

namespace velmo::gamewindow {

void addStatusDisplaySwitches(TContextMenuController& menu, config::TClientOptions& options)
{
    const auto addSwitch = [&](const QString& text, config::EClientOption option) {
        TContextMenuEntryItem* entry = menu.addEntry(text);
        entry->checkable = true;
        entry->checked = options.getBoolOption(option);
        QObject::connect(entry, &TContextMenuEntryItem::triggered, &options,
                         [&options, option] { options.setBoolOption(option, !options.getBoolOption(option)); });
    };
    addSwitch(qtTrId("optionsmenu_statusbar_enabled"), config::EClientOption::StatusBarEnabled);
    addSwitch(qtTrId("optionsmenu_statuspanel_enabled"), config::EClientOption::StatusPanelEnabled);
}

}
