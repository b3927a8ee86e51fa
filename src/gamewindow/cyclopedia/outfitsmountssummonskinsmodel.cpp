#include "gamewindow/cyclopedia/outfitsmountssummonskinsmodel.h"

#include "shared/colors.h"

namespace velmo::gamewindow {

QHash<int, QByteArray> TOutfitsMountsSummonSkinsModel::roleNames() const
{
    return {{OutfitID, "outfitID"},
            {Name, "name"},
            {Source, "source"},
            {OfferID, "offerID"},
            {HasFirstAddon, "hasFirstAddon"},
            {HasSecondAddon, "hasSecondAddon"},
            {IsOutfit, "isOutfit"},
            {IsMount, "isMount"},
            {IsSummonSkin, "isSummonSkin"}};
}

QVariant TOutfitsMountsSummonSkinsModel::dataForEntry(const TOutfitMountSummonSkin& entry, int role) const
{
    switch (role) {
    case OutfitID:
        return int(entry.data.id);
    case Name:
        return entry.data.name;
    case Source:
        return int(entry.data.source);
    case OfferID:
        return int(entry.data.storeOfferId);
    case HasFirstAddon:
        return bool(entry.data.addOns & 1);
    case HasSecondAddon:
        return bool(entry.data.addOns & 2);
    case IsOutfit:
        return entry.kind == TOutfitMountSummonSkin::Outfit;
    case IsMount:
        return entry.kind == TOutfitMountSummonSkin::Mount;
    case IsSummonSkin:
        return entry.kind == TOutfitMountSummonSkin::SummonSkin;
    }
    return {};
}

void TOutfitMountSummonSkinsListDataModelSortFilterProxy::setEntries(
    const cyclopedia::TOutfitsMountsSummonSkinsStorage& storage)
{
    std::vector<TOutfitMountSummonSkin> rows;
    for (const auto& outfit : storage.outfits)
        rows.push_back({TOutfitMountSummonSkin::Outfit, outfit});
    for (const auto& mount : storage.mounts)
        rows.push_back({TOutfitMountSummonSkin::Mount, {mount}});
    for (const auto& skin : storage.summonSkins)
        rows.push_back({TOutfitMountSummonSkin::SummonSkin, {skin}});
    source.setEntries(std::move(rows));

    outfitColors = storage.outfitColors;
    announceColors();
    mountColors = storage.mountColors;
    announceColors();
}

void TOutfitMountSummonSkinsListDataModelSortFilterProxy::announceColors()
{
    emit headColorIndexChanged();
    emit torsoColorIndexChanged();
    emit legsColorIndexChanged();
    emit detailColorIndexChanged();
}

void TOutfitMountSummonSkinsListDataModelSortFilterProxy::setTypeFilter(EQmlOutfitMountTypeFilter type)
{
    if (std::exchange(typeFilter, type) == type)
        return;
    invalidateFilter();
    emit typeFilterChanged();
    announceColors();
}

void TOutfitMountSummonSkinsListDataModelSortFilterProxy::setSourceFilter(EQmlOutfitMountSourceFilter source)
{
    if (source == sourceFilter || (source == Standard && typeFilter == Mounts) ||
        (source == Store && typeFilter == SummonSkins))
        return;
    sourceFilter = source;
    invalidateFilter();
    emit sourceFilterChanged();
}

bool TOutfitMountSummonSkinsListDataModelSortFilterProxy::filterAcceptsRow(int row, const QModelIndex&) const
{
    const TOutfitMountSummonSkin& entry = source.getEntries()[row];
    return int(entry.kind) == int(typeFilter) &&
           (sourceFilter == All || int(entry.data.source) == int(sourceFilter) - int(Standard));
}

QColor
TOutfitMountSummonSkinsListDataModelSortFilterProxy::colorOf(quint8 appearances::TOutfitConfiguration::*part) const
{
    if (typeFilter == SummonSkins)
        return Qt::black;
    return shared::outfitColorFromIndex((typeFilter == Mounts ? mountColors : outfitColors).*part);
}

}
