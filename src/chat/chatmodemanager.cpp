#include "chat/chatmodemanager.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::chat {

void TChatModeManager::setChatMode(EChatMode mode)
{
    if (mode == chatMode)
        return;
    chatMode = mode;
    emit chatModeChanged();
}

void TChatModeManager::toggleChatMode()
{
    setChatMode(chatMode == EChatMode::Off ? EChatMode::On : EChatMode::Off);
}

void TChatModeManager::leaveTemporaryChatMode()
{
    if (chatMode == EChatMode::TemporarilyOn)
        setChatMode(EChatMode::Off);
}

void TChatModeManager::switchOnChatMode()
{
    if (chatMode == EChatMode::Off)
        setChatMode(EChatMode::On);
}

void TChatModeManager::switchChatMode(EChatMode requested)
{
    const bool isKnown = requested >= EChatMode::Off && requested <= EChatMode::TemporarilyOn;
    const bool isOnAnyway = requested == EChatMode::TemporarilyOn && chatMode != EChatMode::Off;
    if (isKnown && !isOnAnyway)
        setChatMode(requested);
}

void TChatModeManager::handleGameAction(std::shared_ptr<input::IGameAction> pGameAction)
{
    input::act(pGameAction, this,
               [this](const input::TGameActionSwitchChatMode& action) { switchChatMode(EChatMode(action.mode)); });
}

void TChatModeManager::onCurrentGamesessionDisconnected()
{
    leaveTemporaryChatMode();
}

}
