#include "world/world.h"

namespace localworld {

namespace {

enum class EGroupAction { Add = 1, Rename, Remove };

/// The first groups can't be changed.
constexpr int FixedGroups = 2;
constexpr char CompanionGroup = 1;
constexpr int MostGroups = 8;

/// The VIP lists: whom each player keeps an eye on, in groups of his own.
class TBuddies {
public:
    explicit TBuddies(TWorld& world) : world(world)
    {
        world.entered.push_back([this](TWorld&, TPlayer& player) { sendAll(player); });
        world.reports.push_back([this](TWorld&, TPlayer& player) { reportStates(player); });
        world.on(EFromClient::AddBuddy, [this](TRequest& request) { add(request); });
        world.on(EFromClient::RemoveBuddy,
                 [this](TRequest& request) { listOf(request.player).buddies.erase(request.in.u32()); });
        world.on(EFromClient::EditBuddy, [this](TRequest& request) { edit(request); });
        world.on(EFromClient::BuddyGroup, [this](TRequest& request) { changeGroup(request); });
    }

private:
    struct TBuddy {
        const TPlayer* character = nullptr;
        QString description = {};
        quint32 icon = 0;
        bool announcesLogin = true;
        /// A byte for each.
        QByteArray groups = {};
    };
    struct TList {
        std::map<quint32, TBuddy> buddies;
        std::map<int, QString> groups = {{CompanionGroup, "Companions"}, {2, "Rivals"}};
    };

    /// At first everybody knows the characters of the tables, but for the absent ones.
    TList& listOf(const TPlayer& player)
    {
        const auto [entry, isNew] = lists.try_emplace(&player);
        for (const TPlayer& other : world.characters()) {
            if (isNew && &other != &player && !other.rule->has("pattern") && !other.rule->has("absent"))
                entry->second.buddies[other.id] = {.character = &other,
                                                   .groups = QByteArray(other.rule->has("comrade"), CompanionGroup)};
        }
        return entry->second;
    }

    static void send(TPlayer& player, const TBuddy& buddy)
    {
        const TPlayer& other = *buddy.character;
        auto out = message(EToClient::BuddyData).u32(other.id).text(other.name).text(buddy.description).u32(buddy.icon);
        player.send(out.u8(buddy.announcesLogin).u8(other.isLoggedIn).u8(buddy.groups.size()).raw(buddy.groups));
    }

    void sendAll(TPlayer& player)
    {
        const TList& list = listOf(player);
        auto out = message(EToClient::BuddyGroupData).u8(list.groups.size());
        for (const auto& [id, name] : list.groups)
            out.u8(id).text(name).u8(id > FixedGroups);
        player.send(out.u8(MostGroups - list.groups.size()));
        for (const auto& [id, buddy] : list.buddies)
            send(player, buddy);
    }

    void reportStates(TPlayer& player)
    {
        for (const auto& [id, buddy] : listOf(player).buddies)
            player.report(message(EToClient::BuddyStatusChange).u32(id).u8(buddy.character->isLoggedIn), id);
    }

    void add(TRequest& request)
    {
        const TPlayer* const other = world.character(request.in.text());
        refuseUnless(other && other != &request.player, "Nobody else has that name.");
        const auto [entry, isNew] = listOf(request.player).buddies.try_emplace(other->id, TBuddy{other});
        refuseUnless(isNew, other->name + " is on your list already.");
        send(request.player, entry->second);
    }

    void edit(TRequest& request)
    {
        TByteReader& in = request.in;
        auto& buddies = listOf(request.player).buddies;
        const auto entry = buddies.find(in.u32());
        refuseUnless(entry != buddies.end());
        entry->second = {entry->second.character, in.text(), in.u32(), in.u8() != 0, in.raw(in.u8())};
    }

    void changeGroup(TRequest& request)
    {
        TList& list = listOf(request.player);
        const auto action = EGroupAction(request.in.u8());
        const bool isNew = action == EGroupAction::Add;
        int id = isNew ? FixedGroups + 1 : request.in.u8();
        while (isNew && list.groups.contains(id))
            ++id;
        refuseUnless(id > FixedGroups && id <= MostGroups && list.groups.contains(id) != isNew);
        if (action == EGroupAction::Remove) {
            list.groups.erase(id);
            for (auto& [buddyId, buddy] : list.buddies)
                buddy.groups.replace(char(id), "");
        } else {
            list.groups[id] = request.in.text();
        }
        sendAll(request.player);
    }

    TWorld& world;
    std::map<const TPlayer*, TList> lists;
};

}

void addBuddies(TWorld& world)
{
    world.add<TBuddies>();
}

}
