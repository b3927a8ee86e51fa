#include "game/blessings.h"

#include <algorithm>

namespace velmo::game {

namespace {

struct TBlessing {
    int bit;
    const char* name;
    int iconIndex;
    std::optional<int> offerType;
};

constexpr TBlessing Blessings[] = {
    {AdventurersBlessing, QT_TRID_NOOP("blessing_adventurers_blessing"), 0, std::nullopt},
    {2, QT_TRID_NOOP("blessing_twist_of_fate"), 8, 12},
    {4, QT_TRID_NOOP("blessing_wisdom_of_solitude"), 3, 4},
    {8, QT_TRID_NOOP("blessing_spark_of_the_phoenix"), 5, 5},
    {16, QT_TRID_NOOP("blessing_fire_of_the_suns"), 2, 6},
    {32, QT_TRID_NOOP("blessing_spritual_shielding"), 4, 7},
    {64, QT_TRID_NOOP("blessing_embrace_of_velmo"), 1, 8},
    {128, QT_TRID_NOOP("blessing_heart_of_the_mountain"), 6, 9},
    {256, QT_TRID_NOOP("blessing_blood_of_the_mountain"), 7, 10},
};
constexpr TBlessing Unknown = {0, QT_TRID_NOOP("dummy_unknown"), 0, std::nullopt};

const TBlessing& find(int blessing)
{
    const auto found = std::ranges::find(Blessings, blessing, &TBlessing::bit);
    return found == std::end(Blessings) ? Unknown : *found;
}

}

bool isBlessing(int blessing)
{
    return &find(blessing) != &Unknown;
}

QString blessingName(int blessing)
{
    return qtTrId(find(blessing).name);
}

int blessingIconIndex(int blessing)
{
    return find(blessing).iconIndex;
}

std::optional<int> blessingOfferType(int blessing)
{
    return find(blessing).offerType;
}

}
