#include "gamewindow/store/qmlstorecategory.h"

#include <algorithm>

namespace velmo::store {

bool storeCategoryTreesDiffer(const TQmlStoreCategory& first, const TQmlStoreCategory& second)
{
    return first.getName() != second.getName() || first.getImageIdentifiers() != second.getImageIdentifiers() ||
           storeCategoryTreesDiffer(first.getSubcategoryList(), second.getSubcategoryList());
}

bool storeCategoryTreesDiffer(const QList<QObject*>& first, const QList<QObject*>& second)
{
    return !std::ranges::equal(first, second, [](QObject* one, QObject* other) {
        return !storeCategoryTreesDiffer(*static_cast<TQmlStoreCategory*>(one),
                                         *static_cast<TQmlStoreCategory*>(other));
    });
}

}
