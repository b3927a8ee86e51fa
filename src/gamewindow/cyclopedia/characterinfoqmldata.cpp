#include "gamewindow/cyclopedia/characterinfoqmldata.h"

#include "shared/colors.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/gametexts.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace cyclopedia;

QColor TCharacterBaseQmlInfo::headColor() const
{
    return shared::outfitColorFromIndex(data.outfit.headColor);
}

QColor TCharacterBaseQmlInfo::torsoColor() const
{
    return shared::outfitColorFromIndex(data.outfit.torsoColor);
}

QColor TCharacterBaseQmlInfo::legsColor() const
{
    return shared::outfitColorFromIndex(data.outfit.legsColor);
}

QColor TCharacterBaseQmlInfo::detailColor() const
{
    return shared::outfitColorFromIndex(data.outfit.detailColor);
}

QHash<int, QByteArray> TAccountBadgesModel::roleNames() const
{
    return {{BadgeId, "badgeID"}, {BadgeName, "badgeName"}, {BadgeIcon, "badgeIcon"}};
}

QVariant TAccountBadgesModel::dataForEntry(const friends::TAccountBadge& badge, int role) const
{
    switch (role) {
    case BadgeId:
        return int(badge.badgeID);
    case BadgeName:
        return badge.badgeName;
    case BadgeIcon:
        return shared::friendBadgeImageUrl(int(badge.badgeID));
    }
    return {};
}

QString TDamageReductionQmlData::damageTypeName() const
{
    return shared::damageTypeText(damageType);
}

QString TDamageReductionQmlData::reductionPercentString() const
{
    return QString(percent > 0 ? "+" : "") + QString::number(percent) + '%';
}

QUrl TDamageReductionQmlData::iconSource() const
{
    return shared::monsterResistIconPath(damageType);
}

TCombatStatsQmlData::TCombatStatsQmlData(std::shared_ptr<const TCombatPlayerStatisticsProvider> newStatistics)
    : statistics(std::move(newStatistics))
{
    for (const auto& reduction : message().damage_reductions())
        reductions.push_back(std::make_unique<TDamageReductionQmlData>(reduction.element(), reduction.reduction()));
}

QString TCombatStatsQmlData::number(quint32 value)
{
    return shared::formatNumberWithSeparators(value);
}

QUrl TCombatStatsQmlData::attackTypeImageSource() const
{
    return shared::monsterResistIconPath(message().attack_type());
}

QString TCombatStatsQmlData::attackTypeName() const
{
    return shared::damageTypeText(message().attack_type());
}

QString TCombatStatsQmlData::specialAttackConversionString() const
{
    return QString::number(message().special_attack_conversion()) + '%';
}

QString TCombatStatsQmlData::specialAttackTypeName() const
{
    return shared::damageTypeText(message().special_attack_type());
}

QUrl TCombatStatsQmlData::specialAttackTypeImageSource() const
{
    return shared::monsterResistIconPath(message().special_attack_type());
}

QString TCombatStatsQmlData::blessingButtonColor() const
{
    if (message().current_blessings() == message().max_blessings())
        return "green";
    return message().current_blessings() > 0 ? "gold" : "grey";
}

QList<QObject*> TCombatStatsQmlData::damageReductions() const
{
    QList<QObject*> list;
    for (const auto& reduction : reductions)
        list += reduction.get();
    return list;
}

QString TDeathQmlData::timestamp() const
{
    return shared::formatDateTime(death.time, true);
}

QString TKillQmlData::timestamp() const
{
    return shared::formatDateTime(kill.time, true);
}

QString TKillQmlData::unjustified() const
{
    switch (kill.kind) {
    case EKillKind::Justified:
        return qtTrId("charinfo_kill_justified");
    case EKillKind::Unjustified:
        return qtTrId("charinfo_kill_unjustified");
    case EKillKind::GuildWar:
        return qtTrId("charinfo_kill_guildwar");
    case EKillKind::Assisted:
        return qtTrId("charinfo_kill_assisted");
    case EKillKind::Arena:
        return qtTrId("charinfo_kill_arena");
    }
    return qtTrId("dummy_unknown");
}

QHash<int, QByteArray> TSimpleNameAndCountModel::roleNames() const
{
    return {{Name, "name"}, {Count, "count"}};
}

QVariant TSimpleNameAndCountModel::dataForEntry(const TNameAndCount& entry, int role) const
{
    return role == Name ? entry.name : role == Count ? QVariant(int(entry.count)) : QVariant();
}

QHash<int, QByteArray> THouseItemModel::roleNames() const
{
    return {{AppearanceTypeID, "appearanceTypeID"}, {Name, "name"}, {Count, "count"}};
}

QVariant THouseItemModel::dataForEntry(const THouseItem& item, int role) const
{
    switch (role) {
    case AppearanceTypeID:
        return int(item.appearanceTypeId);
    case Name:
        return item.name;
    case Count:
        return int(item.count);
    }
    return {};
}

TStorePurchasesQmlData::TStorePurchasesQmlData(const std::shared_ptr<const TStorePurchasesStorage>& data) : data(data)
{
    blessingsModel.setEntries(data->storeBlessings);
    hirelingOutfitsModel.setEntries(data->hirelingOutfits);
    houseItemsModel.setEntries(data->houseItems);
}

QString TStorePurchasesQmlData::remainingStoreXpBoost() const
{
    return shared::formatHoursMinutes(data->remainingStoreXpBoost);
}

QString TStorePurchasesQmlData::remainingDailyRewardXpBoost() const
{
    return shared::formatHoursMinutes(data->remainingDailyRewardXpBoost);
}

}
