#pragma once

#include "store/storerecords.h"

#include <QObject>

namespace velmo::store {

/// A row of the coins' history, for documents.
class TQmlTransactionHistoryEntry : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString dateString READ dateString CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)
    Q_PROPERTY(QString changeText READ changeText CONSTANT)
    Q_PROPERTY(EQmlTransactionType transactionType READ transactionType CONSTANT)
    Q_PROPERTY(EQmlStoreCurrency currencyType READ currencyType CONSTANT)
    Q_PROPERTY(bool detailsAvailable READ detailsAvailable CONSTANT)
    Q_PROPERTY(int transactionID READ transactionID CONSTANT)

public:
    enum EQmlTransactionType {
        TRANSACTION_TYPE_POSITIVE,
        TRANSACTION_TYPE_NEGATIVE,
        TRANSACTION_TYPE_GIFT_OR_REFUND,
    };
    Q_ENUM(EQmlTransactionType)

    /// As EStoreCurrency.
    enum EQmlStoreCurrency { VELMO_COINS, TRUSTED_VELMO_COINS, TOURNAMENT_COINS };
    Q_ENUM(EQmlStoreCurrency)

    TQmlTransactionHistoryEntry(TTransactionHistoryEntry entry, QObject* parent)
        : QObject(parent), entry(std::move(entry))
    {
    }

    QString dateString() const;
    /// As plain text.
    QString description() const { return entry.description; }
    QString changeText() const;
    EQmlTransactionType transactionType() const;
    EQmlStoreCurrency currencyType() const { return EQmlStoreCurrency(entry.currency); }
    bool detailsAvailable() const { return entry.detailsAvailable; }
    int transactionID() const { return int(entry.transactionId); }

private:
    const TTransactionHistoryEntry entry;
};

/// A page of the coins' history, for documents. It owns its rows.
class TQmlStoreTransactionHistoryPage : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool canLoadNextPage READ canLoadNextPage CONSTANT)
    Q_PROPERTY(bool canLoadPreviousPage READ canLoadPreviousPage CONSTANT)
    Q_PROPERTY(int currentPage READ getCurrentPage CONSTANT)
    Q_PROPERTY(int numberOfPages READ getNumberOfPages CONSTANT)
    Q_PROPERTY(QList<QObject*> transactionEntries READ getTransactionEntries CONSTANT)

public:
    explicit TQmlStoreTransactionHistoryPage(const TTransactionHistoryPage& page);

    bool canLoadNextPage() const { return currentPage < numberOfPages - 1; }
    bool canLoadPreviousPage() const { return currentPage != 0; }
    /// From 0.
    int getCurrentPage() const { return currentPage; }
    int getNumberOfPages() const { return numberOfPages; }
    const QList<QObject*>& getTransactionEntries() const { return entries; }

private:
    const int currentPage;
    const int numberOfPages;
    QList<QObject*> entries;
};

}
