#include "qmlcomponents/outfitcolorqmltype.h"
#include "qmlcomponents/worldmapcoordinateqmltype.h"

#include <gtest/gtest.h>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQmlExpression>

namespace {

/// Evaluates expressions in a document that imports the module.
class QmlTypes : public testing::Test {
protected:
    QVariant evaluate(const QString& expression)
    {
        QQmlComponent component(&engine);
        component.setData("import QtQml 2.15\nimport com.morvane.qmlcomponents 1.0\nQtObject { property var result: " +
                              expression.toUtf8() + " }",
                          {});
        const std::unique_ptr<QObject> object(component.create());
        EXPECT_TRUE(object) << component.errorString().toStdString();
        return object ? object->property("result") : QVariant();
    }

    QString errorOfCreating(const QString& type)
    {
        QQmlComponent component(&engine);
        component.setData("import com.morvane.qmlcomponents 1.0\n" + type.toUtf8() + " {}", {});
        return component.errorString();
    }

    QQmlEngine engine;
};

}

TEST_F(QmlTypes, CreatableOnesCanBeCreated)
{
    for (const char* type : {"DynamicallyLoadedImage", "VelmoTargetSelection", "Tooltip", "TooltipArea",
                             "VelmoTutorialMarker", "ObjectAppearanceInstance", "OutfitAppearanceInstance",
                             "WorldMapCoordinate", "WorldMapSubfieldCoordinate", "RenderDriver", "OutfitColor"})
        EXPECT_EQ(errorOfCreating(type), "") << type;
}

TEST_F(QmlTypes, OthersSayWhyNot)
{
    for (const char* type : {"AppearanceInstance", "VelmoEnums"})
        EXPECT_TRUE(errorOfCreating(type).contains(QStringLiteral("can not instantiate %1 in qml").arg(type)));
}

TEST_F(QmlTypes, EnumerationsHaveTheNumbersOfTheProtocol)
{
    const struct {
        const char* name;
        int value;
    } cases[] = {
        {"VelmoEnums.TournamentPhaseNone", -1},
        {"VelmoEnums.HouseActionBid", 1},
        {"VelmoEnums.HouseActionRejectTransfer", 7},
        {"VelmoEnums.WorldTypeRetroHardcorePvP", 4},
        {"VelmoEnums.Warning", 2},
        {"ObjectAppearanceInstance.INK", 18},
        {"OutfitAppearanceInstance.WEST", 3},
    };
    for (const auto& c : cases)
        EXPECT_EQ(evaluate(c.name), c.value) << c.name;
}

TEST_F(QmlTypes, SingletonsAreOnePerEngine)
{
    EXPECT_EQ(evaluate("TextHelper"), evaluate("TextHelper"));
    EXPECT_EQ(evaluate("GlobalConstants.isSoftwareRenderer"), true);
}

TEST_F(QmlTypes, LimitsAreKnownToDocuments)
{
    for (const char* limit : {"characterNameLength", "chatTextLength", "minimapMarkerSymbols"})
        EXPECT_GT(evaluate(QStringLiteral("Limits.%1").arg(limit)).toInt(), 0) << limit;
}

TEST_F(QmlTypes, CoordinatesCompareByValue)
{
    EXPECT_EQ(evaluate("VelmoObjectCreator.createWorldMapCoordinate(3, 4, 7)"
                       ".equals(VelmoObjectCreator.createWorldMapCoordinate(3, 4, 7))"),
              true);
    EXPECT_EQ(evaluate("VelmoObjectCreator.createWorldMapCoordinate(3, 4).distanceTo("
                       "VelmoObjectCreator.createWorldMapCoordinate(0, 0, 7))"),
              5);
    EXPECT_EQ(evaluate("VelmoObjectCreator.createWorldMapCoordinate(3, 4).distanceTo(null)"), 0);
    EXPECT_EQ(evaluate("VelmoObjectCreator.createWorldMapSubfieldCoordinate(32).subfieldX"), 32);
    EXPECT_EQ(evaluate("VelmoObjectCreator.createOutfitColor(200).headColorIndex"), 133);
}

TEST(WorldMapCuboidQmlType, CountsColumnsFirstAndShearsEachFloor)
{
    using velmo::worldmap::TWorldMapCoordinate;
    const velmo::qmlcomponents::TWorldMapCuboidQmlType cuboid(
        velmo::worldmap::TWorldMapCuboid({100, 200, 6}, velmo::worldmap::TWorldMapExtent(2, 3, 2)));
    const struct {
        int index;
        TWorldMapCoordinate field;
    } cases[] = {{0, {100, 200, 6}}, {1, {100, 201, 6}}, {3, {101, 200, 6}}, {6, {99, 199, 7}}, {12, {100, 200, 6}}};
    for (const auto& c : cases) {
        const std::unique_ptr<velmo::qmlcomponents::TWorldMapCoordinateQmlType> field(
            cuboid.calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(c.index));
        EXPECT_EQ(field->coordinate(), c.field) << c.index;
    }
}

TEST(WorldMapCuboidQmlType, WithoutFieldsGivesItsCorner)
{
    const velmo::qmlcomponents::TWorldMapCuboidQmlType nothing{velmo::worldmap::TWorldMapCuboid()};
    const std::unique_ptr<QObject> field(
        nothing.calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(5));
    EXPECT_EQ(field->property("x"), 0);
}

TEST(OutfitColorQmlType, KeepsIndicesInThePalette)
{
    velmo::qmlcomponents::TOutfitColorQmlType outfit;
    int changes = 0;
    QObject::connect(&outfit, &velmo::qmlcomponents::TOutfitColorQmlType::colorChanged, [&] { ++changes; });
    const struct {
        int written, stored, changes;
    } cases[] = {{200, 133, 1}, {133, 133, 1}, {300, 44, 2}};
    for (const auto& c : cases) {
        outfit.setHeadColorIndex(c.written);
        EXPECT_EQ(outfit.headColorIndex(), c.stored);
        EXPECT_EQ(changes, c.changes);
    }
    outfit.setTorsoColor(QColor(1, 2, 3));
    EXPECT_EQ(outfit.torsoColorIndex(), 0) << "a colour outside the palette";
}
