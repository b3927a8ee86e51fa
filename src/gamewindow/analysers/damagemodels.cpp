#include "gamewindow/analysers/damagemodels.h"

#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/gametexts.h"

#include <numeric>

namespace velmo::gamewindow {

namespace {

enum ERole {
    Name = Qt::UserRole + 1,
    Image,
    DamageValue,
    DamageValueString,
    PercentageFromTotalString,
    Type,
    WholePercentage
};

/// What both lists show.
template <typename Record>
QVariant commonData(const Record& record, int role)
{
    switch (role) {
    case Name:
        return record.name();
    case DamageValue:
        return record.damageValue;
    case DamageValueString:
        return shared::formatNumberWithSeparators(record.damageValue);
    case PercentageFromTotalString:
        return percentText(record.fractionOfTotal);
    case WholePercentage:
        return record.wholePercentage;
    default:
        return {};
    }
}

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
            {Type, "typeIdentifier"},
            {WholePercentage, "wholePercentage"}};
}

QVariant TDamageWithType::data(int role) const
{
    switch (role) {
    case Image:
        return shared::monsterResistIconPath(typeIdentifier);
    case Type:
        return typeIdentifier;
    default:
        return commonData(*this, role);
    }
}

QHash<int, QByteArray> TDamageWithSource::roleNames()
{
    return {{Name, "sourceName"},
            {DamageValue, "damageValue"},
            {DamageValueString, "damageValueString"},
            {PercentageFromTotalString, "percentageFromTotalString"},
            {WholePercentage, "wholePercentage"}};
}

QVariant TDamageWithSource::data(int role) const
{
    return commonData(*this, role);
}

std::vector<int> wholePercentages(std::vector<double> fractions)
{
    // A sum that has outgrown its type is smaller than its parts.
    for (double& fraction : fractions)
        fraction = std::min(fraction, 1.0);

    std::vector<int> percentages;
    for (const double fraction : fractions)
        percentages.push_back(int(100 * fraction));

    // What the cut decimals make together goes to those that have lost most.
    std::vector<std::size_t> byLoss(fractions.size());
    std::iota(byLoss.begin(), byLoss.end(), 0);
    std::ranges::stable_sort(byLoss, std::greater(),
                             [&](std::size_t i) { return 100 * fractions[i] - percentages[i]; });
    const double sum = std::accumulate(fractions.begin(), fractions.end(), 0.0);
    const int missing = qRound(100 * sum) - std::accumulate(percentages.begin(), percentages.end(), 0);
    for (int i = 0; i < missing; ++i)
        ++percentages[byLoss[i]];
    return percentages;
}

}
