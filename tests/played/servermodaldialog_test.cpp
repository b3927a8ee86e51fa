#include "gamewindow/dialogwindow.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/smalldialogs/servermodaldialogcontroller.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

using localworld::EFromClient;
using localworld::EToClient;
using localworld::TByteWriter;
using testing::ElementsAre;

class ServerModalDialog : public DialogWindow {
protected:
    ServerModalDialog()
    {
        game.enterWorld();
        game.takeSent();
        dialog.setGameSession(game.session);
    }

    /// With the buttons 11 and 12, for Return and Escape.
    void open(quint32 id, const QByteArrayList& choices, bool hasPriority = false)
    {
        auto out = message(EToClient::ShowModalDialog).u32(id).string("Ferry").string("Where to?");
        out.u8(2).string("Go").u8(11).string("Stay").u8(12).u8(choices.size());
        for (const QByteArray& choice : choices)
            out.string(choice).u8(choice.size());
        game.serverSends(out.u8(1).u8(0).u8(hasPriority));
    }

    TPlayedGame game{options};
    velmo::gamewindow::TServerModalDialogController dialog{view.engine(), window.root()};
};

TEST_F(ServerModalDialog, OnlyTheLastOneIsAnswered)
{
    open(1, {});
    open(2, {"Isle", "Harbour"});
    // A double click only chooses.
    QTest::mouseDClick(&view, Qt::LeftButton, {}, view.activeFocusItem()->mapToScene({10, 10}).toPoint());
    window.press(Qt::Key_Down);
    window.press(Qt::Key_Return);
    open(3, {});
    window.press(Qt::Key_Escape);

    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::AnswerModalDialog).u32(2).u8(11).u8(7),
                                             TByteWriter().u8(EFromClient::AnswerModalDialog).u32(3).u8(12).u8(255)));
    EXPECT_FALSE(dialog.isShown());
}

TEST_F(ServerModalDialog, OutlastsItsSessionOnlyWithPriority)
{
    for (const bool hasPriority : {false, true}) {
        dialog.setGameSession(game.session);
        open(1, {}, hasPriority);
        dialog.setGameSession(nullptr);
        EXPECT_EQ(dialog.isShown(), hasPriority);
    }
    velmo::gamewindow::TMessageDialogController characterList(view.engine(), window.root());
    characterList.showMessage("Characters", "", velmo::gamewindow::createOkMessageDialogButtons());
    EXPECT_EQ(visibleContent()->property("caption"), "Ferry");
    window.press(Qt::Key_Return);
    EXPECT_FALSE(dialog.isShown());
    EXPECT_EQ(visibleContent()->property("caption"), "Characters");
    EXPECT_TRUE(game.takeSent().empty());
}
