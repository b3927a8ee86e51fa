#include "gamewindow/analysers/trackedlootmodel.h"

#include "analysers/itemtrackingstorage.h"
#include "appearances/appearanceinstancespriteinfowrapper.h"
#include "cyclopedia/itempricestorage.h"
#include "cyclopedia/objectdisplayname.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace cyclopedia;

namespace {

enum ERole { IsItem = Qt::UserRole + 1, TypeId, Name, Count, TimeString, ValueString, DisplaySprite };

TTrackedLootRow rowOf(const TDroppedLoot& drop)
{
    return {.typeId = drop.typeId,
            .killId = drop.killId,
            .name = drop.monsterName,
            .count = drop.count,
            .time = drop.dropTime,
            .monster = drop.monster ? drop.monster->getCurrentSpriteInfo() : nullptr};
}

}

void TTrackedLootModel::refresh(const TItemTrackingStorage& tracking, TItemPriceStorage& prices)
{
    std::vector<TTrackedLootRow> rows;
    const auto& items = tracking.getTrackedItems();
    for (size_t i = 0; i < std::min(items.size(), tracking.trackedItemLimit()); ++i) {
        const TTrackedItem& item = items[i];
        rows.push_back({.typeId = item.typeId,
                        .name = getObjectDisplayName(item.object->getAppearanceType()),
                        .count = item.dropCount,
                        .time = item.recordStart,
                        .value = prices.getItemValue(item.typeId)});
        for (const TDroppedLoot& drop : tracking.getRecentDrops(item.typeId)) {
            TTrackedLootRow row = rowOf(drop);
            if (rows.back().killId == row.killId)
                row.number = rows.back().number + 1;
            rows.push_back(std::move(row));
        }
    }
    setEntries(std::move(rows));
}

void TTrackedLootModel::setMonsterSprite(const QString& monsterName, const appearances::TSpriteInfoPointer& sprite)
{
    for (int row = 0; row < rowCount(); ++row) {
        TTrackedLootRow& entry = entries[row];
        if (entry.isItem() || entry.name != monsterName || entry.monster == sprite)
            continue;
        entry.monster = sprite;
        emit dataChanged(index(row), index(row), {DisplaySprite});
    }
}

QHash<int, QByteArray> TTrackedLootModel::roleNames() const
{
    return {{IsItem, "isItem"},
            {TypeId, "typeId"},
            {Name, "itemName"},
            {Count, "dropCount"},
            {TimeString, "timeString"},
            {ValueString, "valueString"},
            {DisplaySprite, "displaySprite"}};
}

QVariant TTrackedLootModel::dataForEntry(const TTrackedLootRow& row, int role) const
{
    switch (role) {
    case IsItem:
        return row.isItem();
    case TypeId:
        return int(row.typeId);
    case Name:
        return row.name;
    case Count:
        return row.count;
    case TimeString:
        return shared::formatDateTime(row.time, true);
    case ValueString:
        return shared::formatNumberWithSeparators(row.value);
    case DisplaySprite:
        return QVariant::fromValue(std::make_shared<appearances::TAppearanceInstanceSpriteInfoWrapper>(row.monster));
    default:
        return {};
    }
}

}
