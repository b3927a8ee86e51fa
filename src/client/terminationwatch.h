#pragma once

#include <QObject>

namespace velmo::client {

/// Tells when the program is asked to end from outside, as by the shutdown of the computer (SIGTERM). There is one at
/// most.
class TTerminationWatch : public QObject {
    Q_OBJECT

public:
    TTerminationWatch();
    ~TTerminationWatch() override;

signals:
    void terminationRequested();
};

}
