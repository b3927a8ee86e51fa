#include "world/creature.h"

#include "world/player.h"

namespace localworld {

QByteArray TOutfit::record() const
{
    TByteWriter out;
    out.u16(look);
    return look == 0 ? out.u16(0) : out.raw(colourRecord()).u8(addons);
}

TPlayer* TCreature::asPlayer()
{
    return kind == ECreatureKind::Player ? static_cast<TPlayer*>(this) : nullptr;
}

bool TCreature::blocksWay() const
{
    return kind != ECreatureKind::Person && !master && !(rule && rule->has("meek"));
}

int TCreature::number(const QString& key, int otherwise) const
{
    const QString value = rule ? rule->value(key) : QString();
    return value.isEmpty() ? otherwise : value.toInt();
}

QString TCreature::clickForMenu() const
{
    return QString("right-click %1 in the battle list.").arg(name);
}

bool TCreature::isBoss() const
{
    return rule && rule->kind == "boss";
}

QString TCreature::called() const
{
    if ((kind != ECreatureKind::Monster && !master) || isBoss())
        return name;
    return withArticle(name.toLower());
}

QByteArray TCreature::kindRecord() const
{
    TByteWriter out;
    out.u8(kind);
    return master ? out.u32(master->id) : out;
}

QByteArray TCreature::lookRecord() const
{
    TByteWriter out;
    out.raw((illusion ? TOutfit{*illusion} : outfit).record());
    return isMounted && !illusion ? out.u16(mount.look).raw(mount.colourRecord()) : out.u16(0);
}

}
