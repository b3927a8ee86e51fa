#pragma once

#include "chat/chatmodemanager.h"
#include "config/clientoptions.h"

namespace velmo::keyboard {

/// Those of the current preset for the chat as it is now, on or off.
inline std::vector<config::THotkeyBinding> currentHotkeyBindings(const config::TClientOptions& clientOptions,
                                                                 const chat::TChatModeManager& chatModeManager)
{
    return clientOptions.getCurrentHotkeySet().bindings(chatModeManager.isOn());
}

}
