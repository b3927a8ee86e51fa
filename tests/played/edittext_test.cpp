#include "gamewindow/dialogwindow.h"
#include "gamewindow/edittextcontroller.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

using localworld::EFromClient;
using localworld::EToClient;
using localworld::TByteWriter;
using testing::ElementsAre;

using GuildMessage = DialogWindow;

TEST_F(GuildMessage, IsEditedAndSentBack)
{
    TPlayedGame game(options);
    game.enterWorld();
    velmo::gamewindow::TEditTextController dialog(view.engine(), window.root());
    dialog.setGameSession(game.session);

    game.serverSends(message(EToClient::EditGuildMessage).string("Meeting at eight"));
    ASSERT_TRUE(dialog.isShown());
    window.type("No ");
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(),
                ElementsAre(TByteWriter().u8(EFromClient::EditGuildMessage).string("No Meeting at eight")));
}
