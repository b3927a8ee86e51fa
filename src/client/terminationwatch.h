#pragma once

#include <QObject>

namespace velmo::client {

/// Tells when the program is asked to end from outside: by the shutdown of the computer (SIGTERM), by Ctrl+C (SIGINT)
/// or by the end of its terminal (SIGHUP). There is one at most.
class TTerminationWatch : public QObject {
    Q_OBJECT

public:
    TTerminationWatch();
    ~TTerminationWatch() override;

signals:
    void terminationRequested();
};

}
