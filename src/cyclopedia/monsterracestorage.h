#pragma once

#include "cyclopedia/monsterrace.h"

#include <map>
#include <QObject>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
}

namespace velmo::cyclopedia {

/// The classes of the bestiary, and what the server has told about races since its page was shown.
class TMonsterRaceStorage : public QObject {
    Q_OBJECT

public:
    using TClassificationSummary = std::vector<TMonsterClassificationSummary>;

    const TClassificationSummary& getMonsterClassificationSummary() const { return classificationSummary; }
    void setMonsterClassificationSummary(TClassificationSummary summary);

    /// The races of the class or of the search that was asked for last, and all whose details have come since.
    const std::vector<TMonsterRace>& getMonsterRaces() const { return races; }
    void setMonsterClassificationMonsters(const TMonsterClassificationID& classification,
                                          std::vector<TMonsterRace> newRaces);
    void setMonsterRaceDetails(const TMonsterRace& race);

    /// With or without a charm. Of their details they only have the fourth, where a charm is assigned.
    const std::map<TMonsterRaceID, TMonsterRace>& getFullyUnlockedMonsterRaces() const { return fullyUnlockedRaces; }
    void addFullyUnlockedMonsterRaces(const std::vector<TMonsterRace>& newRaces);
    /// Empty for any other race.
    std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo>
    getFullyUnlockedMonsterSpriteInfo(TMonsterRaceID race) const;

    /// Keeps the classes, and announces nothing.
    void clearMonsterRaces();

    /// Before each frame, in milliseconds of the session's clock. A look that nobody else holds is seen by nobody, and
    /// rests.
    void updateAppearanceInstances(qint64 timestamp);

signals:
    void monsterClassificationSummaryChanged();
    /// After each answer, also when it brings the same races.
    void monsterClassificationMonstersChanged(velmo::cyclopedia::TMonsterClassificationID MonsterClassificationID);
    void monsterAppearanceInstanceChanged(
        velmo::cyclopedia::TMonsterRaceID MonsterRaceID,
        std::shared_ptr<const velmo::appearances::IAppearanceInstanceSpriteInfo> pCurrentAppearanceInstanceSpriteInfo);
    void monsterRaceDetailsChanged(velmo::cyclopedia::TMonsterRace ChangedRace);
    void fullyUnlockedMonsterRaceInformationChanged();

private:
    void advance(const TMonsterRace& race, qint64 timestamp);

    TClassificationSummary classificationSummary;
    std::vector<TMonsterRace> races;
    std::map<TMonsterRaceID, TMonsterRace> fullyUnlockedRaces;
};

}
