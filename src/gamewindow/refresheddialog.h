#pragma once

#include "gamewindow/dialogwait.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "shared/awaitedanswers.h"

namespace velmo::gamewindow {

/// A dialog that opens with what the server sends: when the player has asked for it, and after each change that he
/// makes in it. Answers that come after he has closed it don't open it again, unless he has asked anew, or has used or
/// said something since: that may open it, too. Nor does one open it that he no longer waits for; see TDialogWait. A
/// derived class opens nothing unless answers.receive(), and calls answers.ask() for each request that isn't a game
/// action of its own.
class TRefreshedDialog : public TSessionDialog<> {
    Q_OBJECT

public:
    using TSessionDialog::TSessionDialog;

    void close() override;

protected:
    void onGameSessionChanged() override;
    /// Whether the server answers such a game action with what the dialog shows.
    virtual bool isRequest(int /*gameActionType*/) const { return false; }
    /// What the server opens after that is meant to be seen.
    void closeForServer();

    shared::TAwaitedAnswers<> answers{[this] { onAnswersChanged(); }};

private:
    void onAnswersChanged();
    void onGameAction(const std::shared_ptr<input::IGameAction>& action);

    void onTurnedAway();

    /// For the dialog to open. When nothing comes, the status line says so.
    TDialogWait wait{[this] { onTurnedAway(); }};
    /// He has turned to something else, and the answer is still on its way.
    bool isLateAnswerUnwanted = false;
};

}
