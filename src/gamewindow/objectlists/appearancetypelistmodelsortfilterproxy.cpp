#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"

#include "game/playerdata.h"

namespace velmo::gamewindow {

using appearances::EObjectCategory;
using appearances::TAppearanceType;
using TProxy = TAppearanceTypeListModelSortFilterProxy;

namespace {

// Where the appearances file says that a weapon is worn.
constexpr quint16 BothHands = 0;
constexpr quint16 WeaponHand = 6;

bool isWeapon(EObjectCategory category)
{
    return category >= EObjectCategory::Ammunition && category <= EObjectCategory::WandsRods;
}

bool categoriesMatch(EObjectCategory one, EObjectCategory other)
{
    return one == other || (one == EObjectCategory::AllWeapons && isWeapon(other)) ||
           (other == EObjectCategory::AllWeapons && isWeapon(one));
}

}

TProxy::TAppearanceTypeListModelSortFilterProxy(TAppearanceTypeListStyle style,
                                                std::shared_ptr<config::TClientOptions> clientOptions)
    : model(style, std::move(clientOptions))
{
    collator.setNumericMode(true);
    collator.setCaseSensitivity(Qt::CaseInsensitive);
    setSourceModel(&model);
    sort(0);
}

void TProxy::setDataSources(std::shared_ptr<game::TPlayerData> player,
                            std::shared_ptr<cyclopedia::TItemPriceStorage> prices,
                            std::shared_ptr<container::TObjectCountStorage> counts)
{
    playerData = std::move(player);
    model.setDataSources(std::move(prices), std::move(counts));
    invalidateFilter();
}

void TProxy::clearFilter()
{
    applyFilter({}, isLockerOnly);
}

void TProxy::setCategoryFilter(int category, TAppearanceTypeRestrictions restrictions, bool lockerOnly)
{
    if (category != filter.category || restrictions != filter.restrictions || lockerOnly != isLockerOnly)
        applyFilter({.category = category, .restrictions = restrictions}, lockerOnly);
}

void TProxy::setTextFilter(const QString& text, TAppearanceTypeRestrictions restrictions, bool lockerOnly)
{
    if (text != filter.text || restrictions != filter.restrictions)
        applyFilter({.text = text, .restrictions = restrictions}, lockerOnly);
    else
        setShowLockerOnly(lockerOnly);
}

void TProxy::setTypeIdFilter(quint16 displayTypeId)
{
    if (displayTypeId != filter.typeId)
        applyFilter({.typeId = displayTypeId}, isLockerOnly);
}

void TProxy::setAcceptWithoutFilter(bool accept)
{
    acceptWithoutFilter = accept;
    invalidateFilter();
}

void TProxy::setShowLockerOnly(bool lockerOnly)
{
    if (lockerOnly == isLockerOnly)
        return;
    applyFilter(filter, lockerOnly);
    emit showLockerOnlyChanged();
}

void TProxy::applyFilter(TFilter newFilter, bool lockerOnly)
{
    filter = std::move(newFilter);
    isLockerOnly = lockerOnly;
    invalidateFilter();
}

quint16 TProxy::getTypeIdAtRow(int row) const
{
    return quint16(index(row, 0).data(TAppearanceTypeListModel::DisplayTypeID).toUInt());
}

int TProxy::rowOfType(int typeId) const
{
    return match(index(0, 0), TAppearanceTypeListModel::TypeID, typeId, 1, Qt::MatchExactly).value(0).row();
}

bool TProxy::filterAcceptsRow(int sourceRow, const QModelIndex&) const
{
    if (!playerData || !(acceptWithoutFilter || filter.isSet()))
        return false;
    const TAppearanceType& type = model.typeAt(sourceRow);
    // A single type was asked for by itself, whether there are any or not.
    const bool isWanted = !isLockerOnly || filter.typeId != 0 || model.countOf(type) > 0;
    return isWanted && matchesFilter(type) && meetsRestrictions(type);
}

bool TProxy::matchesFilter(const TAppearanceType& type) const
{
    if (filter.category != NoCategory)
        return categoriesMatch(EObjectCategory(filter.category), type.objectCategory);
    if (filter.typeId != 0)
        return model.displayTypeId(type) == filter.typeId;
    return type.name.contains(filter.text, Qt::CaseInsensitive);
}

bool TProxy::meetsRestrictions(const TAppearanceType& type) const
{
    const TAppearanceTypeRestrictions& wanted = filter.restrictions;
    if ((wanted.oneHanded && type.clothesSlot != WeaponHand) || (wanted.twoHanded && type.clothesSlot != BothHands))
        return false;

    const auto& market = type.getMarketProperties();
    if (!market)
        return true;
    if (wanted.level && market->minimumLevel > playerData->level())
        return false;
    const auto& professions = market->restrictToProfessions;
    return !wanted.profession || professions.empty() ||
           std::ranges::count(professions, quint8(playerData->vocation())) > 0;
}

bool TProxy::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    constexpr int Name = TAppearanceTypeListModel::TypeName;
    return collator.compare(left.data(Name).toString(), right.data(Name).toString()) < 0;
}

}
