#include "config/clientoptions.h"
#include "gamewindow/cyclopedia/itemsummarymodel.h"
#include "gamewindow/cyclopedia/outfitsmountssummonskinsmodel.h"
#include "gamewindow/cyclopedia/titlesmodel.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::gamewindow;

namespace {

QStringList names(const QAbstractItemModel& model, int role)
{
    QStringList texts;
    for (int row = 0; row < model.rowCount(); ++row)
        texts += model.index(row, 0).data(role).toString();
    return texts;
}

}

TEST(ItemSummary, ShowsWhatLiesInTheChosenPlaces)
{
    TItemSummaryModelSortFilterProxy items(std::make_shared<config::TClientOptions>(), nullptr);
    items.setEntries({{.appearanceTypeId = 1, .name = "rope", .inventoryAmount = 1},
                      {.appearanceTypeId = 2, .name = "Apple", .inventoryAmount = 2, .stashAmount = 4'000'000'000},
                      {.appearanceTypeId = 3, .name = "bread", .stashAmount = 4}});
    const int Name = TItemSummaryModel::Name;
    EXPECT_EQ(names(items, Name), (QStringList{"Apple", "rope"}));

    items.setShowStash(true);
    EXPECT_EQ(names(items, Name), (QStringList{"Apple", "bread", "rope"}));
    EXPECT_EQ(items.index(0, 0).data(TItemSummaryModel::TotalAmount), 4'000'000'002ll);

    QSignalSpy changed(&items, &TItemSummaryModelSortFilterProxy::filterChanged);
    items.updateNameFilter("R");
    EXPECT_EQ(names(items, Name), (QStringList{"bread", "rope"}));
    EXPECT_EQ(changed.count(), 0);
}

TEST(OutfitPage, HasNoSourceThatItsKindLacks)
{
    using TProxy = TOutfitMountSummonSkinsListDataModelSortFilterProxy;
    using cyclopedia::EOutfitSource;
    TProxy page;
    page.setEntries(
        {.outfits = {{{1, "Citizen", 0, EOutfitSource::Standard}, 3}, {{2, "Noble", 9, EOutfitSource::Store}, 0}},
         .outfitColors = {.headColor = 94},
         .mounts = {{3, "Horse", 0, EOutfitSource::Quest}},
         .mountColors = {.headColor = 19}});
    const int Name = TOutfitsMountsSummonSkinsModel::Name;
    page.setSourceFilter(TProxy::Store);
    EXPECT_EQ(names(page, Name), QStringList{"Noble"});

    const QColor ofOutfit = page.headColor();
    page.setSourceFilter(TProxy::All);
    page.setTypeFilter(TProxy::Mounts);
    EXPECT_NE(page.headColor(), ofOutfit);
    page.setSourceFilter(TProxy::Standard);
    EXPECT_EQ(names(page, Name), QStringList{"Horse"});
    page.setTypeFilter(TProxy::SummonSkins);
    EXPECT_EQ(page.headColor(), QColor(Qt::black));
    EXPECT_EQ(page.rowCount(), 0);
}

TEST(TitlesPage, KnowsTheWornTitleAndWhatMayBeWorn)
{
    TCharacterTitlesInfoQmlData page({2, {{1, "beta", "", true, false}, {2, "Alpha", "", false, false}}});
    EXPECT_EQ(page.currentTitle(), "Alpha");
    EXPECT_FALSE(page.isCurrentTitleActive());
    const auto& titles = *static_cast<QAbstractItemModel*>(page.getTitlesModel());
    EXPECT_EQ(names(titles, TTitlesModel::Name), (QStringList{"Alpha", "beta"}));
    EXPECT_EQ(names(titles, TTitlesModel::CanBeChosen), (QStringList{"true", "false"}));

    EXPECT_TRUE(TCharacterTitlesInfoQmlData({9, {}}).isCurrentTitleActive());
}
