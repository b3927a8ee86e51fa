#include "gamewindow/depot/clickedoutsideeventfilter.h"

namespace velmo::gamewindow {

bool TClickedOutsideEventFilter::eventFilter(QObject*, QEvent* event)
{
    const QEvent::Type type = event->type();
    const bool isButton =
        type == QEvent::MouseButtonPress || type == QEvent::MouseButtonRelease || type == QEvent::MouseButtonDblClick;
    if (isButton && watchedItem &&
        !watchedItem->contains(watchedItem->mapFromScene(static_cast<QMouseEvent*>(event)->windowPos())))
        emit clickedOutside();
    return false;
}

}
