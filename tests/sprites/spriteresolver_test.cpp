#include "appearances/appearanceinstancespriteinfo.h"
#include "eventually.h"
#include "input/gameactions.h"
#include "shared/files/readonlymemoryblob.h"
#include "sprites/spritefromspritesheetinfo.h"
#include "sprites/spriteresolver.h"
#include "sprites/spritesheetcache.h"
#include "sprites/spritesheetdecompressor.h"
#include "sprites/spritesheetmanager.h"

#include <gtest/gtest.h>
#include <QPainter>
#include <QSignalSpy>

using namespace velmo::appearances;
using namespace velmo::sprites;

namespace {

constexpr int Side = 4;

/// Resolves from a sheet whose sprites are Side pixels wide and high. The sheet is stored under "sheet".
struct SpriteResolver : testing::Test {
    std::shared_ptr<TSpritesheetManager> sheets = std::make_shared<TSpritesheetManager>(
        std::make_shared<TSpritesheetDecompressorSynchronous>(), std::make_shared<TSpritesheetCache>(2));
    TSpriteResolver resolver{sheets};
    std::shared_ptr<QImage> sheet = std::make_shared<QImage>(64, 64, QImage::Format_ARGB32_Premultiplied);

    void SetUp() override
    {
        sheet->fill(Qt::transparent);
        sheets->storeDecompressedSpritesheet("sheet", sheet);
    }

    /// A sprite that is filled with the color.
    std::shared_ptr<const TSpriteFromSpritesheetInfo> sprite(quint32 id, const QColor& color, bool opaque = false)
    {
        const QRect rect(int(id) * Side, 0, Side, Side);
        QPainter painter(sheet.get());
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        painter.fillRect(rect, color);
        return std::make_shared<TSpriteFromSpritesheetInfo>(TSpriteFromSpritesheetInfo{id, "sheet", rect, opaque});
    }

    TSpriteInfoPointer plain(quint32 id, const QColor& color)
    {
        return std::make_shared<TSpritesheetAppearanceInstanceSpriteInfo>(sprite(id, color), QRect());
    }

    /// The picture's pixel at (1, 1).
    QColor colorOf(const ISpriteIdentifier& identifier)
    {
        const auto resolved = resolver.resolve(identifier);
        return resolved ? resolved->image().pixelColor(1, 1) : QColor();
    }
};

}

TEST_F(SpriteResolver, CutsASpriteOutOfItsSheet)
{
    const TSpritesheetAppearanceInstanceSpriteInfo info(sprite(3, Qt::green, true), {});
    const auto resolved = resolver.resolve(info);
    ASSERT_TRUE(resolved);
    EXPECT_EQ(resolved->size(), QSize(Side, Side));
    EXPECT_EQ(resolved->image().format(), QImage::Format_RGB32);
    EXPECT_EQ(resolved->image().pixelColor(3, 3), QColor(Qt::green));
    EXPECT_TRUE(resolved->useAtlas && resolved->trimTransparent);
}

TEST_F(SpriteResolver, ColoursTheMaskedPartsOfAnOutfit)
{
    const TOutfitColorSet colors{QColor(10, 20, 30), QColor(255, 0, 0), QColor(0, 255, 0), QColor(0, 0, 255), 1};
    const struct {
        QColor mask, result;
    } cases[] = {
        {QColor(255, 255, 0), QColor(200 * 10 / 255, 100 * 20 / 255, 50 * 30 / 255)},
        {QColor(255, 0, 0), QColor(200, 0, 0)},
        {QColor(0, 255, 0), QColor(0, 100, 0)},
        {QColor(0, 0, 255), QColor(0, 0, 50)},
        {QColor(255, 0, 255), QColor(200, 100, 50)},
        {Qt::transparent, QColor(200, 100, 50)},
    };
    for (const auto& c : cases) {
        const TMaskedAppearanceInstanceSpriteInfo info(sprite(1, QColor(200, 100, 50)), sprite(2, c.mask), colors, {});
        EXPECT_EQ(colorOf(info).rgba(), c.result.rgba()) << c.mask.name().toStdString();
    }
    EXPECT_FALSE(resolver.resolve(TMaskedAppearanceInstanceSpriteInfo(sprite(1, Qt::red), nullptr, colors, {})));
}

TEST_F(SpriteResolver, StacksLayers)
{
    const auto lost = std::make_shared<TSpritesheetAppearanceInstanceSpriteInfo>(
        std::make_shared<TSpriteFromSpritesheetInfo>(TSpriteFromSpritesheetInfo{9, "elsewhere", {0, 0, 4, 4}, false}),
        QRect());
    const auto red = plain(1, Qt::red);
    const auto blue = plain(2, Qt::blue);
    const auto nothing = plain(3, Qt::transparent);
    EXPECT_EQ(colorOf(TLayeredAppearanceInstanceSpriteInfo({red, blue, nothing}, {})), QColor(Qt::blue));
    EXPECT_EQ(colorOf(TLayeredAppearanceInstanceSpriteInfo({blue, red}, {})), QColor(Qt::red));
    EXPECT_FALSE(resolver.resolve(TLayeredAppearanceInstanceSpriteInfo({red, lost}, {})));
    EXPECT_FALSE(resolver.resolve(TLayeredAppearanceInstanceSpriteInfo({}, {})));
    EXPECT_FALSE(resolver.resolve(TDummyAppearanceInstanceSpriteInfo()));
}

TEST_F(SpriteResolver, NestsTheMarksOfACreature)
{
    const TCreatureMarkAppearanceInstanceSpriteInfo marks({Qt::red, Qt::green, Qt::blue});
    const QImage picture = resolver.resolve(marks)->image();
    ASSERT_EQ(picture.size(), QSize(32, 32));
    const QColor expected[] = {Qt::red, Qt::red, Qt::green, Qt::green, Qt::blue, Qt::blue, Qt::transparent};
    for (int i = 0; i < 7; ++i) {
        EXPECT_EQ(picture.pixelColor(i, i), expected[i]) << i;
        EXPECT_EQ(picture.pixelColor(31 - i, 31 - i), expected[i]) << i;
    }
}

TEST_F(SpriteResolver, PutsEffectsOnAnotherPicture)
{
    const auto wrapped = [&](ESpriteEffect effect, const QColor& color) {
        return colorOf(TEffectWrapperSpritesheetIdentifier(plain(1, QColor(100, 200, 0))->clone(), effect, color));
    };
    EXPECT_EQ(wrapped(ESpriteEffect::Recolor, QColor(1, 2, 3)), QColor(1, 2, 3));
    EXPECT_EQ(wrapped(ESpriteEffect::Tint, QColor(255, 225, 55)),
              QColor(355 * 127 / 255, 425 * 127 / 255, 55 * 127 / 255));
    EXPECT_EQ(wrapped(ESpriteEffect::Tint, QColor(255, 225, 55, 0)).alpha(), 0);
}

TEST_F(SpriteResolver, ShowsWholeAssetsInTheirScale)
{
    EXPECT_FALSE(resolver.resolve(TAssetSpritesheetIdentifier("elsewhere", 1)));
    const auto whole = resolver.resolve(TAssetSpritesheetIdentifier("sheet", 0.03125f));
    ASSERT_TRUE(whole);
    EXPECT_EQ(whole->size(), QSize(64, 64));
    EXPECT_EQ(whole->scale(), 0.03125);
    EXPECT_FALSE(whole->useAtlas);
}

TEST_F(SpriteResolver, AnswersActionsWhenThePictureIsThere)
{
    const auto ask = [&](const char* name) {
        resolver.handleGameAction(std::make_shared<velmo::input::TGameActionResolveSprite>(
            std::make_unique<TAssetSpritesheetIdentifier>(name, 1)));
    };
    QStringList answered;
    QObject::connect(&resolver, &TSpriteResolver::publishGameAction, &resolver, [&](const auto& action) {
        ASSERT_EQ(action->getType(), velmo::input::TGameActionSpriteResolved::Type);
        const auto& answer = static_cast<const velmo::input::TGameActionSpriteResolved&>(*action);
        answered << static_cast<const TAssetSpritesheetIdentifier&>(*answer.identifier).getName();
        EXPECT_EQ(answer.sprite->size(), QSize(64, 64));
        if (answered.size() == 1)
            ask("late");
    });
    qRegisterMetaType<std::shared_ptr<velmo::input::IGameAction>>();
    QSignalSpy answers(&resolver, &TSpriteResolver::publishGameAction);

    resolver.handleGameAction(nullptr);
    ask("never");
    ask("sheet");
    EXPECT_EQ(answered, QStringList("sheet"));
    EXPECT_FALSE(answers.wait(60));

    sheets->storeDecompressedSpritesheet("late", sheet);
    EXPECT_TRUE(answers.wait(60'000));
    EXPECT_EQ(answered, QStringList({"sheet", "late"}));
}

TEST_F(SpriteResolver, AnswersTheOtherRequestsWhenAReceiverThrows)
{
    int answers = 0;
    QObject::connect(&resolver, &TSpriteResolver::publishGameAction, &resolver, [&] {
        ++answers;
        throw std::runtime_error("no room for it");
    });
    for (int i = 0; i < 3; ++i) {
        resolver.handleGameAction(std::make_shared<velmo::input::TGameActionResolveSprite>(
            std::make_unique<TAssetSpritesheetIdentifier>("late", 1)));
    }
    sheets->storeDecompressedSpritesheet("late", sheet);
    EXPECT_TRUE(eventually([&] { return answers == 3; }));
}
