#include "world/subjects/searchoptions.h"

namespace localworld {

namespace {

/// Who may find a character by magic.
struct TSearchOptions {
    enum EGroup { Everybody, Guild, Party, Buddies, ListedCharacters, ListedGuilds };

    std::array<bool, 6> allows{true};
    std::set<QString> characters, guilds;
};

QByteArray namesRecord(const std::set<QString>& names)
{
    TByteWriter out;
    out.u16(names.size());
    for (const QString& name : names)
        out.text(name);
    return out;
}

/// Lists travel as changes, in both directions: the names that come, then those that go.
void sendOptions(TWorld&, TPlayer& player)
{
    const TSearchOptions& options = player.record<TSearchOptions>();
    auto out = message(EToClient::SearchOptions);
    for (const bool isAllowed : options.allows)
        out.u8(isAllowed);
    player.send(out.raw(namesRecord(options.characters)).u16(0).raw(namesRecord(options.guilds)).u16(0));
}

void changeOptions(TRequest& request)
{
    TSearchOptions& options = request.player.record<TSearchOptions>();
    for (bool& isAllowed : options.allows)
        isAllowed = request.in.u8();
    for (std::set<QString>* names : {&options.characters, &options.guilds}) {
        for (int count = request.in.u16(); count > 0; --count)
            names->insert(request.in.text());
        for (int count = request.in.u16(); count > 0; --count)
            names->erase(request.in.text());
    }
    request.player.send(message(EToClient::SearchOptions).raw(request.message.mid(1)));
}

}

void search(TPlayer& seeker, TPlayer& sought)
{
    constexpr const char* Quarters[] = {"north", "east", "south", "west"};
    const TSearchOptions& options = sought.record<TSearchOptions>();
    const bool isInParty = sought.party.leader && sought.party.leader == seeker.party.leader;
    const bool isAllowed =
        options.allows[TSearchOptions::Everybody] || (options.allows[TSearchOptions::Party] && isInParty) ||
        (options.allows[TSearchOptions::ListedCharacters] && options.characters.contains(seeker.name));
    if (!isAllowed)
        sought.send(message(EToClient::SearchSuppressed));
    refuseUnless(isAllowed, sought.name + " doesn't want to be found.");
    const QPoint way = sought.position - seeker.position;
    seeker.tell(ETextMode::Look,
                QString("%1 is about %2 steps away, towards the %3.")
                    .arg(sought.name, QString::number(way.manhattanLength()), Quarters[size_t(facingAlong(way))]));
}

void addSearchOptions(TWorld& world)
{
    world.entered.push_back(sendOptions);
    world.on(EFromClient::SearchOptions, changeOptions);
}

}
