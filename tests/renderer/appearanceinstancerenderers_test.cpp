#include "appearances/appearanceinstancespriteinfowrapper.h"
#include "cyclopedia/staticdata.h"
#include "renderer/shapeassets.h"
#include "renderer/stage.h"

using namespace velmo::appearances;

namespace {

enum EObject : quint16 { Shifted = 1, Blinking = 2, Large = TShapeAssets::FirstLargeSprite };
enum EOutfit : quint16 { Wolf = 7 };

struct AppearanceItems : testing::Test {
    TShapeAssets assets;
    std::optional<TStage> stage;

    void SetUp() override
    {
        assets.addObject(Shifted, {4, 8, 10, 6}, Qt::red).mutable_flags()->mutable_shift()->set_x(8);
        assets.addObject(Large, {0, 32, 64, 32}, Qt::red);
        assets.file.addObject(Blinking, 2);
        assets.paint(Blinking, {0, 0, 32, 32}, Qt::red);
        assets.paint(Blinking + 1, {0, 0, 32, 32}, Qt::green);
        assets.addOutfit(Wolf, 20, Qt::blue);
        assets.load();
        stage.emplace(assets.resolver, assets.factory, QSize(128, 128));
    }

    ~AppearanceItems() override { velmo::cyclopedia::setStaticContentInformation({}); }
};

}

TEST_F(AppearanceItems, ASingleObjectKeepsItsPlaceInTheFieldOrIsFittedAndCentred)
{
    const struct {
        int object, side;
        float scale;
        QRect area;
    } cases[] = {
        {Shifted, 32, 1, {4, 8, 10, 6}},
        {Shifted, 64, 2, {8, 16, 20, 12}},
        {Large, 32, 1, {0, 8, 32, 16}},
        {Large, 100, 1, {18, 34, 64, 32}},
        {999, 32, 1, {}},
    };
    auto* const item = stage->show("SingleObjecAppearanceInstanceRenderer {}");
    for (const auto& c : cases) {
        item->setProperty("typeid", c.object);
        item->setProperty("scaleFactor", c.scale);
        item->setSize(QSizeF(c.side, c.side));
        EXPECT_EQ(stage->areaOf(Qt::red), c.area) << c.object << " in " << c.side;
    }
}

TEST_F(AppearanceItems, OnlyAnAnimatedItemFollowsTheFrames)
{
    stage->storages.advanceToTimestamp(5000);
    stage->show(R"(Row {
        ContainerSlot { objectAppearanceInstanceTypeId: 2 }
        SingleObjecAppearanceInstanceRenderer { width: 32; height: 32; typeid: 2 }
    })");
    EXPECT_EQ(stage->areaOf(Qt::green), QRect());
    stage->storages.advanceToTimestamp(5150);
    EXPECT_EQ(stage->areaOf(Qt::green), QRect(1, 1, 32, 32));
    EXPECT_EQ(stage->areaOf(Qt::red).size(), QSize(32, 32));

    stage->item.reset();
    stage->storages.advanceToTimestamp(5250);
}

TEST_F(AppearanceItems, AListIsDrawnByTheRulesOfTheMapAndForgetsDestroyedDescriptions)
{
    auto* const item = stage->show(R"(AppearanceInstanceRenderer {
        width: 128; height: 128; cameraPosition: Qt.point(10, 0)
        appearanceInstances: [
            ObjectAppearanceInstance { typeid: 1; position: Qt.point(32, 64) },
            OutfitAppearanceInstance { objectName: "wolf"; typeid: 7; position: Qt.point(40, 3) }
        ]
    })");
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(18, 72, 10, 6));
    EXPECT_EQ(stage->areaOf(Qt::blue), QRect(36, 9, 20, 20));
    EXPECT_EQ(item->property("completeBoundingRect").toRect(), QRect(28, 9, 38, 69));

    delete item->findChild<QObject*>("wolf");
    EXPECT_EQ(stage->areaOf(Qt::blue), QRect());
}

TEST_F(AppearanceItems, AnOutfitIsCentredAndTurns)
{
    auto* const item = stage->show("VelmoOutfit { outfit.typeid: 7 }");
    EXPECT_EQ(stage->areaOf(Qt::blue), QRect(22, 22, 20, 20));
    EXPECT_EQ(stage->areaOf(Qt::white), QRect(29, 36, 6, 6));

    item->property("outfit").value<QObject*>()->setProperty("lookDirection", "EAST");
    EXPECT_EQ(stage->areaOf(Qt::white), QRect(36, 29, 6, 6));
}

TEST_F(AppearanceItems, ARaceIsShownByItsId)
{
    velmo::cyclopedia::TStaticContentInformation content;
    content.monsters.push_back({3, "grey wolf", Wolf, 0, {}});
    velmo::cyclopedia::setStaticContentInformation(content);

    const auto* const item = stage->show(R"(AppearanceInstanceRenderer {
        objectName: getRaceName(3)
        Component.onCompleted: appearanceInstances = [createAppearanceInstanceByRaceID(3)]
    })");
    EXPECT_EQ(item->objectName(), "Grey Wolf");
    EXPECT_EQ(stage->areaOf(Qt::blue), QRect(6, 6, 20, 20));
}

TEST_F(AppearanceItems, TheViewerCentresASpriteAtTheLargestScaleThatFits)
{
    const struct {
        int object, fixedScale;
        bool autoCenter;
        QRect area;
    } cases[] = {
        {Shifted, -1, true, {11, 13, 10, 6}},
        {Shifted, -1, false, {4, 8, 10, 6}},
        {Shifted, 5, true, {1, 7, 30, 18}},
        {Large, 2, true, {0, 8, 32, 16}},
    };
    auto* const item = stage->show(R"(AppearanceInstanceSpriteViewer {
        property var picture
        width: 32; height: 32; synchronousUpdate: true; appearanceInstanceSpriteInfo: picture
    })");
    for (const auto& c : cases) {
        const auto wrapper = std::make_shared<TAppearanceInstanceSpriteInfoWrapper>(assets.spriteOf(quint16(c.object)));
        item->setProperty("picture", QVariant::fromValue(wrapper));
        item->setProperty("fixedScaleFactor", c.fixedScale);
        item->setProperty("autoCenter", c.autoCenter);
        EXPECT_EQ(stage->areaOf(Qt::red), c.area) << c.object << " at " << c.fixedScale;
    }
    item->setProperty("picture", 0);
    EXPECT_EQ(stage->areaOf(Qt::red), QRect());
    EXPECT_FALSE(item->property("filled").toBool());
}
