#include "gamewindow/store/coinhistory.h"

#include "input/gameactions.h"
#include "store/storeprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace store;
using T = TCoinHistory;

constexpr int TransactionsPerPage = 26;

TCoinHistory::TCoinHistory(QQmlEngine* qmlEngine, QQuickItem* parentItem) : detailsDialog(qmlEngine, parentItem) {}

void T::setStore(const std::shared_ptr<TStoreStorage>& newStorage,
                 const std::shared_ptr<TStoreProtocolMessageHandler>& newHandler)
{
    connections.disconnectAll();
    storage = newStorage;
    handler = newHandler;
    connections.follow(storage, &TStoreStorage::transactionHistoryChanged, this, &T::onTransactionHistoryChanged);
    connections.follow(storage, &TStoreStorage::transactionDetailsLoaded, this, &T::onTransactionDetailsLoaded);
}

void T::openTransactionHistory()
{
    if (!handler)
        return;
    chosenPage.forget();
    handler->openTransactionHistory(TransactionsPerPage);
    answers.ask();
    emit opened();
}

void T::turnPage(int step)
{
    if (!handler)
        return;
    const TTransactionHistoryPage& shown = storage->getTransactionHistory();
    const int wanted = chosenPage.valueOr(shown.currentPage) + step;
    if (wanted < 0 || wanted >= shown.pageCount)
        return;
    chosenPage.set(wanted);
    answers.ask();
    handler->requestTransactionHistoryPage(TransactionsPerPage, quint32(wanted));
}

void T::onTransactionHistoryChanged()
{
    chosenPage.receive(storage->getTransactionHistory().currentPage);
    auto shown =
        std::exchange(page, std::make_unique<TQmlStoreTransactionHistoryPage>(storage->getTransactionHistory()));
    answers.receive();
    emit transactionPageChanged();
    releaseLater(std::move(shown));
}

void T::stopWaiting()
{
    answers.forget();
    closeDetails();
}

void T::clear()
{
    answers.forget();
    releaseLater(std::move(page));
}

// The details of a row

void T::requestTransactionDetailsAndShowPage(int TransactionID)
{
    detailsDialog.showDialog(quint32(TransactionID));
    emit publishGameAction(
        input::makeGameAction<input::TGameActionRequestTransactionDetailsFromServer>(quint32(TransactionID)));
}

void T::onTransactionDetailsLoaded()
{
    detailsDialog.setDetails(storage->getTransactionDetails());
}

}
