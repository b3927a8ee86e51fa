#pragma once

#include "input/gameaction.h"

#include <vector>

class QJsonObject;

namespace velmo::tutorial {

using TGameActions = std::vector<std::shared_ptr<input::IGameAction>>;

enum class ESessiondumpHintType { Condition = 1, SkipTo, SwitchChannel, TutorialProgress };

/// What happens at one moment of the tutorial's recording. A hint hands out game actions once its time has come, and
/// the recording goes on when it is finished.
class TSessiondumpHintBase {
public:
    virtual ~TSessiondumpHintBase() = default;

    /// Empty for a type or a condition that this client doesn't know.
    static std::shared_ptr<TSessiondumpHintBase> createSessiondumpHintFromJsonObject(const QJsonObject& hint,
                                                                                     qint64 timestamp);

    ESessiondumpHintType getHintType() const { return hintType; }
    /// In milliseconds of the recording.
    qint64 getTimestamp() const { return timestamp; }
    void setTimestamp(qint64 newTimestamp) { timestamp = newTimestamp; }
    bool isFinished() const { return finished; }
    void setFinished() { finished = true; }

    /// Those that are due now, in the order in which they have to be published.
    virtual TGameActions takeGameActionsToPublish() = 0;

protected:
    explicit TSessiondumpHintBase(ESessiondumpHintType hintType) : hintType(hintType) {}

private:
    const ESessiondumpHintType hintType;
    qint64 timestamp = 0;
    bool finished = false;
};

/// Publishes its one action and is done.
class TSessiondumpHintPublishGameAction : public TSessiondumpHintBase {
public:
    TGameActions takeGameActionsToPublish() override;

protected:
    TSessiondumpHintPublishGameAction(ESessiondumpHintType hintType, std::shared_ptr<input::IGameAction> gameAction)
        : TSessiondumpHintBase(hintType), gameAction(std::move(gameAction))
    {
    }

private:
    const std::shared_ptr<input::IGameAction> gameAction;
};

class TSessiondumpHintSkipTo : public TSessiondumpHintPublishGameAction {
public:
    explicit TSessiondumpHintSkipTo(qint64 targetTime);
    static std::shared_ptr<TSessiondumpHintSkipTo> createFromJsonObject(const QJsonObject& hint);
};

/// Shows the server log or the local chat.
class TSessiondumpHintSwitchChannel : public TSessiondumpHintPublishGameAction {
public:
    explicit TSessiondumpHintSwitchChannel(bool toServerLog);
    static std::shared_ptr<TSessiondumpHintSwitchChannel> createFromJsonObject(const QJsonObject& hint);
};

/// Reports how far the player has come.
class TSessiondumpHintTutorialProgress : public TSessiondumpHintPublishGameAction {
public:
    explicit TSessiondumpHintTutorialProgress(const QString& progress);
    static std::shared_ptr<TSessiondumpHintTutorialProgress> createFromJsonObject(const QJsonObject& hint);
};

}
