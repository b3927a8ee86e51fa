#include "tutorial/sessiondumphint.h"

#include "chat/chatchannelidentifier.h"
#include "input/gameactions.h"
#include "tutorial/hintsjson.h"
#include "tutorial/sessiondumphintcondition.h"

namespace velmo::tutorial {

using namespace input;

namespace {

constexpr qint64 ServerLogChannelId = 131070;

std::shared_ptr<TSessiondumpHintBase> createOfType(const QString& type, const QJsonObject& hint)
{
    if (type == "SKIP_TO")
        return TSessiondumpHintSkipTo::createFromJsonObject(hint);
    if (type == "SWITCH_CHANNEL")
        return TSessiondumpHintSwitchChannel::createFromJsonObject(hint);
    if (type == "CONDITION")
        return TSessiondumpHintCondition::createFromJsonObject(hint);
    if (type == "TUTORIAL_PROGRESS")
        return TSessiondumpHintTutorialProgress::createFromJsonObject(hint);
    return nullptr;
}

}

std::shared_ptr<TSessiondumpHintBase> TSessiondumpHintBase::createSessiondumpHintFromJsonObject(const QJsonObject& hint,
                                                                                                qint64 timestamp)
{
    const auto created = createOfType(requiredString(hint, QLatin1String("type")), hint);
    if (created)
        created->setTimestamp(timestamp);
    return created;
}

TGameActions TSessiondumpHintPublishGameAction::takeGameActionsToPublish()
{
    setFinished();
    return {gameAction};
}

TSessiondumpHintSkipTo::TSessiondumpHintSkipTo(qint64 targetTime)
    : TSessiondumpHintPublishGameAction(ESessiondumpHintType::SkipTo,
                                        makeGameAction<TGameActionSessiondumpSkipTo>(targetTime))
{
}

std::shared_ptr<TSessiondumpHintSkipTo> TSessiondumpHintSkipTo::createFromJsonObject(const QJsonObject& hint)
{
    return std::make_shared<TSessiondumpHintSkipTo>(qint32(requiredInteger(hint, QLatin1String("skiptotimestamp"))));
}

TSessiondumpHintSwitchChannel::TSessiondumpHintSwitchChannel(bool toServerLog)
    : TSessiondumpHintPublishGameAction(
          ESessiondumpHintType::SwitchChannel,
          makeGameAction<TGameActionChatChannel>(EGameActionType::OpenChatChannel,
                                                 toServerLog ? chat::makeServerLogChannelIdentifier()
                                                             : chat::makeLocalChatChannelIdentifier()))
{
}

std::shared_ptr<TSessiondumpHintSwitchChannel>
TSessiondumpHintSwitchChannel::createFromJsonObject(const QJsonObject& hint)
{
    const qint64 channelId = requiredInteger(hint, QLatin1String("channelid"));
    return std::make_shared<TSessiondumpHintSwitchChannel>(channelId == ServerLogChannelId);
}

TSessiondumpHintTutorialProgress::TSessiondumpHintTutorialProgress(const QString& progress)
    : TSessiondumpHintPublishGameAction(ESessiondumpHintType::TutorialProgress,
                                        makeGameAction<TGameActionTutorialProgress>(progress))
{
}

std::shared_ptr<TSessiondumpHintTutorialProgress>
TSessiondumpHintTutorialProgress::createFromJsonObject(const QJsonObject& hint)
{
    return std::make_shared<TSessiondumpHintTutorialProgress>(requiredString(hint, QLatin1String("tutorialprogress")));
}

}
