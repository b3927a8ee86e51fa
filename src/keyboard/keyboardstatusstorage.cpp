#include "keyboard/keyboardstatusstorage.h"

#include <algorithm>
#include <utility>

namespace velmo::keyboard {

namespace {
template <typename Keys>
bool contains(const Keys& keys, const TKeyboardKey& key)
{
    return std::find(keys.begin(), keys.end(), key) != keys.end();
}

constexpr std::pair<Qt::KeyboardModifier, Qt::Key> HeldModifiers[] = {{Qt::ControlModifier, Qt::Key_Control},
                                                                      {Qt::AltModifier, Qt::Key_Alt},
                                                                      {Qt::ShiftModifier, Qt::Key_Shift},
                                                                      {Qt::MetaModifier, Qt::Key_Meta}};

/// In milliseconds. Who lets go of two keys to stand still never does it at the same moment.
constexpr qint64 PauseBeforeOlderKey = 50;

std::vector<TKeyboardKey> keysOf(Qt::KeyboardModifiers modifiers)
{
    std::vector<TKeyboardKey> keys;
    for (const auto& [modifier, key] : HeldModifiers) {
        if (modifiers.testFlag(modifier))
            keys.push_back({key});
    }
    return keys;
}
}

bool TKeyboardStatusStorage::isKeyPressed(int key, bool keypad) const
{
    return contains(heldKeys, {key, keypad});
}

bool TKeyboardStatusStorage::isSteeringKey(int key, bool keypad, Qt::KeyboardModifiers modifiers) const
{
    return contains(trackedKeys, {key, keypad}) && !contains(ModifierKeys, {key}) &&
           std::ranges::all_of(HeldModifiers, [&](const auto& modifier) {
               return !modifiers.testFlag(modifier.first) || contains(trackedKeys, {modifier.second});
           });
}

void TKeyboardStatusStorage::keyPressed(int key, bool keypad, Qt::KeyboardModifiers modifiers)
{
    const TKeyboardKey pressed{key, keypad};
    if (!isApplicationActive || !contains(trackedKeys, pressed))
        return;

    std::vector<TKeyboardKey> held = keysOf(modifiers);
    if (!contains(ModifierKeys, {key})) {
        if (held.empty()) {
            std::erase(walkingKeys, pressed);
            walkingKeys.push_back(pressed);
        }
        held.insert(held.begin(), pressed);
    }
    if (std::exchange(heldKeys, held) != held)
        emit changed();
}

void TKeyboardStatusStorage::keyReleased(int key, bool keypad, Qt::KeyboardModifiers modifiers)
{
    std::erase(walkingKeys, TKeyboardKey{key, keypad});
    if (!isKeyPressed(key, keypad))
        return;
    if (walkingKeys.empty())
        return releaseKeys(false);

    heldKeys = keysOf(modifiers);
    if (!heldKeys.empty()) {
        emit changed();
        return;
    }
    heldKeys.push_back(walkingKeys.back());
    emit checkForChangeAfterDelay(PauseBeforeOlderKey);
}

std::optional<TKeyboardKey>
TKeyboardStatusStorage::findLatestPressedKey(const std::vector<TKeyboardKey>& candidates) const
{
    const auto latest = std::find_if(heldKeys.rbegin(), heldKeys.rend(),
                                     [&](const TKeyboardKey& key) { return contains(candidates, key); });
    return latest == heldKeys.rend() ? std::nullopt : std::optional(*latest);
}

void TKeyboardStatusStorage::releaseKeys(bool keypadKeysOnly)
{
    const auto isReleased = [=](const TKeyboardKey& key) { return key.keypad || !keypadKeysOnly; };
    std::erase_if(walkingKeys, isReleased);
    if (std::erase_if(heldKeys, isReleased) > 0)
        emit changed();
}

void TKeyboardStatusStorage::setTrackedKeys(const std::vector<TKeyboardKey>& keys)
{
    if (trackedKeys == keys)
        return;
    trackedKeys = keys;
    releaseKeys(false);
}

void TKeyboardStatusStorage::onApplicationStateChanged(Qt::ApplicationState newState)
{
    isApplicationActive = newState == Qt::ApplicationActive;
    if (!isApplicationActive)
        releaseKeys(false);
}

}
