#include "game/premiumtimestorage.h"
#include "gamewindow/analysers/loottrackingwidgetcontroller.h"
#include "gamewindow/dialogwindow.h"
#include "input/gameactions.h"
#include "played/playedgame.h"

using namespace velmo;
using namespace velmo::gamewindow;
using localworld::TByteWriter;

class LootTracker : public DialogWindow {
protected:
    LootTracker()
    {
        game.enterWorld();
        const auto premium = std::make_shared<game::TPremiumTimeStorage>(game.clock);
        game.session->setPremiumTimeStorage(premium);
        tracker.setPremiumTimeStorage(premium);
        tracker.setGameSession(game.session);
    }

    TPlayedGame game{options};
    TLootTrackingWidgetController tracker{window.root(), view.engine()};
};

TEST_F(LootTracker, LeadsToTheStoreForWhatNeedsPremium)
{
    std::vector<int> published;
    QObject::connect(&tracker, &TLootTrackingWidgetController::publishGameAction, &tracker,
                     [&](const auto& action) { published.push_back(action->getType()); });
    tracker.requestConfigurationMenu();
    ASSERT_EQ(menu().getEntries().size(), 1);
    menu().choose(menu().getEntries().front());
    EXPECT_EQ(published, std::vector<int>{input::EGameActionType::OpenStore});
    menu().onRequestClose();

    constexpr quint32 NeverEnds = 0;
    game.serverSends(TByteWriter().u8(159).u8(true).u32(NeverEnds).u8(1).u8(1).u16(0).u8(0));
    tracker.requestConfigurationMenu();
    ASSERT_TRUE(visibleContent());
    EXPECT_EQ(visibleContent()->property("caption"), "Track Valuable Loot");
}
