#include "game/premiumtimestorage.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"
#include "gamewindow/tournament/tournamentleaderboardwidgetcontroller.h"
#include "gamewindow/widgets/widgetcatalog.h"
#include "input/mouseinputtogameactionmapper.h"
#include "played/playedgame.h"

using namespace velmo::gamewindow;

using SizedWidgets = DialogWindow;

TEST_F(SizedWidgets, EachKindHasARecordOfItsOwn)
{
    TPlayedGame game{options};
    game.enterWorld();
    const TWidgetServices services{.engine = view.engine(),
                                   .gameWindowItem = window.root(),
                                   .clientOptions = options,
                                   .mouseMapper = std::make_shared<velmo::input::TMouseInputToGameActionMapper>(),
                                   .eventFilterManager = filters,
                                   .premiumTimeStorage = std::make_shared<velmo::game::TPremiumTimeStorage>(game.clock),
                                   .dialogParent = window.root()};
    const auto openAll = [&] {
        std::vector<std::unique_ptr<TSidebarWidgetControllerBase>> widgets;
        for (const TToggledWidgetKind& kind : makeWidgetCatalog().toggled) {
            auto widget = kind.create(services);
            if (!dynamic_cast<TSizedWidgetControllerBase*>(widget.get()))
                continue;
            widget->setGameSession(game.session);
            widgets.push_back(std::move(widget));
        }
        return widgets;
    };
    const auto widgets = openAll();
    const auto twins = openAll();
    ASSERT_FALSE(widgets.empty());
    for (size_t folded = 0; folded < widgets.size(); ++folded) {
        widgets[folded]->minimize();
        widgets[folded]->saveWidgetOptions();
        for (size_t i = 0; i < twins.size(); ++i)
            EXPECT_EQ(twins[i]->isMaximized(), i > folded)
                << twins[i]->metaObject()->className() << " after " << widgets[folded]->metaObject()->className();
    }
}

TEST_F(SizedWidgets, TheLeaderboardShowsTheChosenRanksAgainAndNamesThem)
{
    TPlayedGame game{options};
    game.enterWorld();
    for (const char* caption : {"tournament_widget_caption_ownrank", "tournament_widget_caption_top10"}) {
        TTournamentLeaderboardWidgetController leaderboard(window.root(), view.engine());
        leaderboard.setGameSession(game.session);
        EXPECT_EQ(leaderboard.widgetQuickItem()->property("caption"), qtTrId(caption));
        leaderboard.requestConfigurationContextMenu();
        menu().choose(menu().getEntries().back());
        menu().onRequestClose();
    }
}
