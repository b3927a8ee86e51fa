#include "gamewindow/blessings/blessingsdialogcontroller.h"

#include "game/igamesession.h"
#include "gamewindow/blessings/blessingdialogdata.h"
#include "input/gameactions.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using store::TStoreOpenParameters;

TBlessingsDialogController::TBlessingsDialogController(std::shared_ptr<game::TPremiumTimeStorage> premium,
                                                       QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TRefreshedDialog(qmlEngine, parentItem), premium(std::move(premium))
{
}

TBlessingsDialogController::~TBlessingsDialogController()
{
    destroyItems();
}

void TBlessingsDialogController::onGameSessionChanged()
{
    using THandler = game::TBlessingsProtocolMessageHandler;
    TRefreshedDialog::onGameSessionChanged();
    const auto handler = gameSession ? gameSession->getBlessingsProtocolMessageHandler() : nullptr;
    follow(handler, &THandler::sendBlessingsDialog, this, [this] { answers.ask(); });
    follow(handler, &THandler::requestBlessingsDialog, this, &TBlessingsDialogController::showDialog);
}

void TBlessingsDialogController::showDialog(const game::TBlessingsDialogInfo& info)
{
    if (!answers.receive())
        return;
    // Other answers that are on the way say the same.
    close();
    blessingsData = std::make_unique<game::TQmlBlessingDialogData>(info, premium);
    ensureItemCreated();
    show();
}

void TBlessingsDialogController::close()
{
    // It goes after the document that reads it.
    const auto shown = std::move(blessingsData);
    TRefreshedDialog::close();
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
