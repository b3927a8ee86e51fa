#include "gamewindow/dialogstackcontroller.h"

#include "gamewindow/dialogcontrollerbase.h"
#include "keyboard/eventfiltermanager.h"

#include <algorithm>
#include <QQuickWindow>

namespace velmo::gamewindow {

TDialogStackController::TDialogStackController(std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager)
    : eventFilterManager(std::move(eventFilterManager))
{
}

TDialogStackController::~TDialogStackController() = default;

bool TDialogStackController::isOpen(const TDialogControllerBase& dialog) const
{
    return std::ranges::any_of(std::initializer_list{&openDialogs, &asideDialogs},
                               [&](const auto* dialogs) { return std::ranges::count(*dialogs, &dialog) > 0; });
}

void TDialogStackController::open(TDialogControllerBase& dialog)
{
    if (openDialogs.empty() && dialog.parentItem && dialog.parentItem->window())
        itemWithKeyboard = dialog.parentItem->window()->activeFocusItem();

    forget(dialog);
    const auto above = dialog.staysOnTop ? openDialogs.end()
                                         : std::ranges::find(openDialogs, true, &TDialogControllerBase::staysOnTop);
    openDialogs.insert(above, &dialog);
    updateDialogStack();
}

void TDialogStackController::remove(TDialogControllerBase& dialog)
{
    forget(dialog);
    dialog.hideItems();
    updateDialogStack();
}

void TDialogStackController::forget(const TDialogControllerBase& dialog)
{
    for (auto* dialogs : {&openDialogs, &asideDialogs})
        std::erase(*dialogs, &dialog);
}

void TDialogStackController::stepAside()
{
    if (openDialogs.empty())
        return;
    openDialogs.back()->hideItems();
    asideDialogs.insert(asideDialogs.end(), openDialogs.begin(), openDialogs.end());
    openDialogs.clear();
    updateDialogStack();
}

void TDialogStackController::comeBack()
{
    while (openDialogs.empty() && !asideDialogs.empty())
        asideDialogs.back()->show();
    openDialogs.insert(openDialogs.begin(), asideDialogs.begin(), asideDialogs.end());
    asideDialogs.clear();
}

void TDialogStackController::updateDialogStack()
{
    // Whoever hears of the change may change the stack again, or destroy a dialog. The inner update then has done
    // everything, and the outer one ends.
    const int update = ++updateCount;
    updateKeyboard();

    const std::vector<TDialogControllerBase*> dialogs = openDialogs;
    for (TDialogControllerBase* dialog : dialogs) {
        if (update != updateCount)
            return;
        if (dialog == dialogs.back())
            dialog->showItems();
        else
            dialog->hideItems();
    }
    if (update == updateCount)
        emit dialogVisible(!dialogs.empty());
}

void TDialogStackController::updateKeyboard()
{
    if (!hasOpenDialogs() && itemWithKeyboard) {
        if (itemWithKeyboard->isVisible())
            itemWithKeyboard->forceActiveFocus(Qt::OtherFocusReason);
        itemWithKeyboard.clear();
    }
    if (eventFilterManager)
        eventFilterManager->setDialogOpen(hasOpenDialogs());
}

}
