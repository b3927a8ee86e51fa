#include "gamewindow/store/storeconfigurationdialogcontrollers.h"

#include "shared/clientconstants.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

void THirelingConfigurationDialogController::showDialog(store::TOfferID newOfferId)
{
    close();
    offerId = newOfferId;
    ensureItemCreated();
    show();
}

void THirelingConfigurationDialogController::requestHireling(const QString& HirelingName, int Sex)
{
    if (contentItem && !HirelingName.isEmpty())
        closeAndAnswer([&] { emit hirelingConfigurationDone(offerId, HirelingName, Sex); });
}

void TMainCharacterChangeDialogController::showDialog(
    store::TOfferID newOfferId, const std::vector<store::TPossibleMainCharacterInformation>& characters)
{
    close();
    offerId = newOfferId;
    for (const auto& character : characters)
        candidates.push_back(std::make_unique<TQmlPossibleMainChar>(character));
    ensureItemCreated();
    show();
}

void TMainCharacterChangeDialogController::close()
{
    // They go when the document reads them no more.
    releaseLater(std::exchange(candidates, {}));
    TDialogControllerBase::close();
}

void TMainCharacterChangeDialogController::requestMainCharChange(const QString& ChosenCharacter)
{
    if (!contentItem || ChosenCharacter.isEmpty())
        return;
    const QString name = ChosenCharacter;
    closeAndAnswer([&] { emit mainCharChangeConfirmed(offerId, name); });
}

void TTransferCreditsDialogController::showDialog(store::TStoreCredits transferable, store::TStoreCredits packetSize)
{
    close();
    transferableCredits = transferable;
    creditPacketSize = packetSize;
    ensureItemCreated();
    show();
}

int TTransferCreditsDialogController::getMaximumNameLength() const
{
    return shared::MaximumCharacterNameLength;
}

void TTransferCreditsDialogController::requestTransfer(const QString& Receipient, int TransferAmount)
{
    if (contentItem)
        closeAndAnswer([&] { emit transferRequested(Receipient, TransferAmount); });
}

QString TTransferCreditsDialogController::formatCreditNumber(int Value) const
{
    return shared::formatNumberWithSeparators(Value);
}

}
