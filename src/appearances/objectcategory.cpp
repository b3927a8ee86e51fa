#include "appearances/objectcategory.h"

#include <QString>

namespace velmo::appearances {

QString getMarketCategoryTextKey(EObjectCategory category)
{
    using enum EObjectCategory;
    static constexpr std::pair<EObjectCategory, const char*> Names[] = {
        {Armors, QT_TRID_NOOP("market_category_armors")},
        {Amulets, QT_TRID_NOOP("market_category_amulets")},
        {Boots, QT_TRID_NOOP("market_category_boots")},
        {Containers, QT_TRID_NOOP("market_category_containers")},
        {Decoration, QT_TRID_NOOP("market_category_decoration")},
        {Food, QT_TRID_NOOP("market_category_food")},
        {HelmetsHats, QT_TRID_NOOP("market_category_helmets")},
        {Legs, QT_TRID_NOOP("market_category_legs")},
        {Others, QT_TRID_NOOP("market_category_others")},
        {Potions, QT_TRID_NOOP("market_category_potions")},
        {Rings, QT_TRID_NOOP("market_category_rings")},
        {Runes, QT_TRID_NOOP("market_category_runes")},
        {Shields, QT_TRID_NOOP("market_category_shields")},
        {Tools, QT_TRID_NOOP("market_category_tools")},
        {Valuables, QT_TRID_NOOP("market_category_valuables")},
        {Ammunition, QT_TRID_NOOP("market_category_ammo")},
        {Axes, QT_TRID_NOOP("market_category_axes")},
        {Clubs, QT_TRID_NOOP("market_category_clubs")},
        {DistanceWeapons, QT_TRID_NOOP("market_category_distanceweapons")},
        {Swords, QT_TRID_NOOP("market_category_swords")},
        {WandsRods, QT_TRID_NOOP("market_category_wands")},
        {PremiumScrolls, QT_TRID_NOOP("market_category_premiumscrolls")},
        {VelmoCoins, QT_TRID_NOOP("market_category_velmocoins")},
        {CreatureProducts, QT_TRID_NOOP("market_category_creature_products")},
        {Quiver, QT_TRID_NOOP("market_category_quiver")},
        {Retrieve, QT_TRID_NOOP("market_category_retrieve")},
        {Unsorted, QT_TRID_NOOP("market_category_unsorted")},
        {AllWeapons, QT_TRID_NOOP("market_category_all_weapons")},
        {Gold, QT_TRID_NOOP("market_category_gold")},
        {Default, QT_TRID_NOOP("market_category_default")},
        {All, QT_TRID_NOOP("market_category_all")},
    };
    for (const auto& [named, key] : Names) {
        if (named == category)
            return qtTrId(key);
    }
    return qtTrId("market_category_unknown");
}

}
