#pragma once

#include "cyclopedia/cyclopediamapstorage.h"
#include "gamewindow/qmlrows.h"
#include "qmlcomponents/velmoenumsqmltype.h"

/// What is chosen on the encyclopedia's world map: as plain records, and as the objects by which the page shows them.
namespace velmo::gamewindow {

struct TCyclopediaCreatureOccurrencesData {
    struct TCreature {
        cyclopedia::TMonsterRaceID raceId = 0;
        QString name;
        bool isUnknown = false;
    };

    quint16 subAreaId = 0;
    QString subAreaName;
    /// By TMapCreatureOccurrence::EKind.
    std::array<std::vector<TCreature>, 3> creatures;
};

struct TCyclopediaMapAreaSelectionData {
    quint16 areaId = 0;
    QString name;
    bool isCompleted = false;
    float exploredFraction = 0;
    cyclopedia::TMapAreaDonation donation;
    quint64 donationThreshold = 0;
    QString donationsTooltip;
    bool rejectsDonations = false;
};

struct TCyclopediaMapSubAreaSelectionData {
    quint16 subAreaId = 0;
    QString name;
    /// The one that it belongs to.
    TCyclopediaMapAreaSelectionData area;
    int viewpointsCount = 0;
    int viewpointsFound = 0;
    bool isUnlockable = false;
    TCyclopediaCreatureOccurrencesData creatures;
};

struct TCyclopediaMapPassageSelectionData {
    worldmap::TWorldMapCoordinate coordinate;
    /// Of the places that it leads to, by their ids.
    std::vector<TCyclopediaCreatureOccurrencesData> creatures;
};

/// Reads the records from what the character and the client know of the map. Unknown ids have no names.
class TCyclopediaMapSelectionReader {
public:
    TCyclopediaMapSelectionReader(const cyclopedia::TCyclopediaMapStorage& map,
                                  const cyclopedia::TCyclopediaMapStaticDataStorage& staticData)
        : map(map), staticData(staticData)
    {
    }

    TCyclopediaMapAreaSelectionData readArea(quint16 areaId) const;
    TCyclopediaMapSubAreaSelectionData readSubArea(quint16 subAreaId) const;
    TCyclopediaMapPassageSelectionData readPassage(const worldmap::TWorldMapCoordinate& place) const;

private:
    TCyclopediaCreatureOccurrencesData collectCreatureOccurrences(quint16 subAreaId) const;

    const cyclopedia::TCyclopediaMapStorage& map;
    const cyclopedia::TCyclopediaMapStaticDataStorage& staticData;
};

class TCyclopediaCreatureInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(int raceID READ raceID CONSTANT)
    Q_PROPERTY(QString raceName READ raceName CONSTANT)
    Q_PROPERTY(bool isUnknown READ isUnknown CONSTANT)

public:
    TCyclopediaCreatureInfo(const TCyclopediaCreatureOccurrencesData::TCreature& creature, QObject* parent)
        : QObject(parent), creature(creature)
    {
    }

    int raceID() const { return creature.raceId; }
    QString raceName() const { return creature.name; }
    bool isUnknown() const { return creature.isUnknown; }

private:
    const TCyclopediaCreatureOccurrencesData::TCreature creature;
};

/// Who lives in a sub-area; the lists hold TCyclopediaCreatureInfo.
class TCyclopediaCreatureOccurrencesInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(int subAreaID MEMBER subAreaId CONSTANT)
    Q_PROPERTY(QString subAreaName MEMBER subAreaName CONSTANT)
    Q_PROPERTY(QList<QObject*> commonCreatures READ commonCreatures CONSTANT)
    Q_PROPERTY(QList<QObject*> rareCreatures READ rareCreatures CONSTANT)
    Q_PROPERTY(QList<QObject*> dynamicCreatures READ dynamicCreatures CONSTANT)

public:
    explicit TCyclopediaCreatureOccurrencesInfo(const TCyclopediaCreatureOccurrencesData& data);

    QList<QObject*> commonCreatures() const { return creatures[cyclopedia::TMapCreatureOccurrence::Common]; }
    QList<QObject*> rareCreatures() const { return creatures[cyclopedia::TMapCreatureOccurrence::Rare]; }
    QList<QObject*> dynamicCreatures() const { return creatures[cyclopedia::TMapCreatureOccurrence::Dynamic]; }

private:
    const int subAreaId;
    const QString subAreaName;
    std::array<QList<QObject*>, 3> creatures;
};

class ICyclopediaMapSelectionInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(
        velmo::qmlcomponents::TVelmoEnumsQmlType::ECyclopediaMapSelectionType selectionType READ selectionType CONSTANT)

public:
    using EType = qmlcomponents::TVelmoEnumsQmlType::ECyclopediaMapSelectionType;

    virtual EType selectionType() const = 0;

signals:
    void infoChanged();
};

class TCyclopediaMapSelectionInfoArea : public ICyclopediaMapSelectionInfo {
    Q_OBJECT
    Q_PROPERTY(QString areaName READ areaName NOTIFY infoChanged)
    Q_PROPERTY(int areaID READ areaID NOTIFY infoChanged)
    Q_PROPERTY(double percentExplored READ percentExplored NOTIFY infoChanged)
    Q_PROPERTY(QString areaDonationString READ areaDonationString NOTIFY infoChanged)
    Q_PROPERTY(QString areaDonationThreshold READ areaDonationThreshold NOTIFY infoChanged)
    Q_PROPERTY(QString areaDonationsTooltip READ areaDonationsTooltip NOTIFY infoChanged)
    Q_PROPERTY(double percentUnlockedImprovedRespawn READ percentUnlockedImprovedRespawn NOTIFY infoChanged)
    Q_PROPERTY(bool rejectDonations READ rejectDonations NOTIFY infoChanged)

public:
    void update(const TCyclopediaMapAreaSelectionData& newData);

    EType selectionType() const override { return EType::SelectionTypeArea; }
    QString areaName() const { return area.name; }
    int areaID() const { return area.areaId; }
    /// A fraction of 1, as percentUnlockedImprovedRespawn is.
    double percentExplored() const { return double(area.exploredFraction); }
    QString areaDonationString() const;
    QString areaDonationThreshold() const;
    QString areaDonationsTooltip() const { return area.donationsTooltip; }
    double percentUnlockedImprovedRespawn() const;
    bool rejectDonations() const { return area.rejectsDonations; }

private:
    TCyclopediaMapAreaSelectionData area;
};

/// Its inherited properties describe the area that it belongs to.
class TCyclopediaMapSelectionInfoSubArea : public TCyclopediaMapSelectionInfoArea {
    Q_OBJECT
    Q_PROPERTY(QString subAreaName READ subAreaName NOTIFY infoChanged)
    Q_PROPERTY(int subAreaID READ subAreaID NOTIFY infoChanged)
    Q_PROPERTY(int viewpointsCount READ viewpointsCount NOTIFY infoChanged)
    Q_PROPERTY(int viewpointsFound READ viewpointsFound NOTIFY infoChanged)
    Q_PROPERTY(bool unlockable READ isUnlockable NOTIFY infoChanged)
    Q_PROPERTY(QObject* creatureOccurrences READ creatureOccurrences NOTIFY infoChanged)

public:
    void update(const TCyclopediaMapSubAreaSelectionData& newData);

    EType selectionType() const override { return EType::SelectionTypeSubArea; }
    QString subAreaName() const { return subArea.name; }
    int subAreaID() const { return subArea.subAreaId; }
    int viewpointsCount() const { return subArea.viewpointsCount; }
    int viewpointsFound() const { return subArea.viewpointsFound; }
    bool isUnlockable() const { return subArea.isUnlockable; }
    QObject* creatureOccurrences() const { return creatures.get(); }

private:
    TCyclopediaMapSubAreaSelectionData subArea;
    std::unique_ptr<TCyclopediaCreatureOccurrencesInfo> creatures;
};

class TCyclopediaMapSelectionInfoPassage : public ICyclopediaMapSelectionInfo {
    Q_OBJECT
    /// A TCyclopediaCreatureOccurrencesInfo for each place that it leads to.
    Q_PROPERTY(QList<QObject*> reachableCreatureOccurrences READ reachableCreatureOccurrences NOTIFY infoChanged)

public:
    void update(const TCyclopediaMapPassageSelectionData& newData);

    EType selectionType() const override { return EType::SelectionTypePassage; }
    QList<QObject*> reachableCreatureOccurrences() const { return listOf(reachable); }

private:
    TQmlRows<TCyclopediaCreatureOccurrencesInfo> reachable;
};

}
