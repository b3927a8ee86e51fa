#include "gamewindow/actionbars/hotkeydescription.h"

#include "appearances/appearanceinstancefactory.h"
#include "config/hotkeytexts.h"
#include "game/igamesession.h"
#include "game/spells/spelltable.h"

namespace velmo::gamewindow {

using namespace config;

/// Without a look at what lies on the buttons of the action bars.
static QString effectText(const THotkeyActionSetting& setting, const game::IGameSession* session)
{
    if (!setting.chatText.isEmpty()) {
        const game::TSpellWordsMatch spell =
            setting.sendAutomatically ? game::findSpellByWords(setting.chatText) : game::TSpellWordsMatch();
        const game::TSpellInfo* info = game::findSpell(spell.spell);
        return info ? qtTrId("actionbar_tooltip_spell_action").arg(info->name)
                    : qtTrId("actionbar_tooltip_text_action").arg(setting.chatText);
    }
    return setting.action.isEmpty() && setting.useObject != 0
               ? useObjectText(setting.useType, hotkeyObjectName(setting, session))
               : hotkeyActionText(setting.action);
}

QString useObjectText(EHotkeyUseObjectType useType, const QString& objectName, bool isEquipped)
{
    const QString name = objectName.isEmpty() ? qtTrId("actionbar_tooltip_object_name_dummy") : objectName;
    switch (useType) {
    case EHotkeyUseObjectType::UseOnYourself:
        return qtTrId("actionbar_tooltip_use_object_on_yourself").arg(name);
    case EHotkeyUseObjectType::UseOnTarget:
        return qtTrId("actionbar_tooltip_use_object_on_target").arg(name);
    case EHotkeyUseObjectType::SelectUseTarget:
        return qtTrId("actionbar_tooltip_use_object_with_crosshair").arg(name);
    case EHotkeyUseObjectType::Equip:
        return (isEquipped ? qtTrId("actionbar_tooltip_unequip_object") : qtTrId("actionbar_tooltip_equip_object"))
            .arg(name);
    case EHotkeyUseObjectType::Use:
        break;
    }
    return qtTrId("actionbar_tooltip_use_object").arg(name);
}

const THotkeyActionSetting& hotkeyEffect(const THotkeyActionSetting& setting, const THotkeySet& preset)
{
    const auto button = setting.chatText.isEmpty() ? actionButtonOf(setting.action) : std::nullopt;
    return button ? preset.actionBarMapping(quint8(button->first), quint32(button->second)) : setting;
}

QString hotkeyActionSettingText(const THotkeyActionSetting& setting, const THotkeySet& preset,
                                const game::IGameSession* session)
{
    const THotkeyActionSetting& effect = hotkeyEffect(setting, preset);
    if (&effect == &setting)
        return effectText(setting, session);
    const QString button = hotkeyActionText(setting.action);
    return effect.isEmpty() ? button : qtTrId("hotkey_filled_button").arg(button, effectText(effect, session));
}

QString hotkeyText(const QKeySequence& key)
{
    return key.toString(QKeySequence::PortableText).replace("Backtab", "Tab");
}

container::TObjectKey hotkeyObject(const THotkeyActionSetting& setting, const game::IGameSession& session)
{
    const auto& type = session.getAppearanceInstanceFactory()->getAppearanceType(
        appearances::EAppearanceCategory::Objects, setting.useObject);
    return container::makeObjectKey(type, setting.liquidType.value_or(0));
}

QString hotkeyObjectName(const THotkeyActionSetting& setting, const game::IGameSession* session)
{
    const auto infos = session ? session->getObjectAppearanceInstanceInfoStorage() : nullptr;
    return infos ? infos->getName(hotkeyObject(setting, *session)) : QString();
}

}
