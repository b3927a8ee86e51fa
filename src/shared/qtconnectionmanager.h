#pragma once

#include <QObject>
#include <vector>

namespace shared {

/// Owns Qt connections that must end together, for example those to the current game session. Make it a
/// member: its destruction ends them too, even when the senders live on.
class TQtConnectionManager {
public:
    TQtConnectionManager() = default;
    TQtConnectionManager(const TQtConnectionManager&) = delete;
    TQtConnectionManager& operator=(const TQtConnectionManager&) = delete;
    virtual ~TQtConnectionManager();

    void addConnection(const QMetaObject::Connection& connection);
    void disconnectAll();

private:
    std::vector<QMetaObject::Connection> connections;
};

}
