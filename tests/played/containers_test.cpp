#include "appearances/appearancesmanager.h"
#include "assets/assetservices.h"
#include "config/clientoptions.h"
#include "container/containerstorage.h"
#include "eventually.h"
#include "game/gameactionrouter.h"
#include "game/playerdata.h"
#include "gamewindow/draganddropcontroller.h"
#include "gamewindow/inventory/playerinventoryandstatuscontroller.h"
#include "gamewindow/widgets/sidebarwidgetsmanager.h"
#include "input/gameactions.h"
#include "input/mousecontrolschemes.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"
#include "sidebar/sidebarwindow.h"

#include <gmock/gmock.h>
#include <QQmlContext>

using namespace velmo;
using namespace velmo::gamewindow;
using localworld::EFromClient;
using localworld::EToClient;
using localworld::TByteWriter;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ContainerWindows : public SidebarWindow {
protected:
    ContainerWindows()
    {
        game.options->setBoolOption(config::DragAndDropDefaultActionIsMoveAll, true);
        mapper->registerControlScheme(1, input::mouseControlSchemes().at(1));
        preview.setVisible(false);
        window.view.rootContext()->setContextProperty(TDragAndDropController::ContextProperty, &drags);
        TMouseCursorController::instance = std::make_shared<TMouseCursorController>(window.view.engine(), game.options);

        const auto& router = *game.session->getGameActionRouter();
        addHandlers(router, &widgets, &inventory);
        addPublishers(router, &widgets, &inventory);
        widgets.setGameSession(game.session);
        inventory.setGameSession(game.session);
        game.enterWorld();
        game.takeSent();
    }

    ~ContainerWindows() override { TMouseCursorController::instance.reset(); }

    static QByteArray coins(int count)
    {
        return TByteWriter().u16(appearances::specialMeaningAppearanceIds.goldCoin).u8(count);
    }

    /// With stacks of 1, 2, 3 ... coins. Returns when it stands in the sidebar.
    void open(int id, int capacity, int stacks, int firstIndex = 0)
    {
        auto out = message(EToClient::Container).u8(id).raw(coins(1)).string("purse").u8(capacity);
        out.u8(0).u8(0).u8(1).u8(firstIndex != 0).u16(firstIndex + stacks).u16(firstIndex).u8(stacks);
        for (int stack = 1; stack <= stacks; ++stack)
            out.raw(coins(stack));
        game.serverSends(out);
        ASSERT_TRUE(eventually([&] { return widget(id) != nullptr; }));
        window.view.grabWindow();
    }

    QQuickItem* widget(int id) const
    {
        for (QQuickItem* item : window.find("sidebarLowerPane")->childItems()) {
            if (item->objectName() == "container" + QString::number(id))
                return item;
        }
        return nullptr;
    }

    QPoint slot(int id, int index) const { return at(widget(id), 22 + index % 4 * 37, 35 + index / 4 * 37); }

    static QByteArray move(int from, int slot, int count, int to, int toSlot)
    {
        TByteWriter out;
        out.u8(EFromClient::MoveObject).position(0xffff, 64 + from, slot).raw(coins(slot));
        return out.position(0xffff, 64 + to, toSlot).u8(count);
    }

    TPlayedGame game;
    std::shared_ptr<input::TMouseInputToGameActionMapper> mapper =
        std::make_shared<input::TMouseInputToGameActionMapper>();
    QQuickItem preview{window.root()};
    TDragAndDropController drags{window.root(), &preview};
    TSidebarWidgetsManager widgets{{window.view.engine(), window.root(), sidebars, game.options, mapper}};
    TPlayerInventoryAndStatusController inventory{game.options, mapper};
};

}

TEST_F(ContainerWindows, ADropNamesTheSlotWithinThePageOrNone)
{
    open(0, 8, 3);
    open(1, 3, 2, 6);
    drag(slot(0, 2), slot(1, 1));
    drag(slot(1, 1), slot(1, 3));
    EXPECT_THAT(game.takeSent(), ElementsAre(move(0, 2, 3, 1, 1), move(1, 1, 2, 1, 255)));
}

TEST_F(ContainerWindows, WhatIsDraggedIsLetGoWhenItsSlotChangesOrCloses)
{
    open(1, 4, 0);
    const std::pair<QByteArray, bool> meanwhile[] = {
        {message(EToClient::ChangeInContainer).u8(0).u16(0).raw(coins(9)), true},
        {message(EToClient::ChangeInContainer).u8(0).u16(1).raw(coins(9)), false},
        {message(EToClient::CreateInContainer).u8(0).u16(0).raw(coins(9)), false},
        {message(EToClient::CloseContainer).u8(0), false},
    };
    for (const auto& [message, isMoved] : meanwhile) {
        SCOPED_TRACE(message.toHex().toStdString());
        open(0, 4, 2);
        const QPoint target = slot(1, 0);
        carry(slot(0, 1), target);
        ASSERT_TRUE(preview.isVisible());
        game.serverSends(message);
        EXPECT_EQ(preview.isVisible(), isMoved);
        QTest::mouseRelease(&window.view, Qt::LeftButton, {}, target);
        QCoreApplication::processEvents();
        EXPECT_EQ(game.takeSent().size(), isMoved);
    }
}

TEST_F(ContainerWindows, ADoubleClickIsOneAndAClosedWindowGivesTheCursorBack)
{
    open(0, 4, 1);
    QTest::mouseMove(&window.view, slot(0, 0));
    QTest::mouseDClick(&window.view, Qt::RightButton, {}, slot(0, 0));
    EXPECT_EQ(game.takeSent().size(), 1u) << "a second use would close the bag";
    EXPECT_EQ(TMouseCursorController::instance->innermostRegion(), TMouseCursorController::Container);

    game.serverSends(message(EToClient::CloseContainer).u8(0));
    EXPECT_EQ(TMouseCursorController::instance->innermostRegion(), TMouseCursorController::NoRegion);
}

TEST_F(ContainerWindows, ASlotThatGoesUnderTheMouseGivesTheCursorBack)
{
    open(0, 8, 8);
    QTest::mouseMove(&window.view, slot(0, 7));
    ASSERT_EQ(TMouseCursorController::instance->innermostRegion(), TMouseCursorController::Container);
    open(0, 4, 4);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QTest::mouseMove(&window.view, {300, 200});
    EXPECT_NE(TMouseCursorController::instance->innermostRegion(), TMouseCursorController::Container);
}

TEST_F(ContainerWindows, OneThatThePlayerClosedShowsTheNextContainerOfItsNumber)
{
    open(3, 20, 9);
    QTest::mouseClick(&window.view, Qt::LeftButton, {}, at(widget(3), 167, 8));
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::CloseContainer).u8(3)));
    EXPECT_FALSE(widget(3)->isVisible());
    EXPECT_THAT(game.session->getSidebarOptions()->getOptionsForAllContainers(), IsEmpty());

    open(3, 4, 1);
    EXPECT_TRUE(widget(3)->isVisible());
}

TEST_F(ContainerWindows, OneOfAStoredLayoutWaitsInItsPlaceForItsContainer)
{
    game.session->getGameActionRouter()->handleGameAction(
        input::makeGameAction<input::TGameActionOpenContainerInSpecificSidebar>(shared::NoSidebar, quint8(3)));
    const QQuickItem* const place = widget(3);
    ASSERT_TRUE(place);
    open(3, 4, 1);
    EXPECT_EQ(widget(3), place);
}

TEST_F(ContainerWindows, MakeRoomForThePagesOfWhatComesInTheirPlace)
{
    const auto height = [this] { return widget(0)->property("maximizedContentHeight").toInt(); };
    open(0, 8, 3);
    const int withoutPages = height();
    open(0, 8, 3, 8);
    EXPECT_EQ(height(), withoutPages + 24);
    open(0, 8, 3);
    EXPECT_EQ(height(), withoutPages);
}

TEST_F(ContainerWindows, NonsenseFromTheServerHarmsNothing)
{
    open(0, 0, 2, 5);
    open(1, 4, 1);
    for (const int id : {0, 1, 77}) {
        game.serverSends(message(EToClient::ChangeInContainer).u8(id).u16(3).raw(coins(5)));
        game.serverSends(message(EToClient::DeleteInContainer).u8(id).u16(999).u16(0));
        game.serverSends(message(EToClient::CreateInContainer).u8(id).u16(3).raw(coins(0)));
    }
    game.serverSends(message(EToClient::CloseContainer).u8(77));
    window.view.grabWindow();
    EXPECT_EQ(game.session->getContainerStorage()->getContainer(1)->getObjectCount(), 2u);
    EXPECT_FALSE(widget(77));
}

TEST_F(ContainerWindows, TacticsGoToTheServerOnlyWhenThePlayerChangesThem)
{
    using namespace input;
    const auto publish = [this](const auto& action) { game.session->getGameActionRouter()->handleGameAction(action); };
    const auto stored = [this] { return game.session->getSidebarOptions()->sidebarPanelsOptions().tactics; };
    game.session->getPlayerData()->setCombatMode(TTacticsController::Offensive);
    game.session->getPlayerData()->setChaseEnabled(false);
    ASSERT_TRUE(eventually([&] { return stored().combatMode == TTacticsController::Offensive; }));

    publish(makeGameAction<TGameActionSetCombatMode>(TTacticsController::Offensive));
    publish(makeGameAction<TGameActionSetCombatMode>(4));
    publish(makeGameAction<TGameActionSetPvPMode>(-1));
    EXPECT_THAT(game.takeSent(), IsEmpty());

    publish(makeGameAction<TGameActionSimple>(EGameActionType::ToggleChaseOpponents));
    publish(makeGameAction<TGameActionSimple>(EGameActionType::ToggleSecureMode));
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::SetTactics).u8(1).u8(1).u8(1).u8(0),
                                             TByteWriter().u8(EFromClient::SetTactics).u8(1).u8(1).u8(0).u8(0)));
    EXPECT_TRUE(stored().chaseOpponents);

    // The character's file is read later than the server has spoken.
    auto fromFile = game.session->getSidebarOptions()->sidebarPanelsOptions();
    fromFile.tactics.combatMode = TTacticsController::Defensive;
    game.session->getSidebarOptions()->setSidebarPanelsOptions(fromFile);
    EXPECT_EQ(inventory.getTactics()->combatMode(), TTacticsController::Offensive);
}
