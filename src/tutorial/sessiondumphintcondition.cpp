#include "tutorial/sessiondumphintcondition.h"

#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "shared/text/webmarkup.h"
#include "tutorial/hintsjson.h"

namespace velmo::tutorial {

using namespace input;
using payload::TContext;

namespace {

/// No marker has this number.
constexpr int NoMarker = 0;
constexpr int DragAnimation = 1;
constexpr int UseWithAnimation = 2;
constexpr char DefaultAnchor[] = "topLeft";

// Reading

TContext createLocationContextFromJsonObject(const QJsonObject& location)
{
    // A place that is no field of the map has this x. Its y is a slot of the inventory or, from 64 on, a container.
    constexpr qint64 NotOnMap = 65535;
    constexpr qint64 FirstContainer = 64;

    const qint64 x = requiredInteger(location, QLatin1String("x"));
    const qint64 y = requiredInteger(location, QLatin1String("y"));
    const qint64 z = requiredInteger(location, QLatin1String("z"));
    if (x == NotOnMap && y < FirstContainer)
        return std::make_shared<TLocationInventoryGameActionContext>(int(y));
    if (x == NotOnMap)
        return std::make_shared<TLocationContainerWithSlotGameActionContext>(quint8(y - FirstContainer), int(z));

    const worldmap::TWorldMapCoordinate field{int(x), int(y), int(z)};
    if (const auto stackPosition = integerOf(location["stackposition"]))
        return std::make_shared<TLocationWorldMapCoordinateWithStackPositionContext>(field, int(*stackPosition));
    return std::make_shared<TLocationWorldMapCoordinateContext>(field);
}

TContext requiredLocation(const QJsonObject& data, const char* key)
{
    return createLocationContextFromJsonObject(requiredObject(data, QLatin1String(key)));
}

TContext requiredObjectType(const QJsonObject& data, const char* key)
{
    return std::make_shared<TObjectApperanceTypeGameActionContext>(quint16(requiredInteger(data, QLatin1String(key))));
}

std::shared_ptr<IGameAction> createTextHintFromJsonObject(const QJsonObject& textHint, int markerId)
{
    const QByteArray textKey = requiredString(textHint, QLatin1String("text")).toUtf8();
    // What names no text of the client is the text itself.
    return makeGameAction<TGameActionAddHintAtTutorialMarker>(markerId, shared::markupFromWeb(qtTrId(textKey)),
                                                              textHint["textanchor"].toString(DefaultAnchor),
                                                              textHint["border"].toBool(true));
}

int addMarker(TSessiondumpHintCondition& condition, const TContext& location, const TContext& object = nullptr)
{
    const auto marker = std::make_shared<TGameActionAddGUITutorialMarker>(location, object);
    condition.addGameActionToPublish(marker);
    return marker->markerId;
}

void addTextHintsFromJsonObject(const QJsonObject& data, TSessiondumpHintCondition& condition, int firstMarker,
                                int secondMarker = NoMarker)
{
    if (data["texthint"].isObject())
        condition.addGameActionToPublish(createTextHintFromJsonObject(data["texthint"].toObject(), firstMarker));
    if (secondMarker != NoMarker && data["destinationtexthint"].isObject()) {
        condition.addGameActionToPublish(
            createTextHintFromJsonObject(data["destinationtexthint"].toObject(), secondMarker));
    }
}

// Comparing

bool areEqual(const TContext& a, const TContext& b)
{
    return a && b ? a->equals(*b) : a == b;
}

bool areSamePlace(const TContext& a, const TContext& b)
{
    return a && b ? a->compareGameActionContexts(*b) : a == b;
}

bool match(const payload::TIntent& expected, const payload::TIntent& received)
{
    return *expected.intent == *received.intent;
}

bool match(const payload::TMove& expected, const payload::TMove& received)
{
    return areSamePlace(expected.locationContext, received.locationContext) &&
           areSamePlace(expected.targetLocationContext, received.targetLocationContext) &&
           areEqual(expected.objectContext, received.objectContext) && expected.count == received.count;
}

bool match(const payload::TCreature& expected, const payload::TCreature& received)
{
    return expected.creatureId == received.creatureId;
}

bool match(const payload::TObject& expected, const payload::TObject& received)
{
    return areEqual(expected.locationContext, received.locationContext) &&
           areEqual(expected.objectContext, received.objectContext);
}

bool match(const payload::TText& expected, const payload::TText& received)
{
    return expected.text == received.text;
}

bool match(const TGameActionUseWith& expected, const TGameActionUseWith& received)
{
    return areSamePlace(expected.locationContext, received.locationContext) &&
           areSamePlace(expected.targetLocationContext, received.targetLocationContext) &&
           areEqual(expected.objectContext, received.objectContext) &&
           areEqual(expected.targetObjectContext, received.targetObjectContext);
}

template <typename TContent>
bool compare(const IGameAction& expected, const IGameAction& received)
{
    return match(dynamic_cast<const TContent&>(expected), dynamic_cast<const TContent&>(received));
}

}

bool gameActionsMatch(const IGameAction& expected, const IGameAction& received)
{
    if (expected.getType() != received.getType())
        return false;
    switch (expected.getType()) {
    case EGameActionType::PlayerMovementIntent:
        return compare<payload::TIntent>(expected, received);
    case EGameActionType::MoveObject:
        return compare<payload::TMove>(expected, received);
    case EGameActionType::AttackCreature:
    case EGameActionType::StartTalkingToNPC:
        return compare<payload::TCreature>(expected, received);
    case EGameActionType::Use:
    case EGameActionType::OpenInNewWindow:
        return compare<payload::TObject>(expected, received);
    case EGameActionType::SendChatMessageToNpc:
        return compare<payload::TText>(expected, received);
    case EGameActionType::UseWith:
        return compare<TGameActionUseWith>(expected, received);
    default:
        return false;
    }
}

TSessiondumpHintCondition::TSessiondumpHintCondition(std::shared_ptr<IGameAction> expectedGameAction)
    : TSessiondumpHintBase(ESessiondumpHintType::Condition), expectedGameAction(std::move(expectedGameAction))
{
}

std::shared_ptr<TSessiondumpHintCondition> TSessiondumpHintCondition::createFromJsonObject(const QJsonObject& hint)
{
    const QString type = requiredString(hint, QLatin1String("conditiontype"));
    const QJsonObject data = requiredObject(hint, QLatin1String("conditiondata"));
    if (type == "AUTOWALK")
        return createAutowalkHintFromJsonObject(data);
    if (type == "MOVE")
        return createMoveHintFromJsonObject(data);
    if (type == "ATTACK")
        return createAttackOrGreetHintFromJsonObject(data, EGameActionType::AttackCreature);
    if (type == "GREET")
        return createAttackOrGreetHintFromJsonObject(data, EGameActionType::StartTalkingToNPC);
    if (type == "USE")
        return createUseHintFromJsonObject(data, EGameActionType::Use);
    if (type == "OPEN_IN_NEW_WINDOW")
        return createUseHintFromJsonObject(data, EGameActionType::OpenInNewWindow);
    if (type == "TALK")
        return createTalkHintFromJsonObject(data);
    if (type == "USE_WITH")
        return createUseWithHintFromJsonObject(data);
    return nullptr;
}

std::shared_ptr<TSessiondumpHintCondition>
TSessiondumpHintCondition::createAutowalkHintFromJsonObject(const QJsonObject& data)
{
    const auto location = requiredLocation(data, "coordinate");
    if (location->getLocationType() != IGameActionContext::WorldMapCoordinate)
        throwInvalidHint();
    // As a click on the map asks for it; the minimap's way of walking doesn't count.
    constexpr bool StepsOntoDestination = true;
    const auto condition = std::make_shared<TSessiondumpHintCondition>(
        makeTargetCoordinateMovementAction(*coordinateOf(*location), StepsOntoDestination));
    addTextHintsFromJsonObject(data, *condition, addMarker(*condition, location));
    return condition;
}

std::shared_ptr<TSessiondumpHintCondition>
TSessiondumpHintCondition::createMoveHintFromJsonObject(const QJsonObject& data)
{
    const auto source = requiredLocation(data, "source");
    const auto destination = requiredLocation(data, "destination");
    const auto amount = quint8(requiredInteger(data, QLatin1String("amount")));
    const auto condition = std::make_shared<TSessiondumpHintCondition>(
        makeGameAction<TGameActionMoveObject>(source, requiredObjectType(data, "objecttypeid"), amount, destination));

    const int sourceMarker = addMarker(*condition, source);
    const int destinationMarker = addMarker(*condition, destination);
    condition->addGameActionToPublish(
        makeGameAction<TGameActionAddMouseTrailHintAtTutorialMarker>(sourceMarker, destinationMarker, DragAnimation));
    addTextHintsFromJsonObject(data, *condition, sourceMarker, destinationMarker);
    return condition;
}

std::shared_ptr<TSessiondumpHintCondition>
TSessiondumpHintCondition::createAttackOrGreetHintFromJsonObject(const QJsonObject& data, int actionType)
{
    const auto creatureId = quint32(requiredInteger(data, QLatin1String("creatureid")));
    std::shared_ptr<IGameAction> expected;
    if (actionType == EGameActionType::AttackCreature)
        expected = makeGameAction<TGameActionCreature>(actionType, creatureId);
    else if (actionType == EGameActionType::StartTalkingToNPC)
        expected = makeGameAction<TGameActionStartTalkingToNPC>(creatureId);
    else
        throw std::invalid_argument(
            "TSessiondumpHintCondition::createAttackOrGreetHintFromJsonObject: Invalid game action type");

    const auto condition = std::make_shared<TSessiondumpHintCondition>(expected);
    const auto creature = std::make_shared<TObjectCreatureGameActionContext>(creatureId);
    const int onMap = addMarker(*condition, std::make_shared<TLocationWorldMapGameActionContext>(), creature);
    const int inBattleList = addMarker(*condition, std::make_shared<TLocationBattleListGameActionContext>(), creature);
    constexpr bool HasBorder = true;
    condition->addGameActionToPublish(
        makeGameAction<TGameActionAddHintAtTutorialMarker>(inBattleList, QString(), QString(DefaultAnchor), HasBorder));
    addTextHintsFromJsonObject(data, *condition, onMap, inBattleList);
    return condition;
}

std::shared_ptr<TSessiondumpHintCondition>
TSessiondumpHintCondition::createUseHintFromJsonObject(const QJsonObject& data, int actionType)
{
    const auto location = requiredLocation(data, "coordinate");
    const auto object = requiredObjectType(data, "usetypeid");
    std::shared_ptr<IGameAction> expected;
    if (actionType == EGameActionType::Use)
        expected = makeGameAction<TGameActionUse>(location, object);
    else if (actionType == EGameActionType::OpenInNewWindow)
        expected = makeGameAction<TGameActionOpenInNewWindow>(location, object);
    else
        throw std::invalid_argument("TSessiondumpHintCondition::createUseHintFromJsonObject: Invalid game action type");

    const auto condition = std::make_shared<TSessiondumpHintCondition>(expected);
    addTextHintsFromJsonObject(data, *condition, addMarker(*condition, location));
    return condition;
}

std::shared_ptr<TSessiondumpHintCondition>
TSessiondumpHintCondition::createTalkHintFromJsonObject(const QJsonObject& data)
{
    const QString text = requiredString(data, QLatin1String("text"));
    const auto condition =
        std::make_shared<TSessiondumpHintCondition>(makeGameAction<TGameActionSendChatMessageToNpc>(text));
    const int keyword = addMarker(*condition, std::make_shared<TLocationNPCChatKeywordGameActionContext>(text));
    addTextHintsFromJsonObject(data, *condition, keyword);
    return condition;
}

std::shared_ptr<TSessiondumpHintCondition>
TSessiondumpHintCondition::createUseWithHintFromJsonObject(const QJsonObject& data)
{
    const auto source = requiredLocation(data, "coordinate");
    const auto target = requiredLocation(data, "multiusetarget");
    const auto expected = std::make_shared<TGameActionUseWith>(source, requiredObjectType(data, "objecttypeid"));
    expected->setTarget(target, requiredObjectType(data, "targettypeid"));

    const auto condition = std::make_shared<TSessiondumpHintCondition>(expected);
    const int sourceMarker = addMarker(*condition, source);
    const int targetMarker = addMarker(*condition, target);
    addTextHintsFromJsonObject(data, *condition, sourceMarker);
    condition->addGameActionToPublish(
        makeGameAction<TGameActionAddMouseTrailHintAtTutorialMarker>(sourceMarker, targetMarker, UseWithAnimation));
    return condition;
}

TGameActions TSessiondumpHintCondition::takeGameActionsToPublish()
{
    switch (state) {
    case EConditionState::NotStarted:
        state = EConditionState::WaitingForGameAction;
        return gameActionsToPublish;
    case EConditionState::WaitingForGameAction:
        return {};
    case EConditionState::Fulfilled:
        setFinished();
        return {makeGameAction<TGameActionRemoveAllTutorialMarkers>()};
    }
    return {};
}

void TSessiondumpHintCondition::handleGameAction(const IGameAction& gameAction)
{
    if (state == EConditionState::WaitingForGameAction && gameActionsMatch(*expectedGameAction, gameAction))
        state = EConditionState::Fulfilled;
}

void TSessiondumpHintCondition::addGameActionToPublish(std::shared_ptr<IGameAction> gameAction)
{
    gameActionsToPublish.push_back(std::move(gameAction));
}

}
