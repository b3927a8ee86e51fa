#include "gamewindow/statusbar/statusdisplayswitches.h"

#include "config/clientoptions.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using config::EClientOption;

void addStatusDisplaySwitches(TContextMenuController& menu, config::TClientOptions& options)
{
    const auto toggle = [&menu, &options](EClientOption option) {
        options.setBoolOption(option, !options.getBoolOption(option));
        // With the last display goes the last of these menus.
        if (!options.getBoolOption(EClientOption::StatusBarEnabled) &&
            !options.getBoolOption(EClientOption::StatusPanelEnabled))
            emit menu.publishGameAction(
                input::makeGameAction<input::TGameActionSetStatusLine>(qtTrId("status_displays_hidden")));
    };
    const auto addSwitch = [&](const QString& text, EClientOption option) {
        TContextMenuEntryItem* entry = menu.addEntry(text);
        entry->checkable = true;
        entry->checked = options.getBoolOption(option);
        QObject::connect(entry, &TContextMenuEntryItem::triggered, &options, [toggle, option] { toggle(option); });
    };
    addSwitch(qtTrId("optionsmenu_statusbar_enabled"), EClientOption::StatusBarEnabled);
    addSwitch(qtTrId("optionsmenu_statuspanel_enabled"), EClientOption::StatusPanelEnabled);
}

}
