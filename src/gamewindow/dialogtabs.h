#pragma once

#include "gamewindow/idialogtabpage.h"

#include <map>

namespace velmo::gamewindow {

/// Owns the pages of a dialog with tabs, and shows one at a time. ETab is the dialog's enumeration of its tabs, whose 0
/// stands for none; TPage is what its pages have in common. The dialog shows the wanted tab when it opens and none when
/// it closes, and tells its VelmoTabBar of each change.
template <typename ETab, typename TPage = IDialogTabPage>
class TDialogTabs {
public:
    /// Returns the page, for what the dialog wants of this one only.
    template <typename TAdded>
    TAdded& add(ETab tab, std::unique_ptr<TAdded> page)
    {
        TAdded& added = *page;
        pages[tab] = std::move(page);
        return added;
    }

    /// Null for a tab without a page.
    TPage* pageOf(ETab tab) const
    {
        const auto found = pages.find(tab);
        return found != pages.end() ? found->second.get() : nullptr;
    }

    /// In the order of ETab.
    template <typename TFunction>
    void forEach(TFunction function) const
    {
        for (const auto& [tab, page] : pages)
            function(*page);
    }

    ETab current() const { return currentTab; }

    /// Hides the page that is left before it shows the next one. For a tab without a page none is shown.
    void show(ETab tab)
    {
        if (TPage* const left = pageOf(currentTab))
            left->hideDialogTab();
        TPage* const shown = pageOf(tab);
        currentTab = shown ? tab : ETab(0);
        if (shown)
            shown->showDialogTab();
    }

private:
    std::map<ETab, std::unique_ptr<TPage>> pages;
    ETab currentTab = ETab(0);
};

}
