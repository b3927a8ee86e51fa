#include "config/hotkeyoptions.h"

#include "config/jsonfields.h"

#include <array>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QLoggingCategory>

// Without this the linker leaves the library's resource out. The macro works only outside of namespaces.
static void registerHotkeys()
{
    Q_INIT_RESOURCE(hotkeys);
}

namespace velmo::config {
namespace {

constexpr TNumberName UseTypeNames[] = {
    {int(EHotkeyUseObjectType::Use), "Use"},
    {int(EHotkeyUseObjectType::UseOnYourself), "UseOnYourself"},
    {int(EHotkeyUseObjectType::UseOnTarget), "UseOnTarget"},
    {int(EHotkeyUseObjectType::SelectUseTarget), "SelectUseTarget"},
    {int(EHotkeyUseObjectType::Equip), "Equip"},
};

/// Empty for a chat text that is too long.
THotkeyActionSetting readActionSetting(const QJsonObject& object)
{
    THotkeyActionSetting setting;
    readValue(object["chatText"], setting.chatText);
    if (setting.chatText.size() > THotkeyActionSetting::LongestChatText) {
        qWarning() << "Hotkey chat text is too long.";
        return {};
    }
    if (!setting.chatText.isEmpty()) {
        readValue(object["sendAutomatically"], setting.sendAutomatically);
        return setting;
    }

    readValue(object["action"], setting.action);
    if (!setting.action.isEmpty())
        return setting;

    readValue(object["useObject"], setting.useObject);
    setting.useType = EHotkeyUseObjectType(numberOfName(UseTypeNames, object["useType"], int(setting.useType)));
    if (object["liquidType"].isDouble())
        readValue(object["liquidType"], setting.liquidType.emplace());
    if (setting.useType == EHotkeyUseObjectType::Equip)
        readValue(object["useEquipSmartMode"], setting.useEquipSmartMode);
    return setting;
}

QJsonObject writeActionSetting(const THotkeyActionSetting& setting)
{
    if (!setting.chatText.isEmpty())
        return {{"chatText", setting.chatText}, {"sendAutomatically", setting.sendAutomatically}};
    if (!setting.action.isEmpty())
        return {{"action", setting.action}};

    QJsonObject object{{"useObject", setting.useObject}, {"useType", nameOfNumber(UseTypeNames, int(setting.useType))}};
    if (setting.liquidType)
        object["liquidType"] = *setting.liquidType;
    if (setting.useType == EHotkeyUseObjectType::Equip)
        object["useEquipSmartMode"] = setting.useEquipSmartMode;
    return object;
}

std::vector<THotkeyBinding> readBindings(const QJsonValue& json)
{
    std::vector<THotkeyBinding> bindings;
    for (const QJsonValue& entry : json.toArray()) {
        const QString key = entry["keysequence"].toString();
        const QKeySequence keySequence = QKeySequence::fromString(key);
        const THotkeyActionSetting setting = readActionSetting(entry["actionsetting"].toObject());
        const bool isKeyKnown =
            key.isEmpty() ? setting.action.isEmpty() : !keySequence.isEmpty() && keySequence[0] != Qt::Key_unknown;
        if (!isKeyKnown || setting.isEmpty())
            qWarning() << "Hotkey left out:" << key;
        else
            bindings.push_back({keySequence, setting});
    }
    return bindings;
}

QJsonArray writeBindings(const std::vector<THotkeyBinding>& bindings)
{
    QJsonArray array;
    for (const THotkeyBinding& binding : bindings)
        array.append(QJsonObject{{"keysequence", binding.keySequence.toString()},
                                 {"actionsetting", writeActionSetting(binding.setting)}});
    return array;
}

THotkeySet readHotkeySet(const QJsonObject& object)
{
    THotkeySet set;
    set.chatOn = readBindings(object["chatOn"]);
    set.chatOff = readBindings(object["chatOff"]);
    for (const QJsonValue& entry : object["actionBarOptions"]["mappings"].toArray()) {
        quint8 bar = 0;
        int button = 0;
        readValue(entry["actionBar"], bar);
        readValue(entry["actionButton"], button);
        const THotkeyActionSetting setting = readActionSetting(entry["actionsetting"].toObject());
        if (bar == 0 || button <= 0 || setting.isEmpty())
            qWarning() << "Action button left out:" << bar << button;
        else
            set.actionBarMapping(bar, button) = setting;
    }
    return set;
}

QJsonObject writeHotkeySet(const THotkeySet& set)
{
    // Sorted, so that the file changes only where the player changed something.
    std::map<std::pair<quint8, quint32>, const THotkeyActionSetting*> sorted;
    for (const auto& [bar, buttons] : set.actionBars)
        for (const auto& [button, setting] : buttons)
            if (!setting.isEmpty())
                sorted[{bar, button}] = &setting;

    QJsonArray mappings;
    for (const auto& [place, setting] : sorted)
        mappings.append(QJsonObject{{"actionBar", place.first},
                                    {"actionButton", static_cast<int>(place.second)},
                                    {"actionsetting", writeActionSetting(*setting)}});
    return {{"actionBarOptions", QJsonObject{{"mappings", mappings}}},
            {"chatOn", writeBindings(set.chatOn)},
            {"chatOff", writeBindings(set.chatOff)}};
}

THotkeyOptions readDefaults()
{
    registerHotkeys();
    QFile file(":/conf/hotkeys.json");
    file.open(QIODevice::ReadOnly);
    QJsonObject sets = QJsonDocument::fromJson(file.readAll())["hotkeySets"].toObject();
    const THotkeySet shared = readHotkeySet(sets.take("GlobalShortcuts").toObject());

    THotkeyOptions options;
    options.currentHotkeySetName = "Knight";
    for (auto set = sets.begin(); set != sets.end(); ++set) {
        THotkeySet& preset = options.hotkeySets[set.key()] = readHotkeySet(set->toObject());
        preset.chatOn.insert(preset.chatOn.end(), shared.chatOn.begin(), shared.chatOn.end());
        preset.chatOff.insert(preset.chatOff.end(), shared.chatOff.begin(), shared.chatOff.end());
    }
    return options;
}

}

QJsonObject actionSettingWrittenHere(const QJsonObject& object)
{
    return writeActionSetting(readActionSetting(object));
}

void unbind(std::vector<THotkeyBinding>& bindings, const std::function<bool(const THotkeyBinding&)>& isUnbound)
{
    for (auto binding = bindings.begin(); binding != bindings.end();) {
        const THotkeyActionSetting& setting = binding->setting;
        const bool isLast = std::ranges::count(bindings, setting, &THotkeyBinding::setting) == 1;
        if (!isUnbound(*binding))
            ++binding;
        else if (isLast && setting.action.isEmpty())
            (binding++)->keySequence = {};
        else
            binding = bindings.erase(binding);
    }
}

const THotkeyActionSetting& THotkeySet::actionBarMapping(quint8 bar, quint32 button) const
{
    static const THotkeyActionSetting NoSetting;
    const auto buttons = actionBars.find(bar);
    if (buttons == actionBars.end())
        return NoSetting;
    const auto setting = buttons->second.find(button);
    return setting == buttons->second.end() ? NoSetting : setting->second;
}

THotkeyActionSetting& THotkeySet::actionBarMapping(quint8 bar, quint32 button)
{
    return actionBars[bar][button];
}

void THotkeySet::removeActionBarMapping(quint8 bar, quint32 button)
{
    const auto buttons = actionBars.find(bar);
    if (buttons == actionBars.end())
        return;
    buttons->second.erase(button);
    if (buttons->second.empty())
        actionBars.erase(buttons);
}

void THotkeySet::swapActionBarMappings(quint8 bar1, quint32 button1, quint8 bar2, quint32 button2)
{
    std::swap(actionBarMapping(bar1, button1), actionBarMapping(bar2, button2));
    for (const auto& [bar, button] : {std::pair{bar1, button1}, std::pair{bar2, button2}})
        if (actionBarMapping(bar, button).isEmpty())
            removeActionBarMapping(bar, button);
}

const THotkeyOptions& THotkeyOptions::defaults()
{
    static const THotkeyOptions options = readDefaults();
    return options;
}

QStringList THotkeyOptions::hotkeySetNames() const
{
    QStringList names;
    for (const auto& [name, set] : hotkeySets)
        names.append(name);
    return names;
}

int THotkeyOptions::indexOfCurrentHotkeySet() const
{
    return hotkeySetNames().indexOf(currentHotkeySetName);
}

void THotkeyOptions::selectHotkeySetByIndex(int index)
{
    const QStringList names = hotkeySetNames();
    if (index >= 0 && index < names.size())
        currentHotkeySetName = names[index];
}

void THotkeyOptions::setCurrentHotkeySet(const QString& name)
{
    currentHotkeySetName = name;
    hotkeySets[name];
}

std::vector<QKeySequence> THotkeyOptions::keySequencesForActionSetting(const THotkeyActionSetting& setting,
                                                                       bool isChatOn) const
{
    std::vector<QKeySequence> keySequences;
    const auto set = hotkeySets.find(currentHotkeySetName);
    if (set == hotkeySets.end())
        return keySequences;
    for (const THotkeyBinding& binding : set->second.bindings(isChatOn))
        if (binding.setting == setting && !binding.keySequence.isEmpty())
            keySequences.push_back(binding.keySequence);
    return keySequences;
}

std::vector<QKeySequence> THotkeyOptions::occupiedKeySequences(const QString& setName, bool isChatOn,
                                                               bool rotateWithCtrl, bool rotateWithShift,
                                                               bool rotateWithAlt) const
{
    std::vector<QKeySequence> keySequences;
    if (const auto set = hotkeySets.find(setName); set != hotkeySets.end())
        for (const THotkeyBinding& binding : set->second.bindings(isChatOn))
            if (!binding.keySequence.isEmpty())
                keySequences.push_back(binding.keySequence);

    const std::pair<bool, int> modifiers[] = {
        {true, Qt::NoModifier}, {rotateWithCtrl, Qt::CTRL}, {rotateWithShift, Qt::SHIFT}, {rotateWithAlt, Qt::ALT}};
    for (const auto& [isUsed, modifier] : modifiers)
        if (isUsed)
            for (const int arrow : {Qt::Key_Up, Qt::Key_Right, Qt::Key_Down, Qt::Key_Left})
                keySequences.emplace_back(modifier | arrow);
    return keySequences;
}

void THotkeyOptions::bindKeySequence(const QString& setName, bool isChatOn, const QKeySequence& keySequence,
                                     const THotkeyActionSetting& setting)
{
    hotkeySets[setName].bindings(isChatOn).push_back({keySequence, setting});
}

void THotkeyOptions::removeKeySequence(const QString& setName, bool isChatOn, const QKeySequence& keySequence)
{
    if (const auto set = hotkeySets.find(setName); set != hotkeySets.end())
        unbind(set->second.bindings(isChatOn),
               [&](const THotkeyBinding& binding) { return binding.keySequence == keySequence; });
}

void THotkeyOptions::readJson(const QJsonObject& object)
{
    readValue(object["currentHotkeySetName"], currentHotkeySetName);
    readValue(object["autoSwitchHotkeyPreset"], autoSwitchHotkeyPreset);

    const QJsonObject sets = object["hotkeySets"].toObject();
    if (sets.isEmpty())
        return;
    hotkeySets.clear();
    for (auto set = sets.begin(); set != sets.end(); ++set)
        hotkeySets[set.key()] = readHotkeySet(set->toObject());
    if (hotkeySets.count(currentHotkeySetName) == 0)
        currentHotkeySetName = hotkeySets.begin()->first;
}

QJsonObject THotkeyOptions::toJson() const
{
    QJsonObject sets;
    for (const auto& [name, set] : hotkeySets)
        sets[name] = writeHotkeySet(set);
    return {{"currentHotkeySetName", currentHotkeySetName},
            {"autoSwitchHotkeyPreset", autoSwitchHotkeyPreset},
            {"hotkeySets", sets}};
}

QString actionButtonTriggerActionName(int bar, int button)
{
    return QStringLiteral("TriggerActionButton_%1.%2").arg(QString::number(bar), QString::number(button));
}

bool isMovementHotkeyAction(const THotkeyActionSetting& setting)
{
    static const QStringList Movements{"GoNorth", "GoWest", "GoSouth", "GoEast"};
    return Movements.contains(setting.action, Qt::CaseInsensitive);
}

}
