#include "gamewindow/cyclopedia/cyclopediamapselection.h"

#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/staticdata.h"
#include "shared/numbers.h"
#include "shared/text/texts.h"

#include <utility>

namespace velmo::gamewindow {

using cyclopedia::EMapAreaState;
using cyclopedia::TMapCreatureOccurrence;

namespace {

/// Every sub-area has as many.
constexpr int ViewpointsOfSubArea = 7;

}

TCyclopediaMapAreaSelectionData TCyclopediaMapSelectionReader::readArea(quint16 areaId) const
{
    const auto progress = map.findAreaProgress(areaId).value_or(cyclopedia::TMapAreaProgress());
    const auto area = staticData.getAreas().find(areaId);
    return {areaId,
            staticData.getAreaName(areaId),
            progress.state == EMapAreaState::Completed,
            progress.exploredFraction,
            map.getAreaDonation(areaId),
            map.getAreaDonationThreshold(),
            map.formatAreaValueTooltip(),
            area != staticData.getAreas().end() && area->second.rejectsDonations};
}

TCyclopediaMapSubAreaSelectionData TCyclopediaMapSelectionReader::readSubArea(quint16 subAreaId) const
{
    const auto& subAreas = staticData.getSubAreas();
    const auto record = subAreas.find(subAreaId);

    TCyclopediaMapSubAreaSelectionData subArea;
    subArea.subAreaId = subAreaId;
    subArea.name = staticData.getSubAreaName(subAreaId);
    subArea.area = readArea(record == subAreas.end() ? 0 : record->second.areaId);
    subArea.isUnlockable = map.isUnlockable(subAreaId);
    subArea.creatures = collectCreatureOccurrences(subAreaId);
    if (subArea.area.isCompleted || map.isCompletelyExplored(subAreaId)) {
        subArea.viewpointsCount = subArea.viewpointsFound = ViewpointsOfSubArea;
    } else if (subAreaId == map.getViewpointSubArea()) {
        subArea.viewpointsCount = map.getViewpointCount();
        subArea.viewpointsFound = map.countFoundViewpoints();
    }
    return subArea;
}

TCyclopediaMapPassageSelectionData
TCyclopediaMapSelectionReader::readPassage(const worldmap::TWorldMapCoordinate& place) const
{
    TCyclopediaMapPassageSelectionData passage{place, {}};
    if (const auto* const leadsTo = map.findPassage(place))
        for (const quint16 subAreaId : std::set<quint16>(leadsTo->begin(), leadsTo->end()))
            passage.creatures.push_back(collectCreatureOccurrences(subAreaId));
    return passage;
}

TCyclopediaCreatureOccurrencesData TCyclopediaMapSelectionReader::collectCreatureOccurrences(quint16 subAreaId) const
{
    TCyclopediaCreatureOccurrencesData data{subAreaId, staticData.getSubAreaName(subAreaId), {}};
    for (const TMapCreatureOccurrence& creature : map.getCreatureOccurrences(subAreaId)) {
        const bool isKnown = map.isRaceKnown(creature.raceId);
        const QString name =
            isKnown ? shared::capitalizeWords(cyclopedia::findStaticMonsterInformation(creature.raceId).name)
                    : qtTrId("monsters_unknown_name");
        data.creatures[creature.kind].push_back({creature.raceId, name, !isKnown});
    }
    return data;
}

TCyclopediaCreatureOccurrencesInfo::TCyclopediaCreatureOccurrencesInfo(const TCyclopediaCreatureOccurrencesData& data)
    : subAreaId(data.subAreaId), subAreaName(data.subAreaName)
{
    for (std::size_t kind = 0; kind < creatures.size(); ++kind)
        for (const auto& creature : data.creatures[kind])
            creatures[kind] += new TCyclopediaCreatureInfo(creature, this);
}

void TCyclopediaMapSelectionInfoArea::update(const TCyclopediaMapAreaSelectionData& newData)
{
    area = newData;
    emit infoChanged();
}

QString TCyclopediaMapSelectionInfoArea::areaDonationString() const
{
    return shared::formatNumberWithSeparators(qint64(area.donation.amount));
}

QString TCyclopediaMapSelectionInfoArea::areaDonationThreshold() const
{
    return shared::formatNumberWithSeparators(qint64(area.donationThreshold));
}

double TCyclopediaMapSelectionInfoArea::percentUnlockedImprovedRespawn() const
{
    return area.donationThreshold == 0 ? 0
                                       : std::min(1.0, double(area.donation.amount) / double(area.donationThreshold));
}

void TCyclopediaMapSelectionInfoSubArea::update(const TCyclopediaMapSubAreaSelectionData& newData)
{
    subArea = newData;
    auto replaced = std::exchange(creatures, std::make_unique<TCyclopediaCreatureOccurrencesInfo>(subArea.creatures));
    TCyclopediaMapSelectionInfoArea::update(subArea.area);
    releaseLater(std::move(replaced));
}

void TCyclopediaMapSelectionInfoPassage::update(const TCyclopediaMapPassageSelectionData& newData)
{
    TQmlRows<TCyclopediaCreatureOccurrencesInfo> places;
    for (const TCyclopediaCreatureOccurrencesData& place : newData.creatures)
        places.push_back(std::make_unique<TCyclopediaCreatureOccurrencesInfo>(place));
    showRows(reachable, std::move(places), this, &TCyclopediaMapSelectionInfoPassage::infoChanged);
}

}
