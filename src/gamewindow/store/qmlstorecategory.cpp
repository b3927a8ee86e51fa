#include "gamewindow/store/qmlstorecategory.h"

#include <algorithm>

namespace velmo::store {

bool storeCategoryTreesDiffer(const TQmlStoreCategory& first, const TQmlStoreCategory& second)
{
    return first.getName() != second.getName() || first.getImageIdentifiers() != second.getImageIdentifiers() ||
           storeCategoryTreesDiffer(first.getSubcategories(), second.getSubcategories());
}

bool storeCategoryTreesDiffer(const TQmlStoreCategory::TRows& first, const TQmlStoreCategory::TRows& second)
{
    return !std::ranges::equal(
        first, second, [](const auto& one, const auto& other) { return !storeCategoryTreesDiffer(*one, *other); });
}

}
