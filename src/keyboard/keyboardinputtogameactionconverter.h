#pragma once

#include <memory>
#include <QObject>

namespace velmo::input {
class TPlayerMovementIntent;
}

namespace velmo::keyboard {

class TPlayerMovementInputInterpreter;

/// Turns the held key into a movement intent. Ask it whenever the held keys have changed.
class TKeyboardInputToGameActionConverter : public QObject {
    Q_OBJECT

public:
    using TIntent = std::shared_ptr<input::TPlayerMovementIntent>;

    explicit TKeyboardInputToGameActionConverter(std::shared_ptr<TPlayerMovementInputInterpreter> interpreter);

    /// What the player wants now; a stop when no key says otherwise.
    TIntent computeMovementIntent();
    TIntent lastMovementIntent() const { return lastIntent; }
    /// Computes it anew; null when the player wants the same as before.
    TIntent nextChangedMovementIntent();

private:
    std::shared_ptr<TPlayerMovementInputInterpreter> interpreter;
    TIntent lastIntent;
};

}
