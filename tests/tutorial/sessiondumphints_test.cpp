#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesmanager.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "tutorial/sessiondumphintcondition.h"
#include "tutorial/sessiondumphints.h"
#include "tutorial/sessiondumphintsprocessor.h"

#include <gmock/gmock.h>
#include <QJsonDocument>
#include <QSignalSpy>

using namespace velmo::input;
using namespace velmo::tutorial;
using testing::ElementsAre;

namespace {

const QString Outfits = R"("outfit": {
    "male": {"id": 65537, "head": 200, "torso": 1, "legs": 2, "detail": 3, "addons": 3},
    "female": {"id": 2, "head": 4.0, "torso": 5, "legs": 6, "detail": 7, "addons": 4}})";

std::shared_ptr<TSessiondumpHints> readHints(const QString& actions)
{
    return std::make_shared<TSessiondumpHints>(
        QJsonDocument::fromJson(QString("{%1, \"actions\": %2}").arg(Outfits, actions).toUtf8()));
}

std::shared_ptr<TSessiondumpHintCondition> readCondition(const QString& type, const QString& data)
{
    const auto hints = readHints(
        QString(R"({"0": [{"type": "CONDITION", "conditiontype": "%1", "conditiondata": %2}]})").arg(type, data));
    return std::dynamic_pointer_cast<TSessiondumpHintCondition>(hints->getFirstUnfinishedHint());
}

std::vector<int> typesOf(const TGameActions& actions)
{
    std::vector<int> types;
    std::ranges::transform(actions, std::back_inserter(types), &IGameAction::getType);
    return types;
}

template <typename TContext, typename... Values>
std::shared_ptr<IGameActionContext> at(Values... values)
{
    return std::make_shared<TContext>(values...);
}
std::shared_ptr<IGameActionContext> field(int x, int y)
{
    return at<TLocationWorldMapCoordinateContext>(velmo::worldmap::TWorldMapCoordinate{x, y, 7});
}
std::shared_ptr<IGameActionContext> thingOnField(int x, int y, int stackPosition)
{
    return at<TLocationWorldMapCoordinateWithStackPositionContext>(velmo::worldmap::TWorldMapCoordinate{x, y, 7},
                                                                   stackPosition);
}
std::shared_ptr<IGameActionContext> thing(quint16 typeId)
{
    return at<TObjectApperanceTypeGameActionContext>(typeId);
}

}

TEST(SessiondumpHints, RefuseDocumentsThatAreNotAsTheyShouldBe)
{
    const struct {
        QString actions;
        const char* error;
    } cases[] = {
        {"[]", "Invalid sessiondump hints json document"},
        {R"({"5": {}})", "Invalid sessiondump hints json document"},
        {R"({"5": [7]})", "Invalid sessiondump hints json document"},
        {R"({"-5": []})", "Invalid timeststamp in sessiondump hints json document"},
        {R"({"1.5": []})", "Invalid timeststamp in sessiondump hints json document"},
        {R"({"5": [{}]})", "Invalid sessiondump hint json object"},
        {R"({"5": [{"type": "SKIP_TO", "skiptotimestamp": 1.5}]})", "Invalid sessiondump hint json object"},
        {R"({"5": [{"type": "CONDITION", "conditiontype": "DANCE"}]})", "Invalid sessiondump hint json object"},
        {R"({"5": [{"type": "CONDITION", "conditiontype": "AUTOWALK",
            "conditiondata": {"coordinate": {"x": 1, "y": 2, "z": 7, "stackposition": 0}}}]})",
         "Invalid sessiondump hint json object"},
        {R"({"5": [{"type": "CONDITION", "conditiontype": "TALK", "conditiondata": {"text": "hi", "texthint": {}}}]})",
         "Invalid sessiondump hint json object"},
    };
    for (const auto& c : cases) {
        try {
            readHints(c.actions);
            ADD_FAILURE() << "accepted " << c.actions.toStdString();
        } catch (const std::invalid_argument& error) {
            EXPECT_STREQ(error.what(), c.error) << c.actions.toStdString();
        }
    }
    EXPECT_THROW(TSessiondumpHints{QJsonDocument()}, std::invalid_argument);
    EXPECT_THROW(TSessiondumpHints(QJsonDocument::fromJson(R"({"outfit": {"male": {}}, "actions": {}})")),
                 std::invalid_argument);
}

TEST(SessiondumpHints, StandInTheOrderOfTheirTimesThenOfTheDocument)
{
    const auto hints = readHints(R"({
        "100": [{"type": "SKIP_TO", "skiptotimestamp": 300}],
        "20": [{"type": "TUTORIAL_PROGRESS", "tutorialprogress": "b"}, {"type": "UNHEARD_OF"},
               {"type": "SWITCH_CHANNEL", "channelid": 7}],
        "020": [{"type": "TUTORIAL_PROGRESS", "tutorialprogress": "a"}]})");
    std::vector<qint64> times;
    std::vector<ESessiondumpHintType> types;
    for (const auto& hint : hints->getHints()) {
        times.push_back(hint->getTimestamp());
        types.push_back(hint->getHintType());
    }
    using enum ESessiondumpHintType;
    EXPECT_THAT(times, ElementsAre(20, 20, 20, 100));
    EXPECT_THAT(types, ElementsAre(TutorialProgress, TutorialProgress, SwitchChannel, SkipTo));
    const auto first = hints->getHints()[0]->takeGameActionsToPublish();
    EXPECT_EQ(dynamic_cast<const TGameActionTutorialProgress&>(*first.at(0)).text, "a");

    hints->finishHintsBefore(100);
    EXPECT_EQ(hints->getFirstUnfinishedHint(), hints->getHints().back());
    EXPECT_FALSE(readHints("{}")->getFirstUnfinishedHint());
}

TEST(SessiondumpHintCondition, MarksPlacesAndExplainsThem)
{
    using namespace EGameActionType;
    constexpr int Marker = AddGUITutorialMarker;
    constexpr int Text = AddHintAtTutorialMarker;
    constexpr int Trail = AddMouseTrailHintAtTutorialMarker;
    const QString texts = R"("texthint": {"text": "a<img src='file:///b.png'>"}, "destinationtexthint": {"text": "b"})";
    const QString field = R"({"x": 1, "y": 2, "z": 7})";
    const struct {
        const char* type;
        QString data;
        std::vector<int> published;
    } cases[] = {
        {"AUTOWALK", R"("coordinate": %1)", {Marker, Text}},
        {"MOVE",
         R"("source": %1, "destination": %1, "objecttypeid": 3, "amount": 1)",
         {Marker, Marker, Trail, Text, Text}},
        {"ATTACK", R"("creatureid": 4294967295)", {Marker, Marker, Text, Text, Text}},
        {"GREET", R"("creatureid": 5)", {Marker, Marker, Text, Text, Text}},
        {"USE", R"("usetypeid": 3, "coordinate": %1)", {Marker, Text}},
        {"OPEN_IN_NEW_WINDOW", R"("usetypeid": 3, "coordinate": %1)", {Marker, Text}},
        {"TALK", R"("text": "job")", {Marker, Text}},
        {"USE_WITH",
         R"("objecttypeid": 3, "targettypeid": 4, "coordinate": %1, "multiusetarget": %1)",
         {Marker, Marker, Text, Trail}},
    };
    for (const auto& c : cases) {
        const QString data = "{" + QString(c.data).replace("%1", field) + ", " + texts + "}";
        const auto condition = readCondition(c.type, data);
        const auto published = condition->takeGameActionsToPublish();
        EXPECT_EQ(typesOf(published), c.published) << c.type;
        EXPECT_TRUE(condition->takeGameActionsToPublish().empty()) << "waits now";

        const int firstMarker = dynamic_cast<const TGameActionAddGUITutorialMarker&>(*published[0]).markerId;
        const auto text = std::ranges::find_if(published, [&](const auto& action) {
            const auto* hint = dynamic_cast<const TGameActionAddHintAtTutorialMarker*>(action.get());
            return hint && hint->markerId == firstMarker;
        });
        ASSERT_NE(text, published.end());
        const auto& hint = dynamic_cast<const TGameActionAddHintAtTutorialMarker&>(**text);
        EXPECT_TRUE(hint.showBorder);
        EXPECT_EQ(hint.textAnchor, "topLeft");
        EXPECT_EQ(hint.htmlText, "a");
    }
    EXPECT_FALSE(readCondition("DANCE", "{}"));
}

TEST(SessiondumpHintCondition, IsFulfilledOnlyByWhatItAskedFor)
{
    using TChat = TGameActionSendChatMessageToNpc;
    using TAt = TLocationContainerWithSlotGameActionContext;
    using TWorn = TLocationInventoryGameActionContext;
    const auto useWith = [](const auto& place, const auto& targetPlace, quint16 target) {
        const auto action = std::make_shared<TGameActionUseWith>(place, thing(3));
        if (targetPlace)
            action->setTarget(targetPlace, thing(target));
        return action;
    };
    const std::shared_ptr<IGameActionContext> nowhere;
    const struct {
        const char* type;
        const char* data;
        std::shared_ptr<IGameAction> wrong;
        std::shared_ptr<IGameAction> right;
    } cases[] = {
        {"AUTOWALK", R"({"coordinate": {"x": 1, "y": 2, "z": 7}})",
         makeTargetCoordinateMovementAction({1, 2, 7}, false), makeTargetCoordinateMovementAction({1, 2, 7}, true)},
        {"MOVE", R"({"objecttypeid": 3, "amount": 300, "source": {"x": 1, "y": 2, "z": 7},
                     "destination": {"x": 65535, "y": 70, "z": 2}})",
         makeGameAction<TGameActionMoveObject>(field(1, 2), thing(3), quint8(43), at<TAt>(quint8(6), 2)),
         makeGameAction<TGameActionMoveObject>(thingOnField(1, 2, 4), thing(3), quint8(44), at<TAt>(quint8(6), 2))},
        {"ATTACK", R"({"creatureid": 5})", makeGameAction<TGameActionCreature>(EGameActionType::AttackCreature, 6u),
         makeGameAction<TGameActionCreature>(EGameActionType::AttackCreature, 5u)},
        {"GREET", R"({"creatureid": 5})", makeGameAction<TGameActionCreature>(EGameActionType::AttackCreature, 5u),
         makeGameAction<TGameActionStartTalkingToNPC>(5u)},
        {"USE", R"({"usetypeid": 3, "coordinate": {"x": 65535, "y": 3, "z": 0}})",
         makeGameAction<TGameActionUse>(at<TWorn>(3), thing(4)),
         makeGameAction<TGameActionUse>(at<TWorn>(3), thing(3))},
        {"OPEN_IN_NEW_WINDOW", R"({"usetypeid": 3, "coordinate": {"x": 1, "y": 2, "z": 7, "stackposition": 1}})",
         makeGameAction<TGameActionOpenInNewWindow>(field(1, 2), thing(3)),
         makeGameAction<TGameActionOpenInNewWindow>(thingOnField(1, 2, 1), thing(3))},
        {"TALK", R"({"text": "job"})", makeGameAction<TChat>(QString("Job")), makeGameAction<TChat>(QString("job"))},
        {"USE_WITH", R"({"objecttypeid": 3, "targettypeid": 4, "coordinate": {"x": 1, "y": 2, "z": 7},
                         "multiusetarget": {"x": 2, "y": 2, "z": 7}})",
         useWith(field(1, 2), nowhere, 4), useWith(thingOnField(1, 2, 3), thingOnField(2, 2, 1), 4)},
    };
    for (const auto& c : cases) {
        const auto condition = readCondition(c.type, c.data);
        condition->handleGameAction(*c.right);
        condition->takeGameActionsToPublish();
        EXPECT_TRUE(condition->takeGameActionsToPublish().empty()) << c.type << " was done before it was asked for";
        condition->handleGameAction(*c.wrong);
        EXPECT_TRUE(condition->takeGameActionsToPublish().empty()) << c.type << " was done wrong";

        condition->handleGameAction(*c.right);
        EXPECT_THAT(typesOf(condition->takeGameActionsToPublish()),
                    ElementsAre(EGameActionType::RemoveAllTutorialMarkers))
            << c.type;
        EXPECT_TRUE(condition->isFinished());
    }
}

TEST(SessiondumpHintsProcessor, SkipsWhatLiesBeforeTheTarget)
{
    const auto hints = readHints(R"({
        "5": [{"type": "CONDITION", "conditiontype": "TALK", "conditiondata": {"text": "hi"}}],
        "10": [{"type": "CONDITION", "conditiontype": "TALK", "conditiondata": {"text": "bye"}}]})");
    TSessiondumpHintsProcessor processor(hints);
    const auto first = processor.getCurrentHint();
    first->takeGameActionsToPublish();

    processor.handleGameAction(nullptr);
    processor.handleGameAction(makeGameAction<TGameActionSessiondumpSkipTo>(5));
    EXPECT_EQ(processor.getCurrentHint(), first);

    processor.handleGameAction(makeGameAction<TGameActionSessiondumpSkipTo>(10));
    ASSERT_EQ(processor.getCurrentHint(), hints->getHints()[1]);
    processor.getCurrentHint()->takeGameActionsToPublish();
    processor.handleGameAction(makeGameAction<TGameActionSendChatMessageToNpc>(QString("bye")));
    EXPECT_FALSE(processor.getCurrentHint()->takeGameActionsToPublish().empty()) << "the processor passes actions on";

    processor.updateCurrentHint();
    EXPECT_FALSE(processor.getCurrentHint());
    processor.handleGameAction(makeGameAction<TGameActionSendChatMessageToNpc>(QString("bye")));
}

TEST(SessiondumpHints, DressThePlayerWithinThePalette)
{
    using namespace velmo::appearances;
    struct TFactory : TAppearanceInstanceFactory {
        TFactory() : TAppearanceInstanceFactory(std::make_shared<TAppearancesManager>()) {}
        std::shared_ptr<TOutfitAppearanceInstance> createOutfitById(quint16 typeId, ECreatureLookDirection,
                                                                    const TOutfitConfiguration& configuration,
                                                                    qint64) const override
        {
            made = {typeId, configuration};
            return nullptr;
        }
        mutable std::pair<quint16, TOutfitConfiguration> made;
    } factory;

    const auto hints = readHints("{}");
    hints->createPlayerOutfit(true, factory);
    EXPECT_EQ(factory.made, std::pair(quint16(1), TOutfitConfiguration{0, 1, 2, 3, true, true}));
    hints->createPlayerOutfit(false, factory);
    EXPECT_EQ(factory.made, std::pair(quint16(2), TOutfitConfiguration{4, 5, 6, 7, false, false}));
}
