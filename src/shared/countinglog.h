#pragma once

#include <QHash>
#include <QString>

namespace velmo::shared {

/// For errors that may come again with every packet or frame: each text is logged the first time, and after that only
/// with its count, at the tenth time, the hundredth and so on.
class TCountingLog {
public:
    /// The details are told, but the text alone counts: take as details what differs each time.
    void critical(const QString& text, const QString& details = {});

private:
    QHash<QString, qint64> counts;
};

}
