#include "world/object.h"

namespace localworld {

TObjectPointer TObject::make(const TObjectType& type, int amount)
{
    auto object = std::make_shared<TObject>();
    object->type = &type;
    object->amount = amount;
    return object;
}

TObjectPointer TObject::makeCompartment(const TObjectType& type, const QString& name)
{
    const TObjectPointer compartment = make(type);
    compartment->name = name;
    compartment->isFixed = compartment->isEndless = true;
    return compartment;
}

int TObject::capacity() const
{
    if (isEndless)
        return 24;
    if (type->name == "golden backpack")
        return 40;
    return type->name.endsWith("backpack") ? 20 : 8;
}

bool TObject::hasRoomFor(const TObjectType& other, int pieces) const
{
    return !isFull() || (other.isCumulative && std::ranges::any_of(content, [&](const TObjectPointer& pile) {
                             return pile->type == &other && pile->amount + pieces <= LargestPile;
                         }));
}

int TObject::weight() const
{
    int sum = type->weight * pieces();
    for (const TObjectPointer& object : content)
        sum += object->weight();
    return sum;
}

const TObject& TObject::outermost() const
{
    return container ? container->outermost() : *this;
}

bool TObject::isInside(const TObject& other) const
{
    return this == &other || (container && container->isInside(other));
}

TObjects TObject::everythingInside() const
{
    TObjects all = content;
    for (size_t index = 0; index < all.size(); ++index) {
        const TObjects& inner = all[index]->content;
        all.insert(all.end(), inner.begin(), inner.end());
    }
    return all;
}

TObjects TObject::withContent()
{
    TObjects all = everythingInside();
    all.insert(all.begin(), shared_from_this());
    return all;
}

void TObject::put(const TObjectPointer& object)
{
    object->container = this;
    content.insert(content.begin(), object);
}

QByteArray TObject::record() const
{
    TByteWriter out;
    out.u16(type->id);
    if (type->isCumulative || type->isLiquid)
        return out.u8(amount);
    if (!type->isContainer)
        return out;

    out.u8(lootCategories != 0);
    if (lootCategories != 0)
        out.u32(lootCategories);
    // A quiver shows how much it holds.
    if (type->category != "quiver")
        return out.u8(false);
    int ammunition = 0;
    for (const TObjectPointer& object : content)
        ammunition += object->pieces();
    return out.u8(true).u32(ammunition);
}

TObjectPointer firstOfType(const TObjects& objects, int typeId)
{
    const auto found = std::ranges::find_if(objects, [&](const auto& object) { return object->type->id == typeId; });
    return found == objects.end() ? nullptr : *found;
}

std::map<int, int> countByType(const TObjects& objects)
{
    std::map<int, int> counts;
    for (const TObjectPointer& object : objects)
        counts[object->type->id] += object->pieces();
    return counts;
}

}
