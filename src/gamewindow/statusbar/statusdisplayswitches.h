#pragma once

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

class TContextMenuController;

/// The two entries that show and hide the status bar and the panel of hit points and mana. Both have them in their
/// menus, so that each brings the other back.
void addStatusDisplaySwitches(TContextMenuController& menu, config::TClientOptions& options);

}
