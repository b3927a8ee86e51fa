#include "gamewindow/store/coinhistory.h"

#include "input/gameactions.h"
#include "store/storeprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace store;

constexpr int TransactionsPerPage = 26;

TCoinHistory::TCoinHistory(QQmlEngine* qmlEngine, QQuickItem* parentItem) : detailsDialog(qmlEngine, parentItem) {}

void TCoinHistory::setStore(const std::shared_ptr<TStoreStorage>& newStorage,
                            const std::shared_ptr<TStoreProtocolMessageHandler>& newHandler)
{
    connections.disconnectAll();
    storage = newStorage;
    handler = newHandler;
    connections.follow(storage, &TStoreStorage::transactionHistoryChanged, this,
                       &TCoinHistory::onTransactionHistoryChanged);
    connections.follow(storage, &TStoreStorage::transactionDetailsLoaded, this,
                       &TCoinHistory::onTransactionDetailsLoaded);
}

void TCoinHistory::openTransactionHistory()
{
    if (!handler)
        return;
    handler->openTransactionHistory(TransactionsPerPage);
    setLoading(true);
}

void TCoinHistory::requestPage(int step)
{
    if (handler)
        handler->requestTransactionHistoryPage(TransactionsPerPage,
                                               quint32(storage->getTransactionHistory().currentPage + step));
}

void TCoinHistory::onTransactionHistoryChanged()
{
    auto shown =
        std::exchange(page, std::make_unique<TQmlStoreTransactionHistoryPage>(storage->getTransactionHistory()));
    setLoading(false);
    emit transactionPageChanged();
    releaseLater(std::move(shown));
}

void TCoinHistory::setLoading(bool loading)
{
    if (std::exchange(isLoading, loading) != loading)
        emit transactionHistoryLoadingChanged();
}

void TCoinHistory::stopWaiting()
{
    setLoading(false);
    closeDetails();
}

void TCoinHistory::clear()
{
    isLoading = false;
    releaseLater(std::move(page));
}

// The details of a row

void TCoinHistory::requestTransactionDetailsAndShowPage(int TransactionID)
{
    detailsDialog.showDialog(quint32(TransactionID));
    emit publishGameAction(
        input::makeGameAction<input::TGameActionRequestTransactionDetailsFromServer>(quint32(TransactionID)));
}

void TCoinHistory::onTransactionDetailsLoaded()
{
    detailsDialog.setDetails(storage->getTransactionDetails());
}

}
