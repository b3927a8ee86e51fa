#pragma once

#include "keyboard/keyboardstatusstorage.h"
#include "worldmap/directions.h"

#include <memory>

namespace velmo::chat {
class TChatModeManager;
}
namespace velmo::config {
class TClientOptions;
}

namespace velmo::keyboard {

/// The key that does this whatever the player binds to it; empty for all but the steps.
QKeySequence fixedKeyOf(const QString& hotkeyAction);

/// Knows the keys that walk: the arrow keys, the corners of the keypad and those that the current hotkey preset binds
/// to a direction. It has the storage track them and tells what the held one means. With a modifier, a key turns the
/// character or does nothing.
class TPlayerMovementInputInterpreter : public QObject {
    Q_OBJECT

public:
    TPlayerMovementInputInterpreter(std::shared_ptr<TKeyboardStatusStorage> keyboardStatusStorage,
                                    std::shared_ptr<config::TClientOptions> clientOptions,
                                    std::shared_ptr<chat::TChatModeManager> chatModeManager);

    bool isMovementKeyPressed() const;
    bool isGoNorthPressed() const { return isWalking(EDirection::North); }
    bool isGoEastPressed() const { return isWalking(EDirection::East); }
    bool isGoSouthPressed() const { return isWalking(EDirection::South); }
    bool isGoWestPressed() const { return isWalking(EDirection::West); }
    bool isGoNorthEastPressed() const { return isWalking(EDirection::NorthEast); }
    bool isGoSouthEastPressed() const { return isWalking(EDirection::SouthEast); }
    bool isGoSouthWestPressed() const { return isWalking(EDirection::SouthWest); }
    bool isGoNorthWestPressed() const { return isWalking(EDirection::NorthWest); }
    bool isRotateNorthPressed() const { return isTurning(EDirection::North); }
    bool isRotateEastPressed() const { return isTurning(EDirection::East); }
    bool isRotateSouthPressed() const { return isTurning(EDirection::South); }
    bool isRotateWestPressed() const { return isTurning(EDirection::West); }

public slots:
    void onHotkeyOptionsChanged();

private:
    using EDirection = worldmap::ECreatureMoveDirection;

    bool isHeldKeyOf(EDirection direction) const;
    bool isWalking(EDirection direction) const { return isHeldKeyOf(direction) && !isModifierHeld(); }
    bool isTurning(EDirection direction) const { return isHeldKeyOf(direction) && isTurningModifierHeld(); }
    bool isModifierHeld() const;
    bool isTurningModifierHeld() const;

    std::shared_ptr<TKeyboardStatusStorage> keyboardStatusStorage;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<chat::TChatModeManager> chatModeManager;
    std::array<std::vector<TKeyboardKey>, worldmap::StepDirectionCount> directionKeys;
    std::vector<TKeyboardKey> movementKeys;
};

}
