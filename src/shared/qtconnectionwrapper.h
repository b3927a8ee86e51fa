#pragma once

#include "shared/qtconnectionmanager.h"

#include <QTimer>

namespace velmo::shared {

/// Passes the first activation of its sources on as one signal, one turn of the event loop later. All
/// further activations are swallowed until reset.
class TQtConnectionWrapper : public QObject {
    Q_OBJECT

public:
    TQtConnectionWrapper();

    /// Forgets earlier activations, also one that is still to be passed on.
    void reset();

    /// Where the owner keeps its connections from the sources to onSignalEmitted.
    TQtConnectionManager sourceConnections;

public slots:
    void onSignalEmitted();

signals:
    void signal();

private:
    QTimer timer;
    int count = 0;
};

}
