#pragma once

#include <QString>
#include <vector>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

struct TContextMenuLabel {
    QString text;
    /// Stands at the right.
    QString hint;
};

/// What the context menu calls a game action.
TContextMenuLabel contextMenuLabel(const input::IGameAction& action);

/// Layouts for arrangeGameActionsForContextMenu. Each names the types of all entries that its menu can have, in their
/// order, whoever provides them.
namespace contextmenus {

extern const std::vector<int> Map;
extern const std::vector<int> BattleList;
/// An object in a window.
extern const std::vector<int> Object;
/// One that is worn or was found by a search: there is no window in whose place it could open.
extern const std::vector<int> ObjectOutsideWindows;
/// Objects of which only the type is known, in the stash and in searches.
extern const std::vector<int> ObjectType;
extern const std::vector<int> ChatLine;
extern const std::vector<int> ChatTab;
extern const std::vector<int> Vip;
extern const std::vector<int> MinimapMark;

}

}
