#include "gamewindow/bestiarytracker/bestiarytrackermodel.h"

#include <gtest/gtest.h>

using namespace velmo::gamewindow;

TEST(BestiaryTracker, SortsByNameProgressOrKillsLeft)
{
    using enum EBestiaryTrackerSorting;
    TBestiaryTrackerSortProxyModel model;
    model.setTrackedMonsters(
        {{1, "Rat", 5, 1, 2, 10, false}, {2, "bat", 50, 1, 2, 100, false}, {3, "Dragon", 120, 1, 2, 100, true}});
    const auto names = [&](EBestiaryTrackerSorting sorting, bool isDescending) {
        model.setSorting(sorting);
        model.setDescending(isDescending);
        QString text;
        for (int row = 0; row < model.rowCount(); ++row)
            text += model.index(row, 0).data(TBestiaryTrackerModel::Name).toString() + ' ';
        return text;
    };
    EXPECT_EQ(names(Name, false), "bat Dragon Rat ");
    EXPECT_EQ(names(Name, true), "Rat Dragon bat ");
    EXPECT_EQ(names(Completion, false), "bat Rat Dragon ");
    EXPECT_EQ(names(Completion, true), "Dragon bat Rat ") << "equals stay in the order of their names";
    EXPECT_EQ(names(RemainingKills, false), "Dragon Rat bat ");
}
