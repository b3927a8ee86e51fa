#pragma once

#include <QString>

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

}
