#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/qmlrows.h"
#include "shared/numbers.h"
#include "store/storerecords.h"

namespace velmo::gamewindow {

/// A part of a sale of coins, for documents.
class TQmlChildTransaction : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString dateString READ dateString CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)
    Q_PROPERTY(EMarketTransactionCurrency currency READ currency CONSTANT)
    Q_PROPERTY(int balanceChange READ balanceChange CONSTANT)

public:
    /// As TTransactionDetails::ECurrency.
    enum EMarketTransactionCurrency { VelmoCoins, Gold };
    Q_ENUM(EMarketTransactionCurrency)

    explicit TQmlChildTransaction(store::TTransactionDetails::TPart part) : part(std::move(part)) {}

    QString dateString() const;
    const QString& description() const { return part.description; }
    EMarketTransactionCurrency currency() const { return EMarketTransactionCurrency(part.currency); }
    int balanceChange() const { return part.balanceChange; }

private:
    const store::TTransactionDetails::TPart part;
};

/// Shows how coins were bought or sold: in one go, or as an offer on the market that was served in parts. It waits for
/// the details of the transaction for which it was opened.
class TMarketCoinTransactionDetailsDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(EMarketTransactionType transactionType READ transactionType NOTIFY dataChanged)
    Q_PROPERTY(QString singleTransactionDate READ singleTransactionDate NOTIFY dataChanged)
    Q_PROPERTY(QString singleTransactionDescription READ singleTransactionDescription NOTIFY dataChanged)
    Q_PROPERTY(QString singleTransactionCharacterName READ singleTransactionCharacterName NOTIFY dataChanged)
    Q_PROPERTY(int singleTransactionCoinBalanceChange READ singleTransactionCoinBalanceChange NOTIFY dataChanged)
    Q_PROPERTY(int singleTransactionPiecePrice READ singleTransactionPiecePrice NOTIFY dataChanged)
    Q_PROPERTY(int singleTransactionGoldBalanceChange READ singleTransactionGoldBalanceChange NOTIFY dataChanged)
    Q_PROPERTY(QString multiTransactionCharacterName READ multiTransactionCharacterName NOTIFY dataChanged)
    Q_PROPERTY(int multiTransactionTotalCoins READ multiTransactionTotalCoins NOTIFY dataChanged)
    Q_PROPERTY(int multiTransactionSoldCoins READ multiTransactionSoldCoins NOTIFY dataChanged)
    Q_PROPERTY(int multiTransactionCoinsReainingInMarket READ multiTransactionCoinsReainingInMarket NOTIFY dataChanged)
    Q_PROPERTY(int multiTransactionPiecePrice READ multiTransactionPiecePrice NOTIFY dataChanged)
    Q_PROPERTY(int multiTransactionReceivedGold READ multiTransactionReceivedGold NOTIFY dataChanged)
    Q_PROPERTY(QList<QObject*> multiTransactionChildTransactionList READ getParts NOTIFY dataChanged)
    Q_PROPERTY(bool transactionLoaded MEMBER transactionLoaded NOTIFY transactionLoadedChanged)

public:
    /// As TTransactionDetails::EKind.
    enum EMarketTransactionType { SingleTransaction, MultiTransaction };
    Q_ENUM(EMarketTransactionType)

    using TDialogControllerBase::TDialogControllerBase;
    ~TMarketCoinTransactionDetailsDialogController() override { destroyItems(); }

    void showDialog(quint32 transactionId);
    /// Details of another transaction are ignored.
    void setDetails(const store::TTransactionDetails& newDetails);
    void close() override;
    void ensureItemCreated() override { createItems("qrc:/qml/MarketCoinTransactionDetails.qml"); }

    EMarketTransactionType transactionType() const { return EMarketTransactionType(details.kind); }
    QString singleTransactionDate() const;
    const QString& singleTransactionDescription() const { return details.single.description; }
    const QString& singleTransactionCharacterName() const { return details.single.characterName; }
    int singleTransactionCoinBalanceChange() const { return details.single.coinBalanceChange; }
    int singleTransactionPiecePrice() const { return shared::withinInt(details.single.piecePrice); }
    int singleTransactionGoldBalanceChange() const { return details.single.goldBalanceChange; }
    const QString& multiTransactionCharacterName() const { return details.multiple.characterName; }
    int multiTransactionTotalCoins() const { return shared::withinInt(details.multiple.totalCoins); }
    int multiTransactionSoldCoins() const { return shared::withinInt(details.multiple.soldCoins); }
    int multiTransactionCoinsReainingInMarket() const
    {
        return shared::withinInt(details.multiple.coinsRemainingInMarket);
    }
    int multiTransactionPiecePrice() const { return shared::withinInt(details.multiple.piecePrice); }
    int multiTransactionReceivedGold() const { return shared::withinInt(details.multiple.receivedGold); }

    QList<QObject*> getParts() const { return listOf(parts); }

    Q_INVOKABLE void requestClose() { close(); }

signals:
    void dataChanged();
    void transactionLoadedChanged();

private:
    void replaceParts(const std::vector<store::TTransactionDetails::TPart>& newParts);

    quint32 requestedTransactionId = 0;
    store::TTransactionDetails details;
    TQmlRows<TQmlChildTransaction> parts;
    bool transactionLoaded = false;
};

}
