#include "gamewindow/options/hotkeyspage.h"

#include "config/clientoptions.h"
#include "container/containerprotocolmessagehandler.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "game/igamesession.h"
#include "gamewindow/actionbars/hotkeydescription.h"
#include "gamewindow/options/optionsearch.h"
#include "input/gameactions.h"
#include "keyboard/hotkeyactions.h"
#include "keyboard/playermovementinputinterpreter.h"
#include "shared/guardedcall.h"

namespace velmo::gamewindow {

using namespace config;

namespace {

constexpr int LongestPresetName = 30;
/// The dialogs that choose an action name the button of an action bar that gets it, but not here.
constexpr int NoActionBar = 0;

THotkeyActionSetting settingOf(const QString& action)
{
    THotkeyActionSetting setting;
    setting.action = action;
    return setting;
}

/// A new player has the same keys in all presets.
THotkeySet withStandardKeys(THotkeySet preset)
{
    const THotkeySet& standard = THotkeyOptions::defaults().hotkeySets.begin()->second;
    preset.chatOn = standard.chatOn;
    preset.chatOff = standard.chatOff;
    return preset;
}

/// They work only as single keys.
bool isMovement(const THotkeyActionSetting& setting)
{
    const auto& actions = keyboard::hotkeyActions();
    const auto action = actions.find(setting.action);
    return action != actions.end() && !action->second;
}

}

// The table

QHash<int, QByteArray> THotkeyRowModel::roleNames() const
{
    return {{Heading, "heading"},   {Text, "text"},           {FixedKey, "fixedKey"},
            {FirstKey, "firstKey"}, {SecondKey, "secondKey"}, {IsIdle, "isIdle"}};
}

QVariant THotkeyRowModel::dataForEntry(const THotkeyRow& row, int role) const
{
    switch (role) {
    case Heading:
        return row.heading;
    case Text:
        return row.text;
    case FixedKey:
        return row.fixedKey;
    case FirstKey:
        return row.keys.empty() ? QString() : hotkeyText(row.keys[0]);
    case SecondKey:
        return row.keys.size() < 2 ? QString() : hotkeyText(row.keys[1]);
    case IsIdle:
        return row.isIdle();
    default:
        return {};
    }
}

const THotkeyRow* THotkeyRowModel::actionAt(int row) const
{
    return row >= 0 && row < rowCount() && entries[row].heading.isEmpty() ? &entries[row] : nullptr;
}

THotkeysPage::THotkeysPage(std::shared_ptr<TClientOptions> options,
                           std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager, QQmlEngine* qmlEngine,
                           QQuickItem* dialogParent, QObject* parent)
    : QObject(parent)
    , clientOptions(std::move(options))
    , recordDialog(std::move(eventFilterManager), qmlEngine, dialogParent)
    , spellDialog(NoActionBar, qmlEngine, dialogParent)
    , objectDialog(NoActionBar, qmlEngine, dialogParent)
    , textDialog(NoActionBar, qmlEngine, dialogParent)
    , nameDialog(qtTrId("options_preset_name_caption"), qtTrId("options_preset_name_text"), LongestPresetName,
                 qmlEngine, dialogParent)
    , nameTakenDialog(qmlEngine, dialogParent)
    , deleteDialog(qmlEngine, dialogParent)
{
    using T = THotkeysPage;
    connect(clientOptions.get(), &TClientOptions::hotkeyOptionsChanged, this, &T::updateRows);
    connect(clientOptions.get(), &TClientOptions::hotkeyOptionsChanged, this, &T::changed);

    connect(&recordDialog, &TRecordKeyboardShortcutDialogController::keySequenceSelected, this, &T::onKeyRecorded);
    connect(&recordDialog, &TRecordKeyboardShortcutDialogController::keySequenceSelected, this, &T::keyChosen);
    connect(&spellDialog, &TAssignSpellActionDialogController::requestAssignSpell, this,
            [this](int, game::ESpell spell, const QString& parameters) {
                THotkeyActionSetting setting;
                setting.chatText = game::getSpellWords(spell, parameters);
                setting.sendAutomatically = true;
                onActionChosen(setting);
            });
    connect(&textDialog, &TAssignTextActionDialogController::requestAssignText, this,
            [this](int, const QString& text, bool sendAutomatically) {
                THotkeyActionSetting setting;
                setting.chatText = text.left(THotkeyActionSetting::LongestChatText);
                setting.sendAutomatically = sendAutomatically;
                onActionChosen(setting);
            });
    connect(&objectDialog, &TAssignObjectActionDialogController::requestAssignObject, this,
            [this](int, const appearances::TObjectAppearanceInstanceKey& object, EHotkeyUseObjectType useType,
                   bool smartMode) {
                THotkeyActionSetting setting;
                setting.useObject = object.typeId;
                if (object.kind == appearances::TObjectAppearanceInstanceKey::EKind::Liquid)
                    setting.liquidType = quint8(object.liquidType);
                setting.useType = useType;
                setting.useEquipSmartMode = smartMode;
                onActionChosen(setting);
            });
    connect(&objectDialog, &TAssignObjectActionDialogController::publishGameAction, this, &T::publishGameAction);
    for (auto* dialog : std::initializer_list<TDialogControllerBase*>{&spellDialog, &objectDialog, &textDialog})
        connect(dialog, &TDialogControllerBase::dialogClosed, this, &T::onActionDialogClosed);

    connect(&nameDialog, &TGenericEnterTextDialogController::textEntered, this, &T::onPresetNameEntered);
    connect(&deleteDialog, &TMessageDialogController::acceptClicked, this, &T::onDeletionAccepted);
}

void THotkeysPage::close()
{
    for (auto* dialog : std::initializer_list<TDialogControllerBase*>{
             &recordDialog, &spellDialog, &objectDialog, &textDialog, &nameDialog, &nameTakenDialog, &deleteDialog})
        dialog->destroyItems();
    newAction = replacedAction = {};
}

void THotkeysPage::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    close();
    gameSession = session;
    allRows.clear();
    awaitsNames = false;
    sessionConnections.disconnectAll();
    if (session)
        sessionConnections.follow(session->getObjectAppearanceInstanceInfoStorage(),
                                  &container::TObjectAppearanceInstanceInfoStorage::objectInfosChanged, this,
                                  &THotkeysPage::onObjectInfosChanged);
    spellDialog.getSpellListModel()->setGameSession(session);
    objectDialog.setAppearanceInstanceFactory(session ? session->getAppearanceInstanceFactory() : nullptr);
    emit changed();
}

void THotkeysPage::setForChatOn(bool forChatOn)
{
    isForChatOn = forChatOn;
    updateRows();
    emit changed();
}

void THotkeysPage::filter(const QString& words)
{
    if (const QString trimmed = words.trimmed(); std::exchange(filterWords, trimmed) != trimmed)
        showRows();
}

void THotkeysPage::updateRows()
{
    allRows.clear();
    showRows();
    const auto messages = gameSession ? gameSession->getContainerProtocolMessageHandler() : nullptr;
    if (!messages)
        return;
    for (const THotkeyRow& row : allRows) {
        const THotkeyActionSetting& effect = hotkeyEffect(row.setting, clientOptions->getCurrentHotkeySet());
        if (effect.useObject == 0 || !hotkeyObjectName(effect, gameSession.get()).isEmpty())
            continue;
        awaitsNames = true;
        messages->requestGetObjectInfo(hotkeyObject(effect, *gameSession));
    }
}

void THotkeysPage::onObjectInfosChanged()
{
    if (!std::exchange(awaitsNames, false))
        return;
    allRows.clear();
    showRows();
}

void THotkeysPage::showRows()
{
    if (allRows.empty())
        allRows = makeRows();
    std::vector<THotkeyRow> shown = allRows;
    if (!filterWords.isEmpty())
        std::erase_if(shown, [search = TOptionSearch(filterWords)](const THotkeyRow& row) {
            return !row.heading.isEmpty() || !search.finds(row.searchedText);
        });
    rows.setEntries(std::move(shown));
}

std::vector<THotkeyRow> THotkeysPage::makeRows() const
{
    const TBindings bound = bindings();
    std::vector<THotkeyRow> all{{.heading = qtTrId("options_own_hotkeys")}};
    for (const THotkeyBinding& binding : bound) {
        const bool isListed = std::ranges::find(all, binding.setting, &THotkeyRow::setting) != all.end();
        if (binding.setting.action.isEmpty() && !isListed)
            all.push_back(rowOf(binding.setting, bound));
    }
    if (all.size() == 1)
        all.clear();

    for (const auto& [caption, actions] : hotkeyActionGroups()) {
        all.push_back({.heading = caption});
        for (const QString& action : actions)
            all.push_back(rowOf(settingOf(action), bound));
    }
    for (int bar = 1; bar <= NumberOfActionBars; ++bar) {
        all.push_back({.heading = qtTrId("options_actionbar").arg(bar)});
        for (int button = 1; button <= ButtonsOfActionBar; ++button)
            all.push_back(rowOf(settingOf(actionButtonTriggerActionName(bar, button)), bound));
    }
    return all;
}

THotkeyRow THotkeysPage::rowOf(const THotkeyActionSetting& setting, const TBindings& bound) const
{
    THotkeyRow row{.text = textOf(setting), .setting = setting};
    for (const THotkeyBinding& binding : bound) {
        if (binding.setting == setting && !binding.keySequence.isEmpty() && row.keys.size() < THotkeyRow::KeyColumns)
            row.keys.push_back(binding.keySequence);
    }
    if (const QKeySequence fixedKey = keyboard::fixedKeyOf(setting.action); !fixedKey.isEmpty())
        row.fixedKey = qtTrId("options_always_with_key").arg(hotkeyText(fixedKey));
    row.searchedText =
        row.text + ' ' + row.fixedKey + ' ' + hotkeyEffect(setting, clientOptions->getCurrentHotkeySet()).chatText;
    for (const QKeySequence& key : row.keys)
        row.searchedText += ' ' + hotkeyText(key);
    return row;
}

QString THotkeysPage::textOf(const THotkeyActionSetting& setting) const
{
    return hotkeyActionSettingText(setting, clientOptions->getCurrentHotkeySet(), gameSession.get());
}

// Presets

QStringList THotkeysPage::getPresets() const
{
    return clientOptions->getHotkeyOptions().hotkeySetNames();
}

int THotkeysPage::getCurrentPreset() const
{
    return clientOptions->getHotkeyOptions().indexOfCurrentHotkeySet();
}

void THotkeysPage::keepPreset()
{
    presetInUse = clientOptions->getHotkeyOptions().currentHotkeySetName;
}

void THotkeysPage::setCurrentPreset(int index)
{
    THotkeyOptions hotkeys = clientOptions->getHotkeyOptions();
    hotkeys.selectHotkeySetByIndex(index);
    clientOptions->setHotkeyOptions(hotkeys);
}

bool THotkeysPage::choosesByVocation() const
{
    return clientOptions->getHotkeyOptions().autoSwitchHotkeyPreset;
}

void THotkeysPage::setChoosesByVocation(bool choose)
{
    THotkeyOptions hotkeys = clientOptions->getHotkeyOptions();
    hotkeys.autoSwitchHotkeyPreset = choose;
    clientOptions->setHotkeyOptions(hotkeys);
}

void THotkeysPage::askForPresetName(const QString& name, const std::function<void(const QString&)>& use,
                                    const QString& renamed)
{
    useName = use;
    renamedPreset = renamed;
    nameDialog.showDialog(name);
}

void THotkeysPage::onPresetNameEntered(const QString& name)
{
    const auto use = std::exchange(useName, nullptr);
    const QString trimmed = name.trimmed();
    if (!use || trimmed.isEmpty())
        return;
    if (trimmed == renamedPreset || !clientOptions->getHotkeyOptions().hotkeySets.contains(trimmed))
        return use(trimmed);

    askForPresetName(trimmed, use, QString(renamedPreset));
    nameTakenDialog.showMessage(qtTrId("options_preset_name_caption"), qtTrId("options_preset_name_taken").arg(trimmed),
                                createOkMessageDialogButtons());
}

void THotkeysPage::storePreset(const QString& name, const THotkeySet& preset)
{
    THotkeyOptions hotkeys = clientOptions->getHotkeyOptions();
    hotkeys.hotkeySets.emplace(name, preset);
    hotkeys.currentHotkeySetName = name;
    clientOptions->setHotkeyOptions(hotkeys);
}

void THotkeysPage::addPreset()
{
    askForPresetName({}, [this](const QString& name) {
        // An empty preset would clear the action bars in the midst of a game.
        storePreset(name, withStandardKeys(clientOptions->getCurrentHotkeySet()));
    });
}

void THotkeysPage::copyPreset()
{
    const THotkeySet copied = clientOptions->getCurrentHotkeySet();
    askForPresetName({}, [this, copied](const QString& name) { storePreset(name, copied); });
}

void THotkeysPage::renamePreset()
{
    const QString oldName = clientOptions->getHotkeyOptions().currentHotkeySetName;
    const auto rename = [this, oldName](const QString& name) {
        THotkeyOptions hotkeys = clientOptions->getHotkeyOptions();
        auto preset = hotkeys.hotkeySets.extract(oldName);
        if (preset.empty())
            return;
        preset.key() = name;
        hotkeys.hotkeySets.insert(std::move(preset));
        hotkeys.currentHotkeySetName = name;
        if (presetInUse == oldName)
            presetInUse = name;
        clientOptions->setHotkeyOptions(hotkeys);
    };
    askForPresetName(oldName, rename, oldName);
}

void THotkeysPage::deletePreset()
{
    const THotkeyOptions& hotkeys = clientOptions->getHotkeyOptions();
    if (hotkeys.hotkeySets.size() < 2)
        return;
    presetToDelete = hotkeys.currentHotkeySetName;
    deleteDialog.showMessage(qtTrId("options_delete_preset_caption"),
                             qtTrId("options_delete_preset_text").arg(presetToDelete),
                             createYesNoMessageDialogButtons());
}

void THotkeysPage::onDeletionAccepted()
{
    THotkeyOptions hotkeys = clientOptions->getHotkeyOptions();
    if (hotkeys.hotkeySets.size() < 2 || hotkeys.hotkeySets.erase(presetToDelete) == 0)
        return;
    if (hotkeys.currentHotkeySetName == presetToDelete)
        hotkeys.currentHotkeySetName =
            hotkeys.hotkeySets.contains(presetInUse) ? presetInUse : hotkeys.hotkeySets.begin()->first;
    clientOptions->setHotkeyOptions(hotkeys);
}

QString THotkeysPage::questionForStandard() const
{
    return qtTrId("options_standard_keys_question").arg(clientOptions->getHotkeyOptions().currentHotkeySetName);
}

void THotkeysPage::resetToStandard()
{
    clientOptions->storeCurrentHotkeySet(withStandardKeys(clientOptions->getCurrentHotkeySet()));
    setChoosesByVocation(THotkeyOptions::defaults().autoSwitchHotkeyPreset);
}

// Keys

const THotkeysPage::TBindings& THotkeysPage::bindings() const
{
    return clientOptions->getCurrentHotkeySet().bindings(isForChatOn);
}

void THotkeysPage::changeBindings(const std::function<void(TBindings&)>& change)
{
    THotkeySet preset = clientOptions->getCurrentHotkeySet();
    change(preset.bindings(isForChatOn));
    clientOptions->storeCurrentHotkeySet(preset);
}

void THotkeysPage::editKey(int row, int column)
{
    const THotkeyRow* action = rows.actionAt(row);
    if (action && column >= 0 && column < THotkeyRow::KeyColumns)
        recordKey(action->setting, column < std::ssize(action->keys) ? action->keys[column] : QKeySequence());
}

void THotkeysPage::removeKey(int row, int column)
{
    const THotkeyRow* action = rows.actionAt(row);
    if (action && action->isIdle()) {
        removeAction(row);
        return;
    }
    if (!action || column < 0 || column >= std::ssize(action->keys))
        return;
    const THotkeyBinding removed{action->keys[column], action->setting};
    changeBindings(
        [&](TBindings& bound) { unbind(bound, [&](const THotkeyBinding& binding) { return binding == removed; }); });
}

void THotkeysPage::recordKey(const THotkeyActionSetting& setting, const QKeySequence& replaced)
{
    recorded = setting;
    recordDialog.showDialog(isForChatOn, isMovement(setting), textOf(setting), replaced,
                            occupiedKeys(*clientOptions, isForChatOn, gameSession.get()));
}

void THotkeysPage::onKeyRecorded(const QKeySequence& key)
{
    const QKeySequence replaced = recordDialog.getInitialKeySequence();
    if (key == replaced)
        return;
    changeBindings([&](TBindings& bound) {
        const THotkeyBinding old{replaced, recorded};
        if (key.isEmpty())
            return unbind(bound, [&](const THotkeyBinding& binding) { return binding == old; });

        // Whatever had the key loses it, as the recorder has said.
        unbind(bound, [&](const THotkeyBinding& binding) { return binding.keySequence == key; });
        if (const auto changed = std::ranges::find(bound, old); changed != bound.end())
            changed->keySequence = key;
        else
            bound.push_back({key, recorded});
    });
}

// The player's own hotkeys

void THotkeysPage::addSpell()
{
    replacedAction = {};
    spellDialog.openForButton({});
}

void THotkeysPage::addText()
{
    replacedAction = {};
    textDialog.openForButton({});
}

void THotkeysPage::addObject()
{
    if (!gameSession)
        return;
    replacedAction = {};
    objectDialog.openForButton({});
}

void THotkeysPage::editAction(int row)
{
    const THotkeyRow* action = rows.actionAt(row);
    if (!action || !action->isOwn())
        return;

    const THotkeyActionSetting setting = action->setting;
    const game::TSpellWordsMatch spell =
        setting.sendAutomatically ? game::findSpellByWords(setting.chatText) : game::TSpellWordsMatch();
    if (setting.useObject != 0) {
        if (!gameSession)
            return;
        objectDialog.openWithObject({}, hotkeyObject(setting, *gameSession), setting.useType, setting.useEquipSmartMode,
                                    false);
    } else if (spell.spell != game::ESpell::None) {
        spellDialog.openWithSpell({}, spell.spell, spell.parameters);
    } else {
        textDialog.openWithText({}, setting.chatText, setting.sendAutomatically);
    }
    replacedAction = setting;
}

bool THotkeysPage::removeAction(int row)
{
    const THotkeyRow* action = rows.actionAt(row);
    if (!action || !action->isOwn())
        return false;
    const THotkeyActionSetting removed = action->setting;
    changeBindings([&](TBindings& bound) {
        std::erase_if(bound, [&](const THotkeyBinding& binding) { return binding.setting == removed; });
    });
    return true;
}

void THotkeysPage::onActionChosen(const THotkeyActionSetting& setting)
{
    if (setting.isEmpty())
        return;
    if (replacedAction.isEmpty()) {
        newAction = setting;
        return;
    }
    changeBindings([&](TBindings& bound) {
        for (THotkeyBinding& binding : bound) {
            if (binding.setting == replacedAction)
                binding.setting = setting;
        }
    });
    replacedAction = setting;
}

void THotkeysPage::onActionDialogClosed()
{
    if (const THotkeyActionSetting chosen = std::exchange(newAction, {}); !chosen.isEmpty())
        recordKey(chosen, {});
}

}
