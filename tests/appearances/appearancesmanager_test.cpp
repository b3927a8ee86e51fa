#include "appearances/appearancetypespritesinfo.h"
#include "appearancesfile.h"
#include "sprites/appearancetypespritesheetmapping.h"

#include <gmock/gmock.h>

using namespace velmo::appearances;
using namespace velmo::protobuf::appearances;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

template <class Function>
std::string errorOf(Function function)
{
    try {
        function();
    } catch (const std::exception& error) {
        return error.what();
    }
    return {};
}

AppearanceFlagNPC& addTrader(AppearanceFlags& flags, const char* location, quint32 salePrice, quint32 buyPrice)
{
    auto& trader = *flags.add_npcsaledata();
    trader.set_name("Odo");
    trader.set_location(location);
    trader.set_sale_price(salePrice);
    trader.set_buy_price(buyPrice);
    return trader;
}

}

TEST(AppearancesManager, ReadsTheFlagsOfAType)
{
    TAppearancesFile file;
    auto& object = file.addObject(7);
    object.set_name("lamp");
    auto& flags = *object.mutable_flags();
    flags.mutable_bank()->set_waypoints(150);
    flags.set_unpass(true);
    flags.set_take(false);
    flags.set_wrap(false);
    flags.mutable_write();
    flags.mutable_light()->set_brightness(7);
    flags.mutable_light()->set_color(215);
    flags.mutable_automap()->set_color(216);
    flags.mutable_height()->set_elevation(8);
    flags.mutable_lenshelp()->set_id(1112);
    flags.mutable_hook()->set_direction(velmo::protobuf::shared::HOOK_TYPE_EAST);
    flags.mutable_default_action()->set_action(velmo::protobuf::shared::PLAYER_ACTION_OPEN);
    flags.mutable_cyclopediaitem()->set_cyclopedia_type(7);
    file.addObject(8).mutable_flags()->mutable_lenshelp()->set_id(1113);

    const auto manager = file.load();
    const auto& type = manager->getAppearanceType(EAppearanceCategory::Objects, 7);
    EXPECT_EQ(type.name, "lamp");
    EXPECT_TRUE(type.bank && type.unpass && type.write && type.wrap);
    EXPECT_FALSE(type.take || type.unwrap || type.writeOnce || type.clothesSlot);
    EXPECT_EQ(type.waypoints, 150);
    EXPECT_EQ(type.lightColor, QColor(Qt::white));
    EXPECT_EQ(type.automapColor, QColor(Qt::black));
    EXPECT_EQ(type.elevation, 8);
    EXPECT_EQ(type.lenshelp, 1112);
    EXPECT_EQ(type.hookDirection, EHookDirection::East);
    EXPECT_EQ(type.defaultAction, EPlayerAction::Open);
    EXPECT_EQ(type.objectCategory, EObjectCategory::Unsorted);

    const auto& plain = manager->getAppearanceType(EAppearanceCategory::Objects, 8);
    EXPECT_EQ(plain.lenshelp, 0);
    EXPECT_FALSE(plain.lightColor.isValid() || plain.automapColor.isValid());
    EXPECT_EQ(manager->cyclopediaAppearanceTypes().size(), 1u);
}

TEST(AppearancesManager, GivesEveryTypeItsFrameGroups)
{
    TAppearancesFile file;
    file.message.add_object()->set_id(1);
    auto& unfit = file.addObject(2);
    unfit.mutable_frame_group(0)->mutable_sprite_info()->set_pattern_width(3);
    file.addOutfit(1);
    TAppearancesFile::addSprites(TAppearancesFile::addGroup(file.addOutfit(2), FIXED_FRAME_GROUP_OUTFIT_IDLE), 5);

    const auto manager = file.load();
    for (const quint16 id : {1, 2}) {
        const auto& object = manager->getAppearanceType(EAppearanceCategory::Objects, id);
        EXPECT_EQ(object.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial), TAppearanceTypeSpritesInfo::fallback());
        EXPECT_EQ(object.allFramesOpaque, id == 1);
        EXPECT_THROW(object.getFrameGroupSpritesInfo(EFrameGroup::OutfitMoving), std::invalid_argument);
    }
    const auto& empty = manager->getAppearanceType(EAppearanceCategory::Outfits, 1);
    EXPECT_TRUE(empty.getFrameGroupSpritesInfo(EFrameGroup::OutfitMoving)->sprites.empty());

    const auto& idle = manager->getAppearanceType(EAppearanceCategory::Outfits, 2);
    for (const auto group : {EFrameGroup::ObjectInitial, EFrameGroup::OutfitIdle, EFrameGroup::OutfitMoving})
        EXPECT_EQ(idle.getFrameGroupSpritesInfo(group)->sprites.size(), 1u);
}

TEST(AppearancesManager, CollectsWhatTradersAndTheMarketKnow)
{
    TAppearancesFile file;
    file.message.mutable_special_meaning_appearance_ids()->set_gold_coin_id(3);
    file.addObject(3);
    auto& flags = *file.addObject(7).mutable_flags();
    addTrader(flags, "Harbour", 100, 20);
    addTrader(flags, "Gate", 0, 25).set_currency_object_type_id(3);
    addTrader(flags, "Gate", 1, 0).set_currency_quest_flag_display_name("favours");
    flags.mutable_market()->set_category(velmo::protobuf::shared::ITEM_CATEGORY_TOOLS);
    flags.mutable_market()->set_trade_as_object_id(7);
    flags.mutable_market()->add_restrict_to_profession(velmo::protobuf::shared::PLAYER_PROFESSION_DRUID);
    file.addObject(8).mutable_flags()->mutable_market()->set_trade_as_object_id(7);

    const auto manager = file.load();
    ASSERT_EQ(manager->npcTradeAppearanceTypes().size(), 1u);
    const auto traders = *manager->npcTradeAppearanceTypes().front().getNpcTradeData();
    ASSERT_EQ(traders.size(), 2u);
    EXPECT_THAT(traders[0].locations, ElementsAre("Gate", "Harbour"));
    EXPECT_EQ(traders[0].salePrice, 100u);
    EXPECT_EQ(traders[0].buyPrice, 25u);
    EXPECT_EQ(traders[1].currency, TNpcTradeData::TCurrency(QString("favours")));

    const auto market = manager->marketAppearanceTypes();
    ASSERT_EQ(market.size(), 1u);
    EXPECT_EQ(market.front().objectCategory, EObjectCategory::Tools);
    EXPECT_THAT(market.front().getMarketProperties()->restrictToProfessions, ElementsAre(4));
    EXPECT_EQ(manager->getAppearanceType(EAppearanceCategory::Objects, 3).objectCategory, EObjectCategory::Gold);
}

TEST(AppearancesManager, IndexesObjectsForTheProtocol)
{
    TAppearancesFile file;
    file.addObject(1).mutable_flags()->set_cumulative(true);
    file.addObject(2).mutable_flags()->set_liquidpool(true);
    file.addObject(3).mutable_flags()->set_liquidcontainer(true);
    file.addObject(4).mutable_flags()->set_container(true);
    file.addObject(5).mutable_flags()->set_multiuse(true);

    const auto manager = file.load();
    const auto& special = manager->specialAppearancesForProtocolParsing();
    EXPECT_THAT(special.getCumulative(), ElementsAre(1));
    EXPECT_THAT(special.getLiquid(), UnorderedElementsAre(2, 3));
    EXPECT_THAT(special.getContainer(), ElementsAre(4));
    EXPECT_THAT(*manager->useableAppearances(), ElementsAre(5));
}

TEST(AppearancesManager, LinksObjectsThatExpire)
{
    TAppearancesFile file;
    file.addObject(1).mutable_flags()->mutable_changedtoexpire()->set_former_object_typeid(2);
    file.addObject(2);
    const auto manager = file.load();
    EXPECT_EQ(manager->getAppearanceType(EAppearanceCategory::Objects, 1).expireCounterpartId, 2);
    EXPECT_EQ(manager->getAppearanceType(EAppearanceCategory::Objects, 2).expireCounterpartId, 1);
}

TEST(AppearancesManager, MakesAnOutfitForInvisibleCreatures)
{
    TAppearancesFile file;
    TAppearancesFile::addSprites(TAppearancesFile::addGroup(file.addOutfit(0), FIXED_FRAME_GROUP_OUTFIT_IDLE), 150);
    const auto manager = file.load();
    const auto& outfit = manager->getAppearanceType(EAppearanceCategory::Outfits, 0);
    EXPECT_EQ(outfit.shiftX, 8);
    const auto& sprites = *outfit.getFrameGroupSpritesInfo(EFrameGroup::OutfitMoving);
    EXPECT_EQ(sprites.sprites.size(), 2u);
    EXPECT_TRUE(sprites.animation.synchronized);
    EXPECT_THAT(manager->spritesheetMapping()->getSpritesheetIDsOfAppearanceType(0, EAppearanceCategory::Outfits),
                ElementsAre("sheet-1"));
}

TEST(AppearancesManager, KnowsTheSheetsOfAType)
{
    TAppearancesFile file;
    file.addObject(144, 2);
    file.addObject(9000);
    const auto mapping = file.load()->spritesheetMapping();
    const auto sheetsOf = [&](quint16 id) {
        return mapping->getSpritesheetIDsOfAppearanceType(id, EAppearanceCategory::Objects);
    };
    EXPECT_THAT(sheetsOf(144), ElementsAre("sheet-1", "sheet-2"));
    EXPECT_THAT(sheetsOf(9000), ElementsAre()) << "a sprite that no sheet has";
    EXPECT_THAT(sheetsOf(1), ElementsAre());
}

TEST(AppearancesManager, RefusesFilesThatContradictThemselves)
{
    const struct {
        const char* text;
        void (*spoil)(TAppearancesFile&);
    } cases[] = {
        {"A cumulative appearance can't be at the same time a liquid appearance and vice versa",
         [](TAppearancesFile& file) {
             file.addObject(1).mutable_flags()->set_cumulative(true);
             file.message.mutable_object(0)->mutable_flags()->set_liquidcontainer(true);
         }},
        {"unhandled enum value",
         [](TAppearancesFile& file) {
             auto* const market = file.addObject(1).mutable_flags()->mutable_market();
             market->set_trade_as_object_id(1);
             market->add_restrict_to_profession(velmo::protobuf::shared::PLAYER_PROFESSION_ANY);
         }},
        {"The table has no such entry.",
         [](TAppearancesFile& file) {
             file.addObject(1).mutable_flags()->mutable_changedtoexpire()->set_former_object_typeid(99);
         }},
        {"The TAppearanceType::ID 13 does not exist in EFFECTS!",
         [](TAppearancesFile& file) { file.message.clear_effect(); }},
    };
    for (const auto& c : cases) {
        TAppearancesFile file;
        c.spoil(file);
        EXPECT_EQ(errorOf([&] { file.load(); }), c.text);
    }
}

TEST(AppearancesManager, KeepsItsTypesWhenAFileIsRefused)
{
    TAppearancesFile file;
    for (quint32 id = 1; id < 20; ++id)
        file.addObject(id).set_name("object");
    const auto manager = file.load();
    const auto* const type = &manager->getAppearanceType(EAppearanceCategory::Objects, 5);

    const QByteArray bytes = file.bytes();
    EXPECT_THROW(manager->loadAppearances(bytes.left(bytes.size() / 2), file.sheets), std::runtime_error);
    const quint16 goldCoin = specialMeaningAppearanceIds.goldCoin;
    file.message.mutable_special_meaning_appearance_ids()->set_gold_coin_id(goldCoin + 1);
    file.addObject(5).mutable_flags()->mutable_changedtoexpire()->set_former_object_typeid(99);
    EXPECT_THROW(manager->loadAppearances(file.bytes(), file.sheets), std::out_of_range);
    EXPECT_EQ(specialMeaningAppearanceIds.goldCoin, goldCoin);
    EXPECT_EQ(&manager->getAppearanceType(EAppearanceCategory::Objects, 5), type);
    EXPECT_EQ(type->name, "object");

    manager->loadAppearances({}, file.sheets);
    EXPECT_FALSE(manager->hasAppearanceType(EAppearanceCategory::Objects, 5));
}
