#include "shared/qtconnectionmanager.h"

namespace velmo::shared {

void TQtConnectionManager::disconnectAll()
{
    for (const auto& connection : connections)
        QObject::disconnect(connection);
    connections.clear();
}

}
