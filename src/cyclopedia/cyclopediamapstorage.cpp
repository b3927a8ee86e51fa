#include "cyclopedia/cyclopediamapstorage.h"

#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "shared/numbers.h"

#include <utility>

namespace velmo::cyclopedia {

using namespace worldmap;

namespace {

// The scale in which the map shows where a raid will come.
constexpr float SubAreaScaleFactor = 1.0f / 16;
constexpr float AreaScaleFactor = 1.0f / 64;

template <typename TRecords>
auto lookUp(const TRecords& records, quint16 id)
{
    const auto found = records.find(id);
    return found == records.end() ? typename TRecords::mapped_type() : found->second;
}

template <typename TRecords>
TWorldMapCoordinate labelOf(const TRecords& areas, quint16 id)
{
    return lookUp(areas, id).label;
}

}

// Areas and sub-areas

void TCyclopediaMapStorage::setAreaAndSubAreaData(std::map<quint16, TMapAreaProgress> progressOfAreas,
                                                  std::set<quint16> explored, std::set<quint16> unlockable)
{
    areaProgress = std::move(progressOfAreas);
    exploredSubAreas = std::move(explored);
    unlockableSubAreas = std::move(unlockable);
    emit areaAndSubAreaDataChanged();
}

void TCyclopediaMapStorage::setAreaDonations(std::map<quint16, TMapAreaDonation> donationsOfAreas)
{
    areaDonations = std::move(donationsOfAreas);
    emit areaDonationsChanged();
}

void TCyclopediaMapStorage::setAreaDonationThreshold(quint64 gold)
{
    donationThreshold = gold;
    emit areaDonationsChanged();
}

void TCyclopediaMapStorage::setPlayerArea(quint16 areaId)
{
    playerArea = areaId;
    emit playerAreaChanged();
}

void TCyclopediaMapStorage::setClickedArea(quint16 areaOrSubAreaId)
{
    if (std::exchange(clickedArea, areaOrSubAreaId) != areaOrSubAreaId)
        emit clickedAreaChanged();
}

std::optional<TMapAreaProgress> TCyclopediaMapStorage::findAreaProgress(quint16 areaId) const
{
    const auto found = areaProgress.find(areaId);
    return found == areaProgress.end() ? std::nullopt : std::optional(found->second);
}

TMapAreaDonation TCyclopediaMapStorage::getAreaDonation(quint16 areaId) const
{
    return lookUp(areaDonations, areaId);
}

QString TCyclopediaMapStorage::formatAreaValueTooltip() const
{
    std::vector<std::pair<quint64, quint16>> given;
    for (const auto& [id, donation] : areaDonations)
        if (donation.amount != 0)
            given.emplace_back(donation.amount, id);
    if (!staticMapData || given.empty())
        return qtTrId("area_value_tooltip_no_values");

    std::ranges::sort(given, std::ranges::greater());
    QString rows;
    for (const auto& [amount, id] : given)
        rows += QStringLiteral("<tr><td>%1</td><td align=right>%2</td></tr>")
                    .arg(staticMapData->getAreaName(id).toHtmlEscaped(),
                         shared::formatNumberWithSeparators(qint64(amount)));
    return QStringLiteral("<table><tr><th colspan=2 align=center>%1</th></tr>%2</table>")
        .arg(qtTrId("area_value_tooltip"), rows);
}

// Raids

void TCyclopediaMapStorage::addActiveRaid(const TWorldMapCoordinate& place)
{
    activeRaids.insert(place);
    rebuildActiveRaids();
    emit activeRaidAdded(place);
}

void TCyclopediaMapStorage::removeActiveRaid(const TWorldMapCoordinate& place)
{
    if (activeRaids.erase(place) != 0)
        rebuildActiveRaids();
}

void TCyclopediaMapStorage::rebuildActiveRaids()
{
    activeRaidIndex.clear();
    for (const auto& place : activeRaids)
        activeRaidIndex.insert({TWorldMapCuboid(place), TActiveRaidMapAreaData()});
    emit activeRaidsChanged();
}

void TCyclopediaMapStorage::updateImminentRaid(quint16 areaId, std::optional<quint16> subAreaId, quint8 level)
{
    quint8& stored = subAreaId ? imminentRaidsOfSubAreas[*subAreaId] : imminentRaidsOfAreas[areaId];
    const quint8 previous = std::exchange(stored, level);
    if (level != previous)
        emit imminentRaidsChanged();
    if (level <= previous || !staticMapData)
        return;
    if (subAreaId)
        emit imminentRaidAnnouncement(labelOf(staticMapData->getSubAreas(), *subAreaId), SubAreaScaleFactor);
    else
        emit imminentRaidAnnouncement(labelOf(staticMapData->getAreas(), areaId), AreaScaleFactor);
}

quint8 TCyclopediaMapStorage::getImminentRaidLevelOfArea(quint16 areaId) const
{
    return lookUp(imminentRaidsOfAreas, areaId);
}

quint8 TCyclopediaMapStorage::getImminentRaidLevelOfSubArea(quint16 subAreaId) const
{
    return lookUp(imminentRaidsOfSubAreas, subAreaId);
}

// Viewpoints, passages and creatures

void TCyclopediaMapStorage::resetViewpoints(quint16 subAreaId, int total)
{
    viewpointSubArea = subAreaId;
    viewpointCount = total;
    viewpoints.clear();
    viewpointIndex.clear();
    emit viewpointsChanged();
}

void TCyclopediaMapStorage::setViewpoint(const TWorldMapCoordinate& place, bool isFound)
{
    viewpoints[place] = isFound;
    viewpointIndex.replace({TWorldMapCuboid(place), TViewpointMapAreaData{isFound}});
    emit viewpointsChanged();
}

int TCyclopediaMapStorage::countFoundViewpoints() const
{
    return int(std::ranges::count(viewpoints, true, [](const auto& viewpoint) { return viewpoint.second; }));
}

void TCyclopediaMapStorage::setPassage(const TWorldMapCoordinate& place, std::vector<quint16> subAreaIds)
{
    passageIndex.replace({TWorldMapCuboid(place), TPassageMapAreaData{false, subAreaIds, place}});
    passages[place] = std::move(subAreaIds);
    emit passagesChanged();
}

const std::vector<quint16>* TCyclopediaMapStorage::findPassage(const TWorldMapCoordinate& place) const
{
    const auto found = passages.find(place);
    return found == passages.end() ? nullptr : &found->second;
}

void TCyclopediaMapStorage::setCreatureOccurrences(quint16 subAreaId, std::vector<TMapCreatureOccurrence> creatures)
{
    creatureOccurrences[subAreaId] = std::move(creatures);
}

std::vector<TMapCreatureOccurrence> TCyclopediaMapStorage::getCreatureOccurrences(quint16 subAreaId) const
{
    return lookUp(creatureOccurrences, subAreaId);
}

void TCyclopediaMapStorage::setRaceFlag(TMonsterRaceID raceId, bool isKnown)
{
    if (isKnown)
        knownRaces.insert(raceId);
    else
        knownRaces.erase(raceId);
}

// What the map draws

void TCyclopediaMapStorage::onPlayerPositionWasUpdated(const TWorldMapCoordinate& position)
{
    playerPositionItem.area = TWorldMapCuboid(position);
    emit playerPositionChanged();
}

TMapItems TCyclopediaMapStorage::getPassagesInExtent(const TWorldMapCuboid& area) const
{
    return passageIndex.query(area);
}

TMapItems TCyclopediaMapStorage::getViewpointsInExtent(const TWorldMapCuboid& area) const
{
    return viewpointIndex.query(area);
}

TMapItems TCyclopediaMapStorage::getActiveRaidsInExtent(const TWorldMapCuboid& area) const
{
    return activeRaidIndex.query(area);
}

}
