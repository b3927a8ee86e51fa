#pragma once

#include <QJsonArray>

namespace velmo::news {

/// The newest few hundred of a service's list, the latest date last. A shorter list stays as it is. The date is the
/// number under this key. Nobody reads more, and endless lists would keep the client busy for minutes.
QJsonArray newestEntries(const QJsonArray& list, const QString& dateKey);

}
