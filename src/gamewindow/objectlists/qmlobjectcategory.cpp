#include "gamewindow/objectlists/qmlobjectcategory.h"

#include <algorithm>
#include <map>
#include <QQmlEngine>

namespace velmo::gamewindow {

using appearances::EObjectCategory;
using enum EObjectCategory;

namespace {

constexpr EObjectCategory MarketCategories[] = {
    Armors,  Amulets,         Boots,  Containers, CreatureProducts, Decoration, Food,  HelmetsHats, Legs,       Others,
    Potions, Quiver,          Rings,  Runes,      Shields,          VelmoCoins, Tools, Valuables,   Ammunition, Axes,
    Clubs,   DistanceWeapons, Swords, WandsRods,  AllWeapons};

QList<QObject*> objectsFor(const std::vector<EObjectCategory>& categories)
{
    static std::map<EObjectCategory, TQmlObjectCategory> objects;
    QList<QObject*> list;
    for (const EObjectCategory category : categories)
        list.append(&objects.try_emplace(category, category).first->second);
    return list;
}

}

TQmlObjectCategory::TQmlObjectCategory(EObjectCategory category) : category(category)
{
    QQmlEngine::setObjectOwnership(this, QQmlEngine::CppOwnership);
}

bool TQmlObjectCategory::isHandWeaponCategory() const
{
    return (category >= Axes && category <= WandsRods) || category == AllWeapons;
}

bool qmlObjectCategoryTextLess(const std::shared_ptr<TQmlObjectCategory>& left,
                               const std::shared_ptr<TQmlObjectCategory>& right)
{
    return left->text().compare(right->text(), Qt::CaseInsensitive) < 0;
}

QList<QObject*> marketCategoryList()
{
    return objectsFor({std::begin(MarketCategories), std::end(MarketCategories)});
}

QList<QObject*> getMarketCategoryList()
{
    std::vector categories(std::begin(MarketCategories), std::end(MarketCategories));
    for (const EObjectCategory added : {Gold, Unsorted}) {
        const auto comesLater = [name = getMarketCategoryTextKey(added)](EObjectCategory category) {
            return getMarketCategoryTextKey(category) >= name;
        };
        categories.insert(std::ranges::find_if(categories, comesLater), added);
    }
    std::erase(categories, VelmoCoins);
    return objectsFor(categories);
}

}
