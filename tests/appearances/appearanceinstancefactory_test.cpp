#include "appearances/appearanceinstancefactory.h"
#include "appearances/effectinstance.h"
#include "appearancesfile.h"
#include "sprites/spritefromspritesheetinfo.h"
#include "velmoprotobuf/protocol/common.pb.h"

#include <gmock/gmock.h>
#include <QSignalSpy>
#include <random>

using namespace velmo::appearances;
using namespace velmo::protobuf::appearances;
using testing::ElementsAre;
using velmo::worldmap::TWorldMapCoordinate;
using velmo::worldmap::TWorldMapSubfieldCoordinate;

namespace {

constexpr quint16 Ground = 1;
constexpr quint16 Coins = 2;
constexpr quint16 Vial = 3;
constexpr quint16 Picture = 4;
constexpr quint16 Bag = 5;
constexpr quint16 Unknown = 999;
constexpr quint16 Citizen = 10;
constexpr quint16 Rat = 11;

struct AppearanceInstanceFactory : testing::Test {
    TAppearancesFile file;

    AppearanceInstanceFactory()
    {
        addObjectWithPatterns(Ground, 4, 4);
        addObjectWithPatterns(Coins, 4, 2).mutable_flags()->set_cumulative(true);
        addObjectWithPatterns(Vial, 4, 3).mutable_flags()->set_liquidcontainer(true);
        addObjectWithPatterns(Picture, 3, 1).mutable_flags()->set_hang(true);
        addObjectWithPatterns(Bag, 1, 1).mutable_flags()->set_container(true);

        // Body and mask, plain and with two add-ons, in four directions.
        auto& citizen = file.addOutfit(Citizen);
        TAppearancesFile::addSprites(TAppearancesFile::addGroup(citizen, FIXED_FRAME_GROUP_OUTFIT_IDLE, 4, 3, 2), 1);
        TAppearancesFile::addSprites(TAppearancesFile::addGroup(citizen, FIXED_FRAME_GROUP_OUTFIT_MOVING, 4, 3, 2), 101,
                                     3);
        auto& rat = file.addOutfit(Rat);
        TAppearancesFile::addSprites(TAppearancesFile::addGroup(rat, FIXED_FRAME_GROUP_OUTFIT_IDLE, 4), 1);
        TAppearancesFile::addSprites(TAppearancesFile::addGroup(rat, FIXED_FRAME_GROUP_OUTFIT_MOVING, 4), 11, 3);

        TAppearancesFile::addSprites(
            TAppearancesFile::addGroup(*file.message.add_missile(), FIXED_FRAME_GROUP_OBJECT_INITIAL, 3, 3), 1);
        file.message.mutable_missile(0)->set_id(1);
    }

    /// Sprite 1 is the first pattern's, 2 the next one's.
    Appearance& addObjectWithPatterns(quint32 id, quint32 width, quint32 height)
    {
        auto& object = *file.message.add_object();
        object.set_id(id);
        TAppearancesFile::addSprites(
            TAppearancesFile::addGroup(object, FIXED_FRAME_GROUP_OBJECT_INITIAL, width, height), 1);
        return object;
    }

    std::shared_ptr<TAppearanceInstanceFactory> make()
    {
        return std::make_shared<TAppearanceInstanceFactory>(file.load());
    }
};

quint32 spriteOf(const TSpriteInfoPointer& info)
{
    const auto* const sprite = dynamic_cast<const TSpritesheetAppearanceInstanceSpriteInfo*>(info.get());
    return sprite ? sprite->getSpriteId() : 0;
}

quint32 spriteOf(const std::shared_ptr<TObjectAppearanceInstance>& object)
{
    return spriteOf(object->getCurrentSpriteInfo());
}

}

TEST_F(AppearanceInstanceFactory, ShowsObjectsByTheirField)
{
    const auto factory = make();
    EXPECT_EQ(spriteOf(factory->createPatternObject(Ground, {33, 10, 7}, 0)), 1u + 2 * 4 + 1);

    std::vector<TAppearanceInstanceSpriteDrawCommandInfo> entries;
    const auto ground = factory->createPatternObject(Ground, {0, 0, 7}, 0);
    ground->setElevation(8);
    ground->appendDrawEntries({5, 6, 7}, entries);
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(entries[0].getDrawPosition().first, TWorldMapCoordinate(5, 6, 7));
    EXPECT_EQ(entries[0].getDrawPosition().second, velmo::worldmap::TWorldMapSubfieldExtent(-8, -8, 0));
    EXPECT_FALSE(entries[0].creature);
}

TEST_F(AppearanceInstanceFactory, ShowsStacksByTheirCount)
{
    const auto factory = make();
    const std::pair<quint8, quint32> cases[] = {{0, 1},  {1, 1},  {2, 2},  {3, 3},  {4, 4},  {5, 5},  {9, 5},
                                                {10, 6}, {24, 6}, {25, 7}, {49, 7}, {50, 8}, {255, 8}};
    for (const auto& [count, sprite] : cases)
        EXPECT_EQ(spriteOf(factory->createCumulativeObject(Coins, count, 0)), sprite) << int(count);
    EXPECT_EQ(spriteOf(factory->createCumulativeObject(Bag, 100, 0)), 1u) << "a type with one picture";
}

TEST_F(AppearanceInstanceFactory, ShowsLiquidsByTheirColour)
{
    const auto factory = make();
    const std::pair<ELiquidType, quint32> cases[] = {{ELiquidType::Empty, 1},     {ELiquidType::Water, 2},
                                                     {ELiquidType::ManaFluid, 8}, {ELiquidType::Blood, 3},
                                                     {ELiquidType::Ink, 9},       {ELiquidType(200), 2}};
    for (const auto& [liquid, sprite] : cases)
        EXPECT_EQ(spriteOf(factory->createLiquidObject(Vial, liquid, 0)), sprite) << int(liquid);
}

TEST_F(AppearanceInstanceFactory, HangsPicturesOnWalls)
{
    const auto factory = make();
    const auto picture = std::dynamic_pointer_cast<THangableObjectAppearanceInstance>(
        factory->createPatternObject(Picture, {9, 9, 7}, 0));
    ASSERT_TRUE(picture);
    EXPECT_EQ(spriteOf(picture), 1u);
    picture->setHookDirection(EHookDirection::East);
    EXPECT_EQ(spriteOf(picture), 3u);

    const auto copy = factory->createObjectFromKey(makeObjectInstanceKey(*picture), 0);
    EXPECT_EQ(spriteOf(copy), 3u);
}

TEST_F(AppearanceInstanceFactory, MakesWhatAMessageDescribes)
{
    using velmo::protobuf::protocol::AppearanceInstance;
    using velmo::protobuf::protocol::ContainerObject;
    using velmo::protobuf::protocol::CumulativeObject;
    using velmo::protobuf::protocol::LiquidObject;

    const auto factory = make();
    AppearanceInstance message;
    message.set_type_id(Coins);
    message.MutableExtension(CumulativeObject::extension)->set_count(37);
    const auto stack = makeObjectInstanceKey(*factory->createFromProtocolObject(message, {}, 0));
    EXPECT_EQ(stack.kind, TObjectAppearanceInstanceKey::EKind::Cumulative);
    EXPECT_EQ(stack.count, 37);
    EXPECT_EQ(makeObjectInstanceKey(*factory->createObjectFromKey(stack, 0)), stack);

    message.MutableExtension(LiquidObject::extension)->set_liquid_type(5);
    EXPECT_EQ(makeObjectInstanceKey(*factory->createFromProtocolObject(message, {}, 0)).liquidType, ELiquidType::Blood);

    AppearanceInstance bag;
    bag.set_type_id(Bag);
    auto& content = *bag.MutableExtension(ContainerObject::extension);
    content.set_category_mask(11);
    content.set_with_container_value(true);
    content.set_container_value(4);
    const auto makeBag = [&] {
        return std::dynamic_pointer_cast<TContainerObjectAppearanceInstance>(
            factory->createFromProtocolObject(bag, {}, 0));
    };
    EXPECT_FALSE(makeBag()->getCategories());
    EXPECT_EQ(makeBag()->getCount(), 4u);
    content.set_with_category_mask(true);
    EXPECT_THAT(*makeBag()->getCategories(), ElementsAre(1, 3));
}

TEST_F(AppearanceInstanceFactory, DressesPlayers)
{
    velmo::protobuf::protocol::Outfit message;
    const auto factory = make();
    EXPECT_FALSE(factory->createFromOutfitData(message, ECreatureLookDirection::West));

    message.set_look_type(Citizen);
    const auto layersOf = [&](quint32 addons) {
        message.set_addons(addons);
        const auto outfit = factory->createFromOutfitData(message, ECreatureLookDirection::West);
        const auto info = outfit->getIdleSpriteInfo();
        const auto* const layered = dynamic_cast<const TLayeredAppearanceInstanceSpriteInfo*>(info.get());
        const auto layers = layered ? layered->getLayers() : TSpriteInfos{info};
        std::vector<std::pair<quint32, quint32>> sprites;
        for (const auto& layer : layers) {
            const auto& masked = dynamic_cast<const TMaskedAppearanceInstanceSpriteInfo&>(*layer);
            sprites.emplace_back(masked.getBase()->spriteId, masked.getMask()->spriteId);
        }
        return sprites;
    };
    EXPECT_THAT(layersOf(0), ElementsAre(std::pair(7, 8)));
    EXPECT_THAT(layersOf(2), ElementsAre(std::pair(7, 8), std::pair(23, 24)));
    EXPECT_THAT(layersOf(3), ElementsAre(std::pair(7, 8), std::pair(15, 16), std::pair(23, 24)));

    const auto outfit = factory->createFromOutfitData(message, ECreatureLookDirection::West);
    const auto facingSouth = factory->createFromOutfitData(message, ECreatureLookDirection::South);
    EXPECT_TRUE(isEqualSpriteInfo(outfit->getPortraitSpriteInfo(), facingSouth->getIdleSpriteInfo()));
    EXPECT_FALSE(isEqualSpriteInfo(outfit->getPortraitSpriteInfo(), outfit->getIdleSpriteInfo()));

    message.Clear();
    message.set_object_look_type(Ground);
    const auto object = factory->createFromOutfitData(message, ECreatureLookDirection::West);
    object->setLook(ECreatureLookDirection::East, ECreatureLookDirection::East, true, true);
    EXPECT_EQ(spriteOf(object->getMovingSpriteInfo()), 1u);
}

TEST_F(AppearanceInstanceFactory, MovesTheLegsOfCreaturesWithTheirSteps)
{
    const auto rat = make()->createPlainOutfitById(Rat, ECreatureLookDirection::South, 0);
    EXPECT_EQ(spriteOf(rat->getIdleSpriteInfo()), 3u);
    EXPECT_EQ(spriteOf(rat->getPortraitSpriteInfo()), 3u);

    rat->setMovementTiming(300, 1000);
    const std::pair<qint64, quint32> phases[] = {{1000, 13}, {1100, 17}, {1200, 21}, {1300, 13}};
    for (const auto& [now, sprite] : phases) {
        rat->advanceToTimestamp(now);
        EXPECT_EQ(spriteOf(rat->getMovingSpriteInfo()), sprite) << now;
    }

    // Turning while it walks keeps the phase.
    rat->advanceToTimestamp(1400);
    rat->setLook(ECreatureLookDirection::South, ECreatureLookDirection::West, false, false);
    EXPECT_EQ(spriteOf(rat->getMovingSpriteInfo()), 18u);
    EXPECT_EQ(spriteOf(rat->getIdleSpriteInfo()), 3u);
}

TEST_F(AppearanceInstanceFactory, ShowsNothingForUnknownTypes)
{
    const auto factory = make();
    const TOutfitConfiguration anyColors;
    const std::shared_ptr<TAppearanceInstance> instances[] = {
        factory->createPatternObject(Unknown, {1, 2, 7}, 0),
        factory->createCumulativeObject(Unknown, 5, 0),
        factory->createLiquidObject(Unknown, ELiquidType::Ink, 0),
        factory->createOutfitById(Unknown, ECreatureLookDirection::North, anyColors, 0),
        factory->createObjectOutfit(Unknown, 0),
        factory->createFieldEffect(Unknown, {1, 2, 7}, 0, 0),
        factory->createMissileEffect(Unknown, {1, 2, 7}, 0, {3, 4, 7}, 0, 0),
    };
    for (const auto& instance : instances) {
        EXPECT_EQ(instance->getAppearanceType().id, 0);
        EXPECT_FALSE(instance->getCurrentSpriteInfo());
    }
}

TEST_F(AppearanceInstanceFactory, AsksForTheSheetsOfATypesFirstInstance)
{
    auto factory = make();
    const auto tracker = factory->getAppearanceInstanceTracker();
    QSignalSpy asked(tracker.get(), &TAppearanceInstanceTracker::loadSpritesheetWithID);

    auto first = factory->createCumulativeObject(Coins, 1, 0);
    auto second = factory->createCumulativeObject(Coins, 1, 0);
    EXPECT_EQ(asked.count(), 1);
    EXPECT_EQ(asked.front().at(0).toString(), "sheet-1");
    EXPECT_EQ(tracker->getInstanceCount({Coins, EAppearanceCategory::Objects}), 2);

    first.reset();
    second.reset();
    EXPECT_EQ(tracker->getInstanceCount({Coins, EAppearanceCategory::Objects}), 0);
    first = factory->createCumulativeObject(Coins, 1, 0);
    EXPECT_EQ(asked.count(), 2);

    tracker->requestSpritesheetsForTypes({{Coins, EAppearanceCategory::Objects}, {Vial, EAppearanceCategory::Objects}});
    EXPECT_EQ(asked.count(), 3);
    factory.reset();
    first.reset();
}

TEST_F(AppearanceInstanceFactory, FliesMissilesTheRightWay)
{
    const auto factory = make();
    const TWorldMapCoordinate source(100, 100, 7);
    const struct {
        TWorldMapCoordinate target;
        quint32 sprite;
        qint64 duration;
    } cases[] = {
        {{99, 99, 7}, 1, 150},  {{100, 99, 7}, 2, 150},  {{101, 99, 7}, 3, 150},
        {{96, 100, 7}, 4, 300}, {{100, 100, 7}, 6, 0},   {{101, 100, 7}, 6, 150},
        {{99, 101, 7}, 7, 150}, {{100, 109, 7}, 8, 450}, {{104, 104, 7}, 9, 300},
    };
    for (const auto& c : cases) {
        const auto missile = factory->createMissileEffect(1, source, 0, c.target, 0, 1000);
        EXPECT_EQ(spriteOf(missile), c.sprite) << c.sprite;
        if (c.duration > 0) {
            missile->advanceToTimestamp(1000 + c.duration - 1);
            EXPECT_FALSE(missile->isFinished()) << c.sprite;
        }
        missile->advanceToTimestamp(1000 + c.duration);
        EXPECT_TRUE(missile->isFinished()) << c.sprite;
    }

    const auto missile = factory->createMissileEffect(1, source, 0, {102, 101, 7}, 8, 1000);
    missile->advanceToTimestamp(2000);
    EXPECT_EQ(missile->getSubfieldPosition(), TWorldMapSubfieldCoordinate(102 * 32 - 8, 101 * 32 - 8, 7));
}

TEST_F(AppearanceInstanceFactory, EndsEffectsWithTheirAnimation)
{
    file.addEffect(1);
    for (const quint32 id : {2, 56}) {
        auto& animation = *file.addEffect(id, 2).mutable_frame_group(0)->mutable_sprite_info()->mutable_animation();
        animation.set_loop_type(velmo::protobuf::shared::ANIMATION_LOOP_TYPE_COUNTED);
        animation.set_loop_count(1);
    }
    const auto factory = make();
    const TWorldMapCoordinate field(10, 20, 7);
    EXPECT_TRUE(factory->createFieldEffect(1, field, 0, 0)->isFinished()) << "a still picture";

    const auto puff = factory->createFieldEffect(2, field, 4, 1000);
    EXPECT_EQ(puff->getSubfieldPosition(), TWorldMapSubfieldCoordinate(316, 636, 7));
    puff->advanceToTimestamp(1199);
    EXPECT_FALSE(puff->isFinished());
    puff->advanceToTimestamp(1200);
    EXPECT_TRUE(puff->isFinished());

    const auto marker = factory->createTutorialFieldEffect(0, field);
    marker->advanceToTimestamp(100000);
    EXPECT_FALSE(marker->isFinished());
    dynamic_cast<TTutorialFieldEffectInstance&>(*marker).end();
    EXPECT_TRUE(marker->isFinished());
    EXPECT_FALSE(factory->createTutorialFieldEffect(2, field));
}

TEST_F(AppearanceInstanceFactory, HoldsDelayedEffectsBack)
{
    file.addEffect(2, 3);
    const auto factory = make();
    TDelayedEffectInstance effect(factory->createFieldEffect(2, {10, 20, 7}, 0, 1000), 1000, 300);
    std::vector<TAppearanceInstanceSpriteDrawCommandInfo> entries;

    effect.advanceToTimestamp(1300);
    effect.appendDrawEntries({10, 20, 7}, entries);
    EXPECT_TRUE(entries.empty());
    EXPECT_EQ(effect.getAppearanceType().id, 0);

    effect.advanceToTimestamp(1301);
    EXPECT_EQ(spriteOf(effect.getCurrentSpriteInfo()), 2u) << "the first phase";
    effect.advanceToTimestamp(1400);
    effect.appendDrawEntries({10, 20, 7}, entries);
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(spriteOf(entries.front().spriteInfo), 3u);
}

TEST_F(AppearanceInstanceFactory, SurvivesDamagedFiles)
{
    const QByteArray good = file.bytes();
    std::mt19937 random(1);
    int loadedFiles = 0;
    for (int run = 0; run < 2000; ++run) {
        QByteArray damaged = good;
        damaged[int(random() % quint32(damaged.size()))] = char(random());
        const auto manager = std::make_shared<TAppearancesManager>();
        try {
            manager->loadAppearances(damaged, file.sheets);
            manager->finishLoading();
        } catch (const std::exception&) {
            continue;
        }
        ++loadedFiles;
        const TAppearanceInstanceFactory factory(manager);
        manager->forEachAppearanceType([&](const TAppearanceType& type) {
            if (type.category == EAppearanceCategory::Objects && type.hasFrameGroup(EFrameGroup::ObjectInitial))
                factory.createCumulativeObject(type.id, 50, 0)->advanceToTimestamp(123456);
            if (type.category == EAppearanceCategory::Outfits)
                factory.createOutfitById(type.id, ECreatureLookDirection::West, {}, 0)->advanceToTimestamp(123456);
            return true;
        });
    }
    EXPECT_GT(loadedFiles, 100);
}
