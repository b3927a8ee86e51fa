#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "qmlcomponents/appearanceinstanceqmltypes.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::qmlcomponents;

TEST(ObjectAppearanceInstance, AnnouncesOnlyRealChangesAndAsksForARebuild)
{
    TObjectAppearanceInstanceInfoQmlType object;
    std::vector<std::string> signalNames;
    QObject::connect(&object, &TObjectAppearanceInstanceInfoQmlType::propertyChanged,
                     [&] { signalNames.push_back("property"); });
    QObject::connect(&object, &TAppearanceInstanceInfoQmlType::appearanceInstancePropertyChanged,
                     [&] { signalNames.push_back("rebuild"); });
    object.setCumulativeCount(0);
    EXPECT_TRUE(signalNames.empty());
    object.setCumulativeCount(5);
    EXPECT_EQ(signalNames, std::vector<std::string>({"property", "rebuild"}));
}

TEST(ObjectAppearanceInstance, CanBeEnlargedUntilItsVisiblePartFillsThePicture)
{
    TObjectAppearanceInstanceInfoQmlType object;
    EXPECT_EQ(object.calculatedScaleFactorForZoom(), 0);
    object.setSpriteSize({64, 64}, QRect(QPoint(16, 8), QPoint(47, 55)));
    EXPECT_FLOAT_EQ(object.calculatedScaleFactorForZoom(), 4 / 3.0f);
}

TEST(OutfitAppearanceInstance, TellsWhatChanged)
{
    TOutfitAppearanceInstanceQmlType outfit;
    EXPECT_EQ(outfit.lookDirection(), TOutfitAppearanceInstanceQmlType::ECreatureLookDirection::SOUTH);
    EXPECT_EQ(outfit.movementSpeedInMillisecondsPerField(), 1000);

    const struct {
        const char* property;
        QVariant value;
        const char* signal;
    } cases[] = {
        {"moving", true, SIGNAL(movingChanged())},
        {"movementSpeedInMillisecondsPerField", 500, SIGNAL(movingChanged())},
        {"mounted", true, SIGNAL(mountedChanged())},
        {"firstAddOn", true, SIGNAL(outfitConfigurationChanged())},
        {"detailColor", velmo::shared::outfitColorFromIndex(7), SIGNAL(outfitConfigurationChanged())},
    };
    const char* const signalNames[] = {SIGNAL(movingChanged()), SIGNAL(mountedChanged()),
                                       SIGNAL(outfitConfigurationChanged())};
    for (const auto& c : cases) {
        std::vector<std::unique_ptr<QSignalSpy>> spies;
        for (const char* signal : signalNames)
            spies.push_back(std::make_unique<QSignalSpy>(&outfit, signal));
        outfit.setProperty(c.property, c.value);
        outfit.setProperty(c.property, c.value);
        EXPECT_EQ(outfit.property(c.property), c.value);
        for (std::size_t i = 0; i < spies.size(); ++i)
            EXPECT_EQ(spies[i]->count(), qstrcmp(signalNames[i], c.signal) == 0) << c.property << ' ' << signalNames[i];
    }
    EXPECT_EQ(outfit.outfitConfiguration().detailColor, 7);
}

TEST(ObjectAppearanceInstance, IsFilledFromAnInstance)
{
    namespace values = ObjectAppearanceInstanceInfoQmlType;
    using TDescription = TObjectAppearanceInstanceInfoQmlType;
    using velmo::appearances::ELiquidType;

    TAppearancesFile file;
    file.addObject(100);
    const auto types = file.load();
    const velmo::appearances::TAppearanceInstanceFactory factory(types);

    EXPECT_EQ(values::getQmlAmount(nullptr), 1);
    EXPECT_EQ(values::getQmlAmount(factory.createPatternObject(100, {}, 0)), 1);
    EXPECT_EQ(values::getQmlAmount(factory.createCumulativeObject(100, 42, 0)), 42);

    EXPECT_EQ(values::getQmlLiquidType(nullptr), TDescription::ELiquidType::EMPTY);
    EXPECT_EQ(values::getQmlLiquidType(factory.createLiquidObject(100, ELiquidType::Ink, 0)),
              TDescription::ELiquidType::INK);
    for (const int unknown : {19, 20, 77}) {
        EXPECT_EQ(values::getQmlLiquidType(factory.createLiquidObject(100, ELiquidType(unknown), 0)),
                  TDescription::ELiquidType(unknown));
    }

    EXPECT_EQ(values::getQmlHookDirection(factory.createPatternObject(100, {}, 0)), TDescription::EHookDirection::NONE);
}
