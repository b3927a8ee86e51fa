#include "world/subjects/looking.h"

#include "shared/text/timetexts.h"
#include "world/subjects/belongings.h"
#include "world/view.h"

namespace localworld {

namespace {

void lookAt(TPlayer& player, const TCreature* creature)
{
    refuseUnless(creature != nullptr, "Nobody is there.");
    QString text = QString("This is %1.").arg(creature == &player ? "you" : creature->called());
    if (const TPlayer* const other = creature->asPlayer()) {
        const bool hasVocation = other->vocation != EVocation::None;
        text += QString(" %1 of level %2.")
                    .arg(hasVocation ? other->vocationName() : "Wanderer", QString::number(other->level));
    }
    if (const TThing* const lore = TScenery::instance().rules.findOrNull("lore", creature->name))
        text += ' ' + lore->content;
    player.tell(ETextMode::Look, text);
}

void look(TRequest& request)
{
    const TPlace place = TPlace::read(request.in);
    if (place.isOnMap() && place.typeId == TView::TurnedCreature) {
        const auto& creatures = request.world.fields[place.position].creatures;
        return lookAt(request.player, creatures.empty() ? nullptr : creatures.back());
    }
    const TObjectPointer object = findObject(request, place);
    refuseUnless(object != nullptr, "It is not there.");
    request.player.tell(ETextMode::Look, describe(request.world, *object));
}

}

QString describe(const TWorld& world, const TObject& object)
{
    const TObjectType& type = *object.type;
    const QString name = object.name.isEmpty() ? type.counted(object.pieces()) : "your " + object.name;
    QString text = QString(type.isPlural(object.pieces()) ? "These are %1." : "This is %1.").arg(name);
    if (type.isContainer && !object.isEndless)
        text += QString(" It has room for %1 things.").arg(object.capacity());
    if (type.isContainer && type.isTakeable)
        text += " Right-click it to open it.";
    if (type.attack > 0)
        text += QString("\nAttack: %1.").arg(type.attack);
    if (type.armour > 0)
        text += QString("\nArmour: %1.").arg(type.armour);
    for (const TBinding& binding : object.bindings) {
        if (binding.lastsAt(world.now()))
            text += QString("\nImbuement: %1.").arg(bindingText(world, binding));
    }
    if (type.isTakeable)
        text += QString("\nWeight: %1.").arg(weightText(object.weight()));
    if (const QString inscription = inscriptionOf(object); !type.isTakeable && !inscription.isEmpty())
        text += "\nIt says: " + inscription;
    return text;
}

QString bindingText(const TWorld& world, const TBinding& binding)
{
    const qint64 seconds = (binding.end - world.now()) / 1000;
    return QString("%1, %2 hours left").arg(binding.imbuement->name, velmo::shared::formatHoursMinutes(seconds));
}

QString weightText(int weight)
{
    return QString::number(weight / 100.0, 'f', 2) + " oz";
}

QString inscriptionOf(const TObject& object)
{
    if (!object.author.isEmpty())
        return object.text;
    const TScenery& scenery = TScenery::instance();
    QString place;
    if (object.field) {
        const QPoint field = QPoint(object.field->x, object.field->y) - scenery.map.area().topLeft();
        place = QString(" %1,%2,%3").arg(field.x()).arg(field.y()).arg(object.field->z);
    }
    for (const QString& key : {object.type->name + place, object.type->name}) {
        if (const TThing* const inscription = scenery.rules.findOrNull("inscription", key))
            return inscription->content;
    }
    return object.text;
}

void addLooking(TWorld& world)
{
    world.on(EFromClient::Look, look);
    world.on(EFromClient::LookAtCreature,
             [](TRequest& request) { lookAt(request.player, request.world.creature(request.in.u32())); });
}

}
