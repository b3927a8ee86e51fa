#include "world/subjects/honours.h"

namespace localworld {

namespace {

/// Stands in front of all that the server tells about teams.
enum EContent : quint8 { Data, HasChanged };
enum EStatus : quint8 { Outside, Asking, Invited, Accepted, Rejected };

constexpr int NoLimit = 0;
constexpr int NotGiven = 0xFFFF;
constexpr int AtOnce = 1;

/// A bit for each vocation that the team wants.
quint8 vocationsOf(const TThing& rule)
{
    constexpr const char* Words[] = {"none", "knight", "paladin", "sorcerer", "druid"};
    int bits = 0;
    for (const QString& word : rule.value("vocations").split(',', Qt::SkipEmptyParts))
        bits |= 1 << (std::ranges::find(Words, word) - std::begin(Words));
    return quint8(bits);
}

/// A type and its ids.
QByteArray readActivity(TByteReader& in)
{
    constexpr int IdCounts[] = {0, 1, 2, 1, 0};
    const quint8 type = in.u8();
    refuseUnless(type < std::size(IdCounts));
    TByteWriter activity;
    activity.u8(type);
    for (int id = 0; id < IdCounts[type]; ++id)
        activity.u16(in.u16());
    return activity;
}

struct TTeam {
    quint32 leaderId = 0;
    QString leaderName;
    int minLevel = NoLimit;
    int maxLevel = NoLimit;
    /// 0 is for all.
    quint8 vocations = 0;
    int size = NotGiven;
    /// As if nobody had been accepted yet.
    int free = NotGiven;
    quint32 startTime = 0;
    /// As messages have it.
    QByteArray activity = QByteArray(1, '\0');
    /// Its line, when the server leads it.
    const TThing* rule = nullptr;
    /// The leader is an accepted one.
    std::map<TPlayer*, EStatus> members{};

    int accepted() const
    {
        return int(std::ranges::count(members, Accepted, [](const auto& member) { return member.second; }));
    }
    int freeSlots() const { return free == NotGiven ? NotGiven : std::max(0, free - accepted()); }
    int takenSlots() const { return size == NotGiven ? accepted() : std::max(0, size - freeSlots()); }
    /// The message to a leader has the free slots here, the list of all teams the taken ones.
    QByteArray settings(int places) const
    {
        return TByteWriter().u16(minLevel).u16(maxLevel).u8(vocations).u16(size).u16(places).u32(startTime).raw(
            activity);
    }
    bool suits(const TPlayer& player) const
    {
        return player.level >= minLevel && (maxLevel == NoLimit || player.level <= maxLevel) &&
               (vocations == 0 || vocations >> int(player.vocation) & 1);
    }
};

/// One of those who are known everywhere and answer by themselves, unless somebody plays him.
bool isAbsent(const TPlayer& player)
{
    return player.rule->has("absent") && !player.isLoggedIn;
}

/// Teams that look for members. Some are the server's; players found the others.
class TTeams {
public:
    explicit TTeams(TWorld& world) : world(world)
    {
        for (const TThing& rule : world.scenery.rules.all("team"))
            found(rule);
        world.on(EFromClient::TeamFinderJoinTeam, "Find Team", [this](TRequest& request) { join(request); });
        world.on(EFromClient::TeamFinderAssembleTeam, [this](TRequest& request) { lead(request); });
        world.leaving.push_back([this](TWorld&, TPlayer& player) { leave(player); });
    }

private:
    static constexpr int FirstApplicant = 10'000, NextApplicant = 15'000, AnswerOfInvited = 5'000;

    void found(const TThing& rule)
    {
        TPlayer* const leader = world.character(rule.name);
        refuseUnless(leader != nullptr, rule.name);
        TTeam& team = teams[leader->id];
        const QStringList levels = rule.value("levels").split(',');
        const int minutes = rule.value("starts").toInt();
        team = {.leaderId = leader->id,
                .leaderName = rule.name,
                .minLevel = levels.value(0).toInt(),
                .maxLevel = levels.value(1).toInt(),
                .vocations = vocationsOf(rule),
                .size = rule.value("size").toInt(),
                .free = rule.value("free").toInt() + 1,
                .startTime = minutes == 0 ? AtOnce : quint32(60 * (world.date() / 60 + minutes)),
                .rule = &rule,
                .members = {{leader, Accepted}}};
        const QStringList activity = rule.content.split(',');
        TByteWriter out;
        out.u8(quint8(activity[0].toInt()));
        for (const QString& id : activity.mid(1))
            out.u16(id.toInt());
        team.activity = out;
    }

    void join(TRequest& request)
    {
        enum EAction { TellTeams, Join, Leave };
        TPlayer& player = request.player;
        const int action = request.in.u8();
        if (action == TellTeams)
            return tellTeams(player);
        const auto found = teams.find(request.in.u32());
        refuseUnless(found != teams.end() && found->first != player.id, "That team has gone.");
        TTeam& team = found->second;
        if (action == Leave) {
            team.members.erase(&player);
            return announce(team, player);
        }
        if (!team.suits(player)) {
            // His client shows him as asking already.
            tellTeams(player);
            throw TRefusal{"That team looks for somebody else."};
        }
        EStatus& status = team.members[&player];
        status = status == Invited ? Accepted : Asking;
        if (status == Accepted)
            noteDeed(player, "join a team");
        announce(team, player);
        if (team.rule)
            answerLater(team, player);
    }

    /// What the leader's line says, unless somebody plays him.
    void answerLater(const TTeam& team, TPlayer& player)
    {
        for (const auto& [word, answer] : {std::pair("accepts", Accepted), {"refuses", Rejected}}) {
            const int seconds = team.rule->value(word).toInt();
            if (seconds > 0)
                world.after(seconds * 1000, [this, id = team.leaderId, &player, answer] {
                    const TPlayer* const leader = world.player(id);
                    if (!leader || leader->isPlayedByServer())
                        setStatus(id, player, Asking, answer);
                });
        }
    }

    /// Unless something else has happened meanwhile.
    void setStatus(quint32 leaderId, TPlayer& player, EStatus from, EStatus to)
    {
        const auto team = teams.find(leaderId);
        if (team == teams.end())
            return;
        const auto member = team->second.members.find(&player);
        if (member == team->second.members.end() || member->second != from)
            return;
        member->second = to;
        if (to == Accepted)
            noteDeed(player, "join a team");
        announce(team->second, player);
    }

    /// The server's teams whose time to start is over look for members anew.
    void renewStarted()
    {
        for (const auto& [leaderId, team] : teams) {
            if (team.rule && team.startTime != AtOnce && team.startTime < world.date())
                found(*team.rule);
        }
    }

    void tellTeams(TPlayer& player)
    {
        renewStarted();
        auto out = message(EToClient::TeamFinderTeamMember).u8(Data);
        out.u16(int(teams.size()));
        for (const auto& [leaderId, team] : teams) {
            const auto own = team.members.find(&player);
            out.u32(leaderId).text(team.leaderName).raw(team.settings(team.takenSlots()));
            out.u8(own == team.members.end() ? Outside : own->second);
        }
        player.send(out);
    }

    void lead(TRequest& request)
    {
        enum EAction { TellTeam, Unlist, SetStatus, Publish };
        TPlayer& player = request.player;
        switch (request.in.u8()) {
        case TellTeam:
            return tellOwnTeam(player);
        case Unlist:
            return disband(player);
        case SetStatus:
            return answerMember(request);
        case Publish:
            return publish(request);
        }
    }

    void tellOwnTeam(TPlayer& player)
    {
        const auto own = teams.find(player.id);
        const TTeam team = own == teams.end() ? TTeam() : own->second;
        auto out = message(EToClient::TeamFinderTeamLeader).u8(Data).raw(team.settings(team.freeSlots()));
        out.u16(int(team.members.size()));
        for (const auto& [member, status] : team.members)
            out.u32(member->id).text(member->name).u16(member->level).u8(member->vocation).u8(status);
        player.send(out);
    }

    void answerMember(TRequest& request)
    {
        const auto own = teams.find(request.player.id);
        const quint32 id = request.in.u32();
        const auto status = EStatus(request.in.u8());
        const auto other =
            std::ranges::find_if(world.characters(), [&](const TPlayer& player) { return player.id == id; });
        refuseUnless(own != teams.end() && other != world.characters().end() && status <= Rejected &&
                     id != request.player.id);
        own->second.members[&*other] = status;
        announce(own->second, *other);
        if (status == Invited && isAbsent(*other))
            world.after(AnswerOfInvited,
                        [this, leader = own->first, &other = *other] { setStatus(leader, other, Invited, Accepted); });
    }

    void publish(TRequest& request)
    {
        TByteReader& in = request.in;
        TPlayer& player = request.player;
        // Everything is read before anything changes.
        TTeam published{.leaderId = player.id, .leaderName = player.name};
        published.minLevel = in.u16();
        published.maxLevel = in.u16();
        published.vocations = in.u8();
        published.size = in.u16();
        published.free = in.u16();
        const bool includesParty = in.u8();
        published.startTime = in.u32();
        published.activity = readActivity(in);

        const bool isNew = !teams.contains(player.id);
        TTeam& team = teams[player.id];
        published.members = std::move(team.members);
        published.members[&player] = Accepted;
        team = std::move(published);
        if (team.free != NotGiven)
            team.free += team.accepted();
        for (TPlayer* other : world.players()) {
            if (includesParty && other != &player && player.party.leader && other->party.leader == player.party.leader)
                team.members.emplace(other, Accepted);
        }
        announceTeams(player);
        tellOwnTeam(player);
        if (isNew)
            letSomebodyAsk(player.id, FirstApplicant);
    }

    /// One after the other, until the team has gone or suits nobody else.
    void letSomebodyAsk(quint32 leaderId, int delay)
    {
        world.after(delay, [this, leaderId] {
            const auto found = teams.find(leaderId);
            if (found == teams.end())
                return;
            TTeam& team = found->second;
            for (TPlayer& player : world.characters()) {
                if (!isAbsent(player) || !team.suits(player) || team.members.contains(&player))
                    continue;
                team.members[&player] = Asking;
                announce(team, player);
                return letSomebodyAsk(leaderId, NextApplicant);
            }
        });
    }

    void disband(TPlayer& leader)
    {
        if (teams.erase(leader.id) > 0)
            announceTeams(leader);
    }

    void leave(TPlayer& player)
    {
        disband(player);
        for (auto& [leaderId, team] : teams)
            if (team.members.erase(&player) > 0)
                announce(team, player);
    }

    /// Tells the leader and the member that something has changed between them. Their clients ask for it when they
    /// show teams.
    void announce(const TTeam& team, const TPlayer& member)
    {
        if (TPlayer* const leader = world.player(team.leaderId))
            leader->send(message(EToClient::TeamFinderTeamLeader).u8(HasChanged));
        if (TPlayer* const present = world.player(member.id))
            present->send(message(EToClient::TeamFinderTeamMember).u8(HasChanged));
    }

    void announceTeams(const TPlayer& leader)
    {
        for (TPlayer* player : world.players()) {
            if (player != &leader)
                player->send(message(EToClient::TeamFinderTeamMember).u8(HasChanged));
        }
    }

    TWorld& world;
    /// By the leader's id.
    std::map<quint32, TTeam> teams;
};

}

void addTeams(TWorld& world)
{
    world.add<TTeams>();
}

}
