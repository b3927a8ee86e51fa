#pragma once

#include "cyclopedia/characterinforecords.h"

#include <array>
#include <memory>
#include <QObject>

namespace velmo::cyclopedia {
class TAchievementStorage;
}
namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

class TQmlAchievement : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)
    Q_PROPERTY(int grade READ grade CONSTANT)
    Q_PROPERTY(bool secret READ isSecret CONSTANT)
    Q_PROPERTY(QString unlockDateString READ unlockDateString CONSTANT)

public:
    explicit TQmlAchievement(const cyclopedia::TCharacterAchievementData& achievement) : achievement(achievement) {}

    QString name() const { return achievement.name; }
    QString description() const { return achievement.description; }
    int grade() const { return achievement.grade; }
    bool isSecret() const { return achievement.isSecret; }
    /// Empty for a locked one.
    QString unlockDateString() const;

private:
    const cyclopedia::TCharacterAchievementData achievement;
};

/// The page with a character's achievements: "AchievementController". The player chooses the order, and whether the
/// discovered ones, the locked ones or all are listed.
class TAchievementInfoController : public QObject {
    Q_OBJECT
    Q_PROPERTY(int totalSecretAchievements READ totalSecretAchievements NOTIFY achievementsChanged)
    Q_PROPERTY(int achievementPointsSum READ achievementPointsSum NOTIFY achievementsChanged)
    Q_PROPERTY(QList<QObject*> achievementList READ getAchievementList NOTIFY achievementListChanged)
    Q_PROPERTY(EAchievmentSortingCriteria sortingCriterion MEMBER sortingCriterion WRITE setSortingCriterion NOTIFY
                   sortingCriterionChanged)
    Q_PROPERTY(EAchievmentFilterCriteria filterCriterion MEMBER filterCriterion WRITE setFilterCriterion NOTIFY
                   filterCriterionChanged)
    Q_PROPERTY(int totalRegularAchievements READ totalRegularAchievements NOTIFY totalRegularAchievementsChanged)
    Q_PROPERTY(
        int unlockedRegularAchievements MEMBER unlockedRegularAchievements NOTIFY unlockedRegularAchievementsChanged)
    Q_PROPERTY(
        int unlockedSecretAchievements MEMBER unlockedSecretAchievements NOTIFY unlockedSecretAchievementsChanged)
    Q_PROPERTY(int unlockedGrade1Achievements READ unlockedGrade1 NOTIFY unlockedGrade1AchievementsChanged)
    Q_PROPERTY(int unlockedGrade2Achievements READ unlockedGrade2 NOTIFY unlockedGrade2AchievementsChanged)
    Q_PROPERTY(int unlockedGrade3Achievements READ unlockedGrade3 NOTIFY unlockedGrade3AchievementsChanged)
    Q_PROPERTY(int unlockedGrade4Achievements READ unlockedGrade4 NOTIFY unlockedGrade4AchievementsChanged)

public:
    enum EAchievmentSortingCriteria { Name, UnlockDate, Grade };
    Q_ENUM(EAchievmentSortingCriteria)
    enum EAchievmentFilterCriteria { All, Locked, Discovered };
    Q_ENUM(EAchievmentFilterCriteria)

    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void rebuildAchievementList();
    void updateAchievementCounters();
    /// An empty list and the first choices; the counters stay.
    void reset();

    int totalSecretAchievements() const;
    int achievementPointsSum() const;
    QList<QObject*> getAchievementList() const;
    void setSortingCriterion(EAchievmentSortingCriteria criterion);
    void setFilterCriterion(EAchievmentFilterCriteria criterion);
    int totalRegularAchievements() const;
    int unlockedGrade1() const { return unlockedByGrade[0]; }
    int unlockedGrade2() const { return unlockedByGrade[1]; }
    int unlockedGrade3() const { return unlockedByGrade[2]; }
    int unlockedGrade4() const { return unlockedByGrade[3]; }

signals:
    void achievementsChanged();
    void achievementListChanged();
    void sortingCriterionChanged();
    void filterCriterionChanged();
    void totalRegularAchievementsChanged();
    void unlockedRegularAchievementsChanged();
    void unlockedSecretAchievementsChanged();
    void unlockedGrade1AchievementsChanged();
    void unlockedGrade2AchievementsChanged();
    void unlockedGrade3AchievementsChanged();
    void unlockedGrade4AchievementsChanged();

private:
    using TAchievements = std::vector<cyclopedia::TCharacterAchievementData>;

    TAchievements chosenAchievements() const;
    void sort(TAchievements& achievements) const;

    /// Empty without a session.
    std::shared_ptr<cyclopedia::TAchievementStorage> storage;
    EAchievmentSortingCriteria sortingCriterion = Name;
    EAchievmentFilterCriteria filterCriterion = Discovered;
    std::vector<std::unique_ptr<TQmlAchievement>> list;
    int unlockedRegularAchievements = 0;
    int unlockedSecretAchievements = 0;
    std::array<int, 4> unlockedByGrade = {};
};

}
