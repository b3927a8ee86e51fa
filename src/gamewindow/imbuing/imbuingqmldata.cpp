#include "gamewindow/imbuing/imbuingqmldata.h"

#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using shared::formatNumberWithSeparators;

TQmlImbuementData::TQmlImbuementData(imbuing::TImbuement shown, const imbuing::TImbuingStorage& storage)
    : imbuement(std::move(shown)), hasEnoughSources(storage.hasEnoughAstralSources(imbuement))
{
    for (std::size_t i = 0; i < ShownSources; ++i) {
        TQmlAstralSource& source = *sources.emplace_back(std::make_unique<TQmlAstralSource>());
        if (i >= imbuement.astralSources.size())
            continue;
        const imbuing::TAstralSourceAmount& needed = imbuement.astralSources[i];
        const qint32 owned = storage.getAstralSourceCount(needed.objectTypeId);
        source.name = needed.name;
        source.look.typeId = needed.objectTypeId;
        source.resourceString = qtTrId("imbuing_resource_count")
                                    .arg(shared::formatCompactCount(quint32(owned)), QString::number(needed.count));
        source.hasEnoughToImbue = owned >= needed.count;
    }
}

QString TQmlImbuementData::imageSource() const
{
    return imbuement.id == 0 ? QString() : shared::imbuementIconImageUrl(int(imbuement.iconId));
}

QString TQmlImbuementData::totalDuration() const
{
    return shared::formatDaysHoursMinutesShort(qint64(imbuement.totalSeconds / 60));
}

QString TQmlImbuementData::goldCostString() const
{
    return formatNumberWithSeparators(imbuement.goldCost);
}

QString TQmlImbuementData::goldPlusProtectionGoldCostString() const
{
    return formatNumberWithSeparators(qint64(imbuement.goldCost) + imbuement.protectionGoldCost);
}

QString TQmlExistingImbuement::remainingDuration() const
{
    return shared::formatDaysHoursMinutesShort(qint64(slot.remainingSeconds / 60));
}

double TQmlExistingImbuement::remainingDurationPercentage() const
{
    const quint64 total = slot.imbuement.totalSeconds;
    return total == 0 ? 0 : std::min(1.0, double(slot.remainingSeconds) / double(total));
}

QString TQmlExistingImbuement::clearingGoldCostString() const
{
    return formatNumberWithSeparators(slot.clearingGoldCost);
}

}
