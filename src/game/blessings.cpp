#include "game/blessings.h"

namespace velmo::game {

namespace {

/// By bit, from the lowest.
constexpr const char* BlessingNames[] = {
    QT_TRID_NOOP("blessing_adventurers_blessing"),  QT_TRID_NOOP("blessing_twist_of_fate"),
    QT_TRID_NOOP("blessing_wisdom_of_solitude"),    QT_TRID_NOOP("blessing_spark_of_the_phoenix"),
    QT_TRID_NOOP("blessing_fire_of_the_suns"),      QT_TRID_NOOP("blessing_spritual_shielding"),
    QT_TRID_NOOP("blessing_embrace_of_velmo"),      QT_TRID_NOOP("blessing_heart_of_the_mountain"),
    QT_TRID_NOOP("blessing_blood_of_the_mountain"),
};

}

QString blessingName(int blessing)
{
    for (std::size_t bit = 0; bit < std::size(BlessingNames); ++bit) {
        if (blessing == 1 << bit)
            return qtTrId(BlessingNames[bit]);
    }
    return qtTrId("dummy_unknown");
}

}
