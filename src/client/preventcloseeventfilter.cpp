#include "client/preventcloseeventfilter.h"

#include <QEvent>

namespace velmo::client {

bool TPreventCloseEventFilter::eventFilter(QObject*, QEvent* event)
{
    if (!armed || event->type() != QEvent::Close)
        return false;
    // The window takes an accepted event for its permission to close.
    event->ignore();
    emit preventedClose();
    return true;
}

}
