#include "world/subjects/depot.h"

#include "shared/numbers.h"
#include "world/subjects/belongings.h"
#include "world/subjects/containers.h"

namespace localworld {

TObject& lockerOf(TWorld& world, TPlayer& player)
{
    if (player.locker)
        return *player.locker;
    const TScenery& scenery = world.scenery;
    player.locker = TObject::make(scenery.type("depot chest"));
    player.locker->name = "locker";
    player.locker->put(TObject::make(scenery.type("supply stash")));
    player.locker->put(TObject::makeCompartment(scenery.type("green chest"), "inbox"));
    player.locker->put(TObject::makeCompartment(scenery.type("chest"), "depot"));

    const auto stock = [&](const char* name) { return scenery.portions(scenery.rules.find("stock", name).content); };
    for (const TPortion& portion : stock("depot"))
        player.locker->content[Depot]->put(TObject::make(*portion.type, portion.amount));
    for (const TPortion& portion : stock("inbox"))
        player.locker->content[Inbox]->put(TObject::make(*portion.type, portion.amount));
    for (const TPortion& portion : stock("stash"))
        player.stash[portion.type->id] = portion.amount;
    return *player.locker;
}

namespace {

enum class EStashAction { StowPile, StowContent, StowType, Retrieve };

constexpr int StashSlots = 500;
/// Of each compartment the search shows no more.
constexpr size_t MostFound = 32;

/// Refuses who stands elsewhere.
TObject& reachLocker(TRequest& request)
{
    TObject& locker = lockerOf(request.world, request.player);
    locker.field = depotBeside(request.world, request.player);
    refuseUnless(locker.field.has_value(), "You have to stand at a depot for that.");
    return locker;
}

void sendStash(TPlayer& player)
{
    auto out = message(EToClient::Stash).u16(player.stash.size());
    for (const auto& [typeId, count] : player.stash)
        out.u16(typeId).u32(count);
    player.send(out.u16(StashSlots - player.stash.size()));
}

bool open(TRequest& request, TObject& object)
{
    if (object.type->name == "depot chest") {
        toggleContainer(request.player, reachLocker(request), request.in.u8());
    } else if (object.type->name == "supply stash") {
        reachLocker(request);
        sendStash(request.player);
    } else if (object.type->name == "mailbox") {
        throw TRefusal{"Drag a letter onto it. The first line names who gets it."};
    } else {
        return false;
    }
    return true;
}

void stow(TRequest& request, const TObjects& objects, int pieces = TObject::LargestPile)
{
    reachLocker(request);
    std::map<int, int> stowed;
    for (const TObjectPointer& object : objects) {
        if (!object->type->isCumulative || object->type->name.endsWith(" coin"))
            continue;
        const TObjectPointer taken = request.world.take(*object, pieces);
        request.player.stash[taken->type->id] += taken->amount;
        stowed[taken->type->id] += taken->amount;
    }
    refuseUnless(!stowed.empty(), "The stash only takes what lies in piles, and no coins.");
    QStringList names;
    for (const auto& [typeId, amount] : stowed)
        names += request.world.scenery.findType(typeId)->counted(amount);
    request.player.tell(ETextMode::Status, QString("Stowed away: %1.").arg(names.join(", ")));
}

void retrieve(TRequest& request)
{
    constexpr int StashNotice = 30, IntoStashDialog = 0;
    TPlayer& player = request.player;
    const TObjectType& type = readType(request);
    const qint64 wanted = std::min<qint64>(request.in.u32(), player.stash[type.id]);
    const int pieces = int(std::min<qint64>(wanted, player.freeCapacity() / type.weight));
    takeFromStash(player, type.id, pieces);
    give(request.world, player, type, pieces);
    if (request.in.u8() == IntoStashDialog)
        sendStash(player);
    if (pieces < wanted)
        player.send(message(EToClient::MessageDialog)
                        .u8(StashNotice)
                        .text(QString("You could only take out %1 of them.")
                                  .arg(velmo::shared::formatNumberWithSeparators(pieces))));
}

void actOnStash(TRequest& request)
{
    reachLocker(request);
    const auto action = EStashAction(request.in.u8());
    if (action == EStashAction::Retrieve)
        return retrieve(request);
    const TObjectPointer object = reachObject(request, TPlace::read(request.in));
    if (action == EStashAction::StowPile)
        return stow(request, {object}, request.in.u8());
    if (action == EStashAction::StowContent)
        return stow(request, object->everythingInside());
    TObjects alike = object->outermost().wearer ? request.player.carried() : object->outermost().everythingInside();
    std::erase_if(alike, [&](const TObjectPointer& other) { return other->type != object->type; });
    stow(request, alike);
}

/// The first line of a letter, or of the label in a parcel, names who gets it.
void post(TRequest& request, TObject& mail)
{
    TWorld& world = request.world;
    const bool isLetter = mail.type->name == "letter";
    refuseUnless(isLetter || mail.type->name == "parcel", "The mailbox takes letters and parcels.");
    const TObjectPointer label =
        isLetter ? mail.shared_from_this() : firstOfType(mail.content, world.scenery.type("label").id);
    TPlayer* const receiver = label ? world.character(label->text.section('\n', 0, 0).trimmed()) : nullptr;
    refuseUnless(receiver != nullptr, "The first line must name who shall get it.");
    lockerOf(world, *receiver).content[Inbox]->put(world.take(mail));
    if (isLetter)
        world.change(mail, world.scenery.type("stamped letter"));
    request.player.tell(ETextMode::Status, QString("It is on its way to %1.").arg(receiver->name));
    if (receiver->isInWorld)
        receiver->tell(ETextMode::Event, "There is mail for you at the depot.");
}

bool drop(TRequest& request, TObject& object, int pieces, const TObject& onto)
{
    if (onto.type->name == "mailbox")
        post(request, object);
    else if (onto.type->name == "supply stash")
        stow(request, object.withContent(), object.type->isContainer ? TObject::LargestPile : pieces);
    else
        return false;
    return true;
}

TObjects foundIn(const TPlayer& player, ECompartment compartment, int typeId)
{
    TObjects found = player.locker->content[compartment]->everythingInside();
    std::erase_if(found, [&](const TObjectPointer& object) { return typeId != 0 && object->type->id != typeId; });
    return found;
}

void openSearch(TRequest& request)
{
    TPlayer& player = request.player;
    reachLocker(request);
    player.client.isSearchingDepot = true;
    player.client.searchedType = 0;
    std::map<int, int> counts = player.stash;
    for (const ECompartment compartment : {Depot, Inbox}) {
        for (const auto& [typeId, count] : countByType(foundIn(player, compartment, 0)))
            counts[typeId] += count;
    }
    auto out = message(EToClient::DepotSearchResult).u16(counts.size());
    for (const auto& [typeId, count] : counts)
        out.u16(typeId).u16(std::min(count, 0xFFFF));
    player.send(out);
}

void searchType(TRequest& request)
{
    reachLocker(request);
    TClientState& client = request.player.client;
    client.isSearchingDepot = true;
    client.searchedType = readType(request).id;
    client.lastReports.erase({EToClient::DepotSearchDetailList, 0});
}

void retrieveFound(TRequest& request)
{
    constexpr int FromDepot = 1;
    reachLocker(request);
    const int typeId = readType(request).id;
    for (const TObjectPointer& object : foundIn(request.player, request.in.u8() == FromDepot ? Depot : Inbox, typeId)) {
        refuseUnless(object->weight() <= request.player.freeCapacity(), "You can't carry any more.");
        give(request.world, request.player, request.world.take(*object));
    }
}

void endSearch(TPlayer& player)
{
    player.client.isSearchingDepot = false;
    player.client.searchedType = 0;
    player.client.found = {};
}

void reportFound(TPlayer& player)
{
    const int typeId = player.client.searchedType;
    auto out = message(EToClient::DepotSearchDetailList).u16(typeId);
    for (const ECompartment compartment : {Depot, Inbox}) {
        TObjects& found = player.client.found[compartment] = foundIn(player, compartment, typeId);
        out.u32(countByType(found)[typeId]);
        found.resize(std::min(found.size(), MostFound));
        out.u8(found.size());
        for (const TObjectPointer& object : found)
            out.raw(object->record());
    }
    const auto stashed = player.stash.find(typeId);
    player.report(stashed == player.stash.end() ? out.u8(0) : out.u8(1).u16(typeId).u32(stashed->second));
}

void reportDepot(TWorld& world, TPlayer& player)
{
    const auto depot = depotBeside(world, player);
    player.report(message(EToClient::SpecialContainersAvailable).u8(depot.has_value()).u8(depot.has_value()));
    if (player.locker)
        player.locker->field = depot;
    if (player.client.isSearchingDepot && !depot) {
        endSearch(player);
        player.send(message(EToClient::CloseDepotSearch));
    }
    if (player.client.searchedType != 0)
        reportFound(player);
}

}

std::optional<TPosition> depotBeside(TWorld& world, const TPlayer& player)
{
    for (const QPoint step : Steps) {
        const TField& field = world.fields[player.position + step];
        if (field.find("depot chest") || field.find("supply stash"))
            return player.position + step;
    }
    return {};
}

TObject& depotOf(TWorld& world, TPlayer& player)
{
    return *lockerOf(world, player).content[Depot];
}

void takeFromStash(TPlayer& player, int typeId, int pieces)
{
    if ((player.stash[typeId] -= pieces) == 0)
        player.stash.erase(typeId);
}

void addDepot(TWorld& world)
{
    world.uses.push_back(open);
    world.drops.push_back(drop);
    world.reports.push_back(reportDepot);
    world.on(EFromClient::StashAction, actOnStash);
    world.on(EFromClient::OpenDepotSearch, openSearch);
    world.on(EFromClient::DepotSearchType, searchType);
    world.on(EFromClient::DepotSearchRetrieve, retrieveFound);
    world.on(EFromClient::CloseDepotSearch, [](TRequest& request) { endSearch(request.player); });
}

}
