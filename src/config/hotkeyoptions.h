#pragma once

#include <functional>
#include <map>
#include <optional>
#include <QKeySequence>
#include <QObject>
#include <QString>
#include <QStringList>
#include <unordered_map>
#include <vector>

class QJsonObject;

namespace velmo::config {
Q_NAMESPACE

enum class EHotkeyUseObjectType { Use, UseOnYourself, UseOnTarget, SelectUseTarget, Equip };
Q_ENUM_NS(EHotkeyUseObjectType)

/// What a key or a button of an action bar does. The first of these counts: the chat text, the action, the object.
struct THotkeyActionSetting {
    static constexpr int LongestChatText = 255;

    QString chatText;
    bool sendAutomatically = false;
    /// A name such as "GoNorth", see hotkeyActionGroups and actionButtonTriggerActionName.
    QString action;
    EHotkeyUseObjectType useType = EHotkeyUseObjectType::Use;
    /// An object type; 0 for none.
    quint16 useObject = 0;
    std::optional<quint8> liquidType;
    bool useEquipSmartMode = false;

    bool isEmpty() const { return chatText.isEmpty() && action.isEmpty() && useObject == 0; }
    bool operator==(const THotkeyActionSetting&) const = default;
};

/// A file's action setting as this client would write it. Others may have left out what is so by default.
QJsonObject actionSettingWrittenHere(const QJsonObject& object);

struct THotkeyBinding {
    /// Empty for what the player has added himself and then taken the last key from.
    QKeySequence keySequence;
    THotkeyActionSetting setting;

    bool operator==(const THotkeyBinding&) const = default;
};

/// Takes the keys of those bindings away. The last binding of a spell, a text or an object stays without a key, since
/// it would be lost.
void unbind(std::vector<THotkeyBinding>& bindings, const std::function<bool(const THotkeyBinding&)>& isUnbound);

/// The keys and the action bars of one hotkey preset, such as the one for knights.
class THotkeySet {
public:
    using TActionBar = std::unordered_map<quint32, THotkeyActionSetting>;

    /// The first binding of a key counts.
    std::vector<THotkeyBinding> chatOn;
    std::vector<THotkeyBinding> chatOff;
    /// By number of the bar, then of the button.
    std::unordered_map<quint8, TActionBar> actionBars;

    std::vector<THotkeyBinding>& bindings(bool isChatOn) { return isChatOn ? chatOn : chatOff; }
    const std::vector<THotkeyBinding>& bindings(bool isChatOn) const { return isChatOn ? chatOn : chatOff; }

    /// Empty where there is none.
    const THotkeyActionSetting& actionBarMapping(quint8 bar, quint32 button) const;
    /// Inserts an empty setting where there is none.
    THotkeyActionSetting& actionBarMapping(quint8 bar, quint32 button);
    void removeActionBarMapping(quint8 bar, quint32 button);
    void swapActionBarMappings(quint8 bar1, quint32 button1, quint8 bar2, quint32 button2);

    bool operator==(const THotkeySet&) const = default;
};

/// All hotkey presets and the choice among them. The client options hold one; work on a copy and hand it back
/// with TClientOptions::setHotkeyOptions.
class THotkeyOptions {
public:
    QString currentHotkeySetName;
    /// Choose the preset that is named like the vocation or the character that enters the game.
    bool autoSwitchHotkeyPreset = true;
    std::map<QString, THotkeySet> hotkeySets;

    /// The presets of a new player.
    static const THotkeyOptions& defaults();

    /// Sorted.
    QStringList hotkeySetNames() const;
    /// In the sorted names; -1 when there is no such set.
    int indexOfCurrentHotkeySet() const;
    /// Ignores an index out of range.
    void selectHotkeySetByIndex(int index);
    /// Creates an empty set where there is none of that name.
    void setCurrentHotkeySet(const QString& name);

    /// The keys that do exactly this in the current set.
    std::vector<QKeySequence> keySequencesForActionSetting(const THotkeyActionSetting& setting, bool isChatOn) const;
    /// The bound keys, and the arrow keys with which the character walks and turns.
    std::vector<QKeySequence> occupiedKeySequences(const QString& setName, bool isChatOn, bool rotateWithCtrl,
                                                   bool rotateWithShift, bool rotateWithAlt) const;
    void bindKeySequence(const QString& setName, bool isChatOn, const QKeySequence& keySequence,
                         const THotkeyActionSetting& setting);
    void removeKeySequence(const QString& setName, bool isChatOn, const QKeySequence& keySequence);

    /// Presets in the object replace all that there are. An entry that can't be read is left out and logged.
    void readJson(const QJsonObject& object);
    QJsonObject toJson() const;

    bool operator==(const THotkeyOptions&) const = default;
};

inline constexpr int NumberOfActionBars = 2;
inline constexpr int ButtonsOfActionBar = 50;

/// The name of the action that presses a button of an action bar. Both are counted from 1.
QString actionButtonTriggerActionName(int bar, int button);
/// Diagonal steps don't count.
bool isMovementHotkeyAction(const THotkeyActionSetting& setting);

}
