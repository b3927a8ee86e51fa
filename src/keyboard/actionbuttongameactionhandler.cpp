#include "keyboard/actionbuttongameactionhandler.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "keyboard/hotkeyactions.h"

namespace velmo::keyboard {

using namespace input;

TActionButtonGameActionHandler::TActionButtonGameActionHandler(
    std::shared_ptr<const config::TClientOptions> clientOptions, TSpellTest isSpell)
    : clientOptions(std::move(clientOptions)), isSpell(std::move(isSpell))
{
}

void TActionButtonGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    const auto* button = dynamic_cast<const payload::TActionButton*>(pGameAction.get());
    if (!button || pGameAction->getType() != EGameActionType::ActionButtonTriggered)
        return;

    const config::THotkeySet& hotkeys = clientOptions->getCurrentHotkeySet();
    const TGameActionPointer action =
        createGameActionForHotkeyActionSetting(hotkeys.actionBarMapping(button->actionBar, button->actionButton));
    if (!action)
        return;
    if (const auto chat = std::dynamic_pointer_cast<TGameActionSetCurrentChatChannelInputText>(action))
        chat->inLocalChat = isSpell(chat->text);
    emit publishGameAction(action);
}

}
