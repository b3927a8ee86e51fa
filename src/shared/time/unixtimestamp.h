#pragma once

#include <QMetaType>

namespace velmo::shared {

/// A point in time that can't be mixed up with a duration.
struct TUnixTimestamp {
    /// Since 1970, UTC.
    qint64 seconds = 0;

    friend auto operator<=>(const TUnixTimestamp&, const TUnixTimestamp&) = default;
};

}

Q_DECLARE_METATYPE(velmo::shared::TUnixTimestamp)
