#include "gamewindow/blessings/blessingsdialogcontroller.h"

#include "game/igamesession.h"
#include "gamewindow/blessings/blessingdialogdata.h"
#include "input/gameactions.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using store::TStoreOpenParameters;

TBlessingsDialogController::TBlessingsDialogController(std::shared_ptr<game::TPremiumTimeStorage> premium,
                                                       QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), premium(std::move(premium))
{
}

TBlessingsDialogController::~TBlessingsDialogController()
{
    destroyItems();
}

void TBlessingsDialogController::onGameSessionChanged()
{
    if (gameSession)
        follow(gameSession->getBlessingsProtocolMessageHandler(),
               &game::TBlessingsProtocolMessageHandler::requestBlessingsDialog, this,
               &TBlessingsDialogController::showDialog);
}

void TBlessingsDialogController::showDialog(const game::TBlessingsDialogInfo& info)
{
    close();
    blessingsData = std::make_unique<game::TQmlBlessingDialogData>(info, premium);
    ensureItemCreated();
    show();
}

void TBlessingsDialogController::close()
{
    // The document reads it until it is closed.
    const auto shown = std::move(blessingsData);
    TSessionDialog::close();
}

void TBlessingsDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/BlessingsDialog.qml");
}

QObject* TBlessingsDialogController::getBlessingsData() const
{
    return blessingsData.get();
}

void TBlessingsDialogController::requestOpenStoreWithPremiumCategory()
{
    openStore(TStoreOpenParameters::atPremiumTime());
}

void TBlessingsDialogController::requestOpenStoreWithBlessingOffer(int blessingId)
{
    if (const auto offerType = game::blessingOfferType(blessingId))
        openStore(TStoreOpenParameters::atOfferType(*offerType));
}

void TBlessingsDialogController::openStore(const TStoreOpenParameters& place)
{
    closeAndAnswer([&] { emit publishGameAction(input::makeGameAction<input::TGameActionOpenStore>(place)); });
}

}
