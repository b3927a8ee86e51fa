#include "world/fields.h"

#include "world/creature.h"

namespace localworld {

void TField::insert(const TObjectPointer& object)
{
    const auto comesLater = [&](const TObjectPointer& other) {
        return other->type->layer > object->type->layer || other->type->layer == ELayer::Loose;
    };
    objects.insert(std::ranges::find_if(objects, comesLater), object);
}

int TField::fixedCount() const
{
    return int(std::ranges::count_if(objects, [](const auto& object) { return object->type->layer != ELayer::Loose; }));
}

int TField::stackPosition(const TObject& object) const
{
    const auto index = std::ranges::find(objects, &object, &TObjectPointer::get) - objects.begin();
    return int(index < fixedCount() ? index : index + std::ssize(creatures));
}

int TField::stackPosition(const TCreature& creature) const
{
    return fixedCount() + int(std::ranges::find(creatures, &creature) - creatures.begin());
}

TObjectPointer TField::objectAt(int position) const
{
    const auto found = std::ranges::find_if(objects, [&](auto& object) { return stackPosition(*object) == position; });
    return found == objects.end() ? nullptr : *found;
}

TObjectPointer TField::find(const QString& name) const
{
    const auto found = std::ranges::find_if(objects, [&](const auto& object) { return object->type->name == name; });
    return found == objects.end() ? nullptr : *found;
}

TCreature* TField::person() const
{
    const auto found =
        std::ranges::find_if(creatures, [](const auto* creature) { return creature->kind == ECreatureKind::Person; });
    return found == creatures.end() ? nullptr : *found;
}

const TObjectType* TField::ground() const
{
    return !objects.empty() && objects.front()->type->layer == ELayer::Ground ? objects.front()->type : nullptr;
}

bool TField::isWater() const
{
    return ground() && ground()->name.endsWith("water");
}

bool TField::isWalkable() const
{
    return ground() && std::ranges::none_of(objects, [](const auto& object) { return object->type->blocksWay; });
}

bool TField::takesObjects() const
{
    return ground() && std::ranges::none_of(objects, [](const auto& object) {
               return object->type->blocksWay && object->type->thing->value("height").isEmpty();
           });
}

bool TField::isProtected() const
{
    return ground() && (ground()->name == u"marble" || ground()->name == u"tiles");
}

TField& TFields::operator[](const TPosition& position)
{
    const auto [entry, isNew] = fields.try_emplace(position);
    if (isNew) {
        for (const TMapObject& planned : scenery.map.objects({position.x, position.y, position.z})) {
            const TObjectPointer object = TObject::make(*scenery.findType(planned.id), planned.amount);
            object->field = position;
            entry->second.insert(object);
        }
    }
    return entry->second;
}

bool TFields::isInSight(const TPosition& from, const TPosition& to)
{
    const QPoint way = to - from;
    const int steps = std::max(std::abs(way.x()), std::abs(way.y()));
    for (int step = 1; step < steps; ++step) {
        const TObjects& objects = (*this)[from + way * step / steps].objects;
        if (std::ranges::any_of(objects, [](const auto& object) { return object->type->blocksSight; }))
            return false;
    }
    return from.z == to.z;
}

}
