#pragma once

#include "gamewindow/dialogcontrollerbase.h"

#include <memory>
#include <QKeySequence>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

/// Asks for the key of an action. While it is the dialog that is seen, it gets every key, also Return, Tab and Esc.
/// Once it has one, the same key pressed again and Return stand for "Ok", but Esc pressed again for "Cancel".
class TRecordKeyboardShortcutDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString question MEMBER question CONSTANT)
    Q_PROPERTY(QString keyText READ getKeyText NOTIFY keySequenceChanged)
    Q_PROPERTY(QString warning READ getWarning NOTIFY keySequenceChanged)

public:
    /// A key that does something already.
    struct TOccupiedKey {
        QKeySequence keySequence;
        /// What it does, in the player's words; empty for the keys that walk and turn.
        QString owner;
    };

    TRecordKeyboardShortcutDialogController(std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager,
                                            QQmlEngine* qmlEngine, QQuickItem* parentItem);
    ~TRecordKeyboardShortcutDialogController() override;

    /// With singleKeyOnly, Ctrl, Shift and Alt are not recorded.
    void showDialog(bool isChatOn, bool singleKeyOnly, const QString& description, const QKeySequence& initial,
                    std::vector<TOccupiedKey> occupied);
    void ensureItemCreated() override;

    const QKeySequence& getInitialKeySequence() const { return initialKeySequence; }
    /// Empty for no key.
    QString getKeyText() const;
    QString getWarning() const;

public slots:
    void onOkClicked();
    void onClearClicked();

signals:
    void keySequenceChanged();
    /// Empty when the key is to be taken away.
    void keySequenceSelected(const QKeySequence& NewKeySequence);

private:
    void onShortcutRecorded(const QKeySequence& pressed);
    void recordWhileSeen();

    const std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    QString question;
    bool isForChatOn = false;
    bool takesSingleKey = false;
    QKeySequence initialKeySequence;
    QKeySequence keySequence;
    /// The player has pressed a key; until then the one is shown that is replaced.
    bool isRecorded = false;
    std::vector<TOccupiedKey> occupiedKeys;
};

/// Those of the current preset, and those that walk and turn. Without a session, objects have no names.
std::vector<TRecordKeyboardShortcutDialogController::TOccupiedKey>
occupiedKeys(const config::TClientOptions& options, bool isChatOn, const game::IGameSession* session);

}
