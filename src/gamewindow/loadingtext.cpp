#include "gamewindow/loadingtext.h"

namespace velmo::gamewindow {

QString loadingText(bool areOnTheWay, bool haveNotCome)
{
    if (areOnTheWay)
        return qtTrId("data_loading_wait");
    return haveNotCome ? qtTrId("data_not_received") : QString();
}

}
