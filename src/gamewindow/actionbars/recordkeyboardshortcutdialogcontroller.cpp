#include "gamewindow/actionbars/recordkeyboardshortcutdialogcontroller.h"

#include "config/clientoptions.h"
#include "gamewindow/actionbars/hotkeydescription.h"
#include "keyboard/eventfiltermanager.h"

#include <QRegularExpression>

namespace velmo::gamewindow {

/// AltGr and what is pressed with it, dead keys and some others have none, and could be neither shown nor stored.
static bool hasName(int key)
{
    return key != 0 && QKeySequence::fromString(QKeySequence(key).toString())[0] == key;
}

static bool isTyped(const QKeySequence& keySequence)
{
    constexpr int FirstKeyWithoutCharacter = Qt::Key_Escape;
    return (keySequence[0] & ~int(Qt::ShiftModifier | Qt::KeypadModifier)) < FirstKeyWithoutCharacter;
}

static bool isPlainReturn(const QKeySequence& keySequence)
{
    return keySequence == QKeySequence(Qt::Key_Return) ||
           keySequence == QKeySequence(Qt::KeypadModifier | Qt::Key_Enter);
}

/// What stands between quotation marks has single ones.
static QString quotable(QString text)
{
    return text.replace('"', '\'');
}

TRecordKeyboardShortcutDialogController::TRecordKeyboardShortcutDialogController(
    std::shared_ptr<keyboard::TEventFilterManager> filters, QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem), eventFilterManager(std::move(filters))
{
    connect(eventFilterManager.get(), &keyboard::TEventFilterManager::keyboardShortcutRecorded, this,
            &TRecordKeyboardShortcutDialogController::onShortcutRecorded);
}

TRecordKeyboardShortcutDialogController::~TRecordKeyboardShortcutDialogController()
{
    destroyItems();
}

void TRecordKeyboardShortcutDialogController::showDialog(bool isChatOn, bool singleKeyOnly, const QString& description,
                                                         const QKeySequence& initial,
                                                         std::vector<TOccupiedKey> occupied)
{
    destroyItems();
    isForChatOn = isChatOn;
    question = (isChatOn ? qtTrId("record_hotkey_question_chat_on") : qtTrId("record_hotkey_question_chat_off"))
                   .arg(quotable(description));
    takesSingleKey = singleKeyOnly;
    initialKeySequence = keySequence = initial;
    isRecorded = false;
    occupiedKeys = std::move(occupied);
    ensureItemCreated();
    show();
}

void TRecordKeyboardShortcutDialogController::ensureItemCreated()
{
    if (createItems("qrc:/qml/RecordKeyboardShortcutDialog.qml"))
        connect(contentItem, &QQuickItem::visibleChanged, this,
                &TRecordKeyboardShortcutDialogController::recordWhileSeen);
}

void TRecordKeyboardShortcutDialogController::recordWhileSeen()
{
    eventFilterManager->setRecordingKeyboardShortcut(contentItem && contentItem->isVisible());
}

void TRecordKeyboardShortcutDialogController::onShortcutRecorded(const QKeySequence& pressed)
{
    const int key = pressed[0] & ~Qt::KeyboardModifierMask;
    if (!hasName(pressed[0]) || !contentItem || !contentItem->isVisible())
        return;
    if (isRecorded && isPlainReturn(pressed))
        return onOkClicked();
    // Whoever presses it again wants to leave.
    if (isRecorded && pressed == keySequence && key == Qt::Key_Escape)
        return close();
    const QKeySequence taken = takesSingleKey ? QKeySequence(key | (pressed[0] & Qt::KeypadModifier)) : pressed;
    const bool isRepeated = std::exchange(isRecorded, true) && taken == keySequence;
    keySequence = taken;
    isRepeated ? onOkClicked() : emit keySequenceChanged();
}

QString TRecordKeyboardShortcutDialogController::getKeyText() const
{
    // The last plus of "Ctrl++" is the key.
    return hotkeyText(keySequence).replace(QRegularExpression(R"(\b\+)"), " + ");
}

QString TRecordKeyboardShortcutDialogController::getWarning() const
{
    if (keySequence == initialKeySequence || keySequence.isEmpty())
        return {};
    const auto occupied = std::ranges::find(occupiedKeys, keySequence, &TOccupiedKey::keySequence);
    if (occupied == occupiedKeys.end())
        return isForChatOn && isTyped(keySequence) ? qtTrId("record_hotkey_warning_typed") : QString();
    return occupied->owner.isEmpty() ? qtTrId("record_hotkey_warning_movement")
                                     : qtTrId("record_hotkey_warning_occupied").arg(quotable(occupied->owner));
}

void TRecordKeyboardShortcutDialogController::onOkClicked()
{
    closeAndAnswer([this] { emit keySequenceSelected(keySequence); });
}

void TRecordKeyboardShortcutDialogController::onClearClicked()
{
    closeAndAnswer([this] { emit keySequenceSelected({}); });
}

std::vector<TRecordKeyboardShortcutDialogController::TOccupiedKey>
occupiedKeys(const config::TClientOptions& options, bool isChatOn, const game::IGameSession* session)
{
    const config::THotkeyOptions& hotkeys = options.getHotkeyOptions();
    const config::THotkeySet& preset = options.getCurrentHotkeySet();
    const auto& bindings = preset.bindings(isChatOn);

    std::vector<TRecordKeyboardShortcutDialogController::TOccupiedKey> occupied;
    for (const QKeySequence& key : hotkeys.occupiedKeySequences(
             hotkeys.currentHotkeySetName, isChatOn, options.getBoolOption(config::RotateWithCtrl),
             options.getBoolOption(config::RotateWithShift), options.getBoolOption(config::RotateWithAlt))) {
        const auto binding = std::ranges::find(bindings, key, &config::THotkeyBinding::keySequence);
        occupied.push_back(
            {key, binding == bindings.end() ? QString() : hotkeyActionSettingText(binding->setting, preset, session)});
    }
    return occupied;
}

}
