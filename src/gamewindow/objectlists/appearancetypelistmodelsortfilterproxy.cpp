#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"

#include "game/playerdata.h"

#include <QCollator>

namespace velmo::gamewindow {

using appearances::EObjectCategory;
using appearances::TAppearanceType;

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

TAppearanceTypeListModelSortFilterProxy::TAppearanceTypeListModelSortFilterProxy(
    TAppearanceTypeListStyle style, std::shared_ptr<config::TClientOptions> clientOptions)
    : model(style, std::move(clientOptions))
{
    connect(&model, &QAbstractItemModel::dataChanged, this, [this](const auto&, const auto&, const auto& roles) {
        if (isLockerOnly)
            refilter();
        else if (!entries.empty())
            emit dataChanged(index(0), index(rowCount() - 1), roles);
    });
}

void TAppearanceTypeListModelSortFilterProxy::setDataSources(std::shared_ptr<game::TPlayerData> player,
                                                             std::shared_ptr<cyclopedia::TItemPriceStorage> prices,
                                                             std::shared_ptr<cyclopedia::TItemTrackingStorage> tracking,
                                                             std::shared_ptr<container::TObjectCountStorage> counts)
{
    playerData = std::move(player);
    model.setDataSources(std::move(prices), std::move(tracking), std::move(counts));
    refilter();
}

void TAppearanceTypeListModelSortFilterProxy::setTypes(std::vector<TAppearanceType> types)
{
    // The rows shown must not outlive their types.
    setEntries({});
    rowsByName.clear();
    model.setEntries(std::move(types));
    refilter();
}

void TAppearanceTypeListModelSortFilterProxy::clearFilter()
{
    applyFilter({}, isLockerOnly);
}

void TAppearanceTypeListModelSortFilterProxy::setCategoryFilter(int category, TAppearanceTypeRestrictions restrictions,
                                                                bool lockerOnly)
{
    if (category != filter.category || restrictions != filter.restrictions || lockerOnly != isLockerOnly)
        applyFilter({.category = category, .restrictions = restrictions}, lockerOnly);
}

void TAppearanceTypeListModelSortFilterProxy::setTextFilter(const QString& text,
                                                            TAppearanceTypeRestrictions restrictions, bool lockerOnly)
{
    if (text != filter.text || restrictions != filter.restrictions)
        applyFilter({.text = text, .restrictions = restrictions}, lockerOnly);
    else
        setShowLockerOnly(lockerOnly);
}

void TAppearanceTypeListModelSortFilterProxy::setTypeIdFilter(quint16 displayTypeId)
{
    if (displayTypeId != filter.typeId)
        applyFilter({.typeId = displayTypeId}, isLockerOnly);
}

void TAppearanceTypeListModelSortFilterProxy::setAcceptWithoutFilter(bool accept)
{
    acceptWithoutFilter = accept;
    refilter();
}

void TAppearanceTypeListModelSortFilterProxy::setShowLockerOnly(bool lockerOnly)
{
    if (lockerOnly == isLockerOnly)
        return;
    applyFilter(filter, lockerOnly);
    emit showLockerOnlyChanged();
}

void TAppearanceTypeListModelSortFilterProxy::applyFilter(TFilter newFilter, bool lockerOnly)
{
    filter = std::move(newFilter);
    isLockerOnly = lockerOnly;
    refilter();
}

quint16 TAppearanceTypeListModelSortFilterProxy::getTypeIdAtRow(int row) const
{
    return quint16(index(row, 0).data(TAppearanceTypeListModel::DisplayTypeID).toUInt());
}

int TAppearanceTypeListModelSortFilterProxy::rowOfType(int typeId) const
{
    const auto found = std::ranges::find(entries, typeId, [this](int row) { return model.typeAt(row).id; });
    return found == entries.end() ? -1 : int(found - entries.begin());
}

QVariant TAppearanceTypeListModelSortFilterProxy::dataForEntry(const int& row, int role) const
{
    return model.dataForEntry(model.typeAt(row), role);
}

void TAppearanceTypeListModelSortFilterProxy::refilter()
{
    std::vector<int> accepted;
    int fitting = -1;
    if (playerData && (acceptWithoutFilter || filter.isSet())) {
        fitting = 0;
        sortByName();
        for (const TNamedRow& candidate : rowsByName) {
            if (!matchesFilter(candidate))
                continue;
            ++fitting;
            if (const TAppearanceType& type = model.typeAt(candidate.row); meetsRestrictions(type) && isWanted(type))
                accepted.push_back(candidate.row);
        }
    }
    setEntries(std::move(accepted));
    if (std::exchange(fittingCount, fitting) != fitting)
        emit fittingCountChanged();
}

void TAppearanceTypeListModelSortFilterProxy::sortByName()
{
    if (int(rowsByName.size()) == model.rowCount())
        return;
    QCollator collator;
    collator.setNumericMode(true);
    collator.setCaseSensitivity(Qt::CaseInsensitive);
    std::vector<std::pair<QCollatorSortKey, int>> keys;
    for (int row = 0; row < model.rowCount(); ++row)
        keys.emplace_back(collator.sortKey(model.index(row).data(TAppearanceTypeListModel::TypeName).toString()), row);
    std::ranges::stable_sort(keys, [](const auto& left, const auto& right) { return left.first < right.first; });
    rowsByName.clear();
    for (const auto& [key, row] : keys)
        rowsByName.push_back({row, model.typeAt(row).name.toCaseFolded()});
}

bool TAppearanceTypeListModelSortFilterProxy::matchesFilter(const TNamedRow& candidate) const
{
    const TAppearanceType& type = model.typeAt(candidate.row);
    if (filter.category != NoCategory)
        return categoriesMatch(EObjectCategory(filter.category), type.objectCategory);
    if (filter.typeId != 0)
        return model.displayTypeId(type) == filter.typeId;
    return candidate.foldedName.contains(filter.foldedText);
}

bool TAppearanceTypeListModelSortFilterProxy::isWanted(const TAppearanceType& type) const
{
    // A single type was asked for by itself, whether there are any or not.
    return !isLockerOnly || filter.typeId != 0 || model.countOf(type) > 0;
}

bool TAppearanceTypeListModelSortFilterProxy::meetsRestrictions(const TAppearanceType& type) const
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

}
