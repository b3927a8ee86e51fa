#pragma once

#include <array>
#include <optional>
#include <QObject>
#include <vector>

namespace velmo::keyboard {

struct TKeyboardKey {
    /// Qt::Key, without modifiers.
    int key = 0;
    bool keypad = false;

    bool operator==(const TKeyboardKey&) const = default;
};

inline constexpr std::array ModifierKeys = {TKeyboardKey{Qt::Key_Shift}, TKeyboardKey{Qt::Key_Control},
                                            TKeyboardKey{Qt::Key_Alt}, TKeyboardKey{Qt::Key_Meta},
                                            TKeyboardKey{Qt::Key_AltGr}};

/// The key that the player holds down to walk or turn, and the modifiers held with it. Other keys are not tracked,
/// and a newly pressed key takes the place of the one before. TKeyEventHandler feeds it.
class TKeyboardStatusStorage : public QObject {
    Q_OBJECT

public:
    bool isKeyPressed(int key, bool keypad) const;
    /// Whether the key walks, and the modifiers held with it are tracked, too.
    bool isSteeringKey(int key, bool keypad, Qt::KeyboardModifiers modifiers) const;
    /// Also for the repetitions of a held key.
    void keyPressed(int key, bool keypad, Qt::KeyboardModifiers modifiers);
    void keyReleased(int key, bool keypad, Qt::KeyboardModifiers modifiers);
    std::optional<TKeyboardKey> findLatestPressedKey(const std::vector<TKeyboardKey>& candidates) const;
    void releaseKeys(bool keypadKeysOnly);
    /// Releases the held keys when the list is a new one.
    void setTrackedKeys(const std::vector<TKeyboardKey>& keys);

public slots:
    /// Keys released while another application is active are never reported, so all are released then.
    void onApplicationStateChanged(Qt::ApplicationState newState);

signals:
    void changed();
    /// Asks to look at the held keys again after some milliseconds. Nobody emits it.
    void checkForChangeAfterDelay(qint64 delayMillis);

private:
    /// The key that walks, unless a modifier was pressed last, then the modifiers held.
    std::vector<TKeyboardKey> heldKeys;
    std::vector<TKeyboardKey> trackedKeys;
    bool isApplicationActive = true;
};

}
