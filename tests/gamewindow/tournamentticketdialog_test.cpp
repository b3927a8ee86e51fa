#include "dialogwindow.h"
#include "gamewindow/tournament/tournamentticketconfigurationdialogcontroller.h"
#include "store/storeprotocolmessagehandler.h"
#include "store/storestorage.h"
#include "testsession.h"
#include "tournament/tournamentstorages.h"

using velmo::gamewindow::TTournamentTicketConfigurationDialogController;
using velmo::tournament::TTournamentInformationStorage;

class TournamentTicketDialog : public DialogWindow {};

TEST_F(TournamentTicketDialog, IsReadBeforeItsTicketIsBought)
{
    const auto session = std::make_shared<TTestSession>();
    session->storeProtocolMessageHandler = std::make_shared<velmo::store::TStoreProtocolMessageHandler>(nullptr);
    session->storeStorage = std::make_shared<velmo::store::TStoreStorage>();
    session->tournamentInformationStorage = std::make_shared<TTournamentInformationStorage>(session->clock);
    TTournamentTicketConfigurationDialogController dialog(view.engine(), window.root());
    dialog.setGameSession(session);

    const auto offerTicket = [&] {
        emit session->storeProtocolMessageHandler->requestTournamentTicketConfigurationDialog(
            7, "Anna", {.restrictedRegions = {"Europe"}, .vocations = {1}, .startingLocations = {"Harbour"}}, false);
    };

    {
        const TLongDoubleClick quickly;
        offerTicket();
        QTest::keyClick(&view, Qt::Key_Return);
        EXPECT_TRUE(dialog.isShown()) << "the second of two quick presses";
    }
    offerTicket();
    window.press(Qt::Key_Return);
    EXPECT_FALSE(dialog.isShown());
}
