#pragma once

#include "appearances/objectappearanceinstance.h"
#include "config/hotkeyoptions.h"
#include "game/spells/spelltable.h"
#include "gamewindow/actionbars/actionbuttonid.h"
#include "shared/numbers.h"

#include <QObject>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// What one button of an action bar shows. Its bar tells it all of that; what a click does is looked up in the hotkey
/// preset by whoever hears the trigger.
class TActionButtonController : public QObject {
    Q_OBJECT
    Q_PROPERTY(int actionBarID MEMBER actionBarID CONSTANT)
    Q_PROPERTY(int actionButtonID MEMBER actionButtonID CONSTANT)
    Q_PROPERTY(EQmlActionButtonType type READ getType NOTIFY changed)
    Q_PROPERTY(QString spellIconUrl READ getSpellIconUrl NOTIFY changed)
    Q_PROPERTY(QString spellParameters READ getEscapedSpellParameters NOTIFY changed)
    Q_PROPERTY(QString text READ getEscapedText NOTIFY changed)
    Q_PROPERTY(QString tooltip READ getTooltip NOTIFY changed)
    Q_PROPERTY(QString hotkeyShort READ getHotkeyShort NOTIFY changed)
    Q_PROPERTY(bool objectIsEquiped READ isObjectEquipped NOTIFY changed)
    Q_PROPERTY(bool isEquipeAction READ isEquipAction NOTIFY changed)
    Q_PROPERTY(bool isEnabled READ isEnabled NOTIFY changed)
    Q_PROPERTY(int objectID READ getObjectId NOTIFY appearanceChanged)
    Q_PROPERTY(int objectCount READ getObjectCount NOTIFY appearanceChanged)
    Q_PROPERTY(int liquidType READ getLiquidType NOTIFY appearanceChanged)
    Q_PROPERTY(int cooldownCell READ getCooldownCell NOTIFY cooldownCellChanged)
    Q_PROPERTY(int cooldownTime READ getCooldownTime NOTIFY cooldownChanged)

public:
    enum EQmlActionButtonType { EMPTY, SPELL, OBJECT, TEXT };
    Q_ENUM(EQmlActionButtonType)

    struct TAction {
        EQmlActionButtonType type = EMPTY;
        game::ESpell spell = game::ESpell::None;
        /// The spell's parameters, or what is said.
        QString text = {};
        bool sendAutomatically = false;
        appearances::TObjectAppearanceInstanceKey object = {};
        config::EHotkeyUseObjectType useType = config::EHotkeyUseObjectType::SelectUseTarget;
        bool useEquipSmartMode = false;

        bool operator==(const TAction&) const = default;
    };

    explicit TActionButtonController(quint8 actionBarID = 0, TActionButtonID actionButtonID = 0);

    TActionButtonID getId() const { return actionButtonID; }
    const TAction& getAction() const { return action; }

    // Another action forgets all that was told about the one before, also its cooldown; the hotkeys stay.
    void clearAction() { setAction({}); }
    void setSpellAction(game::ESpell spell, const QString& parameters);
    void setTextAction(const QString& text, bool sendAutomatically);
    void setObjectAction(const appearances::TObjectAppearanceInstanceKey& object, config::EHotkeyUseObjectType useType,
                         bool useEquipSmartMode);

    void setObjectName(const QString& name) { change(state.objectName, name); }
    void setObjectCount(quint16 count);
    void setObjectEquipped(bool equipped) { change(state.isEquipped, equipped); }
    void setEnabled(bool enabled) { change(state.isEnabled, enabled); }
    void setHotkeys(const std::vector<QKeySequence>& keys) { change(hotkeys, keys); }

    /// Milliseconds of the session's clock. A period of the same length never shortens the one that runs.
    void setCooldownPeriod(qint64 total, qint64 end);
    void refreshCooldown(qint64 frameTime);

    EQmlActionButtonType getType() const { return action.type; }
    QString getSpellIconUrl() const;
    QString getEscapedSpellParameters() const { return action.type == SPELL ? action.text.toHtmlEscaped() : QString(); }
    QString getEscapedText() const { return action.type == TEXT ? action.text.toHtmlEscaped() : QString(); }
    /// Rich text.
    QString getTooltip() const;
    QString getHotkeyShort() const;
    bool isObjectEquipped() const { return state.isEquipped; }
    bool isEquipAction() const
    {
        return action.type == OBJECT && action.useType == config::EHotkeyUseObjectType::Equip;
    }
    bool isEnabled() const { return state.isEnabled; }
    int getObjectId() const { return action.object.typeId; }
    int getObjectCount() const { return state.objectCount; }
    int getLiquidType() const { return int(action.object.liquidType); }
    /// Of the strip "action-bar-cooldown", in steps of 5; 0 while no cooldown runs.
    int getCooldownCell() const { return shownCell; }
    /// The milliseconds that are left, cut to tenths of a second, and from ten seconds on to seconds.
    int getCooldownTime() const { return shared::withinInt(shownTime); }

public slots:
    void onTriggered();
    void contextMenuRequested() { emit requestContextMenu(actionButtonID); }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void requestContextMenu(int ButtonId);
    void changed();
    void appearanceChanged();
    // Not in every frame: only when the number or the wedge looks different.
    void cooldownChanged(int RemainingPercent, int RemainingDurationMs);
    void cooldownCellChanged();

private:
    struct TState {
        QString objectName;
        quint16 objectCount = 0;
        bool isEquipped = false;
        bool isEnabled = true;
        qint64 cooldownEnd = 0;
        qint64 cooldownTotal = 1;
    };

    template <typename Value>
    void change(Value& member, const Value& value)
    {
        if (member == value)
            return;
        member = value;
        emit changed();
    }
    void setAction(const TAction& newAction);
    void showCooldown(qint64 remaining);
    QString actionRows() const;

    int actionBarID;
    TActionButtonID actionButtonID;
    TAction action;
    TState state;
    std::vector<QKeySequence> hotkeys;
    int shownCell = 0;
    qint64 shownTime = 0;
};

}
