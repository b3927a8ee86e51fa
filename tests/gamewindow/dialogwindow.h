#pragma once

#include "chat/chatmodemanager.h"
#include "config/clientoptions.h"
#include "gallery/showndocument.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/dialogstackcontroller.h"
#include "keyboard/eventfiltermanager.h"
#include "keyboard/keyboardshortcuthandler.h"
#include "keyboard/keyboardstatusstorage.h"
#include "manualclock.h"

/// A window with a text field that has the keyboard, and everything that dialogs and the context menu need to open
/// over it.
class DialogWindow : public testing::Test {
protected:
    DialogWindow()
    {
        using namespace velmo::gamewindow;
        TDialogStackController::instance = std::make_shared<TDialogStackController>(filters);
        TContextMenuController::createInstance(view.engine(), window.root(), filters);
    }

    ~DialogWindow() override
    {
        using namespace velmo::gamewindow;
        TContextMenuController::instance.reset();
        TDialogStackController::instance.reset();
        deleteReleasedItems();
    }

    static void deleteReleasedItems() { QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); }

    velmo::gamewindow::TDialogStackController& stack() { return *velmo::gamewindow::TDialogStackController::instance; }
    velmo::gamewindow::TContextMenuController& menu() { return *velmo::gamewindow::TContextMenuController::instance; }

    /// The shields that are seen, of dialogs and of the context menu.
    std::vector<QQuickItem*> visibleShields() const
    {
        std::vector<QQuickItem*> shields;
        for (QQuickItem* item : window.root()->childItems())
            if (item->isVisible() && item->property("mouseShieldVisible").isValid())
                shields.push_back(item);
        return shields;
    }

    /// The item of the document in the only visible shield.
    QQuickItem* visibleContent() const
    {
        const auto shields = visibleShields();
        if (shields.size() != 1)
            return nullptr;
        const auto contents = shields[0]->findChild<QQuickItem*>("placeholder")->childItems();
        for (QQuickItem* content : contents)
            if (content->isVisible())
                return content;
        return nullptr;
    }

    /// The text of the button or field that has the keyboard.
    std::string focusedText() const
    {
        const QQuickItem* item = view.activeFocusItem();
        return item ? item->property("text").toString().toStdString() : "nothing";
    }

    bool hasFieldBelowKeyboard() const { return window.find("below")->hasActiveFocus(); }

    std::shared_ptr<velmo::config::TClientOptions> options = std::make_shared<velmo::config::TClientOptions>();
    std::shared_ptr<velmo::keyboard::TEventFilterManager> filters =
        std::make_shared<velmo::keyboard::TEventFilterManager>(
            std::make_shared<velmo::keyboard::TKeyboardShortcutHandler>(
                options, std::make_shared<velmo::chat::TChatModeManager>(), std::make_shared<TManualClock>()),
            std::make_shared<velmo::keyboard::TKeyEventHandler>(
                std::make_shared<velmo::keyboard::TKeyboardStatusStorage>()),
            std::make_shared<velmo::keyboard::TRecordKeyboardShortcutHandler>());
    TShownDocument window{QByteArray(R"(
        Item {
            width: 800
            height: 600
            VelmoTexture { anchors.fill: parent }
            VelmoTextField { objectName: "below"; x: 20; y: 20; width: 200; text: "below"; focus: true }
        })")};
    QQuickView& view = window.view;
};
