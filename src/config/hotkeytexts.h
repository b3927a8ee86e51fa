#pragma once

#include <optional>
#include <QStringList>
#include <vector>

namespace velmo::config {

/// "Button 1.04".
QString actionButtonName(int bar, int button);
/// The bar and the button that an action presses; nothing for another action.
std::optional<std::pair<int, int>> actionButtonOf(const QString& action);

/// The name of the action that a text "hotkey_action_..." describes.
const char* hotkeyActionOf(const char* textKey);

/// What a named action does, in the player's words; its name for an unknown one.
QString hotkeyActionText(const QString& action);

/// Actions that the player finds below one heading, by their names.
struct THotkeyActionGroup {
    QString caption;
    QStringList actions;
};

/// All named actions but the buttons of the action bars.
std::vector<THotkeyActionGroup> hotkeyActionGroups();

}
