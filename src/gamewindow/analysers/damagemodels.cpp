#include "gamewindow/analysers/damagemodels.h"

#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/gametexts.h"

namespace velmo::gamewindow {

namespace {

enum ERole { Name = Qt::UserRole + 1, Image, DamageValue, DamageValueString, PercentageFromTotalString, Type };

}

QString TDamageWithType::name() const
{
    return shared::damageTypeText(typeIdentifier);
}

QHash<int, QByteArray> TDamageWithType::roleNames()
{
    return {{Name, "typeName"},
            {Image, "typeImage"},
            {DamageValue, "damageValue"},
            {DamageValueString, "damageValueString"},
            {PercentageFromTotalString, "percentageFromTotalString"},
            {Type, "typeIdentifier"}};
}

QVariant TDamageWithType::data(int role) const
{
    switch (role) {
    case Name:
        return name();
    case Image:
        return shared::monsterResistIconPath(typeIdentifier);
    case DamageValue:
        return damageValue;
    case DamageValueString:
        return shared::formatNumberWithSeparators(damageValue);
    case PercentageFromTotalString:
        return percentText(fractionOfTotal);
    case Type:
        return typeIdentifier;
    default:
        return {};
    }
}

QHash<int, QByteArray> TDamageWithSource::roleNames()
{
    return {{Name, "sourceName"},
            {DamageValue, "damageValue"},
            {DamageValueString, "damageValueString"},
            {PercentageFromTotalString, "percentageFromTotalString"}};
}

QVariant TDamageWithSource::data(int role) const
{
    switch (role) {
    case Name:
        return sourceName;
    case DamageValue:
        return damageValue;
    case DamageValueString:
        return shared::formatNumberWithSeparators(damageValue);
    case PercentageFromTotalString:
        return percentText(fractionOfTotal);
    default:
        return {};
    }
}

}
