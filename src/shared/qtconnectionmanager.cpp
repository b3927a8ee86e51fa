#include "shared/qtconnectionmanager.h"

namespace shared {

TQtConnectionManager::~TQtConnectionManager()
{
    disconnectAll();
}

void TQtConnectionManager::addConnection(const QMetaObject::Connection& connection)
{
    connections.push_back(connection);
}

void TQtConnectionManager::disconnectAll()
{
    for (const auto& connection : connections)
        QObject::disconnect(connection);
    connections.clear();
}

}
