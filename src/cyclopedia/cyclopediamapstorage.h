#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "cyclopedia/mapitemindex.h"

#include <map>
#include <optional>
#include <QObject>
#include <set>

namespace velmo::cyclopedia {

class TCyclopediaMapStaticDataStorage;

enum class EMapAreaState { Locked = 0, Known = 1, Unlocked = 2, Completed = 3 };

struct TMapAreaProgress {
    EMapAreaState state = EMapAreaState::Locked;
    /// 1 for the whole area.
    float exploredFraction = 0;
};

struct TMapAreaDonation {
    /// Creatures return sooner.
    bool isActive = false;
    quint64 amount = 0;
};

struct TMapCreatureOccurrence {
    enum EKind { Common, Rare, Dynamic };

    TMonsterRaceID raceId = 0;
    EKind kind = Common;
};

/// What the character knows of the encyclopedia's world map and what happens on it right now. The land itself stands in
/// TCyclopediaMapStaticDataStorage.
class TCyclopediaMapStorage : public QObject {
    Q_OBJECT

public:
    /// It belongs to the client and may be empty.
    void setStaticMapData(std::shared_ptr<TCyclopediaMapStaticDataStorage> storage)
    {
        staticMapData = std::move(storage);
    }
    const std::shared_ptr<TCyclopediaMapStaticDataStorage>& getStaticMapData() const { return staticMapData; }

    // What the server tells
    void setAreaAndSubAreaData(std::map<quint16, TMapAreaProgress> progressOfAreas, std::set<quint16> explored,
                               std::set<quint16> unlockable);
    void addActiveRaid(const worldmap::TWorldMapCoordinate& place);
    void removeActiveRaid(const worldmap::TWorldMapCoordinate& place);
    /// Without a sub-area the raid comes somewhere in the area. It is announced when the level rises; 0 is none.
    void updateImminentRaid(quint16 areaId, std::optional<quint16> subAreaId, quint8 level);
    /// Only one sub-area is explored at a time.
    void resetViewpoints(quint16 subAreaId, int total);
    void setViewpoint(const worldmap::TWorldMapCoordinate& place, bool isFound);
    void setPassage(const worldmap::TWorldMapCoordinate& place, std::vector<quint16> subAreaIds);
    void setCreatureOccurrences(quint16 subAreaId, std::vector<TMapCreatureOccurrence> creatures);
    void setRaceFlag(TMonsterRaceID raceId, bool isKnown);
    void setAreaDonations(std::map<quint16, TMapAreaDonation> donationsOfAreas);
    /// What an area needs, in gold.
    void setAreaDonationThreshold(quint64 gold);
    void setPlayerArea(quint16 areaId);

    // What the map draws, on the floor of the given area
    worldmap::TMapItems getPassagesInExtent(const worldmap::TWorldMapCuboid& area) const;
    worldmap::TMapItems getViewpointsInExtent(const worldmap::TWorldMapCuboid& area) const;
    worldmap::TMapItems getActiveRaidsInExtent(const worldmap::TWorldMapCuboid& area) const;
    const worldmap::TGenericWorldMapAreaData& getPlayerPositionItem() const { return playerPositionItem; }

    // Areas and sub-areas
    /// Empty for an area that the server hasn't told of.
    std::optional<TMapAreaProgress> findAreaProgress(quint16 areaId) const;
    TMapAreaDonation getAreaDonation(quint16 areaId) const;
    quint64 getAreaDonationThreshold() const { return donationThreshold; }
    bool isCompletelyExplored(quint16 subAreaId) const { return exploredSubAreas.contains(subAreaId); }
    bool isUnlockable(quint16 subAreaId) const { return unlockableSubAreas.contains(subAreaId); }
    quint8 getImminentRaidLevelOfArea(quint16 areaId) const;
    quint8 getImminentRaidLevelOfSubArea(quint16 subAreaId) const;
    quint16 getPlayerArea() const { return playerArea; }

    /// The sub-area that is being explored, or 0.
    quint16 getViewpointSubArea() const { return viewpointSubArea; }
    int getViewpointCount() const { return viewpointCount; }
    int countFoundViewpoints() const;
    /// Null for a place without one.
    const std::vector<quint16>* findPassage(const worldmap::TWorldMapCoordinate& place) const;
    std::vector<TMapCreatureOccurrence> getCreatureOccurrences(quint16 subAreaId) const;
    bool isRaceKnown(TMonsterRaceID raceId) const { return knownRaces.contains(raceId); }

    /// What has been given where, as rich text.
    QString formatAreaValueTooltip() const;

    /// The area or sub-area that is chosen on the map, or 0. No area has the number of a sub-area.
    quint16 getClickedArea() const { return clickedArea; }
    void setClickedArea(quint16 areaOrSubAreaId);

public slots:
    void onPlayerPositionWasUpdated(const velmo::worldmap::TWorldMapCoordinate& position);

signals:
    void passagesChanged();
    void viewpointsChanged();
    void activeRaidsChanged();
    void playerPositionChanged();
    void activeRaidAdded(const velmo::worldmap::TWorldMapCoordinate& place);
    void imminentRaidsChanged();
    /// Where to look, and how many pixels of the screen one of the world takes then.
    void imminentRaidAnnouncement(const velmo::worldmap::TWorldMapCoordinate& place, float scaleFactor);
    void clickedAreaChanged();
    void areaAndSubAreaDataChanged();
    void areaDonationsChanged();
    void playerAreaChanged();

private:
    void rebuildActiveRaids();

    std::shared_ptr<TCyclopediaMapStaticDataStorage> staticMapData;

    std::map<quint16, TMapAreaProgress> areaProgress;
    std::set<quint16> exploredSubAreas;
    std::set<quint16> unlockableSubAreas;
    std::map<quint16, TMapAreaDonation> areaDonations;
    quint64 donationThreshold = 0;
    std::map<quint16, quint8> imminentRaidsOfAreas;
    std::map<quint16, quint8> imminentRaidsOfSubAreas;
    quint16 playerArea = 0;
    quint16 clickedArea = 0;

    quint16 viewpointSubArea = 0;
    int viewpointCount = 0;
    std::map<worldmap::TWorldMapCoordinate, bool> viewpoints;
    std::set<worldmap::TWorldMapCoordinate> activeRaids;
    std::map<worldmap::TWorldMapCoordinate, std::vector<quint16>> passages;
    std::map<quint16, std::vector<TMapCreatureOccurrence>> creatureOccurrences;
    std::set<TMonsterRaceID> knownRaces;

    TMapItemIndex passageIndex;
    TMapItemIndex viewpointIndex;
    TMapItemIndex activeRaidIndex;
    worldmap::TGenericWorldMapAreaData playerPositionItem{worldmap::TWorldMapCuboid({0, 0, 0}),
                                                          worldmap::TPlayerPositionMapAreaData()};
};

}
