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

/// The actions that the hotkey options know by name. The names for walking have no action:
/// TPlayerMovementInputInterpreter looks for their keys.
const std::map<QString, TGameActionPointer>& hotkeyActions();

/// Null when there is nothing to publish. Named actions are the same object every time, so don't change it.
TGameActionPointer createGameActionForHotkeyActionSetting(const config::THotkeyActionSetting& setting);

}
