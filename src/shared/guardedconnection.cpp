#include "shared/guardedconnection.h"

namespace velmo::shared {

void logFailedSlot(TCountingLog& log, const QObject& receiver, const QMetaMethod& signal, const std::exception& error)
{
    log.critical(QStringLiteral("%1 could not handle %2").arg(receiver.metaObject()->className(), signal.name()),
                 QString::fromUtf8(error.what()));
}

}
