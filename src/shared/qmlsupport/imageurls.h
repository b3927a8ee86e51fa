#pragma once

#include <QString>

/// Where QML finds the icons of the interface. A flag's value counts its icons from 1; 0 means that
/// there is none and gives an empty text.
namespace velmo::shared {

/// One cell of a strip, counted from 0.
QString imageStripUrl(const char* provider, int cell);
/// The icon of a flag.
QString imageStripIconUrl(const char* provider, quint8 flag);

QString summonFlagImageUrl(quint8 flag);
QString partyFlagImageUrl(quint8 flag);
QString guildFlagImageUrl(quint8 flag);
QString spellGroupIconImageUrl(quint8 group);

QString playerStateFlagImageUrl(int cell);
QString spellIcon32ImageUrl(quint8 icon);
QString imbuementIconImageUrl(int icon);
QString monsterBonusEffectImageUrl(quint8 effect);
QString skillIconImageUrl(int cell);
QString characterTradeCategoryImageUrl(int category);
/// By the English name of the class, as the static data have it.
QString monsterClassificationImageUrl(const QString& className);

/// These three count from 1. Don't ask for 0: it shows as a red block.
QString containerSlotGlowingBorderImageUrl(int tier);
QString containerSlotColorEdgeImageUrl(int tier);
QString friendBadgeImageUrl(int badge);

/// Follows the translated name of the damage type.
QString monsterResistIconPath(int damageType);

/// The placeholder of an empty slot; an empty text for an unknown one.
QString inventorySlotImagePath(int slot);

}
