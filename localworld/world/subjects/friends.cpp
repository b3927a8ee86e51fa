#include "world/subjects/friends.h"

#include "world/subjects/characters.h"
#include "world/subjects/honours.h"

namespace localworld {

namespace {

enum class EData : quint8 { Error, NewInvite, Friends, Invites, Blacklist, Search, Badges, NewFriend, Settings };
enum class EError : quint8 { Unavailable, Other, NothingFound };
enum class EAction : quint8 {
    FriendList,
    InviteList,
    Blacklist,
    Invite,
    Accept,
    Decline,
    Withdraw,
    Block,
    Unblock,
    RemoveFriend,
    ChangeGroup,
    Search,
    Badges,
    ShowBadge,
    WearTitle,
    Settings,
    ChangeSettings
};
enum class EGroup : quint8 { Nobody, Contact, Friend, CloseFriend };

constexpr qint64 Hour = 60 * 60;

/// What the friend system keeps of an account. Times are in seconds since 1970.
struct TFriendRecord {
    struct TFriend {
        EGroup group = EGroup::Contact;
        qint64 since = 0;
    };

    /// With the friends that it has from the start.
    bool isMade = false;
    std::map<TAccount*, TFriend> friends;
    std::map<TAccount*, qint64> sentInvites, receivedInvites, blocked;
    std::set<int> hiddenBadges;
    /// By group. Friends may inspect from the start.
    std::array<TVisibility, 4> visibility{{{}, {}, {true, true, true}, {true, true, true}}};
};

TFriendRecord& recordOf(TAccount& account)
{
    return account.record<TFriendRecord>();
}

/// Friendship between accounts. Those that nobody plays accept invitations by themselves, as the tables say.
class TFriends {
public:
    explicit TFriends(TWorld& world) : world(world)
    {
        findFirstFriends(*world.character("Aldric")->account);
        world.on(EFromClient::FriendSystemAction, [this](TRequest& request) {
            try {
                act(request);
            } catch (const TRefusal& refusal) {
                // The dialog's buttons rest until the friend system answers.
                request.player.send(data(EData::Error).u8(EError::Other).text(refusal.text));
            }
        });
    }

private:
    void findFirstFriends(TAccount& account)
    {
        // The other world has the same accounts.
        if (std::exchange(recordOf(account).isMade, true))
            return;
        for (TPlayer& player : world.characters()) {
            const QString relation = player.rule->value("known");
            TAccount* const other = player.account;
            if (relation == "sent")
                connect(account, *other, &TFriendRecord::sentInvites, &TFriendRecord::receivedInvites, 1);
            else if (relation == "received")
                connect(account, *other, &TFriendRecord::receivedInvites, &TFriendRecord::sentInvites, 48);
            else if (relation == "blocked")
                recordOf(account).blocked[other] = world.startDate - 200 * Hour;
            else if (!relation.isEmpty())
                befriend(account, *other, groupNamed(relation), world.startDate - 1000 * Hour);
        }
    }

    static EGroup groupNamed(const QString& relation)
    {
        return relation == "close" ? EGroup::CloseFriend : relation == "friend" ? EGroup::Friend : EGroup::Contact;
    }

    using TTimes = std::map<TAccount*, qint64> TFriendRecord::*;
    void connect(TAccount& account, TAccount& other, TTimes ofAccount, TTimes ofOther, int hoursAgo)
    {
        (recordOf(account).*ofAccount)[&other] = (recordOf(other).*ofOther)[&account] =
            world.startDate - hoursAgo * Hour;
    }

    void befriend(TAccount& account, TAccount& other, EGroup group, qint64 date)
    {
        recordOf(account).friends[&other] = {group, date};
        recordOf(other).friends[&account] = {EGroup::Friend, date};
        forgetInvites(account, other);
    }

    void endFriendship(TAccount& account, TAccount& other)
    {
        recordOf(account).friends.erase(&other);
        recordOf(other).friends.erase(&account);
    }

    void forgetInvites(TAccount& account, TAccount& other)
    {
        for (const TTimes invites : {&TFriendRecord::sentInvites, &TFriendRecord::receivedInvites}) {
            (recordOf(account).*invites).erase(&other);
            (recordOf(other).*invites).erase(&account);
        }
    }

    /// An account has the number of its main character.
    TPlayer& mainCharacter(const TAccount& account) { return *world.character(account.mainCharacter()); }

    TAccount& accountNumbered(quint32 number)
    {
        for (TPlayer& player : world.characters())
            if (player.id == number)
                return *player.account;
        throw TRefusal{"This account doesn't exist."};
    }

    // Answers

    static TByteWriter data(EData kind) { return message(EToClient::FriendSystemData).u8(kind); }

    QByteArray profile(TPlayer& player)
    {
        return TByteWriter()
            .text(wornTitle(world, player))
            .text(homeOf(player))
            .text(player.vocationName())
            .u16(player.level);
    }

    void sendFriends(TPlayer& player)
    {
        constexpr bool HasWonTournament = false;
        const auto& friends = recordOf(*player.account).friends;
        auto out = data(EData::Friends).u16(friends.size());
        for (const auto& [account, friendship] : friends) {
            TPlayer& other = mainCharacter(*account);
            out.u32(other.id).u32(other.id).text(other.name).u8(HasWonTournament).raw(profile(other));
            out.raw(other.outfit.record()).u8(friendship.group).u32(friendship.since);
        }
        player.send(out);
    }

    void sendInvites(TPlayer& player)
    {
        constexpr bool HasWonTournament = false;
        const TFriendRecord& record = recordOf(*player.account);
        auto out = data(EData::Invites).u16(record.sentInvites.size() + record.receivedInvites.size());
        for (const bool isSent : {true, false}) {
            for (const auto& [account, date] : isSent ? record.sentInvites : record.receivedInvites) {
                TPlayer& other = mainCharacter(*account);
                out.u8(isSent).u32(other.id).text(other.name).u8(HasWonTournament).text(wornTitle(world, other));
                out.text(isSent ? other.name : player.account->mainCharacter()).u32(date);
            }
        }
        player.send(out);
    }

    void sendBlacklist(TPlayer& player)
    {
        const auto& blocked = recordOf(*player.account).blocked;
        auto out = data(EData::Blacklist).u16(blocked.size());
        for (const auto& [account, date] : blocked) {
            const TPlayer& other = mainCharacter(*account);
            out.u32(other.id).text(other.name).u32(date);
        }
        player.send(out);
    }

    void sendAccount(TPlayer& player, TAccount& found)
    {
        constexpr bool HasWonTournament = false;
        const auto visibility = visibilityOf(found, *player.account);
        const TFriendRecord& record = recordOf(*player.account);
        const bool isFriendOrInvited =
            &found == player.account || record.friends.contains(&found) || record.sentInvites.contains(&found);
        std::vector<TPlayer*> characters;
        for (const TAccount::TCharacter& character : found.characters)
            if (TPlayer* const known = world.character(character.name);
                known && (visibility.characters || character.name == found.mainCharacter()))
                characters.push_back(known);

        auto out = data(EData::Search).u32(mainCharacter(found).id).u8(isFriendOrInvited);
        out.u8(record.blocked.contains(&found)).u8(visibility.account);
        if (visibility.account)
            writeState(out, found);
        out.u8(HasWonTournament).u8(characters.size());
        for (TPlayer* character : characters) {
            out.u32(character->id).text(character->name).u8(character->name == found.mainCharacter());
            out.raw(profile(*character)).u8(character->isLoggedIn).raw(character->outfit.record());
        }
        player.send(out);
    }

    bool isPlaying(const TAccount& account)
    {
        return std::ranges::any_of(
            world.characters(), [&](const TPlayer& player) { return player.account == &account && player.isLoggedIn; });
    }

    void writeState(TByteWriter& out, TAccount& account)
    {
        const bool isOnline = isPlaying(account);
        out.u8(isOnline).u32(isOnline ? world.date() : world.startDate - 20 * Hour).u8(account.isPremium());
        out.raw(shownHonours(world, account));
    }

    void sendBadges(TPlayer& player)
    {
        const auto earned = badgesOf(world, *player.account);
        const auto& hidden = recordOf(*player.account).hiddenBadges;
        const auto& all = world.scenery.rules.all("badge");
        auto out = data(EData::Badges).u8(all.size());
        for (const TThing& badge : all) {
            const bool isEarned = std::ranges::find(earned, &badge) != earned.end();
            out.u32(badge.id)
                .text(badge.name)
                .text(badge.content)
                .u8(isEarned)
                .u8(isEarned && !hidden.contains(badge.id));
        }
        player.send(out);
    }

    void sendSettings(TPlayer& player)
    {
        const auto& visibility = recordOf(*player.account).visibility;
        auto out = data(EData::Settings).u8(visibility.size());
        for (size_t group = 0; group < visibility.size(); ++group)
            out.u8(group)
                .u8(visibility[group].characters)
                .u8(visibility[group].account)
                .u8(visibility[group].inspection);
        player.send(out);
    }

    /// Both lists, to all of an account who are playing.
    void refresh(const TAccount& account, EData news)
    {
        for (TPlayer& player : world.characters()) {
            if (player.account != &account || !player.isLoggedIn)
                continue;
            if (news == EData::NewInvite || news == EData::NewFriend)
                player.send(data(news));
            sendFriends(player);
            sendInvites(player);
        }
    }

    // Requests

    void act(TRequest& request)
    {
        TPlayer& player = request.player;
        TAccount& account = *player.account;
        TFriendRecord& record = recordOf(account);
        TByteReader& in = request.in;
        switch (const auto action = EAction(in.u8())) {
        case EAction::FriendList:
            return sendFriends(player);
        case EAction::InviteList:
            return sendInvites(player);
        case EAction::Blacklist:
            return sendBlacklist(player);
        case EAction::Search:
            return search(player, in.text());
        case EAction::Badges:
            return sendBadges(player);
        case EAction::ShowBadge: {
            const int badge = int(in.u32());
            if (in.u8())
                record.hiddenBadges.erase(badge);
            else
                record.hiddenBadges.insert(badge);
            return sendBadges(player);
        }
        case EAction::WearTitle:
            return wearTitle(player, in.u8());
        case EAction::Settings:
            return sendSettings(player);
        case EAction::ChangeSettings: {
            const quint8 group = in.u8();
            refuseUnless(group < record.visibility.size());
            record.visibility[group] = {in.u8() != 0, in.u8() != 0, in.u8() != 0};
            return sendSettings(player);
        }
        default:
            dealWith(action, player, accountNumbered(in.u32()), in);
        }
    }

    void dealWith(EAction action, TPlayer& player, TAccount& other, TByteReader& in)
    {
        TAccount& account = *player.account;
        TFriendRecord& record = recordOf(account);
        switch (action) {
        case EAction::Invite:
            return invite(player, other);
        case EAction::Accept: {
            const auto group = EGroup(in.u8());
            refuseUnless(record.receivedInvites.contains(&other), "This invitation has been withdrawn.");
            befriend(account, other, group, world.date());
            refresh(other, EData::NewFriend);
            return refresh(account, EData::Friends);
        }
        case EAction::Decline:
        case EAction::Withdraw:
            forgetInvites(account, other);
            refresh(other, EData::Invites);
            return refresh(account, EData::Invites);
        case EAction::Block:
            refuseUnless(&other != &account, "You can't block yourself.");
            endFriendship(account, other);
            forgetInvites(account, other);
            record.blocked[&other] = world.date();
            sendBlacklist(player);
            refresh(account, EData::Invites);
            refresh(other, EData::Invites);
            return sendAccount(player, other);
        case EAction::Unblock:
            record.blocked.erase(&other);
            return sendBlacklist(player);
        case EAction::RemoveFriend:
            endFriendship(account, other);
            refresh(other, EData::Friends);
            return sendFriends(player);
        case EAction::ChangeGroup:
            refuseUnless(record.friends.contains(&other));
            record.friends[&other].group = EGroup(in.u8());
            return sendFriends(player);
        default:
            return;
        }
    }

    void invite(TPlayer& player, TAccount& other)
    {
        TAccount& account = *player.account;
        refuseUnless(&other != &account && !recordOf(account).friends.contains(&other) &&
                         !recordOf(other).blocked.contains(&account),
                     "This account can't be invited.");
        recordOf(account).sentInvites[&other] = recordOf(other).receivedInvites[&account] = world.date();
        // Whoever wants him as a friend blocks him no longer.
        if (recordOf(account).blocked.erase(&other) > 0)
            sendBlacklist(player);
        sendInvites(player);
        sendAccount(player, other);
        refresh(other, EData::NewInvite);
        for (TPlayer& invited : world.characters()) {
            if (invited.account == &other && invited.isLoggedIn)
                invited.tell(ETextMode::Event,
                             account.mainCharacter() +
                                 " would like to be your friend. The social dialog has the invitation.");
        }

        const TPlayer& friendToBe = mainCharacter(other);
        const int seconds = friendToBe.number("answers");
        if (seconds > 0)
            world.after(seconds * 1000, [this, &account, &other, &friendToBe] {
                if (friendToBe.isPlayedByServer() || !isPlaying(other))
                    accept(other, account);
            });
    }

    void accept(TAccount& invited, TAccount& inviter)
    {
        if (!recordOf(invited).receivedInvites.contains(&inviter))
            return;
        befriend(inviter, invited, EGroup::Friend, world.date());
        refresh(inviter, EData::NewFriend);
    }

    void search(TPlayer& player, const QString& name)
    {
        if (TPlayer* const found = world.character(name))
            sendAccount(player, *found->account);
        else
            player.send(data(EData::Error).u8(EError::NothingFound));
    }

    void wearTitle(TPlayer& player, int title)
    {
        THonours& honours = honoursOf(world, player);
        const auto& titles = world.scenery.rules.all("title");
        const auto chosen = std::ranges::find(titles, title, &TThing::id);
        // One that can be lost may be chosen beforehand.
        const bool canBeLost = chosen != titles.end() && !chosen->has("permanent");
        refuseUnless(title == 0 || canBeLost || honours.titles.contains(title), "You haven't earned this title.");
        honours.wornTitle = title;
        // The pages that show it.
        constexpr quint8 BasePage = 0, TitlesPage = 11;
        for (const quint8 page : {BasePage, TitlesPage})
            world.receive(player, TByteWriter().u8(EFromClient::OpenCyclopediaCharacterInfo).u32(0).u8(page));
    }

    TWorld& world;
};

}

TVisibility visibilityOf(TAccount& account, TAccount& viewer)
{
    if (&account == &viewer)
        return {true, true, true};
    const TFriendRecord& record = recordOf(account);
    const auto friendship = record.friends.find(&viewer);
    const EGroup group = friendship == record.friends.end() ? EGroup::Nobody : friendship->second.group;
    const TVisibility& everybody = record.visibility[size_t(EGroup::Nobody)];
    const TVisibility& friends = record.visibility[size_t(group)];
    return {everybody.characters || friends.characters, everybody.account || friends.account,
            everybody.inspection || friends.inspection};
}

QByteArray shownHonours(TWorld& world, TAccount& account)
{
    auto badges = badgesOf(world, account);
    std::erase_if(badges, [&](const TThing* badge) { return recordOf(account).hiddenBadges.contains(badge->id); });
    auto out = TByteWriter().text(loyaltyTitle(loyaltyOf(account))).u8(badges.size());
    for (const TThing* badge : badges)
        out.u32(badge->id).text(badge->name);
    return out;
}

void addFriends(TWorld& world)
{
    world.add<TFriends>();
}

}
