#include "chat/chatmodemanager.h"
#include "input/gameactions.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::chat;
using velmo::input::TGameActionSimple;
using velmo::input::TGameActionSwitchChatMode;

TEST(ChatModeManager, ChangesOnlyWhereARequestApplies)
{
    using EChatMode::Off, EChatMode::On, EChatMode::TemporarilyOn;
    const auto request = [](int mode) {
        return [mode](TChatModeManager& manager) {
            manager.handleGameAction(std::make_shared<TGameActionSwitchChatMode>(mode));
        };
    };
    const struct {
        const char* what;
        std::function<void(TChatModeManager&)> act;
        /// What becomes of the modes off, on and temporarily on.
        EChatMode after[3];
    } cases[] = {
        {"toggle", &TChatModeManager::toggleChatMode, {On, Off, Off}},
        {"leave temporary", &TChatModeManager::leaveTemporaryChatMode, {Off, On, Off}},
        {"switch on", &TChatModeManager::switchOnChatMode, {On, On, TemporarilyOn}},
        {"disconnect", &TChatModeManager::onCurrentGamesessionDisconnected, {Off, On, Off}},
        {"request off", request(0), {Off, Off, Off}},
        {"request on", request(1), {On, On, On}},
        {"request temporarily on", request(2), {TemporarilyOn, On, TemporarilyOn}},
        {"request nonsense", request(3), {Off, On, TemporarilyOn}},
        {"other action",
         [](auto& manager) { manager.handleGameAction(std::make_shared<TGameActionSimple>(60)); },
         {Off, On, TemporarilyOn}},
        {"no action", [](auto& manager) { manager.handleGameAction(nullptr); }, {Off, On, TemporarilyOn}},
    };
    for (const auto& c : cases) {
        for (const auto before : {Off, On, TemporarilyOn}) {
            TChatModeManager manager;
            manager.setChatMode(before);
            QSignalSpy changed(&manager, &TChatModeManager::chatModeChanged);
            c.act(manager);
            EXPECT_EQ(manager.getChatMode(), c.after[int(before)]) << c.what << " from " << int(before);
            EXPECT_EQ(changed.count(), manager.getChatMode() != before) << c.what << " from " << int(before);
        }
    }
}
