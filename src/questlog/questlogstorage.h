#pragma once

#include "config/icharacterconfigurationbase.h"

#include <optional>
#include <set>
#include <vector>

namespace velmo::questlog {

/// A step of a quest. Its number is the server's questflag.
struct TQuestLinePartData {
    quint16 questflagId = 0;
    QString name;
    QString description;
};

/// A quest that the character has begun.
struct TQuestLineData {
    int questLineId = 0;
    QString name;
    bool isCompleted = false;
    /// Empty until the server has told them.
    std::vector<TQuestLinePartData> parts = {};
};

struct TTrackedQuestflagData {
    quint16 questflagId = 0;
    QString questLineName = {};
    QString questLinePart = {};
    QString description = {};
    /// In milliseconds of the session's clock; 0 for what has not changed since the last full list.
    qint64 lastUpdate = 0;

    bool operator==(const TTrackedQuestflagData&) const = default;
};

/// The quests of a character and the steps that he tracks. The server keeps both; of the tracked steps the numbers are
/// also remembered for the character, so that the server can be told of them after each login.
class TQuestLogStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    QString configurationKey() const override { return QStringLiteral("questtracking"); }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

    const std::vector<TQuestLineData>& getQuestLines() const { return questLines; }
    void setQuestLines(std::vector<TQuestLineData> lines);
    void clearQuestLines() { setQuestLines({}); }
    /// Ignored for an unknown quest.
    void setQuestLineParts(int questLineId, std::vector<TQuestLinePartData> parts);

    const std::vector<TTrackedQuestflagData>& getTrackedQuestflags() const { return trackedQuestflags; }
    void setTrackedQuestflags(std::vector<TTrackedQuestflagData> questflags);
    /// A known step keeps the name of its quest. The quest log shows the change, too.
    void addOrUpdateTrackedQuestflag(const TTrackedQuestflagData& questflag);
    /// What the server has been told last, or has told in full since: the next change starts from it.
    std::set<quint16> getSentQuestflags() const { return sentQuestflags.value_or(trackedIds()); }
    void setSentQuestflags(const std::set<quint16>& questflagIds) { sentQuestflags = questflagIds; }
    bool canTrackAdditionalQuestflags() const { return canTrackMore; }
    void setCanTrackAdditionalQuestflags(bool canTrack) { canTrackMore = canTrack; }

signals:
    void questLinesChanged();
    void questLinePartsChanged(const velmo::questlog::TQuestLineData& questLine);
    void trackedQuestFlagsChanged();

private:
    std::set<quint16> trackedIds() const;
    void announceTracking();
    void updateParts(const TTrackedQuestflagData& questflag);

    std::vector<TQuestLineData> questLines;
    std::vector<TTrackedQuestflagData> trackedQuestflags;
    std::optional<std::set<quint16>> sentQuestflags;
    bool canTrackMore = false;
};

}
