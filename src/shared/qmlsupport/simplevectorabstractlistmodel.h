#pragma once

#include "shared/qmlsupport/countedlistmodel.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace velmo::shared {

/// A list model whose rows are a vector. A concrete model adds its roleNames() and its dataForEntry(). Where views must
/// keep their scroll position and selection while the records change, take TPartialUpdateVectorAbstractListModel or
/// TOrderedVectorAbstractListModel.
template <class T>
class TSimpleVectorAbstractListModel : public TCountedListModel {
public:
    using TCountedListModel::TCountedListModel;

    int rowCount(const QModelIndex& /*parent*/ = {}) const override { return static_cast<int>(entries.size()); }

    QVariant data(const QModelIndex& index, int role) const override
    {
        if (!index.isValid() || index.row() >= static_cast<int>(entries.size()))
            return dataForInvalidIndex(role);
        return dataForEntry(entries[index.row()], role);
    }

    /// Replaces all rows, without a reset of the model.
    virtual void setEntries(std::vector<T> newEntries)
    {
        const int before = static_cast<int>(entries.size());
        const int after = static_cast<int>(newEntries.size());
        if (after < before) {
            beginRemoveRows({}, after, before - 1);
            entries = std::move(newEntries);
            endRemoveRows();
        } else if (after > before) {
            beginInsertRows({}, before, after - 1);
            entries = std::move(newEntries);
            endInsertRows();
        } else {
            entries = std::move(newEntries);
        }

        if (const int kept = std::min(before, after); kept > 0)
            emit dataChanged(index(0), index(kept - 1));
    }

    virtual QVariant dataForEntry(const T& entry, int role) const = 0;

    virtual QVariant dataForInvalidIndex(int /*role*/) const { return {}; }

protected:
    std::vector<T> entries;
};

}
