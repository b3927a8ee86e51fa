#include "gamewindow/loadingtext.h"

namespace velmo::gamewindow {

QString loadingText(const shared::TAwaitedAnswers<>& answers)
{
    if (answers.areOnTheWay())
        return qtTrId("data_loading_wait");
    return answers.haveNotCome() ? qtTrId("data_not_received") : QString();
}

}
