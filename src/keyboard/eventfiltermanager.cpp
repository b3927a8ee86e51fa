#include "keyboard/eventfiltermanager.h"

#include "keyboard/keyboardshortcuthandler.h"

#include <QCoreApplication>

namespace velmo::keyboard {

TEventFilterManager::TEventFilterManager(std::shared_ptr<TKeyboardShortcutHandler> shortcutHandler,
                                         std::shared_ptr<TKeyEventHandler> keyEventHandler,
                                         std::shared_ptr<TRecordKeyboardShortcutHandler> recordShortcutHandler)
    : shortcutHandler(std::move(shortcutHandler))
    , keyEventHandler(std::move(keyEventHandler))
    , recordShortcutHandler(std::move(recordShortcutHandler))
{
    connect(this->recordShortcutHandler.get(), &TRecordKeyboardShortcutHandler::shortcutPressed, this,
            &TEventFilterManager::keyboardShortcutRecorded);
}

TEventFilterManager::~TEventFilterManager() = default;

void TEventFilterManager::setDialogOpen(bool open, EDialogFocusOwner owner)
{
    dialogFocusOwners = open ? dialogFocusOwners | owner : dialogFocusOwners & ~owner;
    updateEventFilters();
    if (open)
        emit requestDialogFocus();
    else if (!isDialogOpen())
        emit releaseDialogFocus();
}

void TEventFilterManager::set(bool& flag, bool value)
{
    flag = value;
    updateEventFilters();
}

void TEventFilterManager::updateEventFilters()
{
    const bool isCovered = contextMenuOpen || tutorialOverlayOpen;
    const bool isGameListening = !isCovered && !recordingKeyboardShortcut;

    // The filter installed last sees an event first: a key that walks and is bound to an action does both.
    setInstalled(shortcutHandler->shortcutFilter(), keyboardShortcutsEnabled && isGameListening);
    shortcutHandler->setDialogOpen(isDialogOpen());
    const bool isPlayerWalking = playerMovementEnabled && isGameListening && !isDialogOpen();
    setInstalled(*keyEventHandler, isPlayerWalking);
    if (!isPlayerWalking)
        keyEventHandler->releaseKeys();

    setInstalled(*recordShortcutHandler, recordingKeyboardShortcut && !isCovered);
    // A dialog above the tutorial, such as the question whether to leave it, has its own keys.
    const bool isDialogAboveTutorial = dialogFocusOwners & EDialogFocusOwner::DialogStack;
    const bool isNobodyListening = contextMenuOpen || (tutorialOverlayOpen && !isDialogAboveTutorial);
    setInstalled(discardAllKeyboardInput, isNobodyListening && !recordingKeyboardShortcut);
    setInstalled(discardMouseButtons, discardUnhandledMouseButtons);
}

void TEventFilterManager::setInstalled(QObject& filter, bool install)
{
    // Installing a filter again would move it to the front.
    if (install && installedFilters.insert(&filter).second)
        QCoreApplication::instance()->installEventFilter(&filter);
    else if (!install && installedFilters.erase(&filter) > 0)
        QCoreApplication::instance()->removeEventFilter(&filter);
}

}
