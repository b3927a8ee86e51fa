#include "keyboard/playermovementinputinterpreter.h"

#include "keyboard/currenthotkeybindings.h"

#include <algorithm>

namespace velmo::keyboard {

using config::EClientOption;

namespace {
/// The keypad's keys walk while Num Lock is off. In the order of ECreatureMoveDirection.
const struct {
    const char* hotkeyAction;
    std::vector<TKeyboardKey> defaultKeys;
} Directions[] = {
    {"GoNorth", {{Qt::Key_Up, false}, {Qt::Key_Up, true}}},      {"GoNorthEast", {{Qt::Key_PageUp, true}}},
    {"GoEast", {{Qt::Key_Right, false}, {Qt::Key_Right, true}}}, {"GoSouthEast", {{Qt::Key_PageDown, true}}},
    {"GoSouth", {{Qt::Key_Down, false}, {Qt::Key_Down, true}}},  {"GoSouthWest", {{Qt::Key_End, true}}},
    {"GoWest", {{Qt::Key_Left, false}, {Qt::Key_Left, true}}},   {"GoNorthWest", {{Qt::Key_Home, true}}},
};

constexpr struct {
    Qt::Key key;
    EClientOption option;
} TurningModifiers[] = {{Qt::Key_Control, EClientOption::RotateWithCtrl},
                        {Qt::Key_Shift, EClientOption::RotateWithShift},
                        {Qt::Key_Alt, EClientOption::RotateWithAlt}};

/// With any modifier but that of the keypad, it is no key that can be held.
TKeyboardKey asKeyboardKey(int combination)
{
    return {combination & ~int(Qt::KeypadModifier), (combination & Qt::KeypadModifier) != 0};
}
}

QKeySequence fixedKeyOf(const QString& hotkeyAction)
{
    for (const auto& [action, keys] : Directions) {
        if (hotkeyAction == QLatin1String(action))
            return keys.front().key | (keys.front().keypad ? int(Qt::KeypadModifier) : 0);
    }
    return {};
}

TPlayerMovementInputInterpreter::TPlayerMovementInputInterpreter(
    std::shared_ptr<TKeyboardStatusStorage> keyboardStatusStorage,
    std::shared_ptr<config::TClientOptions> clientOptions, std::shared_ptr<chat::TChatModeManager> chatModeManager)
    : keyboardStatusStorage(std::move(keyboardStatusStorage))
    , clientOptions(std::move(clientOptions))
    , chatModeManager(std::move(chatModeManager))
{
    const auto update = &TPlayerMovementInputInterpreter::onHotkeyOptionsChanged;
    connect(this->clientOptions.get(), &config::TClientOptions::hotkeyOptionsChanged, this, update);
    connect(this->clientOptions.get(), &config::TClientOptions::rotateKeyOptionsChanged, this, update);
    connect(this->chatModeManager.get(), &chat::TChatModeManager::chatModeChanged, this, update);
    onHotkeyOptionsChanged();
}

void TPlayerMovementInputInterpreter::onHotkeyOptionsChanged()
{
    const auto bindings = currentHotkeyBindings(*clientOptions, *chatModeManager);
    movementKeys.clear();
    for (int direction = 0; direction < worldmap::StepDirectionCount; ++direction) {
        auto& keys = directionKeys[direction];
        keys = Directions[direction].defaultKeys;
        for (const auto& [keySequence, setting] : bindings) {
            if (setting.chatText.isEmpty() && setting.action == Directions[direction].hotkeyAction &&
                keySequence.count() == 1)
                keys.push_back(asKeyboardKey(keySequence[0]));
        }
        movementKeys.insert(movementKeys.end(), keys.begin(), keys.end());
    }

    auto trackedKeys = movementKeys;
    for (const auto& modifier : TurningModifiers) {
        if (clientOptions->getBoolOption(modifier.option))
            trackedKeys.push_back({modifier.key, false});
    }
    keyboardStatusStorage->setTrackedKeys(trackedKeys);
}

bool TPlayerMovementInputInterpreter::isMovementKeyPressed() const
{
    return keyboardStatusStorage->findLatestPressedKey(movementKeys) && !isModifierHeld();
}

bool TPlayerMovementInputInterpreter::isHeldKeyOf(EDirection direction) const
{
    const auto heldKey = keyboardStatusStorage->findLatestPressedKey(movementKeys);
    const auto& keys = directionKeys[std::size_t(direction)];
    return heldKey && std::find(keys.begin(), keys.end(), *heldKey) != keys.end();
}

bool TPlayerMovementInputInterpreter::isModifierHeld() const
{
    return std::any_of(ModifierKeys.begin(), ModifierKeys.end(), [this](const TKeyboardKey& modifier) {
        return keyboardStatusStorage->isKeyPressed(modifier.key, modifier.keypad);
    });
}

bool TPlayerMovementInputInterpreter::isTurningModifierHeld() const
{
    bool isHeld = false;
    for (const auto& modifier : TurningModifiers) {
        if (!keyboardStatusStorage->isKeyPressed(modifier.key, false))
            continue;
        if (!clientOptions->getBoolOption(modifier.option))
            return false;
        isHeld = true;
    }
    return isHeld;
}

}
