#pragma once

#include "config/hotkeyoptions.h"
#include "shared/keyrepetition.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::chat {
class TChatModeManager;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::keyboard {

class TKeyboardShortcutHandler;

/// Takes the keys whose shortcut publishes an action.
class TKeyboardShortcutHandlerEventFilter : public QObject {
    Q_OBJECT

public:
    explicit TKeyboardShortcutHandlerEventFilter(TKeyboardShortcutHandler& handler) : handler(handler) {}

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    TKeyboardShortcutHandler& handler;
    shared::TKeyRepetition repetition;
};

/// Publishes the actions of the keys that the current hotkey preset binds, and changes the preset when an action asks
/// for it. Keys that walk are the business of TPlayerMovementInputInterpreter.
class TKeyboardShortcutHandler : public QObject {
    Q_OBJECT

public:
    TKeyboardShortcutHandler(std::shared_ptr<config::TClientOptions> clientOptions,
                             std::shared_ptr<chat::TChatModeManager> chatModeManager,
                             std::shared_ptr<shared::IClockService> clock);
    ~TKeyboardShortcutHandler() override;

    void switchToHotkeySet(const QString& name, bool showStatusMessage);
    void switchToNextHotkeyPreset() { switchHotkeyPreset(1); }
    void switchToPreviousHotkeyPreset() { switchHotkeyPreset(-1); }

    /// Whether an action was published.
    bool handleShortcut(const QKeySequence& keySequence, bool isAutoRepeat);
    /// While a dialog is open, only actions that allow it are published.
    void setDialogOpen(bool open) { isDialogOpen = open; }

    QObject& shortcutFilter() { return filter; }

public slots:
    void handleGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);
    void onHotkeyOptionsChanged();

signals:
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);

private:
    bool isRepetitionDue(const QKeySequence& keySequence, int actionType);
    void switchHotkeyPreset(int step);
    void announceHotkeyPreset(const QString& name, bool showStatusMessage);

    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<chat::TChatModeManager> chatModeManager;
    std::shared_ptr<shared::IClockService> clock;
    TKeyboardShortcutHandlerEventFilter filter{*this};
    std::map<QKeySequence, config::THotkeyActionSetting> bindings;
    /// In milliseconds of the clock, when a held key last had its action repeated.
    std::map<QKeySequence, qint64> lastRepetitions;
    bool isDialogOpen = false;
};

}
