#pragma once

#include <QDateTime>
#include <vector>

namespace shared {

/// One of the hints that the game window shows in turn.
struct THint {
    QString title;
    QString richText;
    /// Null for a hint without this limit.
    QDateTime displayAfter;
    QDateTime displayUntil;
    bool hasEmergency = false;
    bool emergency = false;
};

/// Reads the downloaded hints and leaves out those without a text. Nothing and a warning for a
/// document that is no JSON.
std::vector<THint> parseHints(const QByteArray& document);

}
