#pragma once

#include "gamewindow/store/marketcointransactiondetailsdialogcontroller.h"
#include "gamewindow/store/qmltransactionhistory.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::store {
class TStoreProtocolMessageHandler;
class TStoreStorage;
}

namespace velmo::gamewindow {

/// Where the player's coins came from and where they went: a page of the store, with a dialog for the details of a row.
class TCoinHistory : public QObject {
    Q_OBJECT
    /// A TQmlStoreTransactionHistoryPage, or null.
    Q_PROPERTY(QObject* transactionPage READ getTransactionPage NOTIFY transactionPageChanged)
    Q_PROPERTY(bool transactionHistoryLoading MEMBER isLoading NOTIFY transactionHistoryLoadingChanged)

public:
    TCoinHistory(QQmlEngine* qmlEngine, QQuickItem* parentItem);

    /// Both are empty between sessions.
    void setStore(const std::shared_ptr<store::TStoreStorage>& newStorage,
                  const std::shared_ptr<store::TStoreProtocolMessageHandler>& newHandler);
    QObject* getTransactionPage() const { return page.get(); }
    /// What was asked for doesn't come.
    void stopWaiting();
    void closeDetails() { detailsDialog.close(); }
    /// For when no document reads the page any more.
    void clear();

    Q_INVOKABLE void openTransactionHistory();
    Q_INVOKABLE void nextTransactionPage() { requestPage(+1); }
    Q_INVOKABLE void previousTransactionPage() { requestPage(-1); }
    Q_INVOKABLE void requestTransactionDetailsAndShowPage(int TransactionID);

signals:
    void transactionPageChanged();
    void transactionHistoryLoadingChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onTransactionHistoryChanged();
    void onTransactionDetailsLoaded();
    void requestPage(int step);
    void setLoading(bool loading);

    TMarketCoinTransactionDetailsDialogController detailsDialog;
    std::shared_ptr<store::TStoreStorage> storage;
    std::shared_ptr<store::TStoreProtocolMessageHandler> handler;
    shared::TQtConnectionManager connections;
    std::unique_ptr<store::TQmlStoreTransactionHistoryPage> page;
    bool isLoading = false;
};

}
