#include "gamewindow/store/marketcointransactiondetailsdialogcontroller.h"

#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

QString TQmlChildTransaction::dateString() const
{
    return shared::formatDateTime(part.date, true);
}

void TMarketCoinTransactionDetailsDialogController::showDialog(quint32 transactionId)
{
    requestedTransactionId = transactionId;
    ensureItemCreated();
    show();
}

void TMarketCoinTransactionDetailsDialogController::setDetails(const store::TTransactionDetails& newDetails)
{
    if (!contentItem || newDetails.transactionId != requestedTransactionId)
        return;
    details = newDetails;
    replaceParts(details.multiple.parts);
    transactionLoaded = true;
    emit transactionLoadedChanged();
}

void TMarketCoinTransactionDetailsDialogController::close()
{
    replaceParts({});
    transactionLoaded = false;
    TDialogControllerBase::close();
}

void TMarketCoinTransactionDetailsDialogController::replaceParts(
    const std::vector<store::TTransactionDetails::TPart>& newParts)
{
    TQmlRows<TQmlChildTransaction> rows;
    for (const auto& part : newParts)
        rows.push_back(std::make_unique<TQmlChildTransaction>(part));
    showRows(parts, std::move(rows), this, &TMarketCoinTransactionDetailsDialogController::dataChanged);
}

QString TMarketCoinTransactionDetailsDialogController::singleTransactionDate() const
{
    return shared::formatDateTime(details.single.date, true);
}

}
