#include "imbuing/imbuingstorage.h"

#include <algorithm>
#include <QStringList>

namespace velmo::imbuing {

void TImbuingStorage::setData(TImbuingData newData)
{
    data = std::move(newData);
    emit imbuingDataChanged();
}

const TImbuement* TImbuingStorage::findImbuement(quint32 id) const
{
    const auto found = std::ranges::find(data.imbuements, id, &TImbuement::id);
    return found == data.imbuements.end() ? nullptr : &*found;
}

QStringList TImbuingStorage::getImbuementCategories() const
{
    QStringList categories;
    for (const TImbuement& imbuement : data.imbuements)
        categories += imbuement.category;
    categories.removeDuplicates();
    categories.sort();
    return categories;
}

std::vector<TImbuement> TImbuingStorage::getImbuementsForCategory(const QString& category) const
{
    std::vector<TImbuement> imbuements;
    std::ranges::copy_if(data.imbuements, std::back_inserter(imbuements),
                         [&](const TImbuement& imbuement) { return imbuement.category == category; });
    return imbuements;
}

qint32 TImbuingStorage::getAstralSourceCount(quint16 objectTypeId) const
{
    const auto found = std::ranges::find(data.astralSources, objectTypeId, &TAstralSourceAmount::objectTypeId);
    return found == data.astralSources.end() ? 0 : found->count;
}

bool TImbuingStorage::hasEnoughAstralSources(const TImbuement& imbuement) const
{
    return std::ranges::all_of(imbuement.astralSources, [this](const TAstralSourceAmount& source) {
        return getAstralSourceCount(source.objectTypeId) >= source.count;
    });
}

}
