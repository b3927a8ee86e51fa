#include "config/clientoptions.h"
#include "container/depotsearchdetailliststorage.h"
#include "container/things.h"
#include "cyclopedia/itempricestorage.h"
#include "gameactions/containergameactionprovider.h"
#include "gameactions/genericobjectgameactionprovider.h"
#include "gamewindow/container/appearanceinstancelistmodel.h"
#include "gamewindow/inventory/playerstateicons.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "qmlcomponents/objectlook.h"
#include "quickloot/quicklootblackwhiteliststorage.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::container;
using namespace velmo::gamewindow;
using namespace velmo::input::EGameActionType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

namespace {

struct SlotModel : testing::Test, TThings {
    using TModel = TAppearanceInstanceListModel;

    std::shared_ptr<config::TClientOptions> options = std::make_shared<config::TClientOptions>();
    TModel model{options, 4};

    QVariant value(int row, int role) const { return model.data(model.index(row), role); }
    qmlcomponents::TObjectLook look(int row) const
    {
        return value(row, TModel::Look).value<qmlcomponents::TObjectLook>();
    }
};

struct SlotActions : testing::Test, TThings {
    std::shared_ptr<TContainerStorage> storage = std::make_shared<TContainerStorage>();
    std::shared_ptr<TStashStorage> stash = std::make_shared<TStashStorage>();
    std::shared_ptr<TDepotSearchDetailListStorage> details = std::make_shared<TDepotSearchDetailListStorage>();
    std::shared_ptr<quickloot::TQuickLootBlackWhitelistStorage> lootList =
        std::make_shared<quickloot::TQuickLootBlackWhitelistStorage>();
    TContainerGameActionProvider provider{
        storage, stash, details,
        std::make_shared<input::TGenericObjectGameActionProvider>(nullptr, nullptr, nullptr, nullptr, lootList),
        appearances};

    static std::vector<int> typesOf(const input::TGameActionList& actions)
    {
        std::vector<int> types;
        for (const auto& action : actions)
            types.push_back(action->getType());
        return types;
    }
};

}

TEST_F(SlotModel, AnnouncesOneChangedSlotAsOneRow)
{
    TObjects objects{coins(1), coins(2), object(Sword)};
    model.setEntries(objects);
    QSignalSpy changed(&model, &TModel::dataChanged);
    model.setEntries(objects);
    objects[1] = coins(7);
    model.setEntries(objects);
    ASSERT_EQ(changed.count(), 1);
    EXPECT_EQ(changed[0][0], model.index(1));
    EXPECT_EQ(changed[0][1], model.index(1));
    EXPECT_EQ(look(1).count, 7);
    EXPECT_EQ(look(3).typeId, 0);

    QSignalSpy removed(&model, &TModel::rowsRemoved);
    model.setMinimumRowCount(0);
    EXPECT_EQ(model.rowCount(), 3);
    ASSERT_EQ(removed.count(), 1);
    EXPECT_EQ(removed[0][1], 3);
}

TEST_F(SlotModel, ShowsWhatObjectsAreWorthAndKeepsUnknownLiquids)
{
    const auto prices = std::make_shared<cyclopedia::TItemPriceStorage>(appearances, nullptr);
    model.setEntries({object(Sword), factory->createLiquidObject(Flask, appearances::ELiquidType(200), 0)});
    model.setDataSources(prices);
    QSignalSpy changed(&model, &TModel::dataChanged);
    prices->setMarketPrices({{Sword, 20000}});
    EXPECT_EQ(changed.count(), 1);

    options->setIntOption(config::ColorizeLootStyle, 1);
    EXPECT_EQ(value(0, TModel::LootvalueImageUnderItem), "image://containerslot-glowingborders/2");
    EXPECT_EQ(value(0, TModel::LootvalueImageOverItem), "");
    EXPECT_EQ(value(1, TModel::LootvalueImageUnderItem), "");
    EXPECT_EQ(look(1).liquidType, 200) << "which looks like water, as on the map";
}

TEST_F(SlotActions, DependOnTheContainerAndItsParent)
{
    storage->setContainer(container({.id = 0, .capacity = 4}, {object(Sword)}));
    storage->setContainer(container({.id = 1, .object = object(Corpse), .capacity = 4, .hasParent = true},
                                    {object(Pillar), object(Sword)}));
    EXPECT_THAT(provider.getGameActionsForContainerSlot(0, 1), IsEmpty());
    EXPECT_THAT(provider.getGameActionsForContainerSlot(2, 0), IsEmpty());
    EXPECT_THAT(provider.getGameActionsForInventorySlot(EInventorySlot::Head), IsEmpty());
    EXPECT_THAT(typesOf(provider.getGameActionsForContainerSlot(0, 0)),
                UnorderedElementsAre(ContextMenu, Look, InspectObject, Use, MoveObject, PlayerTradeItem, TargetSelected,
                                     SmartClick, AddToLootList));
    EXPECT_THAT(typesOf(provider.getGameActionsForContainerSlot(1, 0)), Not(Contains(MoveUp)));

    const auto up = findGameActionOfType<input::TGameActionMoveUp>(provider.getGameActionsForContainerSlot(1, 5));
    ASSERT_TRUE(up);
    const auto& place = dynamic_cast<const input::content::TContainerSlot&>(*up->locationContext);
    EXPECT_EQ(place.slot, 1);
    EXPECT_TRUE(place.isCorpseContainer);
}

TEST_F(SlotActions, OfTheStashAndTheDepotSearch)
{
    stash->setObjectCounts({{Coins, 0}});
    details->setDetailList(Sword, {object(Sword)}, 1, {}, 0, {{Sword, 3}, {Coins, 9}});
    lootList->addObjectType(Sword);
    EXPECT_THAT(typesOf(provider.getGameActionsForStashType(Sword, 1)),
                ElementsAre(ContextMenu, StashOpenRetrieveDialog, RemoveFromLootList));
    EXPECT_THAT(typesOf(provider.getGameActionsForStashType(Coins, 0)), ElementsAre(ContextMenu, AddToLootList));
    EXPECT_THAT(typesOf(provider.getGameActionsForObjectType(Sword)), ElementsAre(ContextMenu, RemoveFromLootList));
    EXPECT_THAT(typesOf(provider.getGameActionsForObjectType(Unknown)), ElementsAre(ContextMenu));
    EXPECT_THAT(typesOf(provider.getGameActionsForDepotSearchItem(EDepotSearchList::Depot, 0)),
                Contains(OpenParentContainer));
    EXPECT_THAT(provider.getGameActionsForDepotSearchItem(EDepotSearchList::Depot, 1), IsEmpty());
    EXPECT_THAT(provider.getGameActionsForDepotSearchItem(EDepotSearchList::Inbox, 0), IsEmpty());
}

TEST(PlayerStateIcons, StandInTheirOrder)
{
    using enum game::EPlayerState;
    QStringList images;
    for (const QVariant& info : createPlayerStateInfos({
             .states = {game::EPlayerState(40), ProtectionZoneBlock, Fighting, Drunk, Feared, Poisoned},
           .inRestingArea = true,
           .restingAreaHasBonus = true,
           .hasGuildWarFlag = true,
           .isHungry = true,
           .playerKillerFlag = 4,
         }))
        images += info.value<TStateQMLInfo>().imageSource.remove("image://playerstate-");
    EXPECT_EQ(images.join(' ').toStdString(),
              "flags/0 flags/20 flags/3 flags/13 flags/28 playerkiller-flags/3 guildwar-flag/0 flags/29 flags/40");
}

TEST(PlayerStateIcons, HaveWholeTooltips)
{
    using enum game::EPlayerState;
    for (int state = 0; state <= int(LimitedManaShield); ++state) {
        const QString tooltip = playerStateTooltip(game::EPlayerState(state));
        EXPECT_TRUE(tooltip.contains(' ') && !tooltip.contains('%')) << state << qPrintable(tooltip);
    }
    EXPECT_TRUE(playerStateTooltip(TaintOfSpawns).contains("0.5"));
    EXPECT_FALSE(playerStateTooltip(TaintOfSpawns).contains("15"));
}
