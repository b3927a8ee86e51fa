#pragma once

#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <set>

namespace velmo::shared {

/// A list model whose rows stand in the order in which they are given, and move when that changes: views keep the
/// delegates and the selection of all that stays. Records need an identifier(), of which the first counts when several
/// share it, and operator==, which tells whether a record that stayed has changed. Where the identifiers give the
/// order, take TPartialUpdateVectorAbstractListModel.
template <class T>
class TOrderedVectorAbstractListModel : public TSimpleVectorAbstractListModel<T> {
public:
    using TSimpleVectorAbstractListModel<T>::TSimpleVectorAbstractListModel;

    void setEntries(std::vector<T> newEntries) override
    {
        TIdentifiers wanted;
        std::erase_if(newEntries, [&](const T& entry) { return !wanted.insert(entry.identifier()).second; });
        removeAllBut(wanted);
        TIdentifiers known;
        for (const T& entry : entries)
            known.insert(entry.identifier());
        const auto isKnown = [&](const T& entry) { return known.contains(entry.identifier()); };
        for (auto entry = newEntries.begin(); entry != newEntries.end();) {
            const int row = int(entry - newEntries.begin());
            if (isKnown(*entry)) {
                place(std::move(*entry++), row);
                continue;
            }
            const auto next = std::find_if(entry, newEntries.end(), isKnown);
            this->beginInsertRows({}, row, row + int(next - entry) - 1);
            entries.insert(entries.begin() + row, std::make_move_iterator(entry), std::make_move_iterator(next));
            this->endInsertRows();
            entry = next;
        }
    }

protected:
    using TSimpleVectorAbstractListModel<T>::entries;

private:
    // Copies, since the records move.
    template <typename Identifier>
    struct TCopyOf {
        using type = std::decay_t<Identifier>;
    };
    template <typename... Parts>
    struct TCopyOf<std::tuple<Parts...>> {
        using type = std::tuple<std::decay_t<Parts>...>;
    };
    using TIdentifiers = std::set<typename TCopyOf<decltype(std::declval<const T&>().identifier())>::type>;

    void removeAllBut(const TIdentifiers& kept)
    {
        const auto isKept = [&](int row) { return kept.contains(entries[row].identifier()); };
        for (int end = int(entries.size()); end > 0; --end) {
            int first = end;
            while (first > 0 && !isKept(first - 1))
                --first;
            if (first == end)
                continue;
            this->beginRemoveRows({}, first, end - 1);
            entries.erase(entries.begin() + first, entries.begin() + end);
            this->endRemoveRows();
            end = first + 1;
        }
    }

    /// A record that is there already; the rows above have their final places.
    void place(T entry, int row)
    {
        const auto target = entries.begin() + row;
        const auto current = std::find_if(target, entries.end(),
                                          [&](const T& other) { return other.identifier() == entry.identifier(); });
        if (current != target) {
            const int from = int(current - entries.begin());
            this->beginMoveRows({}, from, from, {}, row);
            std::rotate(target, current, current + 1);
            this->endMoveRows();
        }
        if (entries[row] == entry)
            return;
        entries[row] = std::move(entry);
        const QModelIndex changed = this->index(row);
        emit this->dataChanged(changed, changed);
    }
};

}
