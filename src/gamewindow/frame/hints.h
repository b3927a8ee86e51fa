#pragma once

#include <optional>
#include <QDateTime>
#include <QString>
#include <vector>

namespace velmo::gamewindow {

/// One of the hints from which the start screen chooses.
struct THint {
    QString title;
    /// As it came.
    QString richText;
    /// Null for a hint without this limit.
    QDateTime displayAfter;
    QDateTime displayUntil;
    /// An emergency that is over stays in the document with false, and is never shown.
    bool hasEmergencyKey = false;
    bool emergency = false;

    /// What a document may show of the text.
    QString shownText() const;
};

/// Reads the downloaded hints and leaves out those without a text. Nothing and a warning for a document that is no
/// JSON.
std::vector<THint> parseHints(const QByteArray& document);

/// An emergency goes before a hint that is meant for these days, and that before one without dates.
std::optional<THint> selectHint(const std::vector<THint>& hints, const QDateTime& now);

}
