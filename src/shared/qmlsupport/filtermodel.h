#pragma once

#include <QSortFilterProxyModel>
#include <utility>

namespace velmo::shared {

/// A model whose filters share one signal. A concrete one holds its source, and says in filterAcceptsRow() what passes.
class TFilterModel : public QSortFilterProxyModel {
    Q_OBJECT

signals:
    void filterChanged();

protected:
    template <typename TValue>
    void change(TValue& filter, const std::type_identity_t<TValue>& value)
    {
        if (std::exchange(filter, value) != value)
            applyFilter();
    }

    void applyFilter()
    {
        invalidateFilter();
        emit filterChanged();
    }
};

}
