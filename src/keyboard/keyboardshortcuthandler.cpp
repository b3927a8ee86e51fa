#include "keyboard/keyboardshortcuthandler.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "keyboard/currenthotkeybindings.h"
#include "keyboard/hotkeyactions.h"
#include "shared/chatmessagemode.h"
#include "shared/time/clockservice.h"

namespace velmo::keyboard {

using namespace input;

namespace {
/// How often a held key repeats its action. Others wait for the next press.
constexpr struct {
    int actionType;
    int milliseconds;
} RepetitionPauses[] = {
    {EGameActionType::Use, 100},
    {EGameActionType::TryToEquip, 100},
    {EGameActionType::UseWith, 500},
    {EGameActionType::UseOnCreature, 500},
    {EGameActionType::UseOnTarget, 500},
    {EGameActionType::UseOnYourself, 500},
    {EGameActionType::ActionButtonTriggered, 500},
    {EGameActionType::SetCurrentChatChannelInputText, 1000},
    {EGameActionType::MinimapScrollNorth, 1},
    {EGameActionType::MinimapScrollEast, 1},
    {EGameActionType::MinimapScrollSouth, 1},
    {EGameActionType::MinimapScrollWest, 1},
};
}

bool TKeyboardShortcutHandlerEventFilter::eventFilter(QObject* watched, QEvent* event)
{
    // The items of the window get the key again when nobody takes it.
    if ((event->type() != QEvent::KeyPress && event->type() != QEvent::KeyRelease) || !watched->isWindowType())
        return false;

    const auto& key = static_cast<const QKeyEvent&>(*event);
    const bool isRepeated = repetition.isRepeated(key);
    if (event->type() == QEvent::KeyRelease)
        return false;
    switch (key.key()) {
    case Qt::Key_Shift:
    case Qt::Key_Control:
    case Qt::Key_Meta:
    case Qt::Key_Alt:
        return false;
    default:
        return handler.handleShortcut(QKeySequence(int(key.modifiers()) | key.key()), isRepeated);
    }
}

TKeyboardShortcutHandler::TKeyboardShortcutHandler(std::shared_ptr<config::TClientOptions> clientOptions,
                                                   std::shared_ptr<chat::TChatModeManager> chatModeManager,
                                                   std::shared_ptr<shared::IClockService> clock)
    : clientOptions(std::move(clientOptions)), chatModeManager(std::move(chatModeManager)), clock(std::move(clock))
{
    connect(this->clientOptions.get(), &config::TClientOptions::hotkeyOptionsChanged, this,
            &TKeyboardShortcutHandler::onHotkeyOptionsChanged);
    connect(this->chatModeManager.get(), &chat::TChatModeManager::chatModeChanged, this,
            &TKeyboardShortcutHandler::onHotkeyOptionsChanged);
    onHotkeyOptionsChanged();
}

TKeyboardShortcutHandler::~TKeyboardShortcutHandler() = default;

void TKeyboardShortcutHandler::onHotkeyOptionsChanged()
{
    bindings.clear();
    for (const auto& binding : currentHotkeyBindings(*clientOptions, *chatModeManager))
        if (!binding.keySequence.isEmpty())
            bindings.emplace(binding.keySequence, binding.setting);
}

bool TKeyboardShortcutHandler::handleShortcut(const QKeySequence& keySequence, bool isAutoRepeat)
{
    const auto binding = bindings.find(keySequence);
    if (binding == bindings.end())
        return false;
    const auto action = createGameActionForHotkeyActionSetting(binding->second);
    if (!action || (isAutoRepeat && !isRepetitionDue(keySequence, action->getType())))
        return false;
    if (isDialogOpen && !action->isAllowedWhileDialogOpen())
        return false;

    emit publishGameAction(action);
    return true;
}

bool TKeyboardShortcutHandler::isRepetitionDue(const QKeySequence& keySequence, int actionType)
{
    const auto pause = std::find_if(std::begin(RepetitionPauses), std::end(RepetitionPauses),
                                    [=](const auto& row) { return row.actionType == actionType; });
    if (pause == std::end(RepetitionPauses))
        return false;

    const qint64 now = clock->nowMilliseconds();
    const auto [last, isFirst] = lastRepetitions.try_emplace(keySequence, now);
    if (!isFirst && now < last->second + pause->milliseconds)
        return false;
    last->second = now;
    return true;
}

void TKeyboardShortcutHandler::handleGameAction(std::shared_ptr<IGameAction> pGameAction)
{
    act(
        pGameAction, this,
        [this](const TGameActionTryToSwitchHotkeySet& wanted) {
            switchToHotkeySet(wanted.name, wanted.showStatusMessage);
        },
        on(EGameActionType::NextHotkeyPreset, &TKeyboardShortcutHandler::switchToNextHotkeyPreset),
        on(EGameActionType::PreviousHotkeyPreset, &TKeyboardShortcutHandler::switchToPreviousHotkeyPreset));
}

void TKeyboardShortcutHandler::switchToHotkeySet(const QString& name, bool showStatusMessage)
{
    config::THotkeyOptions options = clientOptions->getHotkeyOptions();
    if (!options.autoSwitchHotkeyPreset || name == options.currentHotkeySetName || options.hotkeySets.count(name) == 0)
        return;
    options.setCurrentHotkeySet(name);
    clientOptions->setHotkeyOptions(options);
    announceHotkeyPreset(name, showStatusMessage);
}

void TKeyboardShortcutHandler::switchHotkeyPreset(int step)
{
    config::THotkeyOptions options = clientOptions->getHotkeyOptions();
    const int count = int(options.hotkeySets.size());
    if (count == 0)
        return;
    // A current name that is no set's counts as -1.
    options.selectHotkeySetByIndex((options.indexOfCurrentHotkeySet() + step + count) % count);
    clientOptions->setHotkeyOptions(options);
    announceHotkeyPreset(options.currentHotkeySetName, true);
}

void TKeyboardShortcutHandler::announceHotkeyPreset(const QString& name, bool showStatusMessage)
{
    const QString text = qtTrId("hotkey_preset_switched").arg(name);
    if (showStatusMessage)
        emit publishGameAction(std::make_shared<TGameActionSetStatusLine>(text));
    emit publishGameAction(std::make_shared<TGameActionAddTextMessage>(
        EGameActionType::AddServerLogMessage, text,
        chat::chatChannelColorForMessageMode(chat::EChatmessageMode::Status)));
}

}
