#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "game/gameactionrouter.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "played/playedgame.h"
#include "quickloot/quicklootprotocolmessagehandler.h"
#include "quickloot/quicklootstorage.h"
#include "server/messagetypes.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"

#include <gmock/gmock.h>

using namespace velmo;
using namespace velmo::input;
using appearances::EObjectCategory;
using localworld::EFromClient;
using localworld::EToClient;
using localworld::message;
using localworld::TByteWriter;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TByteWriter request(EFromClient type)
{
    return TByteWriter().u8(type);
}

class QuickLoot : public testing::Test {
protected:
    QuickLoot() { game.enterWorld(); }

    template <typename TAction, typename... TValues>
    std::vector<QByteArray> sentFor(TValues... values)
    {
        game.session->getGameActionRouter()->handleGameAction(makeGameAction<TAction>(values...));
        return game.takeSent();
    }

    TPlayedGame game;
};

}

TEST_F(QuickLoot, TakesOtherCorpsesAlongOnlyOnTheMapAndWhenWanted)
{
    const std::shared_ptr<IGameActionContext> corpse = std::make_shared<TObjectApperanceTypeGameActionContext>(100),
                                              field =
                                                  std::make_shared<TLocationWorldMapCoordinateWithStackPositionContext>(
                                                      worldmap::TWorldMapCoordinate(32000, 32000, 7), 1),
                                              slot = std::make_shared<TLocationContainerWithSlotGameActionContext>(
                                                  quint8(0), 1);
    for (const bool wanted : {false, true}) {
        game.options->setBoolOption(config::QuickLootAllCorpsesOnCoordinateEnabled, wanted);
        EXPECT_THAT(sentFor<TGameActionQuickLoot>(field, corpse),
                    ElementsAre(request(EFromClient::QuickLoot).u16(32000).u16(32000).u8(7).u16(100).u8(1).u8(wanted)));
        EXPECT_EQ(sentFor<TGameActionQuickLoot>(slot, corpse).at(0).back(), '\0');
    }
}

TEST_F(QuickLoot, SendsTheWholeListAfterEachRealChange)
{
    using TToggle = TGameActionToggleBlackWhitelistStatus;
    using namespace EGameActionType;
    const auto list = [](bool isWhite) { return request(EFromClient::QuickLootList).u8(isWhite); };

    EXPECT_THAT(sentFor<TToggle>(AddToLootList, quint16(9)), ElementsAre(list(false).u16(1).u16(9)));
    EXPECT_THAT(sentFor<TToggle>(AddToLootList, quint16(5)), ElementsAre(list(false).u16(2).u16(5).u16(9)));
    EXPECT_THAT(sentFor<TToggle>(AddToLootList, quint16(5)), IsEmpty());
    EXPECT_THAT(sentFor<TToggle>(RemoveFromLootList, quint16(7)), IsEmpty());
    EXPECT_THAT(sentFor<TToggle>(RemoveFromLootList, quint16(9)), ElementsAre(list(false).u16(1).u16(5)));

    const auto files = game.session->getCharacterConfigurationManager();
    files->save();
    files->load(TPlayedGame::PlayerId);
    EXPECT_THAT(game.takeSent(), ElementsAre(list(false).u16(1).u16(5))) << "once, when all files are read";

    game.session->getQuickLootBlackWhitelistStorage()->setListType(
        quickloot::TQuickLootBlackWhitelistStorage::EListType::Whitelist);
    EXPECT_THAT(game.takeSent(), ElementsAre(list(true).u16(0)));
}

TEST_F(QuickLoot, KeepsTheLastContainerOfACategoryAndNothingOfAMessageWithAnUnknownOne)
{
    const auto storage = game.session->getQuickLootStorage();
    const quickloot::TQuickLootStorage::TLootContainers expected = {{EObjectCategory::Containers, 200}};
    game.serverSends(message(EToClient::LootContainers).u8(0).u8(2).u8(4).u16(100).u8(4).u16(200));
    EXPECT_EQ(storage->lootContainers(), expected);
    EXPECT_FALSE(storage->useMainBackpackAsFallback());

    protobuf::protocol::GameserverMessageUpdateLootContainers update;
    update.set_use_main_backpack_as_fallback(true);
    for (const int category : {1, 26})
        update.add_loot_containers()->set_category(category);
    EXPECT_THROW(game.session->getQuickLootProtocolMessageHandler()->handleUpdateLootContainersMessage(update),
                 std::runtime_error);
    EXPECT_EQ(storage->lootContainers(), expected);
    EXPECT_FALSE(storage->useMainBackpackAsFallback());
}
