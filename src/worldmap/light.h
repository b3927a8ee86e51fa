#pragma once

#include <QColor>

namespace velmo::worldmap {

/// What something sheds around itself, or the sky over the whole map.
struct TLight {
    /// 0 is dark. The sky's is full at 255, any other is the reach in fields.
    quint8 intensity = 0;
    QColor color;

    bool operator==(const TLight&) const = default;
};

}
