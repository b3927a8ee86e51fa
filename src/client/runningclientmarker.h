#pragma once

#include <QFile>

namespace velmo::client {

/// Shows other programs that a client is running, also a second one: each client holds a shared lock on one file of
/// the user's runtime folder. Whoever gets the file's exclusive lock without waiting knows that there is none. The
/// system drops the lock when the client ends, however it ends.
class TRunningClientMarker {
public:
    /// Throws std::runtime_error when the file can't be made or locked.
    TRunningClientMarker();

    static QString filePath();

private:
    QFile file;
};

}
