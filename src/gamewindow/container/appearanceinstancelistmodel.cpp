#include "gamewindow/container/appearanceinstancelistmodel.h"

#include "appearances/objectappearanceinstance.h"
#include "config/clientoptions.h"
#include "container/slottexts.h"
#include "cyclopedia/itempricestorage.h"
#include "gamewindow/container/lootvalueimages.h"
#include "qmlcomponents/objectlook.h"

namespace velmo::gamewindow {

using container::TObjectPointer;
using container::TObjects;
using cyclopedia::TItemPriceStorage;

namespace {

TObjectPointer objectIn(const TObjects& objects, int row)
{
    return row < std::ssize(objects) ? objects[row] : nullptr;
}

}

TAppearanceInstanceListModel::TAppearanceInstanceListModel(std::shared_ptr<config::TClientOptions> options,
                                                           int minimumRowCount)
    : clientOptions(std::move(options)), minimumRowCount(minimumRowCount)
{
    connect(clientOptions.get(), &config::TClientOptions::appearanceTypeListModelOptionsChanged, this,
            &TAppearanceInstanceListModel::onItemPriceVisualizationChanged);
}

void TAppearanceInstanceListModel::setDataSources(std::shared_ptr<TItemPriceStorage> prices)
{
    priceConnections.disconnectAll();
    itemPrices = std::move(prices);
    priceConnections.follow(itemPrices, &TItemPriceStorage::valuesChanged, this,
                            &TAppearanceInstanceListModel::onItemPriceVisualizationChanged);
    onItemPriceVisualizationChanged();
}

void TAppearanceInstanceListModel::setMinimumRowCount(int count)
{
    change(entries, count);
}

void TAppearanceInstanceListModel::setEntries(TObjects objects)
{
    change(std::move(objects), minimumRowCount);
}

void TAppearanceInstanceListModel::change(TObjects objects, int minimum)
{
    const int before = rowCount();
    const int after = std::max(int(objects.size()), minimum);
    if (after < before)
        beginRemoveRows({}, after, before - 1);
    else if (after > before)
        beginInsertRows({}, before, after - 1);

    const TObjects previous = std::exchange(entries, std::move(objects));
    minimumRowCount = minimum;

    if (after < before)
        endRemoveRows();
    else if (after > before)
        endInsertRows();

    for (int row = 0; row < std::min(before, after); ++row) {
        if (objectIn(previous, row) != objectIn(entries, row))
            emit dataChanged(index(row), index(row));
    }
}

int TAppearanceInstanceListModel::rowCount(const QModelIndex&) const
{
    return std::max(int(entries.size()), minimumRowCount);
}

QHash<int, QByteArray> TAppearanceInstanceListModel::roleNames() const
{
    return {{Look, "look"},
            {LootvalueImageUnderItem, "lootvalueImageSourceUnderItem"},
            {LootvalueImageOverItem, "lootvalueImageSourceOverItem"},
            {LootContainerTooltip, "lootContainerTooltip"}};
}

QVariant TAppearanceInstanceListModel::dataForEntry(const TObjectPointer& object, int role) const
{
    switch (role) {
    case Look:
        return QVariant::fromValue(qmlcomponents::TObjectLook(object));
    case LootvalueImageUnderItem:
        return imageOfWorth(object, ELootStyle::GlowingBorders);
    case LootvalueImageOverItem:
        return imageOfWorth(object, ELootStyle::ColoredEdges);
    case LootContainerTooltip:
        return container::lootContainerTooltip(object);
    }
    return {};
}

QString TAppearanceInstanceListModel::imageOfWorth(const TObjectPointer& object, ELootStyle style) const
{
    return object ? lootvalueImage(style, object->getAppearanceType().id, *clientOptions, itemPrices.get()) : QString();
}

void TAppearanceInstanceListModel::onItemPriceVisualizationChanged()
{
    if (rowCount() > 0)
        emit dataChanged(index(0), index(rowCount() - 1), {LootvalueImageUnderItem, LootvalueImageOverItem});
}

}
