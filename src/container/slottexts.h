#pragma once

#include "container/containertypes.h"

#include <QString>
#include <set>

/// What is written on a slot and about it.
namespace velmo::container {

/// The amount of a stack of several, or the count that a container shows; otherwise empty.
QString slotText(const TObjectPointer& object);

/// Rich text that lists the kinds of loot which go into a container; empty for none.
QString quickLootCategoriesTooltip(const std::set<int>& categories);
QString lootContainerTooltip(const TObjectPointer& object);

}
