#include "appearances/effectinstance.h"
#include "effects/effectstorage.h"
#include "effects/numericaleffect.h"
#include "world/smallworld.h"

#include <gmock/gmock.h>

using namespace velmo::effects;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct EffectStorage : testing::Test, TSmallWorld {
    void addNumber(int value, qint64 start, const QColor& color = Qt::red, const TCoordinate& field = Home)
    {
        effects.addNumericalEffect(std::make_shared<TNumericalEffect>(field, value, color, start, start + 1000));
    }
    std::vector<int> numbersAtHome() const
    {
        std::vector<int> values;
        for (const auto& number : effects.getNumericalEffects(Home))
            values.push_back(number->getValue());
        return values;
    }

    TEffectStorage effects{4};
};

}

TEST_F(EffectStorage, SumsNumbersThatComeTogether)
{
    addNumber(12, 0);
    addNumber(5, 99);
    addNumber(3, 99, Qt::blue);
    addNumber(1, 100);
    addNumber(9, 100, Qt::red, {100, 100, 6});
    EXPECT_THAT(numbersAtHome(), ElementsAre(1, 3, 17));
    EXPECT_THAT(effects.getNumericalEffectCoordinates(7, 7), ElementsAre(Home));

    effects.update(1000);
    EXPECT_THAT(numbersAtHome(), ElementsAre(1, 3));
    effects.update(1100);
    EXPECT_FALSE(effects.hasNumericalEffects(Home));
    EXPECT_EQ(effects.getTotalNumberOfEffects(), 0u);
}

TEST_F(EffectStorage, HasOneLimitForEverything)
{
    addNumber(1, 0);
    for (int i = 0; i < 4; ++i)
        effects.addEffect(factory->createMissileEffect(1, Home, 0, {104, 100, 7}, 0, 0));
    EXPECT_EQ(effects.getNumberOfEffects(), 3u);
    addNumber(2, 50);
    addNumber(4, 500);
    EXPECT_THAT(numbersAtHome(), ElementsAre(3));

    effects.update(900);
    EXPECT_THAT(effects.getEffects(), IsEmpty());
    addNumber(4, 900);
    EXPECT_THAT(numbersAtHome(), ElementsAre(4, 3));
}

TEST_F(EffectStorage, DismissesOnlyTheTutorialsMarkers)
{
    const auto spark = factory->createFieldEffect(Spark, Home, 0, 0);
    effects.addTutorialEffect(factory->createTutorialFieldEffect(0, Home));
    effects.addEffect(spark);
    effects.removeTutorialEffects();
    EXPECT_THAT(effects.getEffects(), ElementsAre(spark));
}
