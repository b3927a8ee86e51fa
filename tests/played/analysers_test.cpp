#include "analysers/partyhuntstorage.h"
#include "analysers/progressstorage.h"
#include "appearances/appearancesmanager.h"
#include "creatures/creature.h"
#include "cyclopedia/itempricestorage.h"
#include "game/playerdata.h"
#include "game/premiumtimestorage.h"
#include "game/skills/skillentryvalues.h"
#include "gamewindow/analysers/huntingsessionwidgetcontroller.h"
#include "gamewindow/analysers/lootandwastewidgetcontroller.h"
#include "gamewindow/analysers/loottrackingwidgetcontroller.h"
#include "gamewindow/analysers/partyhuntwidgetcontroller.h"
#include "gamewindow/analysers/progresswidgetcontroller.h"
#include "gamewindow/dialogwindow.h"
#include "input/gameactions.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"
#include "shared/text/texts.h"
#include "shared/text/timetexts.h"

using namespace velmo;
using namespace velmo::gamewindow;
using localworld::EToClient;

class LootTracker : public DialogWindow {
protected:
    LootTracker()
    {
        game.enterWorld();
        game.session->setPremiumTimeStorage(premium);
        tracker.setPremiumTimeStorage(premium);
        tracker.setGameSession(game.session);
    }

    void buyPremium()
    {
        constexpr quint32 NeverEnds = 0;
        game.serverSends(message(EToClient::PlayerDataBasic).u8(true).u32(NeverEnds).u8(1).u8(1).u16(0).u8(0));
    }

    TPlayedGame game{options};
    const std::shared_ptr<game::TPremiumTimeStorage> premium = std::make_shared<game::TPremiumTimeStorage>(game.clock);
    TLootTrackingWidgetController tracker{window.root(), view.engine()};
};

TEST_F(LootTracker, AsksForTheValueAlsoWithoutPremium)
{
    tracker.requestConfigurationMenu();
    ASSERT_TRUE(visibleContent());
    EXPECT_EQ(visibleContent()->property("caption"), "Track Valuable Loot");
}

TEST_F(LootTracker, LeavesDecimalsToTheTargetOfTheLootAnalyser)
{
    buyPremium();
    TLootAndWasteWidgetController loot(cyclopedia::EGainWaste::Looted, window.root(), view.engine());
    loot.setPremiumTimeStorage(premium);
    loot.setGameSession(game.session);
    const struct {
        const char* typed;
        double target;
    } cases[] = {
        {"2.5", 2.5}, {"", 2}, {"-3", -3}, {"inf", -3}, {"12,5", -3}, {"1.5k", -3}, {"1234567890", 123'456'789}};
    for (const auto& c : cases) {
        loot.requestGaugeContextMenu();
        menu().choose(menu().getEntries().front());
        menu().onRequestClose();
        window.type(c.typed);
        window.press(Qt::Key_Return);
        EXPECT_EQ(loot.gaugeTargetValue(), c.target) << c.typed;
    }
}

class Hunts : public DialogWindow {
protected:
    Hunts() { game.enterWorld(); }

    /// What the last entry of the analyser's menu copies.
    template <typename TWidget>
    QString copied(TWidget& widget)
    {
        QString text;
        const auto connection =
            QObject::connect(&widget, &TWidget::publishGameAction, &widget, [&](const auto& action) {
                text = static_cast<const input::TGameActionCopyTrustedTextToClipboard&>(*action).text;
            });
        widget.requestConfigurationContextMenu();
        menu().choose(menu().getEntries().back());
        menu().onRequestClose();
        QObject::disconnect(connection);
        return text;
    }

    TPlayedGame game{options};
};

TEST_F(Hunts, GoByTheWallClockAfterTheComputerHasSlept)
{
    constexpr qint64 Hour = 60 * 60;
    game.clock->sleptMilliseconds = 8 * Hour * 1000;
    const auto wallClock = [&] { return game.clock->currentDateTime().toSecsSinceEpoch(); };
    const auto player = game.session->getPlayerCreature().lock();
    TPartyHuntWidgetController party(window.root(), view.engine());
    THuntingSessionWidgetController own(window.root(), view.engine());
    party.setGameSession(game.session);
    own.setGameSession(game.session);

    player->setPartyFlag(creatures::EPartyFlag::Member);
    game.session->getPartyHuntStorage()->setSessionStart(wallClock() - Hour);
    EXPECT_EQ(party.sessionLengthString(), "01:00h");
    const QString now = shared::formatDateTime(quint32(wallClock()), true);
    EXPECT_TRUE(copied(party).contains(now));
    EXPECT_TRUE(copied(own).contains(now));

    player->setPartyFlag(creatures::EPartyFlag::None);
    game.clock->milliseconds += Hour * 1000;
    EXPECT_EQ(party.sessionLengthString(), "01:00h") << "it stops for who leaves";
}

TEST_F(Hunts, BearAnyExperienceThatAServerTells)
{
    TProgressWidgetController progress(window.root(), view.engine());
    THuntingSessionWidgetController own(window.root(), view.engine());
    progress.setGameSession(game.session);
    own.setGameSession(game.session);

    // The largest number as one with a sign, and as one without.
    for (const quint64 experience : {1ull, ~0ull >> 1, ~0ull}) {
        game.clock->milliseconds += 1000;
        localworld::TByteWriter player = message(EToClient::PlayerDataCurrent);
        player.u16(100).u16(100).u32(0).u64(experience).u16(8).u8(0).u64(0).u16(0).u16(0).u8(0);
        game.serverSends(player.u16(0).u16(0).u16(0).u16(0).u16(0).u8(0).u16(0).u16(0));
        game.session->getProgressStorage()->advanceTo(game.clock->milliseconds + 1000);
        const auto shown =
            game::experienceEntryValues(*game.session->getPlayerData(), game.session->getProgressStorage().get());
        for (const QString& text : {shown.valueString, shown.tooltip, progress.accumulatedXpString(),
                                    progress.xpPerHourString(), own.accumulatedXpString(), own.xpPerHourString()})
            EXPECT_FALSE(text.contains('-')) << text.toStdString() << " after " << experience;
    }
}

TEST_F(Hunts, ShortenALossThatDoesNotFit)
{
    const quint16 thing = game.session->getAppearancesManager()->marketAppearanceTypes().front().id;
    const auto prices = game.session->getItemPriceStorage();
    prices->setPrimaryValueSource(thing, cyclopedia::TItemPriceStorage::EValueSource::Market);
    prices->setMarketPrices({{thing, 1'234'567}});
    THuntingSessionWidgetController own(window.root(), view.engine());
    own.setGameSession(game.session);
    game.serverSends(message(EToClient::ItemWasted).u16(thing));
    ASSERT_EQ(own.gainWasteSum(), -1'234'567);
    for (const auto* item : own.widgetQuickItem()->findChildren<QQuickItem*>()) {
        const QString text = item->property("text").toString();
        EXPECT_TRUE(!item->property("truncated").toBool() || text.contains(shared::ListSeparator))
            << text.toStdString();
    }
}
