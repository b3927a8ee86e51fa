#include "config/clientoptions.h"
#include "eventually.h"
#include "game/playerdata.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/indicators/indicatorcontrollers.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "gamewindow/panels/sidebarpanelsmanager.h"
#include "gamewindow/smalldialogs/hirelingnamechangecontroller.h"
#include "input/gameactions.h"
#include "input/mouseinputtogameactionmapper.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"
#include "sidebar/sidebarwindow.h"

#include <gmock/gmock.h>

using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;
using localworld::EToClient;
using testing::ElementsAre;

class Panels : public SidebarWindow {
protected:
    static constexpr quint32 Day = 24 * 60 * 60;

    Panels()
    {
        window.view.setResizeMode(QQuickView::SizeRootObjectToView);
        window.view.resize(800, 700);
        game.enterWorld();
        game.session->setPremiumTimeStorage(premium);
        panels.setPremiumTimeStorage(premium);
        for (const auto button : {TButtonBarController::PARTY_WIDGET, TButtonBarController::SPELLS_WIDGET})
            panels.buttonBar().addButton(button);
        QObject::connect(&panels, &TSidebarPanelsManager::publishGameAction,
                         [this](const auto& action) { published.push_back(action->getType()); });
    }

    QQuickItem* panel(const char* controllerClass) const
    {
        for (QQuickItem* item : window.find("sidebarUpperPane")->childItems())
            if (const auto* controller = item->property("panelController").value<QObject*>())
                if (QByteArray(controller->metaObject()->className()).endsWith(controllerClass))
                    return item;
        return nullptr;
    }
    QObject* controllerOf(const char* controllerClass) const
    {
        return panel(controllerClass)->property("panelController").value<QObject*>();
    }

    void click(const char* name)
    {
        window.view.grabWindow();
        QTest::mouseClick(&window.view, Qt::LeftButton, {}, at(window.find(name), 8, 8));
    }

    void serverSetsPremium(bool isPremium, quint32 until)
    {
        game.serverSends(message(EToClient::PlayerDataBasic).u8(isPremium).u32(until).u8(1).u8(1).u16(0).u8(0));
    }

    TPlayedGame game;
    std::shared_ptr<game::TPremiumTimeStorage> premium = std::make_shared<game::TPremiumTimeStorage>(game.clock);
    TSidebarPanelsManager panels{sidebars, game.options, std::make_shared<TMouseInputToGameActionMapper>(),
                                 window.root()};
    std::vector<int> published;
};

TEST_F(Panels, StandInTheSavedOrderAndSaveANewOne)
{
    const auto options = game.session->getSidebarOptions();
    options->setSidebarPanelsOrder({3, 3, 9, 2});
    panels.setGameSession(game.session);
    // The grid of buttons gets its height with the first frame.
    window.view.grabWindow();
    QQuickItem* const buttons = panel("ButtonBarController");
    QQuickItem* const bars = panel("ManabarController");
    ASSERT_TRUE(eventually([&] { return buttons->y() == 0 && bars->y() == buttons->height(); }));

    drag(at(bars, 3, 10), at(buttons, 3, 2));
    EXPECT_TRUE(eventually([&] { return options->getSidebarPanelsOrder().front() == 2; }));
    EXPECT_GT(panel("PremiumPanelController")->property("identifier").toInt(), buttons->property("identifier").toInt());
}

TEST_F(Panels, NoneStaysBelowThePremiumPanel)
{
    game.session->getSidebarOptions()->setSidebarPanelsOrder({0, 1, 2, 3});
    serverSetsPremium(false, 0);
    panels.setGameSession(game.session);
    const QQuickItem* const buttons = panel("ButtonBarController");
    const QQuickItem* const advert = panel("PremiumPanelController");
    QSignalSpy moves(buttons, SIGNAL(positionInSidebarChanged()));

    drag(at(buttons, 1, 10), at(advert, 1, 40));
    ASSERT_EQ(moves.size(), 1);
    EXPECT_TRUE(eventually([&] { return advert->y() > buttons->y(); }));
}

TEST_F(Panels, TheBarsFollowThePlayer)
{
    panels.setGameSession(game.session);
    game.session->getPlayerData()->setHitPoints(40000);
    EXPECT_TRUE(eventually([&] { return controllerOf("ManabarController")->property("currentHitpoints") == 40000; }));
    game.options->setBoolOption(config::EClientOption::StatusPanelEnabled, false);
    EXPECT_TRUE(eventually([&] { return !panel("ManabarController")->isVisible(); }));
}

TEST_F(Panels, PremiumIsAdvertisedToThoseWhoHaveNoneOrLoseItSoon)
{
    const quint32 now = quint32(game.clock->currentDateTime().toSecsSinceEpoch());
    const struct {
        bool isPremium;
        quint32 until;
        bool isShown;
    } cases[] = {{false, 0, true},
                 {true, 0, false},
                 {true, now + 4 * Day, false},
                 {false, 1, false},
                 {true, now + 4 * Day - 1, true}};
    for (const auto& c : cases) {
        panels.setGameSession(nullptr);
        serverSetsPremium(c.isPremium, c.until);
        panels.setGameSession(game.session);
        EXPECT_EQ(panel("PremiumPanelController")->isVisible(), c.isShown) << c.isPremium << " until " << c.until;
    }

    QObject* const controller = controllerOf("PremiumPanelController");
    QSignalSpy highlights(controller, SIGNAL(highlightMaximizeButtonChanged()));
    game.serverSends(message(EToClient::PremiumTrigger).u8(2).u8(14).u8(3));
    game.serverSends(message(EToClient::PremiumTrigger).u8(1).u8(40));
    const auto messages = controller->property("premiumMessages").value<QList<QObject*>>();
    ASSERT_EQ(messages.size(), 2);
    EXPECT_EQ(messages[0]->property("message"), "Your premium time ends in 3 days.");
    const QSignalSpy renewed(messages[0], SIGNAL(messageChanged()));
    serverSetsPremium(true, now + Day);
    EXPECT_EQ(messages[0]->property("message"), "Your premium time ends in 1 day.");
    EXPECT_EQ(renewed.size(), 1);
    QMetaObject::invokeMethod(controller, "maximizePanel");
    EXPECT_EQ(highlights.size(), 2);
    EXPECT_FALSE(controller->property("highlightMaximizeButton").toBool());
}

TEST_F(Panels, ButtonsToggleTheirWidgetsAndLogOutOnlyOnAYes)
{
    panels.setGameSession(game.session);
    click("controlButton2");
    serverSetsPremium(true, 0);
    click("controlButton2");
    for (const Qt::Key answer : {Qt::Key_Escape, Qt::Key_Return}) {
        click("logoutButton");
        window.press(answer);
    }
    EXPECT_THAT(published,
                ElementsAre(EGameActionType::OpenStore, EGameActionType::ToggleWidget, EGameActionType::QuitGame));

    qobject_cast<TButtonBarController*>(controllerOf("ButtonBarController"))
        ->onWidgetVisible(velmo::shared::EWidgetType::SpellList);
    EXPECT_TRUE(window.value("controlButton4", "showsChecked").toBool());
    click("dropdownButton");
    EXPECT_FALSE(game.session->getSidebarOptions()->sidebarPanelsOptions().controlButtonsVisible);
}

TEST_F(Panels, TheTournamentButtonRemembersWhenItsCallWasHeard)
{
    const auto lastHeard = [&] {
        return game.options->getDateTimeOption(config::EClientOption::TournamentButtonLastHighlightDateTime);
    };
    const QDateTime never = lastHeard();
    for (const bool calls : {false, true})
        panels.handleGameAction(makeGameAction<TGameActionHighlightTournamentButton>(calls));
    EXPECT_EQ(lastHeard(), never);
    panels.handleGameAction(makeGameAction<TGameActionHighlightTournamentButton>(false));
    EXPECT_NE(lastHeard(), never);
}

TEST_F(Panels, AHirelingsNewNameGoesToTheHirelingNamedLast)
{
    THirelingNameChangeController renaming(window.view.engine(), window.root());
    renaming.setGameSession(game.session);
    std::shared_ptr<IGameAction> action;
    QObject::connect(&renaming, &THirelingNameChangeController::publishGameAction,
                     [&](const auto& made) { action = made; });
    auto both = message(EToClient::HirelingNameChange).u32(1).u32(1);
    game.serverSends(both.u8(EToClient::HirelingNameChange).u32(7).u32(7));
    window.type("Odo");
    window.press(Qt::Key_Return);
    ASSERT_TRUE(action);
    EXPECT_EQ(static_cast<TGameActionSetHirelingName&>(*action).name, "Odo");
    EXPECT_EQ(static_cast<TGameActionSetHirelingName&>(*action).creatureId, 7u);
}

TEST(Indicators, GradeTheLatency)
{
    struct TMeasuredSession : TTestSession {
        network::TConnectionStatus getConnectionStatus() const override { return status; }
        network::TConnectionStatus status;
    } session;
    TFPSLatencyIndicatorController indicator(std::make_shared<config::TClientOptions>());
    QSignalSpy rates(&indicator, &TFPSLatencyIndicatorController::currentFrameRateChanged);
    const std::pair<network::TConnectionStatus, QString> cases[] = {{{900, false}, "measuring"},
                                                                    {{199, true}, "low"},
                                                                    {{200, true}, "medium"},
                                                                    {{499, true}, "medium"},
                                                                    {{500, true}, "high"}};
    for (const auto& [status, state] : cases) {
        session.status = status;
        indicator.update(session, 59.996);
        EXPECT_EQ(indicator.getCurrentLatencyState(), state);
    }
    EXPECT_EQ(indicator.getCurrentFrameRate(), "60.00");
    EXPECT_EQ(rates.size(), 1);
}

TEST(Indicators, ShowThePlayTimeOnlyOnTournamentWorlds)
{
    TShownDocument document(QByteArray("RemainingTournamentPlaytimeIndicator { width: 200; height: 50 }"));
    const auto options = std::make_shared<config::TClientOptions>();
    options->setBoolOption(config::EClientOption::ShowDailyRemainingTournamentPlaytimeIndicator, true);
    const auto session = std::make_shared<TTestSession>();
    session->playerData = std::make_shared<game::TPlayerData>();
    session->playerData->setTournamentPlaytime(game::ETournamentPlaytimeType::DailyAndEntire, std::chrono::hours(2),
                                               std::chrono::minutes(9));
    TDailyRemainingTournamentPlaytimeIndicatorController indicator(options);
    indicator.setIndicatorItem(document.root());
    indicator.setGameSession(session);
    EXPECT_FALSE(document.root()->isVisible());

    session->worldTournamentType = game::EWorldTournamentType::Regular;
    emit session->worldTournamentTypeSet(session->worldTournamentType);
    EXPECT_TRUE(document.root()->isVisible());
    EXPECT_TRUE(document.root()->property("isShort").toBool());
}
