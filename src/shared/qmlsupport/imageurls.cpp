#include "shared/qmlsupport/imageurls.h"

#include "shared/text/gametexts.h"

#include <algorithm>
#include <iterator>

namespace velmo::shared {

namespace {

constexpr const char* MonsterClasses[] = {
    "Amphibic", "Aquatic", "Bird",    "Construct", "Demon",  "Dragon",      "Elemental",
    "Fey",      "Giant",   "Human",   "Humanoid",  "Insect", "Lycanthrope", "Magical",
    "Mammal",   "Plant",   "Reptile", "Slime",     "Undead", "Vermin",      "Extra Dimensional",
};

/// From slot 1 on.
constexpr const char* InventorySlots[] = {
    "head", "neck", "back", "torso", "right-hand", "left-hand", "legs", "feet", "finger", "hip", "store-inbox",
};

}

QString imageStripUrl(const char* provider, int cell)
{
    return QStringLiteral("image://%1/%2").arg(QLatin1String(provider), QString::number(cell));
}

QString imageStripIconUrl(const char* provider, quint8 flag)
{
    return flag == 0 ? QString() : imageStripUrl(provider, flag - 1);
}

QString summonFlagImageUrl(quint8 flag)
{
    return imageStripIconUrl("creaturestateflags-summon", flag);
}

QString partyFlagImageUrl(quint8 flag)
{
    return imageStripIconUrl("creaturestateflags-party", flag);
}

QString guildFlagImageUrl(quint8 flag)
{
    return imageStripIconUrl("creaturestateflags-guild", flag);
}

QString spellGroupIconImageUrl(quint8 group)
{
    return imageStripIconUrl("spellgroup-icons-20x20", group);
}

QString playerStateFlagImageUrl(int cell)
{
    return imageStripUrl("playerstate-flags", cell);
}

QString spellIcon32ImageUrl(quint8 icon)
{
    return imageStripUrl("spell-icons-32x32", icon);
}

QString imbuementIconImageUrl(int icon)
{
    return imageStripUrl("imbuement-icons", icon);
}

QString monsterBonusEffectImageUrl(quint8 effect)
{
    return imageStripUrl("monster-bonus-effects", effect);
}

QString skillIconImageUrl(int cell)
{
    return imageStripUrl("skills-icons", cell);
}

QString characterTradeCategoryImageUrl(int category)
{
    return imageStripUrl("charactertrade-categories", category);
}

QString monsterClassificationImageUrl(const QString& className)
{
    // Cell 0 stands for an unknown class.
    const auto found = std::find(std::begin(MonsterClasses), std::end(MonsterClasses), className);
    const bool isKnown = found != std::end(MonsterClasses);
    return imageStripUrl("monster-classifications", isKnown ? int(found - MonsterClasses) + 1 : 0);
}

QString containerSlotGlowingBorderImageUrl(int tier)
{
    return imageStripUrl("containerslot-glowingborders", tier - 1);
}

QString containerSlotColorEdgeImageUrl(int tier)
{
    return imageStripUrl("containerslot-coloredges", tier - 1);
}

QString friendBadgeImageUrl(int badge)
{
    return imageStripUrl("friendbadge-icons", badge - 1);
}

QString monsterResistIconPath(int damageType)
{
    QString name = damageTypeText(damageType).toLower();
    return QStringLiteral("/images/monster-icon-%1-resist.png").arg(name.remove(QLatin1Char(' ')));
}

QString inventorySlotImagePath(int slot)
{
    if (slot < 1 || slot > int(std::size(InventorySlots)))
        return {};
    return QStringLiteral("/images/inventory-%1.png").arg(QLatin1String(InventorySlots[slot - 1]));
}

}
