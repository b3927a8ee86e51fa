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

    /// The server repeats what it was asked for.
    void serverAnswers(const ExivaOptionsUpdate& question)
    {
        GameserverMessageUpdateExivaOptions message;
        *message.mutable_options() = question;
        messages->handleUpdateExivaOptionsMessage(message);
    }

    /// Returns what the storage announces.
    std::vector<std::string> serverConfirms()
    {
        serverAnswers(sent);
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

TEST_F(ExivaOptions, TheVipListTellsWhenOtherOptionsDecide)
{
    using namespace EGameActionType;
    QString told;
    QObject::connect(&actions, &TExivaOptionsGameActionHandler::publishGameAction, &actions,
                     [&](const auto& action) { told = dynamic_cast<const payload::TColoredText&>(*action).text; });
    const auto toldAfter = [&](int change) {
        told.clear();
        actions.handleGameAction(makeGameAction<TGameActionVip>("Tilda", change));
        return told;
    };
    struct {
        bool everybody, vips, list;
        const char *allowing, *forbidding;
    } const cases[] = {{true, true, true, "", "exivaoptions_everybody_still_finds"},
                       {false, true, false, "", "exivaoptions_vips_still_find"},
                       {false, false, true, "", ""},
                       {false, false, false, "exivaoptions_list_is_off", ""}};
    for (const auto& c : cases) {
        ExivaOptionsUpdate options;
        options.set_first_flag(c.everybody);
        options.set_fourth_flag(c.vips);
        options.set_fifth_flag(c.list);
        serverAnswers(options);
        EXPECT_EQ(toldAfter(AddVipToExivaWhitelist), c.allowing);
        serverAnswers(options);
        EXPECT_EQ(toldAfter(RemoveVipFromExivaWhitelist), c.forbidding);
    }
}

TEST_F(ExivaOptions, ASecondChoiceKeepsTheFirstOneThatTheServerHasNotAnsweredYet)
{
    apply({"A"}, {});
    const ExivaOptionsUpdate first = sent;
    actions.handleGameAction(makeGameAction<TGameActionVip>("B", EGameActionType::AddVipToExivaWhitelist));
    EXPECT_TRUE(sent.third_flag() == false && sent.fourth_flag()) << "the flags of the first choice";
    const ExivaOptionsUpdate second = sent;
    apply({"B"}, {});
    EXPECT_THAT(sent.first_names(), IsEmpty());
    EXPECT_THAT(sent.second_names(), ElementsAre("A")) << "a name that the server has only been told";

    serverAnswers(first);
    EXPECT_EQ(storage->getChosenOptions().characterWhitelist, TNames{"B"});
    serverAnswers(second);
    serverAnswers(sent);
    EXPECT_EQ(storage->getCharacterWhitelist(), TNames{"B"});

    GameserverMessageUpdateExivaOptions ownChange;
    ownChange.mutable_options()->set_sixth_flag(true);
    messages->handleUpdateExivaOptionsMessage(ownChange);
    EXPECT_EQ(storage->getChosenOptions(), storage->getOptions());
}
