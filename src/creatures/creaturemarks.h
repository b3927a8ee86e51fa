#pragma once

#include <QColor>
#include <vector>

namespace velmo::creatures {

/// The client's options for marks, copied here by the client object whenever they change: they are read for every
/// creature in every frame.
struct TCreatureMarkOptions {
    bool showFrames = true;
    bool showPvpFrames = true;
    /// The creature under the mouse lights up, and then needs no white frame.
    bool highlightTarget = true;
};

inline TCreatureMarkOptions creatureMarkOptions;

/// The coloured frames around a creature. A transparent colour is no mark.
struct TCreatureMarks {
    /// Attacked, followed or under the mouse.
    QColor frame = Qt::transparent;
    /// Set by the server until further notice.
    QColor secondary = Qt::transparent;
    /// Set by the server for a moment.
    QColor temporary = Qt::transparent;
    qint64 temporaryExpiry = 0;
    bool isTemporaryActive = false;

    // As far as the options allow.
    bool showsFrame() const { return creatureMarkOptions.showFrames && frame.alpha() > 0; }
    bool showsSecondary() const { return creatureMarkOptions.showPvpFrames && secondary.alpha() > 0; }
    bool showsTemporary() const { return creatureMarkOptions.showFrames && isTemporaryActive; }
};

/// The frames to draw, the outermost first. White is the frame of the creature under the mouse.
std::vector<QColor> collectCreatureMarkColors(const TCreatureMarks& marks, bool leaveOutWhite);

}
