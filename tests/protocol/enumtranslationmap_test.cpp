#include "shared/thrown.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"

#include <gtest/gtest.h>

namespace velmo::protocol {

TEST(EnumTranslationMap, JoinsBothSides)
{
    enum class EAttackType { Ranged = 0 };
    EXPECT_EQ(MonsterAttackTypes.toClient(0), 1);
    EXPECT_EQ(MonsterAttackTypes.toClient<EAttackType>(2), EAttackType::Ranged);
    EXPECT_EQ(MonsterAttackTypes.toProtocol(EAttackType::Ranged), 2);
    EXPECT_EQ(ResourceTypes.toProtocol(20), 20);
    EXPECT_EQ(HighscoreProtectionFilters.toClient(-1), -1);
    EXPECT_EQ(HighscoreProtectionFilters.toProtocol(-1), -1);
    EXPECT_EQ(CreatureFirstKindIcons.toClient(21), 21);
}

TEST(EnumTranslationMap, RefusesOtherValues)
{
    for (const auto& translate : {+[] { CreatureFirstKindIcons.toClient(22); }, +[] { ResourceTypes.toProtocol(3); },
                                  +[] { HighscoreProtectionFilters.toClient(3); },
                                  +[] { MonsterAttackTypes.toProtocol(3); }, +[] { StoreGenders.toClient(0); }})
        EXPECT_EQ(thrownText(translate), "unhandled enum value");
}

}
