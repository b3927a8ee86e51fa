#pragma once

#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <iterator>

namespace velmo::shared {

/// Orders records by their identifier(), the key that stays while the rest of a record changes.
template <class T>
struct TPartialUpdateVectorAbstractListModelIdentifierLess {
    bool operator()(const T& left, const T& right) const { return left.identifier() < right.identifier(); }
};

template <class T>
struct TPartialUpdateVectorAbstractListModelIdentifierEqual {
    bool operator()(const T& left, const T& right) const { return left.identifier() == right.identifier(); }
};

/// A list model that brings its rows in line with new records one by one, so that views keep
/// their delegates, selection and scroll position for records that stay. Records need an
/// identifier() (or functors of the model's own) and operator==, which tells whether a record
/// that stayed has changed.
template <class T, class Less = TPartialUpdateVectorAbstractListModelIdentifierLess<T>,
          class Equal = TPartialUpdateVectorAbstractListModelIdentifierEqual<T>>
class TPartialUpdateVectorAbstractListModel : public TSimpleVectorAbstractListModel<T> {
public:
    using TSimpleVectorAbstractListModel<T>::TSimpleVectorAbstractListModel;

    /// The rows end in the order of their identifiers; only an empty model takes the records in
    /// the order given.
    void setEntries(std::vector<T> newEntries) override
    {
        if (entries.empty() || newEntries.empty()) {
            TSimpleVectorAbstractListModel<T>::setEntries(std::move(newEntries));
            return;
        }

        std::stable_sort(newEntries.begin(), newEntries.end(), Less{});
        std::size_t row = 0;
        for (T& entry : newEntries) {
            while (row < entries.size() && Less{}(entries[row], entry))
                removeRowsFrom(row, row + 1);

            if (row < entries.size() && Equal{}(entries[row], entry))
                updateRow(row, std::move(entry));
            else
                insertRowAt(row, std::move(entry));
            ++row;
        }
        if (row < entries.size())
            removeRowsFrom(row, entries.size());
    }

protected:
    using TSimpleVectorAbstractListModel<T>::entries;

private:
    void updateRow(std::size_t row, T entry)
    {
        if (entries[row] == entry)
            return;
        entries[row] = std::move(entry);
        const QModelIndex changed = this->index(static_cast<int>(row));
        emit this->dataChanged(changed, changed);
    }

    void insertRowAt(std::size_t row, T entry)
    {
        this->beginInsertRows({}, static_cast<int>(row), static_cast<int>(row));
        entries.insert(std::next(entries.begin(), row), std::move(entry));
        this->endInsertRows();
    }

    /// Removes the rows from first up to, not including, end.
    void removeRowsFrom(std::size_t first, std::size_t end)
    {
        this->beginRemoveRows({}, static_cast<int>(first), static_cast<int>(end) - 1);
        entries.erase(std::next(entries.begin(), first), std::next(entries.begin(), end));
        this->endRemoveRows();
    }
};

}
