#include "gamewindow/store/qmltransactionhistory.h"

#include "shared/numbers.h"
#include "shared/text/timetexts.h"

namespace velmo::store {

using EKind = TTransactionHistoryEntry::EKind;

QString TQmlTransactionHistoryEntry::dateString() const
{
    return shared::formatDateTime(entry.time, true);
}

QString TQmlTransactionHistoryEntry::changeText() const
{
    switch (entry.kind) {
    case EKind::Gift:
        return qtTrId("store_transaction_gift");
    case EKind::Refund:
        return qtTrId("store_transaction_refund");
    default:
        return (entry.amount >= 0 ? "+" : "") + shared::formatNumberWithSeparators(entry.amount);
    }
}

TQmlTransactionHistoryEntry::EQmlTransactionType TQmlTransactionHistoryEntry::transactionType() const
{
    if (entry.kind != EKind::Purchase)
        return TRANSACTION_TYPE_GIFT_OR_REFUND;
    return entry.amount < 0 ? TRANSACTION_TYPE_NEGATIVE : TRANSACTION_TYPE_POSITIVE;
}

TQmlStoreTransactionHistoryPage::TQmlStoreTransactionHistoryPage(const TTransactionHistoryPage& page)
    : currentPage(page.currentPage), numberOfPages(page.pageCount)
{
    for (const TTransactionHistoryEntry& entry : page.entries)
        entries += new TQmlTransactionHistoryEntry(entry, this);
}

}
