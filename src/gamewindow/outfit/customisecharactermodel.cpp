#include "gamewindow/outfit/customisecharactermodel.h"

namespace velmo::gamewindow {

namespace {

using TRow = TCustomiseCharacterOutfitData;

bool isOwned(const TRow& row)
{
    return row.outfitType == TRow::EOutfitType::OutfitTypeOwned;
}

auto sortKey(const TRow& row)
{
    return std::tuple(!isOwned(row), row.outfitType != TRow::EOutfitType::OutfitTypeUnavailableGoldenOutfit, row.id);
}

}

QHash<int, QByteArray> TCustomiseCharacterModel::roleNames() const
{
    return {{OutfitID, "outfitID"},
            {OutfitName, "outfitName"},
            {OutfitSource, "outfitSource"},
            {OutfitType, "outfitType"},
            {FirstAddOn, "firstAddOn"},
            {SecondAddOn, "secondAddOn"},
            {CanBeColorized, "canBeColorized"},
            {OfferID, "offerID"},
            {OutfitGender, "outfitGender"},
            {OtherGenderOutfitID, "otherGenderOutfitID"}};
}

QVariant TCustomiseCharacterModel::dataForEntry(const TRow& entry, int role) const
{
    switch (role) {
    case OutfitID:
        return entry.id;
    case OutfitName:
        return entry.name;
    case OutfitSource:
        return QVariant::fromValue(entry.outfitSource);
    case OutfitType:
        return QVariant::fromValue(entry.outfitType);
    case FirstAddOn:
        return bool(entry.addOns & TRow::FirstAddOn);
    case SecondAddOn:
        return bool(entry.addOns & TRow::SecondAddOn);
    case CanBeColorized:
        return entry.canBeColorized;
    case OfferID:
        return entry.offerId;
    case OutfitGender:
        return entry.outfitGender;
    case OtherGenderOutfitID:
        return entry.otherGenderOutfitId;
    default:
        return {};
    }
}

TCustomizeCharacterSortProxyModel::TCustomizeCharacterSortProxyModel(QObject* parent) : QSortFilterProxyModel(parent)
{
    setSourceModel(&model);
    sort(0);
}

void TCustomizeCharacterSortProxyModel::setEntries(std::vector<TRow> entries)
{
    model.setEntries(std::move(entries));
    invalidate();
}

void TCustomizeCharacterSortProxyModel::setShowOnlyOwnOutfits(bool onlyOwn)
{
    if (std::exchange(showOnlyOwnOutfits, onlyOwn) != onlyOwn)
        invalidateFilter();
}

int TCustomizeCharacterSortProxyModel::getNumberOfOwnedOutfits() const
{
    return int(std::ranges::count_if(model.getEntries(), isOwned));
}

bool TCustomizeCharacterSortProxyModel::filterAcceptsRow(int row, const QModelIndex&) const
{
    return !showOnlyOwnOutfits || isOwned(model.getEntries()[row]);
}

bool TCustomizeCharacterSortProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    return sortKey(model.getEntries()[left.row()]) < sortKey(model.getEntries()[right.row()]);
}

}
