#include "gamewindow/objectlists/appearancetypelistmodel.h"

#include "analysers/itemtrackingstorage.h"
#include "config/clientoptions.h"
#include "container/objectcountstorage.h"
#include "cyclopedia/itempricestorage.h"
#include "gamewindow/container/lootvalueimages.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using appearances::TAppearanceType;
using container::TObjectCountStorage;
using cyclopedia::TItemPriceStorage;
using cyclopedia::TItemTrackingStorage;

namespace {

constexpr quint32 LargestDrawnStack = 255;
constexpr quint32 LargestExactTooltipCount = 65'000;

/// The one type that stands for all states of a thing.
quint16 tradeId(const TAppearanceType& type)
{
    return type.cyclopediaType.value_or(type.id);
}

}

TAppearanceTypeListModel::TAppearanceTypeListModel(TAppearanceTypeListStyle style,
                                                   std::shared_ptr<config::TClientOptions> options)
    : style(style), clientOptions(std::move(options))
{
    connect(clientOptions.get(), &config::TClientOptions::appearanceTypeListModelOptionsChanged, this,
            &TAppearanceTypeListModel::onItemPriceVisualizationChanged);
}

void TAppearanceTypeListModel::setDataSources(std::shared_ptr<TItemPriceStorage> prices,
                                              std::shared_ptr<TItemTrackingStorage> tracking,
                                              std::shared_ptr<TObjectCountStorage> counts)
{
    sourceConnections.disconnectAll();
    itemPriceStorage = std::move(prices);
    itemTrackingStorage = std::move(tracking);
    objectCountStorage = std::move(counts);
    using T = TAppearanceTypeListModel;
    sourceConnections.follow(itemPriceStorage, &TItemPriceStorage::valuesChanged, this,
                             &T::onItemPriceVisualizationChanged);
    sourceConnections.follow(itemTrackingStorage, &TItemTrackingStorage::configurationChangedFromUserInput, this,
                             &T::onItemTrackingChanged);
    sourceConnections.follow(objectCountStorage, &TObjectCountStorage::objectCountsChanged, this,
                             &T::onObjectCountsChanged);
}

void TAppearanceTypeListModel::setEntriesInOrder(std::vector<TAppearanceType> types)
{
    const auto first = std::ranges::mismatch(entries, types).in1 - entries.begin();
    const auto last =
        std::mismatch(entries.rbegin(), entries.rend() - first, types.rbegin(), types.rend() - first).first;
    const auto sameAtEnd = last - entries.rbegin();
    const int oldEnd = int(std::ssize(entries) - sameAtEnd), newEnd = int(std::ssize(types) - sameAtEnd);
    if (newEnd < oldEnd) {
        beginRemoveRows({}, newEnd, oldEnd - 1);
        entries = std::move(types);
        endRemoveRows();
    } else if (newEnd > oldEnd) {
        beginInsertRows({}, oldEnd, newEnd - 1);
        entries = std::move(types);
        endInsertRows();
    } else {
        entries = std::move(types);
    }
    if (const int changedEnd = std::min(oldEnd, newEnd); changedEnd > first)
        emit dataChanged(index(int(first)), index(changedEnd - 1));
}

quint16 TAppearanceTypeListModel::displayTypeId(const TAppearanceType& type) const
{
    const auto& market = type.getMarketProperties();
    return style.countByTypeId && market && market->showAsObjectId != 0 ? market->showAsObjectId : tradeId(type);
}

quint32 TAppearanceTypeListModel::countOf(const TAppearanceType& type) const
{
    return objectCountStorage ? objectCountStorage->getObjectCount(style.countByTypeId ? type.id : tradeId(type)) : 0;
}

QHash<int, QByteArray> TAppearanceTypeListModel::roleNames() const
{
    return {{TypeID, "typeID"},
            {DisplayTypeID, "displayTypeID"},
            {CumulativeCount, "cumulativeCount"},
            {TypeCount, "typeCount"},
            {CountString, "countString"},
            {CountAndNameTooltip, "countAndNameTooltip"},
            {TypeName, "typeName"},
            {LootvalueImageUnderItem, "lootvalueImageSourceUnderItem"},
            {LootvalueImageOverItem, "lootvalueImageSourceOverItem"},
            {HighlightText, "highlightText"}};
}

QVariant TAppearanceTypeListModel::dataForEntry(const TAppearanceType& type, int role) const
{
    switch (role) {
    case TypeID:
        return type.id;
    case DisplayTypeID:
        return displayTypeId(type);
    case CumulativeCount:
        return std::min(countOf(type), LargestDrawnStack);
    case TypeCount:
        return countOf(type);
    case CountString:
        return style.abbreviateCounts ? shared::formatCompactCount(countOf(type))
                                      : shared::buildNumberSearchAliases(countOf(type));
    case CountAndNameTooltip:
        return countAndName(type);
    case TypeName:
        return type.name.isEmpty() ? qtTrId("dummy_unknown") : type.name;
    case LootvalueImageUnderItem:
        return lootvalueImage(ELootStyle::GlowingBorders, tradeId(type), *clientOptions, itemPriceStorage.get());
    case LootvalueImageOverItem:
        return lootvalueImage(ELootStyle::ColoredEdges, tradeId(type), *clientOptions, itemPriceStorage.get());
    case HighlightText:
        return itemTrackingStorage && itemTrackingStorage->isItemTracked(tradeId(type));
    }
    return {};
}

QString TAppearanceTypeListModel::countAndName(const TAppearanceType& type) const
{
    if (type.name.isEmpty() || !objectCountStorage)
        return type.name;

    const quint32 count = countOf(type);
    const bool isCut = style.abbreviateCounts && count > LargestExactTooltipCount;
    return QString("%1x %2").arg(isCut ? shared::formatCompactCount(count) : shared::formatNumberWithSeparators(count),
                                 type.name);
}

void TAppearanceTypeListModel::onItemPriceVisualizationChanged()
{
    announce({LootvalueImageUnderItem, LootvalueImageOverItem});
}

void TAppearanceTypeListModel::onObjectCountsChanged()
{
    announce({CumulativeCount, TypeCount, CountString, CountAndNameTooltip});
}

void TAppearanceTypeListModel::onItemTrackingChanged()
{
    announce({HighlightText});
}

void TAppearanceTypeListModel::announce(const QVector<int>& roles)
{
    if (rowCount() > 0)
        emit dataChanged(index(0), index(rowCount() - 1), roles);
}

}
