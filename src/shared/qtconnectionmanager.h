#pragma once

#include "shared/guardedconnection.h"

#include <vector>

namespace velmo::shared {

/// Owns Qt connections that must end together, for example those to the current game session. Make it a
/// member: its destruction ends them too, even when the senders live on.
class TQtConnectionManager {
public:
    TQtConnectionManager() = default;
    TQtConnectionManager(const TQtConnectionManager&) = delete;
    TQtConnectionManager& operator=(const TQtConnectionManager&) = delete;
    ~TQtConnectionManager() { disconnectAll(); }

    /// Connects until disconnectAll. The sender is any kind of pointer, and may be empty: then there is nothing to
    /// hear. What the slot throws is logged.
    template <typename TSender, typename TSignal, typename TReceiver, typename TSlot>
    void follow(const TSender& sender, TSignal signal, TReceiver* receiver, TSlot slot,
                Qt::ConnectionType type = Qt::AutoConnection)
    {
        if (sender)
            connections.push_back(connectGuarded(&*sender, signal, receiver, slot, type));
    }

    void disconnectAll();

private:
    std::vector<QMetaObject::Connection> connections;
};

}
