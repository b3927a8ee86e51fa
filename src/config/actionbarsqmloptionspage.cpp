#include "config/actionbarsqmloptionspage.h"

#include "config/clientoptions.h"

namespace velmo::config {

void TActionBarsQMLOptionsPage::load(const TClientOptions& options)
{
    showActionBar1 = options.getBoolOption(EClientOption::ActionBarShowAction1);
    showActionBar2 = options.getBoolOption(EClientOption::ActionBarShowAction2);
    isLocked = options.getBoolOption(EClientOption::ActionBarLocked);
    showHotkey = options.getBoolOption(EClientOption::ActionButtonShowHotkey);
    showAmount = options.getBoolOption(EClientOption::ActionButtonShowAmount);
    showSpellParameters = options.getBoolOption(EClientOption::ActionButtonShowSpellParameters);
    showCooldown = options.getBoolOption(EClientOption::ActionButtonShowGraphicalCooldown);
    showCooldownNumber = options.getBoolOption(EClientOption::ActionButtonShowCooldownNumber);
    allowTooltip = options.getBoolOption(EClientOption::ActionButtonAllowTooltip);
    emit changed();
}

void TActionBarsQMLOptionsPage::untickClearing()
{
    clearActionBar1 = clearActionBar2 = false;
    emit changed();
}

}
