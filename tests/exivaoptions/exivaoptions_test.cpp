#include "exivaoptions/exivaoptionshandlers.h"
#include "input/gameactions.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"

#include <gmock/gmock.h>

using namespace velmo::exivaoptions;
using namespace velmo::input;
using namespace velmo::protobuf::protocol;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ExivaOptions : public testing::Test {
protected:
    ExivaOptions()
    {
        using T = TExivaOptionsStorage;
        for (const auto& [signal, name] :
             {std::pair(&T::allowEveryoneChanged, "everyone"), std::pair(&T::allowedGroupsChanged, "groups"),
              std::pair(&T::characterWhitelistChanged, "characters"), std::pair(&T::guildWhitelistChanged, "guilds")})
            QObject::connect(storage.get(), signal, [this, name = name] { announced.push_back(name); });
        QObject::connect(messages.get(), &TExivaOptionsProtocolMessageHandler::sendSetExivaOptions,
                         [this](const auto& message) { sent = message.options(); });
    }

    /// Returns what the storage announces.
    std::vector<std::string> serverConfirms()
    {
        GameserverMessageUpdateExivaOptions message;
        *message.mutable_options() = sent;
        messages->handleUpdateExivaOptionsMessage(message);
        return std::exchange(announced, {});
    }

    void apply(const TNames& characters, const TNames& guilds)
    {
        actions.handleGameAction(
            makeGameAction<TGameActionUpdateExivaOptions>(false, true, false, true, false, true, characters, guilds));
    }

    std::shared_ptr<TExivaOptionsStorage> storage = std::make_shared<TExivaOptionsStorage>();
    std::shared_ptr<TExivaOptionsProtocolMessageHandler> messages =
        std::make_shared<TExivaOptionsProtocolMessageHandler>(storage);
    TExivaOptionsGameActionHandler actions{messages, storage};
    ExivaOptionsUpdate sent;
    std::vector<std::string> announced;
};

}

TEST_F(ExivaOptions, SendOnlyWhatChangesInTheListsAndAnnounceOnlyRealChanges)
{
    apply({"A", "B"}, {"Watch"});
    EXPECT_THAT(storage->getCharacterWhitelist(), IsEmpty());
    EXPECT_THAT(serverConfirms(), ElementsAre("groups", "characters", "guilds"));
    EXPECT_EQ(storage->getAllowedGroups(), (TAllowedGroups{true, false, true, false, true}));
    EXPECT_THAT(serverConfirms(), IsEmpty());

    apply({"B", "b"}, {});
    EXPECT_THAT(sent.first_names(), ElementsAre("b"));
    EXPECT_THAT(sent.second_names(), ElementsAre("A"));
    EXPECT_THAT(sent.third_names(), IsEmpty());
    EXPECT_THAT(sent.fourth_names(), ElementsAre("Watch"));
    EXPECT_THAT(serverConfirms(), ElementsAre("characters", "characters", "guilds"));
    EXPECT_EQ(storage->getCharacterWhitelist(), (TNames{"B", "b"}));
    EXPECT_THAT(storage->getGuildWhitelist(), IsEmpty());
}

TEST_F(ExivaOptions, ANameThatIsAddedAndRemovedAtOnceIsGone)
{
    sent.add_first_names("A");
    sent.add_second_names("A");
    serverConfirms();
    EXPECT_THAT(storage->getCharacterWhitelist(), IsEmpty());
}

TEST_F(ExivaOptions, TheHotkeyAsksForTheOppositeOfWhatTheServerHasConfirmed)
{
    const auto toggle = makeGameAction<TGameActionSimple>(EGameActionType::ToggleExivaAllowAll);
    actions.handleGameAction(toggle);
    actions.handleGameAction(toggle);
    EXPECT_TRUE(sent.first_flag());
    EXPECT_THAT(serverConfirms(), ElementsAre("everyone"));

    actions.handleGameAction(toggle);
    EXPECT_FALSE(sent.first_flag());
}

TEST_F(ExivaOptions, TheVipListChangesTheNamesOnlyAndSaysNothing)
{
    using namespace EGameActionType;
    int told = 0;
    QObject::connect(&actions, &TExivaOptionsGameActionHandler::publishGameAction, &actions, [&] { ++told; });
    actions.handleGameAction(makeGameAction<TGameActionVip>("Tilda", AddVipToExivaWhitelist));
    EXPECT_THAT(sent.first_names(), ElementsAre("Tilda"));
    EXPECT_TRUE(sent.second_flag() && sent.third_flag()) << "guild and party, as they are";
    serverConfirms();
    actions.handleGameAction(makeGameAction<TGameActionVip>("Tilda", RemoveVipFromExivaWhitelist));
    EXPECT_THAT(sent.second_names(), ElementsAre("Tilda"));
    EXPECT_EQ(told, 0);
}
