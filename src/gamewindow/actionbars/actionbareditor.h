#pragma once

#include "gamewindow/actionbars/assignactiondialogcontrollers.h"
#include "gamewindow/actionbars/recordkeyboardshortcutdialogcontroller.h"

namespace velmo::chat {
class TChatModeManager;
}
namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

class TActionButtonController;

/// What the action bars need of the client.
struct TActionBarServices {
    std::shared_ptr<config::TClientOptions> options;
    std::shared_ptr<chat::TChatModeManager> chatModeManager;
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    QQmlEngine* engine = nullptr;
    /// Dialogs and dragged buttons stand in it.
    QQuickItem* gameWindowQuickItem = nullptr;

    bool isChatOn() const;
    /// In the current preset and chat mode.
    std::vector<QKeySequence> hotkeysOf(int bar, TActionButtonID button) const;
};

/// The ways in which the player changes one action bar: the menu of a button, its four dialogs, and what is dropped on
/// it. All of them only write the current hotkey preset; the bar follows that.
class TActionBarEditor : public QObject {
    Q_OBJECT

public:
    TActionBarEditor(quint8 actionBarId, TActionBarServices services);

    /// Closes the dialogs.
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) { objectDialog.handleGameAction(action); }
    /// The button lives as long as this editor.
    void onRequestContextMenu(const TActionButtonController& button);

public slots:
    /// Takes the object that is being dragged. With Alt held, no dialog asks how it is used.
    void onDropped(int ButtonId);
    void onSpellIconDropped(int ButtonId, int SpellEnumId);
    void onSwapActions(int SourceActionBarId, int SourceButtonId, int DestinationActionBarId, int DestinationButtonId);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void onOpenAssignSpellActionDialog(const TActionButtonController& button);
    void onOpenAssignObjectActionDialog(const TActionButtonController& button);
    void onOpenAssignTextActionDialog(const TActionButtonController& button);
    void onAssignHotkey(const TActionButtonController& button);
    void onClearAction(const TActionButtonController& button);

    void onRequestAssignSpell(TActionButtonID button, game::ESpell spell, const QString& parameters);
    void onRequestAssignText(TActionButtonID button, const QString& text, bool sendAutomatically);
    void onRequestAssignObject(TActionButtonID button, const appearances::TObjectAppearanceInstanceKey& object,
                               config::EHotkeyUseObjectType useType, bool useEquipSmartMode);
    void onAssignSelectedKeySequenceToActionButton(const QKeySequence& keySequence);

    void changePreset(const std::function<void(config::THotkeySet&)>& change);
    /// Empty for none.
    QKeySequence firstHotkeyOf(TActionButtonID button) const;

    const quint8 actionBarId;
    const TActionBarServices services;
    std::shared_ptr<game::IGameSession> gameSession;
    TAssignSpellActionDialogController spellDialog;
    TAssignObjectActionDialogController objectDialog;
    TAssignTextActionDialogController textDialog;
    TRecordKeyboardShortcutDialogController recordShortcutDialog;
    TActionButtonID hotkeyRecordingButtonId = 0;
};

}
