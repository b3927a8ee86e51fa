#include "questlog/questlogstorage.h"

#include <algorithm>
#include <QJsonArray>

namespace velmo::questlog {

namespace {

constexpr char TrackedQuests[] = "trackedQuests";

}

QJsonObject TQuestLogStorage::toJson() const
{
    QJsonArray ids;
    for (const TTrackedQuestflagData& questflag : trackedQuestflags)
        ids.append(questflag.questflagId);
    return {{TrackedQuests, ids}};
}

void TQuestLogStorage::fromJson(const QJsonObject& object)
{
    trackedQuestflags.clear();
    sentQuestflags.reset();
    for (const QJsonValue& id : object[TrackedQuests].toArray())
        trackedQuestflags.push_back({.questflagId = quint16(id.toInt())});
}

void TQuestLogStorage::setQuestLines(std::vector<TQuestLineData> lines)
{
    questLines = std::move(lines);
    emit questLinesChanged();
}

void TQuestLogStorage::setQuestLineParts(int questLineId, std::vector<TQuestLinePartData> parts)
{
    const auto line = std::ranges::find(questLines, questLineId, &TQuestLineData::questLineId);
    if (line == questLines.end())
        return;
    line->parts = std::move(parts);
    emit questLinePartsChanged(TQuestLineData(*line));
}

void TQuestLogStorage::setTrackedQuestflags(std::vector<TTrackedQuestflagData> questflags)
{
    trackedQuestflags = std::move(questflags);
    sentQuestflags.reset();
    announceTracking();
}

std::set<quint16> TQuestLogStorage::trackedIds() const
{
    std::set<quint16> ids;
    for (const TTrackedQuestflagData& questflag : trackedQuestflags)
        ids.insert(questflag.questflagId);
    return ids;
}

void TQuestLogStorage::addOrUpdateTrackedQuestflag(const TTrackedQuestflagData& questflag)
{
    const auto known = std::ranges::find(trackedQuestflags, questflag.questflagId, &TTrackedQuestflagData::questflagId);
    if (known == trackedQuestflags.end()) {
        trackedQuestflags.push_back(questflag);
    } else {
        known->questLinePart = questflag.questLinePart;
        known->description = questflag.description;
        known->lastUpdate = questflag.lastUpdate;
    }
    announceTracking();
    updateParts(questflag);
}

void TQuestLogStorage::announceTracking()
{
    emit trackedQuestFlagsChanged();
    emit configurationChangedFromUserInput();
}

void TQuestLogStorage::updateParts(const TTrackedQuestflagData& questflag)
{
    // A receiver may ask for other quests, so none of them is referred to while it is told.
    std::vector<TQuestLineData> changed;
    for (TQuestLineData& line : questLines) {
        const auto part = std::ranges::find(line.parts, questflag.questflagId, &TQuestLinePartData::questflagId);
        if (part == line.parts.end())
            continue;
        part->name = questflag.questLinePart;
        part->description = questflag.description;
        changed.push_back(line);
    }
    for (const TQuestLineData& line : changed)
        emit questLinePartsChanged(line);
}

}
