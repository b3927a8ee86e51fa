#pragma once

#include <functional>
#include <map>
#include <optional>
#include <QKeySequence>
#include <QString>
#include <QStringList>
#include <unordered_map>
#include <vector>

class QJsonObject;

namespace velmo::config {

/// How a hotkey uses its object.
enum class EHotkeyUseObjectType { Use, UseOnYourself, UseOnTarget, SelectUseTarget, Equip };

/// What a key or a button of an action bar does. The first of these counts: the chat text, the action, the object.
struct THotkeyActionSetting {
    static constexpr int LongestChatText = 255;

    QString chatText;
    bool sendAutomatically = false;
    /// A name of the hotkey action table.
    QString action;
    EHotkeyUseObjectType useType = EHotkeyUseObjectType::Use;
    /// An object type; 0 for none.
    quint16 useObject = 0;
    std::optional<quint8> liquidType;
    bool useEquipSmartMode = false;

    bool isEmpty() const { return chatText.isEmpty() && action.isEmpty() && useObject == 0; }
    bool operator==(const THotkeyActionSetting&) const = default;
};

struct THotkeyBinding {
    /// Empty for what the player has added himself and then taken the last key from.
    QKeySequence keySequence;
    THotkeyActionSetting setting;

    bool operator==(const THotkeyBinding&) const = default;
};

/// Takes the keys of those bindings away. A spell, a text or an object stays without a key, since it would be lost.
void unbind(std::vector<THotkeyBinding>& bindings, const std::function<bool(const THotkeyBinding&)>& isUnbound);

/// The keys and the action bars of one hotkey preset, such as the one for knights.
class THotkeySet {
public:
    using TActionBar = std::unordered_map<quint32, THotkeyActionSetting>;

    /// In the player's order; the first binding of a key counts.
    std::vector<THotkeyBinding> chatOn;
    std::vector<THotkeyBinding> chatOff;
    /// By number of the bar, then of the button.
    std::unordered_map<quint8, TActionBar> actionBars;

    std::vector<THotkeyBinding>& bindings(bool isChatOn) { return isChatOn ? chatOn : chatOff; }
    const std::vector<THotkeyBinding>& bindings(bool isChatOn) const { return isChatOn ? chatOn : chatOff; }
    /// Does nothing, whether chat is on or off.
    bool isFree(const QKeySequence& key) const;
    /// In place of the replaced key, unless that is empty; whatever had the new one in this mode loses it.
    void bindKey(bool isChatOn, const QKeySequence& key, const THotkeyActionSetting& setting,
                 const QKeySequence& replaced);
    /// For who thinks of no mode: a key that can't be meant for the chat line, such as F5 or Ctrl+1, also does it in
    /// the other one, unless it did something else there.
    void bindSharedKey(bool isChatOn, const QKeySequence& key, const THotkeyActionSetting& setting,
                       const QKeySequence& replaced);

    /// Empty where there is none.
    const THotkeyActionSetting& actionBarMapping(quint8 bar, quint32 button) const;
    /// Inserts an empty setting where there is none.
    THotkeyActionSetting& actionBarMapping(quint8 bar, quint32 button);
    void removeActionBarMapping(quint8 bar, quint32 button);
    void swapActionBarMappings(quint8 bar1, quint32 button1, quint8 bar2, quint32 button2);
    /// Puts what these bars don't have yet on the first free buttons of the bar where the other preset has it.
    void fillActionBars(const THotkeySet& other);

    bool operator==(const THotkeySet&) const = default;
};

/// All hotkey presets and the choice among them. The client options hold one; work on a copy and hand it back
/// with TClientOptions::setHotkeyOptions.
class THotkeyOptions {
public:
    static constexpr char PresetWithoutVocation[] = "No Vocation";

    QString currentHotkeySetName;
    /// Who enters the game gets his own preset, or else that of his vocation.
    bool autoSwitchHotkeyPreset = true;
    std::map<QString, THotkeySet> hotkeySets;
    /// What each character has last played with.
    std::map<QString, QString> presetsOfCharacters;
    /// For whom the player chooses; empty between games. It isn't stored.
    QString character;

    /// The presets of a new player.
    static const THotkeyOptions& defaults();

    /// For the name of a vocation or `PresetWithoutVocation`, unless it exists: as a new player has it, without a
    /// vocation with empty action bars.
    void addStandardPreset(const QString& name);

    /// Sorted.
    QStringList hotkeySetNames() const;
    /// In the sorted names; -1 when there is no such set.
    int indexOfCurrentHotkeySet() const;
    /// As the player's choice. Ignores an index out of range.
    void selectHotkeySetByIndex(int index);
    /// The character keeps it for his next games.
    void choosePreset(const QString& name);
    /// What the character has last played with, else the preset with his name; empty when there is neither.
    QString presetOfCharacter() const;
    /// The character gets his own preset, or else that of this name, such as his vocation's. What another character has
    /// arranged stays his: then a new one is made, named after the newcomer. Does nothing if there is neither.
    void takePreset(const QString& name);
    /// Who has just got a vocation keeps his keys and buttons, in a preset with his name, and what a new player of that
    /// vocation has joins them. False if he plays with another preset than that one, or if there is no such vocation.
    bool takeVocation(const QString& vocation);
    /// Unless it is the last one. Who played with it gets the other one, or else one that no character keeps.
    void deletePreset(const QString& name, const QString& other);
    /// Creates an empty set where there is none of that name.
    void setCurrentHotkeySet(const QString& name);

    /// The keys that do exactly this in the current set.
    std::vector<QKeySequence> keySequencesForActionSetting(const THotkeyActionSetting& setting, bool isChatOn) const;
    /// The bound keys and those that walk and turn the character.
    std::vector<QKeySequence> occupiedKeySequences(const QString& setName, bool isChatOn, bool rotateWithCtrl,
                                                   bool rotateWithShift, bool rotateWithAlt) const;
    void bindKeySequence(const QString& setName, bool isChatOn, const QKeySequence& keySequence,
                         const THotkeyActionSetting& setting);
    void removeKeySequence(const QString& setName, bool isChatOn, const QKeySequence& keySequence);

    /// Keeps what the object doesn't name; an entry that can't be read is left out and logged.
    void readJson(const QJsonObject& object);
    QJsonObject toJson() const;

    bool operator==(const THotkeyOptions&) const = default;

private:
    /// By any character.
    bool isKept(const QString& name) const;
};

/// The action that the button of an action bar has in the hotkey action table.
QString actionButtonTriggerActionName(int bar, int button);
bool isMovementHotkeyAction(const THotkeyActionSetting& setting);

}
