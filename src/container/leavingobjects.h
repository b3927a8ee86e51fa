#pragma once

#include "container/containertypes.h"

#include <algorithm>

namespace velmo::container {

/// What the player has moved away and the server still has to. He no longer sees it in its old place, and the next one
/// has moved up. So several quick drags out of one slot move several things. A refusal brings it back, and so does
/// silence.
class TLeavingObjects : public QObject {
    Q_OBJECT

public:
    void set(TObjects objects)
    {
        if (std::exchange(leaving, objects) != objects)
            emit changed();
    }
    TObjects removedFrom(TObjects objects) const
    {
        std::erase_if(objects, [this](const auto& object) { return std::ranges::count(leaving, object) != 0; });
        return objects;
    }

signals:
    void changed();

private:
    TObjects leaving;
};

}
