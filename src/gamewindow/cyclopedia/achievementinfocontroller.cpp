#include "gamewindow/cyclopedia/achievementinfocontroller.h"

#include "cyclopedia/characterinfostorage.h"
#include "cyclopedia/staticdata.h"
#include "game/igamesession.h"
#include "shared/text/timetexts.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace cyclopedia;

QString TQmlAchievement::unlockDateString() const
{
    return achievement.unlockTime == 0 ? QString() : shared::formatDate(achievement.unlockTime);
}

void TAchievementInfoController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    const auto character = session ? session->getCharacterInfoStorage() : nullptr;
    storage = character ? character->getAchievements() : nullptr;
}

TAchievementInfoController::TAchievements TAchievementInfoController::chosenAchievements() const
{
    if (!storage)
        return {};

    TAchievements achievements;
    if (filterCriterion != Locked)
        achievements = storage->getAchievements();
    if (filterCriterion != Discovered) {
        for (const TStaticAchievementInformation& known : staticAchievements())
            if (!storage->hasAchievement(known.achievementId))
                achievements.push_back({.achievementId = known.achievementId,
                                        .name = known.name,
                                        .description = known.description,
                                        .grade = known.grade});
    }
    return achievements;
}

void TAchievementInfoController::sort(TAchievements& achievements) const
{
    using TAchievement = TCharacterAchievementData;
    switch (sortingCriterion) {
    case Name:
        std::ranges::sort(achievements, std::less(), &TAchievement::name);
        break;
    case UnlockDate:
        std::ranges::sort(achievements, std::greater(), &TAchievement::unlockTime);
        break;
    case Grade:
        std::ranges::sort(achievements, [](const TAchievement& a, const TAchievement& b) {
            return a.grade != b.grade ? a.grade > b.grade : a.name < b.name;
        });
        break;
    }
}

void TAchievementInfoController::rebuildAchievementList()
{
    // Documents let the old ones go with the signal.
    const auto taken = std::exchange(list, {});
    TAchievements achievements = chosenAchievements();
    sort(achievements);
    for (const TCharacterAchievementData& achievement : achievements)
        list.push_back(std::make_unique<TQmlAchievement>(achievement));
    emit achievementListChanged();
}

void TAchievementInfoController::updateAchievementCounters()
{
    unlockedRegularAchievements = unlockedSecretAchievements = 0;
    unlockedByGrade = {};
    if (storage) {
        for (const TCharacterAchievementData& achievement : storage->getAchievements()) {
            ++(achievement.isSecret ? unlockedSecretAchievements : unlockedRegularAchievements);
            if (achievement.grade >= 1 && achievement.grade <= unlockedByGrade.size())
                ++unlockedByGrade[achievement.grade - 1];
        }
    }
    emit totalRegularAchievementsChanged();
    emit unlockedRegularAchievementsChanged();
    emit unlockedSecretAchievementsChanged();
    emit unlockedGrade1AchievementsChanged();
    emit unlockedGrade2AchievementsChanged();
    emit unlockedGrade3AchievementsChanged();
    emit unlockedGrade4AchievementsChanged();
}

void TAchievementInfoController::reset()
{
    const auto taken = std::exchange(list, {});
    emit achievementListChanged();
    sortingCriterion = Name;
    emit sortingCriterionChanged();
    filterCriterion = Discovered;
    emit filterCriterionChanged();
}

int TAchievementInfoController::totalSecretAchievements() const
{
    return storage ? storage->getSecretAchievementCount() : 0;
}

int TAchievementInfoController::achievementPointsSum() const
{
    return storage ? storage->getAchievementPoints() : 0;
}

int TAchievementInfoController::totalRegularAchievements() const
{
    return storage ? int(staticAchievements().size()) : 0;
}

QList<QObject*> TAchievementInfoController::getAchievementList() const
{
    QList<QObject*> achievements;
    for (const auto& achievement : list)
        achievements += achievement.get();
    return achievements;
}

void TAchievementInfoController::setSortingCriterion(EAchievmentSortingCriteria criterion)
{
    if (std::exchange(sortingCriterion, criterion) == criterion)
        return;
    rebuildAchievementList();
    emit sortingCriterionChanged();
}

void TAchievementInfoController::setFilterCriterion(EAchievmentFilterCriteria criterion)
{
    if (std::exchange(filterCriterion, criterion) == criterion)
        return;
    rebuildAchievementList();
    emit filterCriterionChanged();
}

}
