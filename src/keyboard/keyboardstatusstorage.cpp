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
    if (!isApplicationActive || !contains(trackedKeys, {key, keypad}))
        return;

    const auto previousKeys = std::exchange(heldKeys, {});
    if (!contains(ModifierKeys, {key}))
        heldKeys.push_back({key, keypad});
    for (const auto& [modifier, modifierKey] : HeldModifiers) {
        if (modifiers.testFlag(modifier))
            heldKeys.push_back({modifierKey});
    }
    if (heldKeys != previousKeys)
        emit changed();
}

void TKeyboardStatusStorage::keyReleased(int key, bool keypad, Qt::KeyboardModifiers)
{
    if (contains(trackedKeys, {key, keypad}) && isKeyPressed(key, keypad))
        releaseKeys(false);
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
    if (std::erase_if(heldKeys, [=](const TKeyboardKey& key) { return key.keypad || !keypadKeysOnly; }) > 0)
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
