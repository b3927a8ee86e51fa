#include "eventually.h"
#include "input/gameactions.h"
#include "renderer/drawcommandsnode.h"
#include "renderer/drawcommandsrendererquickitem.h"
#include "renderer/shapeassets.h"
#include "renderer/stage.h"

using namespace velmo::qmlcomponents;
using namespace velmo::renderer;

namespace {

enum EObject : quint16 { RedSquare = 1, GreenDot = 2, NotDecoded = 145, Large = TShapeAssets::FirstLargeSprite };

struct TCommandsItem : TScenegraphDrawCommandsRendererQuickItem {
    TCameraScenegraphDrawCommand camera;
    QSGNode* root = nullptr;

    const IScenegraphDrawCommand* getDrawCommands() override { return &camera; }
    QSGNode* updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData* data) override
    {
        return root = TScenegraphDrawCommandsRendererQuickItem::updatePaintNode(oldNode, data);
    }
};

struct DrawCommands : testing::Test {
    TShapeAssets assets;
    std::optional<TStage> stage;
    TCommandsItem item;

    void SetUp() override
    {
        assets.addObject(RedSquare, {0, 0, 32, 32}, Qt::red);
        assets.addObject(GreenDot, {10, 12, 4, 4}, Qt::green);
        assets.addObject(Large, {10, 5, 54, 59}, Qt::transparent);
        assets.paint(Large, {10, 5, 31, 56}, Qt::blue);
        assets.file.addObject(NotDecoded);
        assets.load();
        stage.emplace(assets.resolver, assets.factory, QSize(200, 200));
        QQmlEngine::setContextForObject(&item, stage->engine.rootContext());
        item.setParentItem(stage->window.contentItem());
    }

    TSpriteScenegraphDrawCommand& add(EObject object, QPoint position)
    {
        item.camera.addChild(
            std::make_unique<TAppearanceInstanceSpriteScenegraphDrawCommand>(assets.spriteOf(object), position));
        item.update();
        return static_cast<TSpriteScenegraphDrawCommand&>(*item.camera.getChildren().back());
    }

    QSGNode& cameraNode() const { return *item.root->firstChild(); }
};

}

TEST_F(DrawCommands, EqualOnlyTheirClones)
{
    const auto& first = add(RedSquare, {});
    EXPECT_FALSE(first.isEqual(add(RedSquare, {})));

    const auto clone = item.camera.clone();
    EXPECT_TRUE(clone->isEqual(item.camera));
    item.camera.getChildren().pop_back();
    EXPECT_FALSE(clone->isEqual(item.camera));
}

TEST_F(DrawCommands, TexturesAreTrimmedAndMadeOnceUntilTheirPictureChanges)
{
    stage->picture();
    const auto sprite = assets.spriteOf(Large);
    const auto texture = stage->textures.getOrCreateTexture(*sprite);
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->logicalRect, QRect(10, 5, 54, 56));
    EXPECT_EQ(stage->textures.getOrCreateTexture(*sprite->clone()), texture);

    stage->textures.handleGameAction(
        std::make_shared<velmo::input::TGameActionRemoveSpriteIdentifierFromCache>(sprite->clone()));
    stage->picture();
    EXPECT_TRUE(texture->stale);
    EXPECT_NE(stage->textures.getOrCreateTexture(*sprite), texture);
}

TEST_F(DrawCommands, GroupsMoveAndFadeTheirChildren)
{
    item.camera.matrix.scale(2);
    add(GreenDot, {5, 0});
    auto faded = std::make_unique<TOpacityScenegraphDrawCommand>(0.2f);
    faded->addChild(std::make_unique<TColoredRectangleScenegraphDrawCommand>(Qt::white, QRect(50, 50, 10, 5)));
    item.camera.addChild(std::move(faded));

    EXPECT_EQ(stage->areaOf(Qt::green), QRect(30, 24, 8, 8));
    EXPECT_EQ(stage->areaOf(QColor(51, 51, 51)), QRect(100, 100, 20, 10));
}

TEST_F(DrawCommands, NodesAreUsedAgain)
{
    for (int x : {0, 40, 80})
        add(RedSquare, {x, 0});
    stage->picture();
    const QSGNode* const first = cameraNode().firstChild();
    const QSGNode* const last = cameraNode().lastChild();

    item.camera.getChildren().clear();
    add(GreenDot, {});
    EXPECT_EQ(stage->areaOf(Qt::red), QRect());
    EXPECT_EQ(cameraNode().firstChild(), first);

    add(RedSquare, {80, 0});
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(80, 0, 32, 32));
    EXPECT_EQ(cameraNode().lastChild(), last);
}

TEST_F(DrawCommands, AGroupStandsInItsPlaceAlsoWhereACameraWasBefore)
{
    auto moved = std::make_unique<TCameraScenegraphDrawCommand>();
    moved->matrix.translate(60, 0);
    auto group = std::make_unique<TScenegraphDrawCommandWithChilds>();
    for (auto* parent : {static_cast<TScenegraphDrawCommandWithChilds*>(moved.get()), group.get()})
        parent->addChild(std::make_unique<TColoredRectangleScenegraphDrawCommand>(Qt::white, QRect(10, 10, 5, 5)));

    item.camera.addChild(std::move(moved));
    EXPECT_EQ(stage->areaOf(Qt::white), QRect(70, 10, 5, 5));
    item.camera.getChildren().clear();
    item.camera.addChild(std::move(group));
    item.update();
    EXPECT_EQ(stage->areaOf(Qt::white), QRect(10, 10, 5, 5));
}

TEST_F(DrawCommands, ASpriteAppearsByItselfWhenItsSheetIsDecoded)
{
    add(NotDecoded, {});
    add(RedSquare, {100, 0});
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(100, 0, 32, 32));

    assets.paint(NotDecoded, {0, 0, 32, 32}, Qt::cyan);
    EXPECT_TRUE(eventually([&] { return stage->areaOf(Qt::cyan) == QRect(0, 0, 32, 32); }));
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(100, 0, 32, 32));
}

TEST_F(DrawCommands, ManySpritesShareNodesAndKeepTheirOrder)
{
    for (int i = 0; i < 300; ++i)
        add(RedSquare, {i / 3, 0});
    auto& highlighted = add(RedSquare, {0, 20});
    highlighted.highlighted = true;
    add(GreenDot, {0, 10});

    const bool shares = !stage->textures.isSoftwareRenderer();
    const QImage picture = stage->picture();
    EXPECT_EQ(cameraNode().childCount(), shares ? 3 : 302);
    EXPECT_EQ(stage->areaOf(Qt::green), QRect(10, 22, 4, 4));
    const QColor mixed = picture.pixelColor(2, 22);
    EXPECT_TRUE(mixed.red() > 250 && mixed.green() > 80 && mixed.green() < 140) << mixed.green();

    highlighted.highlighted = false;
    auto& children = item.camera.getChildren();
    children.erase(children.begin() + 40, children.begin() + 300);
    item.update();
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(0, 0, 45, 52));
    EXPECT_EQ(cameraNode().childCount(), shares ? 1 : 42);
}

TEST_F(DrawCommands, ASpriteAmongManyKeepsItsPictureUntilTheNextIsDecoded)
{
    for (int i = 0; i < 40; ++i)
        add(GreenDot, {i % 10 * 10, 100});
    auto& changing = static_cast<TAppearanceInstanceSpriteScenegraphDrawCommand&>(add(RedSquare, {50, 50}));
    add(GreenDot, {0, 110});
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(50, 50, 32, 32));

    changing.setSprite(assets.spriteOf(NotDecoded), {50, 50});
    for (int frame = 0; frame < 3; ++frame) {
        item.update();
        EXPECT_EQ(stage->areaOf(Qt::red), QRect(50, 50, 32, 32));
    }
    assets.paint(NotDecoded, {0, 0, 32, 32}, Qt::cyan);
    EXPECT_TRUE(eventually([&] { return stage->areaOf(Qt::cyan) == QRect(50, 50, 32, 32); }));
    EXPECT_EQ(stage->areaOf(Qt::red), QRect());
}

TEST_F(DrawCommands, ANewSpriteWithoutAPictureLeavesNoTraceOfTheNextOne)
{
    if (stage->textures.isSoftwareRenderer())
        GTEST_SKIP() << "without runs";
    for (int i = 0; i < 40; ++i)
        add(GreenDot, {i % 10 * 10, 100});
    add(RedSquare, {50, 50});
    stage->picture();

    auto& children = item.camera.getChildren();
    add(NotDecoded, {50, 50});
    std::swap(children.back(), children[children.size() - 2]);
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(50, 50, 32, 32));
    static_cast<TAppearanceInstanceSpriteScenegraphDrawCommand&>(*children.back())
        .setSprite(assets.spriteOf(RedSquare), {60, 50});
    item.update();
    EXPECT_EQ(stage->areaOf(Qt::red), QRect(60, 50, 32, 32));
}

TEST_F(DrawCommands, ANewSpriteWithoutAPictureShowsNoneOfEarlierFrames)
{
    const auto addMany = [this](EObject last) {
        item.camera.getChildren().clear();
        for (int i = 0; i < 40; ++i)
            add(GreenDot, {i % 10 * 10, 100});
        add(last, {50, 50});
    };
    addMany(RedSquare);
    stage->picture();
    item.camera.getChildren().clear();
    add(RedSquare, {150, 150});
    stage->picture();
    addMany(NotDecoded);
    EXPECT_EQ(stage->areaOf(Qt::red), QRect());
}

TEST_F(DrawCommands, ANewSpriteWithoutAPictureShowsNothingOfWhatItsMemoryHeldBefore)
{
    if (stage->textures.isSoftwareRenderer())
        GTEST_SKIP() << "without runs";
    constexpr std::size_t BytesOfGrownRun = 512 * (4 * sizeof(QSGGeometry::TexturedPoint2D) + 6 * sizeof(quint16));
    using TQuad = std::array<QSGGeometry::TexturedPoint2D, 4>;

    add(RedSquare, {50, 50});
    for (int i = 1; i < 256; ++i)
        add(GreenDot, {0, 100});
    stage->picture();
    const auto& run = static_cast<const QSGGeometryNode&>(*cameraNode().firstChild());
    const TQuad square = *static_cast<const TQuad*>(run.geometry()->vertexData());
    std::vector blocks(100, std::vector(BytesOfGrownRun / sizeof(TQuad), square));
    // Those between them keep the freed ones apart.
    for (std::size_t i = 0; i < blocks.size(); i += 2)
        std::exchange(blocks[i], {});

    item.camera.getChildren().erase(item.camera.getChildren().begin());
    add(GreenDot, {0, 100});
    add(GreenDot, {0, 100});
    add(NotDecoded, {50, 50});
    EXPECT_EQ(stage->areaOf(Qt::red), QRect());
}
