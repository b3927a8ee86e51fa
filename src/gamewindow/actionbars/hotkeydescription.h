#pragma once

#include "config/hotkeyoptions.h"
#include "container/objectappearanceinstanceinfostorage.h"

namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// "Use apple on yourself". An object whose name is still empty gets a general word.
QString useObjectText(config::EHotkeyUseObjectType useType, const QString& objectName, bool isEquipped = false);

/// For a key that presses the button of an action bar, what lies on that; else the setting itself.
const config::THotkeyActionSetting& hotkeyEffect(const config::THotkeyActionSetting& setting,
                                                 const config::THotkeySet& preset);

/// What a key does, in the player's words, such as "Cast Mend Wounds". For the button of an action bar this tells what
/// lies on it in the preset: "Button 1.05: Use apple". Objects have names only in a session.
QString hotkeyActionSettingText(const config::THotkeyActionSetting& setting, const config::THotkeySet& preset,
                                const game::IGameSession* session);

/// In full, such as "Shift+Tab".
QString hotkeyText(const QKeySequence& key);

container::TObjectKey hotkeyObject(const config::THotkeyActionSetting& setting, const game::IGameSession& session);
/// Empty until the server has told it, and without a session.
QString hotkeyObjectName(const config::THotkeyActionSetting& setting, const game::IGameSession* session);

}
