#pragma once

#include <QColor>

namespace velmo::worldmap {

/// What a creature sheds around itself, or the sky over the whole map.
struct TLight {
    /// 0 is dark. A creature's is its reach in fields, the sky's is full at 255.
    quint8 intensity = 0;
    QColor color;

    bool operator==(const TLight&) const = default;
};

}
