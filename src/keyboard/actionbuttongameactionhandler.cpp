#include "keyboard/actionbuttongameactionhandler.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "keyboard/hotkeyactions.h"

#include <set>

namespace velmo::keyboard {

using namespace input;

namespace {
const payload::TActionButton* triggeredButton(const TGameActionPointer& action)
{
    return action && action->getType() == EGameActionType::ActionButtonTriggered
               ? dynamic_cast<const payload::TActionButton*>(action.get())
               : nullptr;
}

/// Null when the button does nothing. In a loaded backup, buttons can trigger each other, even in a ring.
TGameActionPointer findActionBehind(const payload::TActionButton* button, const config::THotkeySet& hotkeys)
{
    std::set<std::pair<int, int>> triggered;
    TGameActionPointer action;
    for (; button; button = triggeredButton(action)) {
        if (!triggered.emplace(button->actionBar, button->actionButton).second)
            return nullptr;
        action =
            createGameActionForHotkeyActionSetting(hotkeys.actionBarMapping(button->actionBar, button->actionButton));
    }
    return action;
}
}

TActionButtonGameActionHandler::TActionButtonGameActionHandler(
    std::shared_ptr<const config::TClientOptions> clientOptions, TSpellTest isSpell)
    : clientOptions(std::move(clientOptions)), isSpell(std::move(isSpell))
{
}

void TActionButtonGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    const TGameActionPointer action =
        findActionBehind(triggeredButton(pGameAction), clientOptions->getCurrentHotkeySet());
    if (!action)
        return;
    if (const auto chat = std::dynamic_pointer_cast<TGameActionSetCurrentChatChannelInputText>(action))
        chat->inLocalChat = isSpell(chat->text);
    emit publishGameAction(action);
}

}
