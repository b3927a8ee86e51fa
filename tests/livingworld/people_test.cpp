#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"
#include "velmoprotobuf/protocol/friends.pb.h"
#include "velmoprotobuf/protocol/highscores.pb.h"
#include "velmoprotobuf/protocol/teamfinder.pb.h"

using namespace localworld;

namespace {

/// Of the messages about friends.
constexpr int FriendList = 2;
enum ETeamStatus { Outside, Asking, Invited, Accepted, Rejected };

/// What two clients see of each other.
class People : public LivingWorld {
protected:
    // See the protocol for the numbers of the actions.
    static void lead(TPeer& peer, int action, quint32 member = 0, int answer = 0)
    {
        GameclientMessageTeamFinderAssembleTeam message;
        message.set_action(action);
        message.set_character_id(member);
        message.set_answer(answer);
        message.mutable_settings()->set_team_size(3);
        message.mutable_settings()->set_free_slots(2);
        message.mutable_settings()->mutable_activity()->set_activity_type(4);
        peer.send(message);
    }
    static void join(TPeer& peer, int action, quint32 leader = 0)
    {
        GameclientMessageTeamFinderJoinTeam message;
        message.set_action(action);
        message.set_leader_id(leader);
        peer.send(message);
    }
    static void befriend(TPeer& peer, int action, quint32 account, int group = 0)
    {
        GameclientMessageFriendSystemAction message;
        message.set_action(action);
        message.set_character_id(account);
        message.set_value(group);
        peer.send(message);
    }
    /// Nothing when there is no such team.
    static std::optional<TeamFinderTeam> teamOf(TPeer& viewer, const TPeer& leader)
    {
        join(viewer, 0);
        const auto list = viewer.last<GameserverMessageTeamFinderTeamMember>();
        for (const TeamFinderTeam& team : list.teams()) {
            if (team.leader_id() == leader.player.id)
                return team;
        }
        return {};
    }
    static GameclientMessageHighscores allRanks()
    {
        GameclientMessageHighscores request;
        request.set_vocation(-1);
        request.set_world_protection(-1);
        request.set_category(1);
        request.set_page(1);
        request.set_page_size(20);
        return request;
    }

    TPeer fenna{world, "Fenna"};
};

}

TEST_F(People, FindEachOthersTeam)
{
    lead(aldric, 3);
    EXPECT_EQ(fenna.last<GameserverMessageTeamFinderTeamMember>().result(), 1) << "there is news";
    auto team = teamOf(fenna, aldric);
    ASSERT_TRUE(team);
    EXPECT_EQ(team->settings().free_slots(), 1u) << "the leader takes one";

    join(fenna, 1, aldric.player.id);
    lead(aldric, 0);
    const auto own = aldric.last<GameserverMessageTeamFinderTeamLeader>();
    ASSERT_EQ(own.members_size(), 2) << "with the leader";
    const auto& applicant = own.members(own.members(0).name() == "Fenna" ? 0 : 1);
    EXPECT_EQ(applicant.member_status(), Asking);
    lead(aldric, 2, fenna.player.id, Accepted);
    team = teamOf(fenna, aldric);
    EXPECT_EQ(team->application_status(), Accepted);
    EXPECT_EQ(team->settings().free_slots(), 2u);

    lead(aldric, 1);
    EXPECT_FALSE(teamOf(fenna, aldric));
}

/// The client shows him as asking until it hears something else.
TEST_F(People, ReadWhereTheyStandWhenATeamRefusesThem)
{
    const quint32 halvard = world.character("Halvard Quince")->id;
    join(fenna, 1, halvard);
    const auto list = fenna.last<GameserverMessageTeamFinderTeamMember>();
    const auto team = std::ranges::find(list.teams(), halvard, &TeamFinderTeam::leader_id);
    ASSERT_NE(team, list.teams().end());
    EXPECT_EQ(team->application_status(), Outside);
}

TEST_F(People, JoinTheTeamsOfTheServerUntilTheyStart)
{
    const auto teamOfTilda = [&] {
        join(fenna, 0);
        const auto list = fenna.last<GameserverMessageTeamFinderTeamMember>();
        return *std::ranges::find(list.teams(), world.character("Tilda")->id, &TeamFinderTeam::leader_id);
    };
    join(fenna, 1, world.character("Tilda")->id);
    EXPECT_EQ(teamOfTilda().application_status(), Asking);
    fenna.wait(5000);
    EXPECT_EQ(teamOfTilda().application_status(), Accepted);
    fenna.wait(31 * 60 * 1000);
    EXPECT_EQ(teamOfTilda().application_status(), Outside);
    EXPECT_GT(teamOfTilda().settings().start_time(), world.date());
    EXPECT_EQ(teamOfTilda().settings().start_time() % 60, 0u) << "or nobody finds it by the time that is shown";
}

TEST_F(People, InviteEachOtherAsFriends)
{
    enum { Invite = 3, Accept = 4, CloseFriend = 3, NewInvite = 1 };
    fenna.forget();
    befriend(aldric, Invite, fenna.player.id);
    EXPECT_EQ(fenna.all<GameserverMessageFriendSystemData>().at(0).kind(), NewInvite);
    befriend(fenna, Accept, aldric.player.id, CloseFriend);
    for (const auto& [peer, other] : {std::pair(&aldric, &fenna), {&fenna, &aldric}}) {
        std::set<std::string> names;
        for (const auto& message : peer->all<GameserverMessageFriendSystemData>())
            for (const FriendListEntry& entry : message.friends())
                names.insert(entry.character().name());
        EXPECT_TRUE(names.contains(other->player.name.toStdString()));
    }
}

TEST_F(People, AreFriendsFromTheStartWhoeverAsksFirst)
{
    constexpr int RequestFriends = 0;
    TPeer edda(world, "Edda Lindqvist");
    befriend(edda, RequestFriends, 0);
    const auto list = edda.last<GameserverMessageFriendSystemData>();
    ASSERT_EQ(list.friends_size(), 1);
    EXPECT_EQ(list.friends(0).character().name(), "Aldric");
}

TEST_F(People, AreFriendsOfTheCompanionUntilTheyBlockHer)
{
    enum { Invite = 3, Block = 7 };
    const quint32 tilda = world.character("Tilda")->id;
    const auto friends = [&] {
        std::set<std::string> names;
        for (const auto& message : fenna.all<GameserverMessageFriendSystemData>()) {
            if (message.kind() != FriendList)
                continue;
            names.clear();
            for (const FriendListEntry& entry : message.friends())
                names.insert(entry.character().name());
        }
        return names;
    };
    befriend(fenna, Invite, tilda);
    EXPECT_TRUE(friends().empty());
    fenna.wait(5000);
    EXPECT_EQ(friends(), std::set<std::string>{"Tilda"});
    befriend(fenna, Block, tilda);
    EXPECT_TRUE(friends().empty());
    befriend(fenna, Invite, tilda);
    EXPECT_FALSE(fenna.last<GameserverMessageFriendSystemData>().account_search().is_on_blacklist());
}

/// The client's buttons wait for such an answer.
TEST_F(People, AreRefusedByTheFriendSystemItself)
{
    enum { Invite = 3, Accept = 4, Block = 7, Error = 0 };
    const struct {
        int action;
        quint32 account;
        const char* reason;
    } cases[] = {{Invite, aldric.player.id, "This account can't be invited."},
                 {Block, aldric.player.id, "You can't block yourself."},
                 {Accept, fenna.player.id, "This invitation has been withdrawn."},
                 {Block, 0, "This account doesn't exist."}};
    for (const auto& c : cases) {
        aldric.forget();
        befriend(aldric, c.action, c.account);
        const auto answers = aldric.all<GameserverMessageFriendSystemData>();
        ASSERT_EQ(answers.size(), 1u) << c.reason;
        EXPECT_EQ(answers.front().kind(), Error);
        EXPECT_EQ(answers.front().error().error_text(), c.reason);
    }
}

TEST_F(People, ShowOthersNoMoreThanTheyWant)
{
    enum { Search = 11, ShowBadge = 13, ChangeSettings = 16, AccountPage = 10 };
    const auto seenByFenna = [&] {
        GameclientMessageFriendSystemAction search;
        search.set_action(Search);
        search.set_name("Aldric");
        fenna.send(search);
        return fenna.last<GameserverMessageFriendSystemData>().account_search();
    };
    const auto before = seenByFenna();
    EXPECT_GT(before.characters_size(), 1);
    ASSERT_GT(before.account_badges_size(), 0);

    GameclientMessageFriendSystemAction hide;
    hide.set_action(ShowBadge);
    hide.set_group_id(before.account_badges(0).badge_id());
    hide.set_group_flag(false);
    aldric.send(hide);
    EXPECT_EQ(seenByFenna().account_badges_size(), before.account_badges_size() - 1);
    GameclientMessageOpenCyclopediaCharacterInfo page;
    page.set_character_id(aldric.player.id);
    page.set_info_type(AccountPage);
    fenna.send(page);
    const auto onPage = fenna.last<GameserverMessageCyclopediaCharacterInfo>().account_infos();
    EXPECT_EQ(onPage.badges_size(), before.account_badges_size() - 1);

    // For everybody.
    hide.set_action(ChangeSettings);
    hide.mutable_settings()->set_setting(0);
    aldric.send(hide);
    const auto after = seenByFenna();
    EXPECT_FALSE(after.show_account_info());
    ASSERT_EQ(after.characters_size(), 1);
    EXPECT_EQ(after.characters(0).name(), "Aldric");
}

TEST_F(People, OpenTheirPagesToWhomTheSettingsName)
{
    enum { ChangeSettings = 16, Everybody = 0 };
    enum EPage { Base = 0, Inspection = 9 };
    enum { Shown = 0, HiddenCharacter = 2, NoInspection = 3 };
    const auto let = [&](bool seeCharacters, bool inspect) {
        GameclientMessageFriendSystemAction change;
        change.set_action(ChangeSettings);
        change.mutable_settings()->set_setting(Everybody);
        change.mutable_settings()->set_first_flag(seeCharacters);
        change.mutable_settings()->set_third_flag(inspect);
        aldric.send(change);
    };
    const auto answerToFenna = [&](EPage page) {
        GameclientMessageOpenCyclopediaCharacterInfo request;
        request.set_character_id(aldric.player.id);
        request.set_info_type(page);
        fenna.send(request);
        return fenna.last<GameserverMessageCyclopediaCharacterInfo>().error_code();
    };
    EXPECT_EQ(answerToFenna(Base), Shown);
    EXPECT_EQ(answerToFenna(Inspection), NoInspection);
    let(true, true);
    EXPECT_EQ(answerToFenna(Inspection), Shown);
    let(false, false);
    EXPECT_EQ(answerToFenna(Base), HiddenCharacter);
}

TEST_F(People, SeeEachOthersRankAndOneRivalBeforeTheirOwn)
{
    aldric.player.experience = 1'000'000'000;
    const GameclientMessageHighscores request = allRanks();
    fenna.send(request);
    EXPECT_EQ(fenna.last<GameserverMessageHighscores>().entries(0).name(), "Aldric");
    aldric.send(request);
    const auto page = aldric.last<GameserverMessageHighscores>();
    EXPECT_EQ(page.entries(0).name(), "Tova Ashdown");
    EXPECT_EQ(page.entries(1).name(), "Aldric");
}

TEST_F(People, WhoShieldBestAreKnights)
{
    constexpr int Shielding = 8, Knight = 1;
    EXPECT_GT(aldric.player.skill(ESkill::Shielding).level, aldric.player.skill(ESkill::Fishing).level);
    GameclientMessageHighscores request = allRanks();
    request.set_category(Shielding);
    aldric.send(request);
    const auto page = aldric.last<GameserverMessageHighscores>();
    for (const HighscoreEntry& entry : page.entries())
        EXPECT_EQ(entry.vocation() % 10, Knight) << entry.name();
}

TEST_F(People, AreRankedInOneWorldOnly)
{
    GameclientMessageHighscores request = allRanks();
    request.set_page_size(200);
    aldric.send(request);
    const auto page = aldric.last<GameserverMessageHighscores>();
    ASSERT_EQ(page.entries_size(), 200);
    std::set<std::string> names;
    for (const HighscoreEntry& entry : page.entries())
        EXPECT_TRUE(names.insert(entry.name()).second) << entry.name();
}

TEST_F(People, AreRankedOnlyWhereTheFiltersFit)
{
    enum { AnyVocation = -1, Knight = 1, Druid = 4, AnyProtection = -1, Unprotected, Protected };
    enum { OpenPvp, OptionalPvp, HardcorePvp };
    const struct {
        const char* world;
        int vocation;
        std::vector<int> worldTypes;
        int protection;
        std::set<std::string> worlds;
    } cases[] = {
        {"", AnyVocation, {}, AnyProtection, {"Emberlake", "Silverfen"}},
        {"", AnyVocation, {OpenPvp, OptionalPvp}, Protected, {"Emberlake", "Silverfen"}},
        {"", Druid, {OptionalPvp, HardcorePvp}, AnyProtection, {"Silverfen"}},
        {"Emberlake", Knight, {OpenPvp}, AnyProtection, {"Emberlake"}},
        {"Emberlake", AnyVocation, {OptionalPvp}, AnyProtection, {}},
        {"", AnyVocation, {HardcorePvp}, AnyProtection, {}},
        {"", AnyVocation, {}, Unprotected, {}},
    };
    for (const auto& c : cases) {
        GameclientMessageHighscores request = allRanks();
        request.set_world(c.world);
        request.set_vocation(c.vocation);
        request.set_world_protection(c.protection);
        for (const int type : c.worldTypes)
            request.add_world_types(type);
        aldric.send(request);
        const auto page = aldric.last<GameserverMessageHighscores>();
        std::set<std::string> worlds;
        for (const HighscoreEntry& entry : page.entries()) {
            worlds.insert(entry.world());
            EXPECT_TRUE(c.vocation == AnyVocation || entry.vocation() == c.vocation) << entry.name();
        }
        EXPECT_EQ(worlds, c.worlds);
    }
}
