#include "gamewindow/actionbars/actionbuttoncontroller.h"

#include "config/hotkeytexts.h"
#include "gamewindow/actionbars/hotkeydescription.h"
#include "input/gameactions.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/texts.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using config::EHotkeyUseObjectType;

namespace {

constexpr qint64 Tenth = 100, Second = 1000;
constexpr qint64 TenthsShownBelow = 10 * Second;
constexpr int PercentForEachCell = 5;

/// The value is rich text.
QString tooltipTableRow(const QString& label, const QString& value)
{
    return QStringLiteral("<tr>\n  <td style=\"text-align:right; padding-right:5px\">%1:</td>\n  <td >%2</td>\n</tr>\n")
        .arg(label, value);
}

QString actionRow(const QString& value)
{
    return tooltipTableRow(qtTrId("actionbar_tooltip_label_action"), value);
}

QString spellRows(const game::TSpellInfo& spell, const QString& parameters)
{
    const QString words = parameters.isEmpty() ? spell.formulaRaw : spell.formulaRaw + ' ' + parameters;
    const QString mana =
        spell.manaCost == 0 ? qtTrId("actionbar_tooltip_mana_variable") : QString::number(spell.manaCost);
    QString rows = actionRow(qtTrId("actionbar_tooltip_spell_action").arg(spell.name));
    rows += tooltipTableRow(qtTrId("actionbar_tooltip_label_formula"), words);
    rows +=
        tooltipTableRow(qtTrId("actionbar_tooltip_label_cooldown"), shared::formatMillisecondsShort(spell.cooldown));
    rows += tooltipTableRow(qtTrId("mana"), mana);
    if (spell.soulPointsCost != 0)
        rows += tooltipTableRow(qtTrId("soul_points"), QString::number(spell.soulPointsCost));
    return rows;
}

}

TActionButtonController::TActionButtonController(quint8 actionBarID, TActionButtonID actionButtonID)
    : actionBarID(actionBarID), actionButtonID(actionButtonID)
{
}

void TActionButtonController::setSpellAction(game::ESpell spell, const QString& parameters)
{
    setAction({.type = SPELL, .spell = spell, .text = parameters});
}

void TActionButtonController::setTextAction(const QString& text, bool sendAutomatically)
{
    setAction({.type = TEXT, .text = text, .sendAutomatically = sendAutomatically});
}

void TActionButtonController::setObjectAction(const appearances::TObjectAppearanceInstanceKey& object,
                                              EHotkeyUseObjectType useType, bool useEquipSmartMode)
{
    setAction({.type = OBJECT, .object = object, .useType = useType, .useEquipSmartMode = useEquipSmartMode});
}

void TActionButtonController::setAction(const TAction& newAction)
{
    if (newAction == action)
        return;
    action = newAction;
    state = {};
    showCooldown(0);
    emit changed();
    emit appearanceChanged();
}

void TActionButtonController::setObjectCount(quint16 count)
{
    if (count == state.objectCount)
        return;
    change(state.objectCount, count);
    emit appearanceChanged();
}

void TActionButtonController::setCooldownPeriod(qint64 total, qint64 end)
{
    if (total <= 0 || (total == state.cooldownTotal && end <= state.cooldownEnd))
        return;
    state.cooldownTotal = total;
    state.cooldownEnd = end;
}

void TActionButtonController::refreshCooldown(qint64 frameTime)
{
    showCooldown(std::max<qint64>(state.cooldownEnd - frameTime, 0));
}

void TActionButtonController::showCooldown(qint64 remaining)
{
    const int percent = int(std::min<qint64>(remaining * 100 / state.cooldownTotal, 100));
    const int cell = remaining == 0 ? 0 : std::min((percent / PercentForEachCell + 1) * PercentForEachCell, 100);
    const qint64 time = remaining - remaining % (remaining < TenthsShownBelow ? Tenth : Second);
    if (std::exchange(shownTime, time) != time)
        emit cooldownChanged(percent, shared::withinInt(remaining));
    if (std::exchange(shownCell, cell) != cell)
        emit cooldownCellChanged();
}

QString TActionButtonController::getSpellIconUrl() const
{
    const game::TSpellInfo* spell = game::findSpell(action.spell);
    return spell ? shared::spellIcon32ImageUrl(spell->iconIndex) : QString();
}

QString TActionButtonController::getHotkeyShort() const
{
    return hotkeys.empty() ? QString() : shared::keySequenceText(hotkeys.front());
}

QString TActionButtonController::getTooltip() const
{
    QStringList keys;
    for (const QKeySequence& key : hotkeys)
        keys << hotkeyText(key).toHtmlEscaped();
    return config::actionButtonName(actionBarID, actionButtonID) + "<br>\n<table>\n" + actionRows() +
           tooltipTableRow(qtTrId("actionbar_tooltip_label_hotkeys"),
                           keys.isEmpty() ? qtTrId("none") : keys.join("<br>\n")) +
           "</table>\n";
}

QString TActionButtonController::actionRows() const
{
    switch (action.type) {
    case SPELL: {
        const game::TSpellInfo* spell = game::findSpell(action.spell);
        return spell ? spellRows(*spell, getEscapedSpellParameters()) : QString();
    }
    case OBJECT:
        return actionRow(useObjectText(action.useType, state.objectName.toHtmlEscaped(), state.isEquipped)) +
               tooltipTableRow(qtTrId("actionbar_tooltip_label_amount"), QString::number(state.objectCount));
    case TEXT:
        return actionRow(qtTrId("actionbar_tooltip_text_action").arg(getEscapedText())) +
               tooltipTableRow(qtTrId("actionbar_tooltip_label_sendautomatically"),
                               action.sendAutomatically ? qtTrId("yes") : qtTrId("no"));
    case EMPTY:
        break;
    }
    return actionRow(qtTrId("none"));
}

void TActionButtonController::onTriggered()
{
    emit publishGameAction(
        input::makeGameAction<input::TGameActionActionButtonTriggered>(quint8(actionBarID), actionButtonID));
}

}
