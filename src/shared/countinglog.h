#pragma once

#include <QHash>
#include <QString>

namespace shared {

/// For errors that may come again with every packet or frame: each text is logged the first time, and after that only
/// with its count, at the tenth time, the hundredth and so on.
class TCountingLog {
public:
    void critical(const QString& text);

private:
    QHash<QString, qint64> counts;
};

}
