#pragma once

#include <map>
#include <memory>
#include <QString>

namespace velmo::config {
struct THotkeyActionSetting;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::keyboard {

using TGameActionPointer = std::shared_ptr<input::IGameAction>;

/// The actions that keys and the buttons of the action bars can be bound to, by the names that the hotkey options
/// know them by. The names for walking have no action: TPlayerMovementInputInterpreter looks for their keys.
const std::map<QString, TGameActionPointer>& hotkeyActions();

/// Null for a setting that does nothing. Named actions are the same object every time, so don't change it.
TGameActionPointer createGameActionForHotkeyActionSetting(const config::THotkeyActionSetting& setting);

}
