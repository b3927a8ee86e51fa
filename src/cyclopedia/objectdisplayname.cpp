#include "cyclopedia/objectdisplayname.h"

#include "appearances/appearancetype.h"
#include "appearances/specialappearances.h"

namespace velmo::cyclopedia {

QString getObjectDisplayName(const appearances::TAppearanceType& type)
{
    if (const auto& market = type.getMarketProperties(); market && !market->name.isEmpty())
        return market->name;

    const auto& special = appearances::specialMeaningAppearanceIds;
    if (type.id != 0 && type.id == special.goldCoin)
        return qtTrId("gold_coin");
    if (type.id != 0 && type.id == special.platinumCoin)
        return qtTrId("platinum_coin");
    if (type.id != 0 && type.id == special.crystalCoin)
        return qtTrId("crystal_coin");
    return type.name.isEmpty() ? qtTrId("dummy_unknown") : type.name;
}

}
