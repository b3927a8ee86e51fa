#pragma once

#include <memory>
#include <QQmlEngine>
#include <vector>

namespace velmo::gamewindow {

/// Objects that a document shows as a list. Replace them with showRows, or announce a new list yourself before the old
/// objects go, and let them go with releaseLater: the function of one of them may be on the stack below.
template <typename TRow>
using TQmlRows = std::vector<std::unique_ptr<TRow>>;

template <typename TRow>
QList<QObject*> listOf(const TQmlRows<TRow>& rows)
{
    QList<QObject*> list;
    for (const auto& row : rows) {
        QQmlEngine::setObjectOwnership(row.get(), QQmlEngine::CppOwnership);
        list.append(row.get());
    }
    return list;
}

template <typename TRow>
void releaseLater(std::unique_ptr<TRow> row)
{
    if (row)
        row.release()->deleteLater();
}

template <typename TRow>
void releaseLater(TQmlRows<TRow> rows)
{
    for (auto& row : rows)
        releaseLater(std::move(row));
}

/// The signal of the owner announces them.
template <typename TRow, typename TOwner, typename TSignal>
void showRows(TQmlRows<TRow>& shown, TQmlRows<TRow> rows, TOwner* owner, TSignal announce)
{
    shown.swap(rows);
    (owner->*announce)();
    releaseLater(std::move(rows));
}

}
