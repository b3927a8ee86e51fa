#pragma once

#include "container/containertypes.h"

#include <QString>
#include <set>

/// What is written on a slot and about it.
namespace velmo::container {

/// The amount of a stack of several, or the count that a container shows; otherwise empty.
QString slotText(const TObjectPointer& object);

/// Alternative texts from 1,234,567 to 1kk, of which a Text shows the first that fits.
QString buildCountLengthVariants(quint32 count);
/// The same for a column of totals: 1,234,567, then 1,234 k, 1,234k, 1 kk and 1kk, and never a shorter one of 0.
QString buildGroupedCountLengthVariants(quint32 count);

/// Rich text that lists the kinds of loot which go into a container; empty for none.
QString quickLootCategoriesTooltip(const std::set<int>& categories);
QString lootContainerTooltip(const TObjectPointer& object);

}
