#include "gamewindow/loadingtext.h"

namespace velmo::gamewindow {

QString loadingText(bool areOnTheWay, bool haveNotCome)
{
    if (areOnTheWay)
        return QT_TRID_NOOP("data_loading_wait");
    return haveNotCome ? QT_TRID_NOOP("data_not_received") : QString();
}

}
