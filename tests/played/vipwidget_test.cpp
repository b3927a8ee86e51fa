#include "chat/chatchannelstorage.h"
#include "config/sidebaroptions.h"
#include "eventually.h"
#include "game/gameactionrouter.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/vip/vipwidgetcontroller.h"
#include "input/gameactions.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

using namespace velmo;
using namespace velmo::input;
using creatures::EVipState;
using gamewindow::TVipWidgetDataModel;
using localworld::EFromClient;
using localworld::EToClient;
using localworld::TByteWriter;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

QByteArray vip(quint32 id, const QByteArray& name, quint32 icon, EVipState state, const QByteArray& groups = {})
{
    return message(EToClient::BuddyData)
        .u32(id)
        .string(name)
        .string("note")
        .u32(icon)
        .u8(true)
        .u8(int(state))
        .u8(groups.size())
        .raw(groups);
}

QByteArray status(quint32 id, EVipState state)
{
    return message(EToClient::BuddyStatusChange).u32(id).u8(int(state));
}

class VipWidget : public DialogWindow {
protected:
    VipWidget()
    {
        game.enterWorld();
        game.takeSent();
        game::addHandlers(*game.session->getGameActionRouter(), &widget);
        game::addPublishers(*game.session->getGameActionRouter(), &widget);
        widget.setGameSession(game.session);
        auto groups = message(EToClient::BuddyGroupData).u8(2);
        groups.u8(1).string("Trade").u8(true).u8(2).string("friends").u8(false).u8(0);
        game.serverSends(groups + vip(1, "Corvin", 3, EVipState::Offline, "\1\2") +
                         vip(2, "ann", 4, EVipState::Pending, "\x09") + vip(3, "Brenna", 11, EVipState::Online, "\2"));
    }

    template <typename Action, typename... Values>
    void publish(Values... values)
    {
        game.session->getGameActionRouter()->handleGameAction(makeGameAction<Action>(values...));
    }

    std::string rows(TVipWidgetDataModel::ERole role = TVipWidgetDataModel::NameRole)
    {
        QCoreApplication::processEvents();
        QStringList values;
        for (int row = 0; row < widget.vipModel()->rowCount(); ++row)
            values.append(widget.vipModel()->index(row, 0).data(role).toString());
        return values.join(' ').toStdString();
    }

    TPlayedGame game{options};
    gamewindow::TVipWidgetController widget{window.root(), view.engine(), window.root(), nullptr};
};

}

TEST_F(VipWidget, SortsFiltersAndGroupsAsChosenAndRemembersIt)
{
    using namespace EGameActionType;
    EXPECT_EQ(rows(), "ann Brenna Corvin");
    const std::pair<int, const char*> steps[] = {
        {SortVipListByIcon, "Brenna Corvin ann"},
        {SortVipListByName, "ann Brenna Corvin"},
        {SortVipListByStatus, "Brenna ann Corvin"},
        {ShowVipGroups, "Brenna Corvin Corvin ann"},
        {HideOfflineVips, "Brenna ann"},
    };
    for (const auto& [type, names] : steps) {
        publish<TGameActionSortFilterVipList>(type);
        EXPECT_EQ(rows(), names) << type;
    }
    EXPECT_EQ(rows(TVipWidgetDataModel::GroupNameRole), "friends No Group");

    const config::TVipWidgetOptions& stored = game.session->getSidebarOptions()->getVipWidgetOptions();
    EXPECT_THAT(stored.sortOrder, ElementsAre(2, 0, 1));
    EXPECT_TRUE(stored.showGroups && stored.hideOfflineVips);
}

TEST_F(VipWidget, AnnouncesOnlyThoseWhoWereOffline)
{
    const auto serverLog = game.session->getChatChannelStorage()->getServerLogChannel();
    game.serverSends(status(1, EVipState::Online) + status(1, EVipState::Online) + status(2, EVipState::Online) +
                     status(3, EVipState(9)) + status(99, EVipState::Online));
    ASSERT_EQ(serverLog->entryCount(), 1);
    EXPECT_EQ(serverLog->entryAt(0).text, "Corvin is online now.");
    EXPECT_EQ(rows(TVipWidgetDataModel::StateRole), "1 1 1");
    EXPECT_TRUE(eventually([&] { return rows(TVipWidgetDataModel::HighlightedRole) == "false false false"; }));
}

TEST_F(VipWidget, AnEditKeepsTheStateThatCameMeanwhile)
{
    publish<TGameActionOpenEditVipDialog>("Brenna");
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(), IsEmpty());

    publish<TGameActionOpenEditVipDialog>("Brenna");
    game.serverSends(status(3, EVipState::Offline));
    window.type("s");
    window.press(Qt::Key_Backtab);
    window.press(Qt::Key_Right);
    window.press(Qt::Key_Return);
    EXPECT_THAT(
        game.takeSent(),
        ElementsAre(TByteWriter().u8(EFromClient::EditBuddy).u32(3).string("notes").u32(1).u8(true).u8(1).u8(2)));
    EXPECT_EQ(rows(TVipWidgetDataModel::StateRole), "2 0 0");

    publish<TGameActionRemoveVip>("Nobody");
    publish<TGameActionRemoveVip>("ann");
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::RemoveBuddy).u32(2)));
    EXPECT_EQ(rows(), "Brenna Corvin");
}

TEST_F(VipWidget, NoTwoGroupsHaveTheSameName)
{
    const auto rename = [this](const char* name) {
        publish<TGameActionOpenEditVipGroupDialog>("Trade");
        window.press(Qt::Key_A, Qt::ControlModifier);
        window.type(name);
        window.press(Qt::Key_Return);
        return game.takeSent().size();
    };
    EXPECT_EQ(rename("Friends"), 0);
    EXPECT_EQ(visibleContent()->property("caption"), "Groups");
    window.press(Qt::Key_Return);
    EXPECT_EQ(rename("trade"), 1);
}

TEST_F(VipWidget, NoDialogOutlivesItsSession)
{
    publish<TGameActionOpenEditVipGroupDialog>("Trade");
    publish<TGameActionOpenAddVipGroupDialog>();
    EXPECT_EQ(visibleContent()->property("caption"), "No More Groups");
    widget.setGameSession(nullptr);
    EXPECT_THAT(visibleShields(), IsEmpty());
    EXPECT_EQ(rows(), "");
}
