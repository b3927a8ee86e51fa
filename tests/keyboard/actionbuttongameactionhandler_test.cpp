#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "keyboard/actionbuttongameactionhandler.h"

#include <gtest/gtest.h>

using namespace velmo::config;
using namespace velmo::input;
using namespace velmo::keyboard;

TEST(ActionButtonGameActionHandler, PublishesWhatTheButtonIsSetTo)
{
    const auto options = std::make_shared<TClientOptions>();
    THotkeySet hotkeys = options->getCurrentHotkeySet();
    hotkeys.actionBars.clear();
    hotkeys.actionBarMapping(1, 0).chatText = "heal me";
    hotkeys.actionBarMapping(1, 1).chatText = "hello";
    hotkeys.actionBarMapping(2, 0).action = "no such action";
    options->storeCurrentHotkeySet(hotkeys);

    TActionButtonGameActionHandler handler(options, [](const QString& text) { return text.startsWith("heal"); });
    std::shared_ptr<TGameActionSetCurrentChatChannelInputText> published;
    QObject::connect(&handler, &TActionButtonGameActionHandler::publishGameAction, [&](const auto& action) {
        published = std::dynamic_pointer_cast<TGameActionSetCurrentChatChannelInputText>(action);
    });
    const auto press = [&](quint8 bar, int button) {
        published = nullptr;
        handler.handleGameAction(std::make_shared<TGameActionActionButtonTriggered>(bar, button));
        return published;
    };

    ASSERT_TRUE(press(1, 0));
    EXPECT_TRUE(published->inLocalChat);
    ASSERT_TRUE(press(1, 1));
    EXPECT_EQ(published->text, "hello");
    EXPECT_FALSE(published->inLocalChat);
    EXPECT_FALSE(press(2, 0));
    EXPECT_FALSE(press(3, 0));
    handler.handleGameAction(nullptr);
}

TEST(ActionButtonGameActionHandler, FollowsButtonsThatTriggerOthersButNotInARing)
{
    const auto options = std::make_shared<TClientOptions>();
    THotkeySet hotkeys = options->getCurrentHotkeySet();
    hotkeys.actionBars.clear();
    hotkeys.actionBarMapping(1, 1).action = actionButtonTriggerActionName(1, 1);
    hotkeys.actionBarMapping(1, 2).action = actionButtonTriggerActionName(1, 3);
    hotkeys.actionBarMapping(1, 3).action = actionButtonTriggerActionName(1, 2);
    hotkeys.actionBarMapping(1, 4).action = actionButtonTriggerActionName(1, 5);
    hotkeys.actionBarMapping(1, 5).action = "ShowQuestlog";
    options->storeCurrentHotkeySet(hotkeys);

    TActionButtonGameActionHandler handler(options, [](const QString&) { return false; });
    std::vector<int> published;
    // As the router does.
    QObject::connect(&handler, &TActionButtonGameActionHandler::publishGameAction, [&](const auto& action) {
        published.push_back(action->getType());
        handler.handleGameAction(action);
    });
    for (int button = 1; button <= 4; ++button)
        handler.handleGameAction(std::make_shared<TGameActionActionButtonTriggered>(1, button));
    EXPECT_EQ(published, std::vector<int>({EGameActionType::ShowQuestlog}));
}
