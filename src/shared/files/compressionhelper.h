#pragma once

#include "shared/files/zlibinflatewrapper.h"

#include <QByteArray>

namespace velmo::shared {

/// Inflates the compressed packets of a session, by whichever of its connections they come.
class TCompressionHelper {
public:
    /// Needs initialize first. Damaged data gives what could be inflated of it; lastResult tells.
    QByteArray decompress(const QByteArray& data);

    /// Returns a zlib code; the mode is explained at TZlibInflateWrapper.
    int initialize(bool finishMode);
    bool isInitialized() const;

    /// The zlib code of the last decompress, 0 for success.
    int lastResult() const { return result; }

private:
    TZlibInflateWrapper inflater;
    int result = 0;
};

}
