#pragma once

#include "gamewindow/actionbars/assignactiondialogcontrollers.h"
#include "gamewindow/actionbars/recordkeyboardshortcutdialogcontroller.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/messagedialogcontroller.h"
#include "shared/qmlsupport/orderedvectorabstractlistmodel.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// A line of the table of hotkeys: a heading, or something that keys can do.
struct THotkeyRow {
    static constexpr int KeyColumns = 2;

    QString heading = {};
    QString text = {};
    /// Tells of a key that always does it.
    QString fixedKey = {};
    config::THotkeyActionSetting setting = {};
    /// The first ones that do it, at most one for each column.
    std::vector<QKeySequence> keys = {};
    /// The text, the words of the spell and the keys.
    QString searchedText = {};

    /// A spell, an object or a text, which the player has added.
    bool isOwn() const { return heading.isEmpty() && setting.action.isEmpty(); }
    /// It waits for another key, or for its end.
    bool isIdle() const { return isOwn() && keys.empty(); }

    auto identifier() const
    {
        return std::tie(heading, setting.chatText, setting.sendAutomatically, setting.action, setting.useType,
                        setting.useObject, setting.liquidType, setting.useEquipSmartMode);
    }
    bool operator==(const THotkeyRow&) const = default;
};

class THotkeyRowModel : public shared::TOrderedVectorAbstractListModel<THotkeyRow> {
public:
    enum ERole { Heading = Qt::UserRole + 1, Text, FixedKey, FirstKey, SecondKey, IsIdle };

    using TOrderedVectorAbstractListModel::TOrderedVectorAbstractListModel;

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const THotkeyRow& row, int role) const override;
    /// Null for a heading and for a row that doesn't exist.
    const THotkeyRow* actionAt(int row) const;
};

/// The page of the options dialog on which keys are bound, in the current preset. It writes to the client options at
/// once.
class THotkeysPage : public QObject {
    Q_OBJECT
    Q_PROPERTY(QObject* rows READ getRows CONSTANT)
    Q_PROPERTY(QStringList presets READ getPresets NOTIFY changed)
    Q_PROPERTY(int currentPreset READ getCurrentPreset WRITE setCurrentPreset NOTIFY changed)
    Q_PROPERTY(bool choosesByVocation READ choosesByVocation WRITE setChoosesByVocation NOTIFY changed)
    Q_PROPERTY(bool isForChatOn MEMBER isForChatOn WRITE setForChatOn NOTIFY changed)
    Q_PROPERTY(bool canPickObjects READ canPickObjects NOTIFY changed)

public:
    THotkeysPage(std::shared_ptr<config::TClientOptions> clientOptions,
                 std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager, QQmlEngine* qmlEngine,
                 QQuickItem* dialogParent, QObject* parent);

    /// Makes the rows anew, and asks the server for the objects whose names are missing.
    void updateRows();
    /// Closes all that the page has opened.
    void close();
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) { objectDialog.handleGameAction(action); }
    /// Remembers the current preset. It comes back when the player turns to another one and deletes that.
    void keepPreset();
    /// The keys of the current preset, and whether the vocation chooses one, become as a new player has them. The
    /// action bars stay.
    void resetToStandard();
    /// To be asked before.
    QString questionForStandard() const;

    QObject* getRows() { return &rows; }
    int countRows() const { return rows.rowCount(); }
    QStringList getPresets() const;
    int getCurrentPreset() const;
    void setCurrentPreset(int index);
    bool choosesByVocation() const;
    void setChoosesByVocation(bool choose);
    void setForChatOn(bool forChatOn);
    bool canPickObjects() const { return gameSession != nullptr; }

public slots:
    /// Shows only the actions that these words find, without headings. Without words it shows all.
    void filter(const QString& words);

    void addPreset();
    void copyPreset();
    void renamePreset();
    /// Asks before. The last one stays.
    void deletePreset();

    /// The column is that of the key.
    void editKey(int row, int column);
    /// Of an idle row, the row itself.
    void removeKey(int row, int column);
    void addSpell();
    void addObject();
    void addText();
    // These two do nothing for what the player hasn't added.
    void editAction(int row);
    bool removeAction(int row);

signals:
    void changed();
    /// The player has chosen a key, or that there be none.
    void keyChosen();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    using TBindings = std::vector<config::THotkeyBinding>;

    void showRows();
    void onObjectInfosChanged();
    std::vector<THotkeyRow> makeRows() const;
    THotkeyRow rowOf(const config::THotkeyActionSetting& setting, const TBindings& bindings) const;
    QString textOf(const config::THotkeyActionSetting& setting) const;
    const TBindings& bindings() const;
    void changeBindings(const std::function<void(TBindings&)>& change);

    void recordKey(const config::THotkeyActionSetting& setting, const QKeySequence& replaced);
    void onKeyRecorded(const QKeySequence& key);
    void onActionChosen(const config::THotkeyActionSetting& setting);
    void onActionDialogClosed();
    /// Only a new name is used, or that of the preset which is being renamed.
    void askForPresetName(const QString& name, const std::function<void(const QString&)>& use,
                          const QString& renamed = {});
    void onPresetNameEntered(const QString& name);
    void storePreset(const QString& name, const config::THotkeySet& preset);
    void onDeletionAccepted();

    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager sessionConnections;
    bool awaitsNames = false;
    std::vector<THotkeyRow> allRows;
    /// Those that the filter leaves.
    THotkeyRowModel rows;
    QString filterWords;
    bool isForChatOn = false;

    TRecordKeyboardShortcutDialogController recordDialog;
    TAssignSpellActionDialogController spellDialog;
    TAssignObjectActionDialogController objectDialog;
    TAssignTextActionDialogController textDialog;
    TGenericEnterTextDialogController nameDialog;
    TSelfClosingMessageDialog nameTakenDialog;
    TSelfClosingMessageDialog deleteDialog;
    std::function<void(const QString&)> useName;
    QString renamedPreset;
    QString presetInUse;
    /// The one that the question names.
    QString presetToDelete;
    /// What the next recorded key will do.
    config::THotkeyActionSetting recorded;
    /// What the dialogs for spells, objects and texts replace; empty for a new hotkey.
    config::THotkeyActionSetting replacedAction;
    /// A new action that still has no key.
    config::THotkeyActionSetting newAction;
};

}
