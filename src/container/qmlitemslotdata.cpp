#include "container/qmlitemslotdata.h"

#include "shared/numbers.h"

#include <limits>
#include <utility>

namespace velmo::container {

TQMLItemSlotData::TQMLItemSlotData(quint16 typeId, quint32 count, const QString& name, QObject* parent)
    : QObject(parent), typeId(typeId), displayTypeId(typeId), count(count), name(name)
{
}

void TQMLItemSlotData::setDisplayTypeID(quint16 id)
{
    if (std::exchange(displayTypeId, id) != id)
        emit typeIDchanged();
}

void TQMLItemSlotData::setCount(quint32 newCount)
{
    if (std::exchange(count, newCount) != newCount)
        emit countChanged();
}

int TQMLItemSlotData::getCumulativeCount() const
{
    return int(std::min<quint32>(count, std::numeric_limits<quint8>::max()));
}

QString TQMLItemSlotData::getCountString() const
{
    return shared::buildNumberSearchAliases(count);
}

QString TQMLItemSlotData::getTooltipString() const
{
    return name.isEmpty() ? QString() : QStringLiteral("%1x %2").arg(shared::formatNumberWithSeparators(count), name);
}

void TQMLItemSlotData::setLootvalueImages(const QString& underItem, const QString& overItem)
{
    if (underItem == imageUnderItem && overItem == imageOverItem)
        return;
    imageUnderItem = underItem;
    imageOverItem = overItem;
    emit lootvalueCategoryChanged();
}

}
