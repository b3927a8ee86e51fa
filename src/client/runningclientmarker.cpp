#include "client/runningclientmarker.h"

#include <cerrno>
#include <QStandardPaths>
#include <stdexcept>
#include <sys/file.h>

namespace velmo::client {

TRunningClientMarker::TRunningClientMarker() : file(filePath())
{
    if (!file.open(QIODevice::ReadWrite) || flock(file.handle(), LOCK_SH) != 0)
        throw std::runtime_error("The client can't mark that it runs: error " + std::to_string(errno));
}

QString TRunningClientMarker::filePath()
{
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) +
           "/Velmo-52f3fb16-0d45-45d4-978a-149b5692b074";
}

}
