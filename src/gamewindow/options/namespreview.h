#pragma once

#include "overlays/creaturehudoverlaycontroller.h"

#include <array>

namespace velmo::gamewindow {

/// The player's character and three others, with names and bars as the options make them look.
class TNamesPreview : public QObject {
    Q_OBJECT
    /// A TCreatureHUDQmlRenderInfo for each, from left to right as they stand in the picture.
    Q_PROPERTY(QVariantList creatures READ getCreatures CONSTANT)

public:
    using QObject::QObject;

    void load(const config::TClientOptions& options);

    QVariantList getCreatures();

private:
    static constexpr int CreatureCount = 4;

    std::array<worldmap::TCreatureHUDQmlRenderInfo, CreatureCount> creatures;
};

}
