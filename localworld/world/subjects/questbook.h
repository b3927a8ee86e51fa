#pragma once

#include "world/position.h"

#include <map>
#include <optional>
#include <QStringList>
#include <vector>

namespace localworld {

/// One of the ways to finish a step; the fields of the others are empty.
struct TQuestGoal {
    /// What a person answers to these words.
    std::map<QString, QString> answers = {};
    QString person = {};
    /// Creatures to kill or to stand beside.
    QStringList killed = {};
    QStringList visited = {};
    /// Only there kills count.
    QString district = {};
    /// A thing to use at the place, else the player has to go there.
    QString tool = {};
    std::optional<TPosition> place = {};
    int radius = 0;

    /// How often, for all but talks.
    int count = 1;
    /// What the player has to have, and loses.
    QString price = {};
    /// What he reads in the end.
    QString text = {};
};

struct TQuestStep {
    int id = 0;
    QString name = {};
    /// The story for the quest log, and what to do for the tracker: there %1 is what has been counted.
    QString description = {};
    QString instruction = {};
    TQuestGoal goal = {};
    /// Landmarks for who doesn't know the village yet.
    std::vector<TPosition> way = {};
    QString reward = {};
    int experience = 0;
    /// Creatures that have to be there, with their homes.
    std::map<QString, TPosition> creatures = {};
    /// In the end the client shows a newcomer how it can be played.
    bool explainsControls = false;
};

struct TQuest {
    int id = 0;
    QString name = {};
    int level = 0;
    /// The quest that comes before it, or 0.
    int predecessor = 0;
    /// How others speak of it.
    QString rumour = {};
    QStringList begunBy = {};
    QStringList finishedBy = {};
    std::vector<TQuestStep> steps = {};
};

/// All quests, by their levels, as tables/quests.json has them.
const std::vector<TQuest>& allQuests();

}
