#pragma once

#include "keyboard/keyboardeventfilters.h"

#include <set>

namespace velmo::keyboard {

class TKeyboardShortcutHandler;

/// Installs and removes event filters, so that keys go to the game, to a dialog, to the context menu or to the player's
/// choice of a shortcut. Its users tell it what is open.
class TEventFilterManager : public QObject {
    Q_OBJECT

public:
    /// Each one speaks for itself: walking and most hotkeys rest while any of them holds the keyboard.
    enum EDialogFocusOwner { DialogStack = 1, DepotSearch = 2 };

    TEventFilterManager(std::shared_ptr<TKeyboardShortcutHandler> shortcutHandler,
                        std::shared_ptr<TKeyEventHandler> keyEventHandler,
                        std::shared_ptr<TRecordKeyboardShortcutHandler> recordShortcutHandler);
    ~TEventFilterManager() override;

    void setKeyboardShortcutsEnabled(bool enabled) { set(keyboardShortcutsEnabled, enabled); }
    void setPlayerMovementEnabled(bool enabled) { set(playerMovementEnabled, enabled); }
    void setRecordingKeyboardShortcut(bool recording) { set(recordingKeyboardShortcut, recording); }
    void setContextMenuOpen(bool open) { set(contextMenuOpen, open); }
    void setTutorialOverlayOpen(bool open) { set(tutorialOverlayOpen, open); }
    void setDiscardUnhandledMouseButtons(bool discard) { set(discardUnhandledMouseButtons, discard); }
    /// Emits requestDialogFocus or, when nobody holds the keyboard any more, releaseDialogFocus.
    void setDialogOpen(bool open, EDialogFocusOwner owner = DialogStack);
    bool isDialogOpen() const { return dialogFocusOwners != 0; }

    const TDiscardAllKeyboardInputAndSignalEscapePressedEventFilter& discardAllFilter() const
    {
        return discardAllKeyboardInput;
    }

    /// From the discard-all filter to whatever closes with Escape. The context menu makes it and ends it.
    QMetaObject::Connection escapePressedConnection;

signals:
    void requestDialogFocus();
    void releaseDialogFocus();
    void keyboardShortcutRecorded(QKeySequence keySequence);

private:
    void set(bool& flag, bool value);
    void updateEventFilters();
    void setInstalled(QObject& filter, bool install);

    bool keyboardShortcutsEnabled = false;
    bool playerMovementEnabled = false;
    bool recordingKeyboardShortcut = false;
    bool contextMenuOpen = false;
    bool tutorialOverlayOpen = false;
    bool discardUnhandledMouseButtons = false;
    int dialogFocusOwners = 0;

    std::shared_ptr<TKeyboardShortcutHandler> shortcutHandler;
    std::shared_ptr<TKeyEventHandler> keyEventHandler;
    std::shared_ptr<TRecordKeyboardShortcutHandler> recordShortcutHandler;
    TDiscardAllKeyboardInputAndSignalEscapePressedEventFilter discardAllKeyboardInput;
    TDiscardUnhandledMouseButtonsEventFilter discardMouseButtons;
    std::set<QObject*> installedFilters;
};

}
