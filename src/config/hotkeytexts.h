#pragma once

#include <QString>

namespace velmo::config {

struct THotkeyActionSetting;

/// "Button 1.04".
QString actionButtonName(int bar, int button);

/// What a hotkey does, in the player's words. For an object this is only how it is used; its name is up to who
/// knows the objects.
QString hotkeyActionSettingText(const THotkeyActionSetting& setting);

}
