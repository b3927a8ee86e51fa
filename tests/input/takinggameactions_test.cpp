#include "input/gameactions.h"
#include "input/takinggameactions.h"

#include <gmock/gmock.h>

using namespace velmo::input;
using testing::ElementsAre;

namespace {

struct TTaker {
    void take(const std::shared_ptr<IGameAction>& action)
    {
        using T = TTaker;
        act(action, this, &T::copy, &T::confirm, on(EGameActionType::ReportBot, &T::report),
            on(EGameActionType::StartLenshelp, &T::help),
            on(EGameActionType::StopLenshelp, [this] { taken += "stop"; }),
            on(EGameActionType::ReportName, [this](const payload::TCharacter& who) { taken += who.characterName; }));
    }

    void copy(const TGameActionCopyTextToClipboard& action) { taken += "copy " + action.text; }
    void confirm(const std::shared_ptr<TGameActionRequestConformationForCopyingTextToClipboard>& action)
    {
        taken += "confirm " + action->text;
    }
    void report(const TGameActionReportCharacter& action) { taken += "bot " + action.characterName; }
    void help() { taken += "help"; }

    QStringList taken;
};

}

TEST(TakingGameActions, EachReachesTheOperationOfItsType)
{
    TTaker taker;
    taker.take(nullptr);
    taker.take(makeGameAction<TGameActionCopyTextToClipboard>("a"));
    taker.take(makeGameAction<TGameActionRequestConformationForCopyingTextToClipboard>("b"));
    taker.take(makeGameAction<TGameActionReportCharacter>(EGameActionType::ReportName, "Tilda"));
    taker.take(makeGameAction<TGameActionReportCharacter>(EGameActionType::ReportBot, "Aldric"));
    taker.take(makeGameAction<TGameActionSimple>(EGameActionType::StartLenshelp));
    taker.take(makeGameAction<TGameActionSimple>(EGameActionType::StopLenshelp));
    EXPECT_THAT(taker.taken, ElementsAre("copy a", "confirm b", "Tilda", "bot Aldric", "help", "stop"));

    EXPECT_THROW(taker.take(makeGameAction<TGameActionSimple>(EGameActionType::ReportBot)), std::bad_cast);
}
