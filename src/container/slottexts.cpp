#include "container/slottexts.h"

#include "appearances/objectappearanceinstance.h"
#include "shared/numbers.h"
#include "shared/text/texts.h"

#include <QStringList>

namespace velmo::container {

using namespace appearances;

QString slotText(const TObjectPointer& object)
{
    if (const auto* stack = dynamic_cast<const TCumulativeObjectAppearanceInstance*>(object.get()))
        return stack->getCount() > 1 ? QString::number(stack->getCount()) : QString();
    const auto* container = dynamic_cast<const TContainerObjectAppearanceInstance*>(object.get());
    return container && container->getCount() ? shared::formatCompactCount(*container->getCount()) : QString();
}

QString quickLootCategoriesTooltip(const std::set<int>& categories)
{
    if (categories.empty())
        return {};

    QStringList names;
    for (const int category : categories)
        names.append(getMarketCategoryTextKey(EObjectCategory(category)));
    names.sort();
    return qtTrId("quickloot_categories_tooltip_caption") + names.join("<br>");
}

QString lootContainerTooltip(const TObjectPointer& object)
{
    const auto* container = dynamic_cast<const TContainerObjectAppearanceInstance*>(object.get());
    return container && container->getCategories() ? quickLootCategoriesTooltip(*container->getCategories())
                                                   : QString();
}

}
