#pragma once

#include "chat/chatmodemanager.h"
#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "keyboard/eventfiltermanager.h"
#include "keyboard/keyboardinputtogameactionconverter.h"
#include "keyboard/keyboardshortcuthandler.h"
#include "keyboard/keyboardstatusstorage.h"
#include "keyboard/playermovementinputinterpreter.h"
#include "manualclock.h"

#include <gtest/gtest.h>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>

/// A window whose focused item takes no key, so that the application sees each one several times, with the event
/// filters for hotkeys and for walking. Collects what the keys lead to.
class GameKeyboard : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        if (QQuickWindow::sceneGraphBackend().isEmpty())
            QQuickWindow::setSceneGraphBackend(QSGRendererInterface::Software);
    }

    GameKeyboard()
    {
        using namespace velmo;
        QObject::connect(shortcuts.get(), &keyboard::TKeyboardShortcutHandler::publishGameAction,
                         [this](const auto& action) { actions.push_back(action); });
        QObject::connect(storage.get(), &keyboard::TKeyboardStatusStorage::changed, [this] {
            if (const auto intent = converter.nextChangedMovementIntent())
                intents.push_back(intent);
        });

        auto* parent = new QQuickItem(window.contentItem());
        auto* item = new QQuickItem(parent);
        item->forceActiveFocus();
        window.show();
        window.requestActivate();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window, 60'000));

        filters.setKeyboardShortcutsEnabled(true);
        filters.setPlayerMovementEnabled(true);
    }

    void press(int key, Qt::KeyboardModifiers modifiers = {}) { sendKey(true, key, modifiers, false); }
    void repeat(int key, Qt::KeyboardModifiers modifiers = {}) { sendKey(true, key, modifiers, true); }
    void release(int key, Qt::KeyboardModifiers modifiers = {}) { sendKey(false, key, modifiers, false); }

    /// Of the actions since the last call.
    std::vector<int> takeActionTypes()
    {
        std::vector<int> types;
        for (const auto& action : std::exchange(actions, {}))
            types.push_back(action->getType());
        return types;
    }

    /// The intents since the last call: "go 0" for a direction, "turn 1" for a rotation, or "stop".
    QStringList takeIntents()
    {
        using namespace velmo::input;
        QStringList texts;
        for (const auto& intent : std::exchange(intents, {})) {
            if (const auto* go = dynamic_cast<const TMovementIntentDirection*>(intent.get()))
                texts.append(QStringLiteral("go %1").arg(int(go->direction)));
            else if (const auto* turn = dynamic_cast<const TMovementIntentRotate*>(intent.get()))
                texts.append(QStringLiteral("turn %1").arg(int(turn->direction)));
            else
                texts.append("stop");
        }
        return texts;
    }

    void bind(const QString& keySequence, const velmo::config::THotkeyActionSetting& setting, bool isChatOn = false)
    {
        auto set = options->getCurrentHotkeySet();
        set.bindings(isChatOn).push_back({QKeySequence(keySequence), setting});
        options->storeCurrentHotkeySet(set);
    }
    void bind(const QString& keySequence, const QString& action, bool isChatOn = false)
    {
        velmo::config::THotkeyActionSetting setting;
        setting.action = action;
        bind(keySequence, setting, isChatOn);
    }

    std::shared_ptr<velmo::config::TClientOptions> options = std::make_shared<velmo::config::TClientOptions>();
    std::shared_ptr<velmo::chat::TChatModeManager> chatMode = std::make_shared<velmo::chat::TChatModeManager>();
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<velmo::keyboard::TKeyboardStatusStorage> storage =
        std::make_shared<velmo::keyboard::TKeyboardStatusStorage>();
    std::shared_ptr<velmo::keyboard::TKeyboardShortcutHandler> shortcuts =
        std::make_shared<velmo::keyboard::TKeyboardShortcutHandler>(options, chatMode, clock);
    std::shared_ptr<velmo::keyboard::TRecordKeyboardShortcutHandler> recorder =
        std::make_shared<velmo::keyboard::TRecordKeyboardShortcutHandler>();
    velmo::keyboard::TEventFilterManager filters{
        shortcuts, std::make_shared<velmo::keyboard::TKeyEventHandler>(storage), recorder};
    velmo::keyboard::TKeyboardInputToGameActionConverter converter{
        std::make_shared<velmo::keyboard::TPlayerMovementInputInterpreter>(storage, options, chatMode)};
    QQuickWindow window;

    std::vector<std::shared_ptr<velmo::input::IGameAction>> actions;
    std::vector<std::shared_ptr<velmo::input::TPlayerMovementIntent>> intents;

private:
    void sendKey(bool isPress, int key, Qt::KeyboardModifiers modifiers, bool isAutoRepeat)
    {
        qt_handleKeyEvent(&window, isPress ? QEvent::KeyPress : QEvent::KeyRelease, key, modifiers, {}, isAutoRepeat);
        QCoreApplication::processEvents();
    }
};
