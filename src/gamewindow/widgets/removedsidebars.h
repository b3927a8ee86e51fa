#pragma once

#include "config/sidebaroptions.h"

namespace velmo::gamewindow {

/// What stood in the sidebars that the player has taken away, until he adds them again or the session ends. A battle
/// list loses its record when it closes, so that is kept, too.
class TRemovedSidebars {
public:
    using TEntries = std::vector<config::TSidebarWidgetEntry>;

    /// Before the widgets close. Containers are left out: only the server opens them.
    void keep(shared::TSidebarID sidebar, TEntries widgets, const config::TSidebarOptions& options);
    /// From top to bottom, and only once. Secondary battle lists have new numbers, with their old records.
    TEntries takeBack(shared::TSidebarID sidebar, config::TSidebarOptions& options);
    void forget() { sidebars.clear(); }

private:
    struct TRemovedSidebar {
        TEntries widgets;
        config::TSidebarOptions::TBattleLists battleLists;
    };

    std::map<shared::TSidebarID, TRemovedSidebar> sidebars;
};

}
