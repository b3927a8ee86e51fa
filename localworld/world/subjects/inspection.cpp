#include "world/subjects/inspection.h"

#include "world/marks.h"
#include "world/subjects/belongings.h"
#include "world/subjects/looking.h"
#include "world/subjects/playertrade.h"

namespace localworld {

namespace {

enum class EInspected : quint8 { Object, Player };
enum class EObjectSource { Place, Shop, PlayerTrade, Encyclopedia };
enum class EPlayerRequest { Invite = 1, Ask, Allow, Inspect, Revoke, AllowAll, AllowNobody };
enum class EWindow : quint8 { Dialog, Encyclopedia };

using TDetails = std::vector<std::pair<QString, QString>>;

QByteArray detailsRecord(const TDetails& details)
{
    TByteWriter out;
    out.u8(details.size());
    for (const auto& [key, value] : details)
        out.text(key).text(value);
    return out;
}

QByteArray inspectedRecord(const TWorld& world, const TObject& object)
{
    TDetails details = {{"Description", describe(world, object).section('\n', 0, 0)}};
    if (object.type->attack > 0)
        details.emplace_back("Attack", QString::number(object.type->attack));
    if (object.type->armour > 0)
        details.emplace_back("Armour", QString::number(object.type->armour));
    if (object.type->isTakeable)
        details.emplace_back("Weight", weightText(object.weight()));
    if (!object.type->category.isEmpty())
        details.emplace_back("Category", world.scenery.rules.find("category", object.type->category).content);
    if (const QString level = object.type->thing->value("market.minimum_level"); !level.isEmpty())
        details.emplace_back("Minimum level", level);
    const TThing* const goods = world.scenery.rules.findOrNull("goods", object.type->name);
    if (const QString count = goods ? goods->value("slots") : QString(); !count.isEmpty())
        details.emplace_back("Imbuement slots", count);
    TByteWriter icons;
    int bound = 0;
    for (const TBinding& binding : object.bindings) {
        if (!binding.lastsAt(world.now()))
            continue;
        ++bound;
        icons.u16(binding.imbuement->value("icon").toInt());
        details.emplace_back("Imbuement", bindingText(world, binding));
    }
    const QString name = object.name.isEmpty() ? object.type->counted(object.pieces()) : object.name;
    return TByteWriter().text(name).raw(object.record()).u8(bound).raw(icons).raw(detailsRecord(details));
}

}

QByteArray inspectedPlayerRecord(const TWorld& world, const TPlayer& seen)
{
    auto worn = seen.equipment;
    worn.erase(ESlot::StoreInbox);
    auto out = TByteWriter().u8(worn.size());
    for (const auto& [slot, object] : worn)
        out.u8(slot).raw(inspectedRecord(world, *object));
    out.text(seen.name).raw(seen.outfit.record());
    return out.raw(detailsRecord({{"Level", QString::number(seen.level)}, {"Vocation", seen.vocationName()}}));
}

namespace {

TObjectPointer readInspected(TRequest& request, EObjectSource source)
{
    if (source == EObjectSource::PlayerTrade)
        return readOfferedObject(request);
    if (source != EObjectSource::Place)
        return TObject::make(readType(request));
    const TPlace place{TPosition::read(request.in)};
    if (!place.isOnMap())
        return findObject(request, place);
    const TField& field = request.world.fields[place.position];
    if (field.objects.empty())
        return nullptr;
    return field.looseObjects().empty() ? field.objects.back() : field.looseObjects().front();
}

void inspectObject(TRequest& request)
{
    const auto source = EObjectSource(request.in.u8());
    const TObjectPointer object = readInspected(request, source);
    refuseUnless(object != nullptr, "It is not there.");
    const EWindow window = source == EObjectSource::Encyclopedia ? EWindow::Encyclopedia : EWindow::Dialog;
    request.player.send(message(EToClient::InspectionList)
                            .u8(EInspected::Object)
                            .u8(window)
                            .u8(1)
                            .raw(inspectedRecord(request.world, *object)));
}

void showPlayer(const TWorld& world, TPlayer& inspector, const TPlayer& seen)
{
    refuseUnless(&seen == &inspector || (inspectionMarks(inspector, seen) & LetsViewerInspect),
                 "You have to ask first.");
    inspector.send(message(EToClient::InspectionList)
                       .u8(EInspected::Player)
                       .u8(EWindow::Dialog)
                       .raw(inspectedPlayerRecord(world, seen)));
}

void inspectPlayer(TRequest& request)
{
    TPlayer& player = request.player;
    const auto kind = EPlayerRequest(request.in.u8());
    if (kind >= EPlayerRequest::AllowAll) {
        player.inspection.isOpenToAll = kind == EPlayerRequest::AllowAll;
        return;
    }
    TPlayer* const other = request.world.player(request.in.u32());
    refuseUnless(other != nullptr, "Nobody is there.");
    if (kind == EPlayerRequest::Inspect) {
        showPlayer(request.world, player, *other);
    } else if (kind == EPlayerRequest::Ask) {
        other->inspection.asking.insert(&player);
        other->tell(ETextMode::Status,
                    player.name + " would like to inspect you. To allow it, " + player.clickForMenu());
        player.tell(ETextMode::Status, other->name + " has been asked.");
    } else if (kind == EPlayerRequest::Revoke) {
        player.inspection.allowed.erase(other);
    } else {
        player.inspection.asking.erase(other);
        player.inspection.allowed.insert(other);
        other->tell(ETextMode::Status, QString("You may inspect %1 now.").arg(player.name));
    }
}

void reportMarks(TWorld& world, TPlayer& player)
{
    for (const TPlayer* other : world.players()) {
        if (player.client.knownCreatures.contains(other->id))
            player.report(message(EToClient::InspectionState).u32(other->id).u8(inspectionMarks(player, *other)),
                          other->id);
    }
}

}

void addInspection(TWorld& world)
{
    world.on(EFromClient::InspectObject, inspectObject);
    world.on(EFromClient::InspectPlayer, inspectPlayer);
    world.reports.push_back(reportMarks);
}

}
