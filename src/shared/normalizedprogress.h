#pragma once

#include <QMetaType>

namespace velmo::shared {

/// How far a job is, in units of its own.
struct NormalizedProgress {
    qint32 done = 0;
    qint32 total = 0;

    friend bool operator==(const NormalizedProgress&, const NormalizedProgress&) = default;
};

}

Q_DECLARE_METATYPE(velmo::shared::NormalizedProgress)
