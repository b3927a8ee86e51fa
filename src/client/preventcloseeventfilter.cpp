#include "client/preventcloseeventfilter.h"

#include <QEvent>

namespace velmo::client {

bool TPreventCloseEventFilter::eventFilter(QObject*, QEvent* event)
{
    if (!armed || event->type() != QEvent::Close)
        return false;
    // Whoever closes the window would take an accepted event for success.
    event->ignore();
    emit preventedClose();
    return true;
}

}
