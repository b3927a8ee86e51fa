#include "gamewindow/actionbars/actionbareditor.h"

#include "chat/chatmodemanager.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "gamewindow/actionbars/actionbuttoncontroller.h"
#include "gamewindow/actionbars/hotkeydescription.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/draganddropcontroller.h"
#include "input/gameactions.h"
#include "shared/text/texts.h"

namespace velmo::gamewindow {

using namespace config;
using TButton = TActionButtonController;

static THotkeyActionSetting triggerOf(int bar, TActionButtonID button)
{
    THotkeyActionSetting trigger;
    trigger.action = actionButtonTriggerActionName(bar, button);
    return trigger;
}

bool TActionBarServices::isChatOn() const
{
    return chatModeManager->isOn();
}

std::vector<QKeySequence> TActionBarServices::hotkeysOf(int bar, TActionButtonID button) const
{
    return options->getHotkeyOptions().keySequencesForActionSetting(triggerOf(bar, button), isChatOn());
}

TActionBarEditor::TActionBarEditor(quint8 actionBarId, TActionBarServices clientServices)
    : actionBarId(actionBarId)
    , services(std::move(clientServices))
    , spellDialog(actionBarId, services.engine, services.gameWindowQuickItem)
    , objectDialog(actionBarId, services.engine, services.gameWindowQuickItem)
    , textDialog(actionBarId, services.engine, services.gameWindowQuickItem)
    , recordShortcutDialog(services.eventFilterManager, services.engine, services.gameWindowQuickItem)
{
    using T = TActionBarEditor;
    spellDialog.setShowActionBarTarget(true);
    objectDialog.setShowActionBarTarget(true);
    textDialog.setShowActionBarTarget(true);
    connect(&spellDialog, &TAssignSpellActionDialogController::requestAssignSpell, this, &T::onRequestAssignSpell);
    connect(&objectDialog, &TAssignObjectActionDialogController::requestAssignObject, this, &T::onRequestAssignObject);
    connect(&objectDialog, &TAssignObjectActionDialogController::publishGameAction, this, &T::publishGameAction);
    connect(&textDialog, &TAssignTextActionDialogController::requestAssignText, this, &T::onRequestAssignText);
    connect(&recordShortcutDialog, &TRecordKeyboardShortcutDialogController::keySequenceSelected, this,
            &T::onAssignSelectedKeySequenceToActionButton);
}

void TActionBarEditor::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    spellDialog.close();
    objectDialog.close();
    textDialog.close();
    recordShortcutDialog.close();
    gameSession = session;
    spellDialog.getSpellListModel()->setGameSession(session);
    objectDialog.setAppearanceInstanceFactory(session ? session->getAppearanceInstanceFactory() : nullptr);
}

void TActionBarEditor::onRequestContextMenu(const TButton& button)
{
    const auto menu = TContextMenuController::instance;
    if (!menu)
        return;

    using T = TActionBarEditor;
    const auto add = [&](const QString& text, void (T::*act)(const TButton&)) {
        connect(menu->addEntry(text), &TContextMenuEntryItem::triggered, this,
                [this, act, &button] { (this->*act)(button); });
    };
    const auto editOrAssign = [](bool isThere, const QString& what) {
        return (isThere ? qtTrId("actionbar_contextmenu_edit") : qtTrId("actionbar_contextmenu_assign")).arg(what);
    };

    const auto type = button.getType();
    menu->clearEntries();
    add(editOrAssign(type == TButton::SPELL, qtTrId("actionbar_contextmenu_spell")), &T::onOpenAssignSpellActionDialog);
    add(editOrAssign(type == TButton::OBJECT, qtTrId("actionbar_contextmenu_object")),
        &T::onOpenAssignObjectActionDialog);
    add(editOrAssign(type == TButton::TEXT, qtTrId("actionbar_contextmenu_text")), &T::onOpenAssignTextActionDialog);
    add(editOrAssign(!button.getHotkeyShort().isEmpty(), qtTrId("actionbar_contextmenu_hotkey")), &T::onAssignHotkey);
    if (type != TButton::EMPTY) {
        menu->addSeparator();
        add(qtTrId("actionbar_contextmenu_clear_action"), &T::onClearAction);
    }
    menu->showAtCursor();
}

void TActionBarEditor::onOpenAssignSpellActionDialog(const TButton& button)
{
    const TButton::TAction& action = button.getAction();
    spellDialog.setHotkeyShort(button.getHotkeyShort());
    if (action.type == TButton::SPELL)
        spellDialog.openWithSpell(button.getId(), action.spell, action.text);
    else
        spellDialog.openForButton(button.getId());
}

void TActionBarEditor::onOpenAssignObjectActionDialog(const TButton& button)
{
    const TButton::TAction& action = button.getAction();
    if (action.type == TButton::OBJECT)
        objectDialog.openWithObject(button.getId(), action.object, action.useType, action.useEquipSmartMode, false);
    else
        objectDialog.openForButton(button.getId());
}

void TActionBarEditor::onOpenAssignTextActionDialog(const TButton& button)
{
    const TButton::TAction& action = button.getAction();
    if (action.type == TButton::TEXT)
        textDialog.openWithText(button.getId(), action.text, action.sendAutomatically);
    else
        textDialog.openForButton(button.getId());
}

void TActionBarEditor::onClearAction(const TButton& button)
{
    changePreset([&](THotkeySet& preset) { preset.removeActionBarMapping(actionBarId, button.getId()); });
}

void TActionBarEditor::onRequestAssignSpell(TActionButtonID button, game::ESpell spell, const QString& parameters)
{
    onRequestAssignText(button, game::getSpellWords(spell, parameters), true);
}

void TActionBarEditor::onRequestAssignText(TActionButtonID button, const QString& text, bool sendAutomatically)
{
    changePreset([&](THotkeySet& preset) {
        THotkeyActionSetting& setting = preset.actionBarMapping(actionBarId, button);
        setting.chatText = text.left(THotkeyActionSetting::LongestChatText);
        setting.sendAutomatically = sendAutomatically;
        if (!text.isEmpty()) {
            setting.useObject = 0;
            setting.liquidType.reset();
        }
    });
}

void TActionBarEditor::onRequestAssignObject(TActionButtonID button,
                                             const appearances::TObjectAppearanceInstanceKey& object,
                                             EHotkeyUseObjectType useType, bool useEquipSmartMode)
{
    const bool isLiquid = object.kind == appearances::TObjectAppearanceInstanceKey::EKind::Liquid;
    changePreset([&](THotkeySet& preset) {
        THotkeyActionSetting& setting = preset.actionBarMapping(actionBarId, button);
        setting.useObject = object.typeId;
        setting.liquidType = isLiquid ? std::optional(quint8(object.liquidType)) : std::nullopt;
        setting.useType = useType;
        setting.useEquipSmartMode = useEquipSmartMode;
        // Either would count before the object when the button is pressed.
        if (object.typeId != 0) {
            setting.chatText.clear();
            setting.action.clear();
        }
    });
}

void TActionBarEditor::onDropped(int ButtonId)
{
    TDragAndDropController* dragging = TDragAndDropController::of(*services.engine);
    if (const auto move = dragging ? dragging->takeDragPayload() : nullptr)
        objectDialog.assignObjectFromContext(ButtonId, move->objectContext.get(),
                                             dragging->dropKeyboardModifiers().testFlag(Qt::AltModifier));
}

void TActionBarEditor::onSpellIconDropped(int ButtonId, int SpellEnumId)
{
    const game::TSpellInfo* spell =
        std::in_range<quint8>(SpellEnumId) ? game::findSpell(game::ESpell(SpellEnumId)) : nullptr;
    if (spell && spell->takesParameter()) {
        spellDialog.setHotkeyShort(shared::keySequenceText(firstHotkeyOf(ButtonId)));
        spellDialog.openWithSpell(ButtonId, spell->enumId, {});
    } else if (spell) {
        onRequestAssignSpell(ButtonId, spell->enumId, {});
    }
}

void TActionBarEditor::onSwapActions(int SourceActionBarId, int SourceButtonId, int DestinationActionBarId,
                                     int DestinationButtonId)
{
    if (SourceActionBarId == DestinationActionBarId && SourceButtonId == DestinationButtonId)
        return;
    changePreset([&](THotkeySet& preset) {
        preset.swapActionBarMappings(SourceActionBarId, SourceButtonId, DestinationActionBarId, DestinationButtonId);
    });
}

void TActionBarEditor::changePreset(const std::function<void(THotkeySet&)>& change)
{
    THotkeySet preset = services.options->getCurrentHotkeySet();
    change(preset);
    services.options->storeCurrentHotkeySet(preset);
}

void TActionBarEditor::onAssignHotkey(const TButton& button)
{
    hotkeyRecordingButtonId = button.getId();
    recordShortcutDialog.showDialog(services.isChatOn(), false,
                                    hotkeyActionSettingText(triggerOf(actionBarId, button.getId()),
                                                            services.options->getCurrentHotkeySet(), gameSession.get()),
                                    firstHotkeyOf(button.getId()),
                                    occupiedKeys(*services.options, services.isChatOn(), gameSession.get()));
}

QKeySequence TActionBarEditor::firstHotkeyOf(TActionButtonID button) const
{
    const std::vector<QKeySequence> hotkeys = services.hotkeysOf(actionBarId, button);
    return hotkeys.empty() ? QKeySequence() : hotkeys.front();
}

void TActionBarEditor::onAssignSelectedKeySequenceToActionButton(const QKeySequence& keySequence)
{
    THotkeyOptions hotkeys = services.options->getHotkeyOptions();
    const QString& preset = hotkeys.currentHotkeySetName;
    const bool isChatOn = services.isChatOn();
    hotkeys.removeKeySequence(preset, isChatOn, recordShortcutDialog.getInitialKeySequence());
    hotkeys.removeKeySequence(preset, isChatOn, keySequence);
    if (!keySequence.isEmpty())
        hotkeys.bindKeySequence(preset, isChatOn, keySequence, triggerOf(actionBarId, hotkeyRecordingButtonId));
    services.options->setHotkeyOptions(hotkeys);
}

}
