#pragma once

#include "appearances/objectappearanceinstance.h"
#include "config/hotkeyoptions.h"
#include "config/hotkeytexts.h"
#include "gamewindow/actionbars/actionbuttonid.h"
#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/spells/spelllistmodel.h"
#include "input/targetwish.h"
#include "qmlcomponents/objectlook.h"

namespace velmo::appearances {
class TAppearanceInstanceFactory;
}

namespace velmo::gamewindow {

/// The base of the dialogs in which the player chooses what a button or a hotkey does. None of them stores the choice:
/// they ask their owner to.
class TAssignActionDialogControllerBase : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(int actionBarId READ getActionBarId CONSTANT)
    Q_PROPERTY(int buttonId READ getButtonId CONSTANT)
    Q_PROPERTY(QString buttonName READ getButtonName CONSTANT)
    Q_PROPERTY(bool showActionBarTarget MEMBER showActionBarTarget NOTIFY showActionBarTargetChanged)

public:
    TAssignActionDialogControllerBase(int actionBarId, QQmlEngine* qmlEngine, QQuickItem* parentItem);

    /// For a button or a hotkey that has no action of this kind yet.
    virtual void openForButton(TActionButtonID button) = 0;

    int getActionBarId() const { return actionBarId; }
    TActionButtonID getButtonId() const { return buttonId; }
    QString getButtonName() const { return config::actionButtonName(actionBarId, buttonId); }
    /// Whether the title names the button.
    void setShowActionBarTarget(bool show);

public slots:
    void onCloseClicked() { close(); }

signals:
    void showActionBarTargetChanged();

protected:
    /// Closes the dialog, so that its document is made anew from what is stored next.
    void beginFor(TActionButtonID button);
    void open();

    TActionButtonID buttonId = 0;

private:
    const int actionBarId;
    bool showActionBarTarget = false;
};

class TAssignTextActionDialogController : public TAssignActionDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString text MEMBER text NOTIFY changed)
    Q_PROPERTY(bool sendAutomatically MEMBER sendAutomatically NOTIFY changed)
    Q_PROPERTY(int maximumLength READ getMaximumLength CONSTANT)

public:
    using TAssignActionDialogControllerBase::TAssignActionDialogControllerBase;

    void openForButton(TActionButtonID button) override { openWithText(button, {}, true); }
    void openWithText(TActionButtonID button, const QString& newText, bool newSendAutomatically);
    void ensureItemCreated() override { createItems("qrc:/qml/AssignTextActionDialog.qml"); }

    static int getMaximumLength() { return config::THotkeyActionSetting::LongestChatText; }

public slots:
    void onApplyClicked(const QString& Text, bool SendAutomatically);
    void onOkClicked(const QString& Text, bool SendAutomatically);

signals:
    void changed();
    void requestAssignText(int ButtonId, const QString& Text, bool SendAutomatically);

private:
    QString text;
    bool sendAutomatically = true;
};

class TAssignSpellActionDialogController : public TAssignActionDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* spellListModel READ getSpellListModel CONSTANT)
    Q_PROPERTY(QString hotkeyShort READ getHotkeyShort CONSTANT)
    Q_PROPERTY(int spellListIndex READ getSpellListIndex NOTIFY spellListIndexChanged)
    Q_PROPERTY(QString spellName READ getSpellName NOTIFY selectedSpellChanged)
    Q_PROPERTY(QString spellFormula READ getSpellFormula NOTIFY selectedSpellChanged)
    Q_PROPERTY(QString spellIconUrl READ getSpellIconUrl NOTIFY selectedSpellChanged)
    Q_PROPERTY(QString spellParameterHints READ getSpellParameterHints NOTIFY selectedSpellChanged)
    Q_PROPERTY(bool spellNeedsParameters READ spellNeedsParameters NOTIFY selectedSpellChanged)
    Q_PROPERTY(QString spellParameters MEMBER parameters NOTIFY selectedSpellChanged)
    Q_PROPERTY(
        bool showOnlyKnownSpells READ showsOnlyKnownSpells WRITE setShowOnlyKnownSpells NOTIFY spellFilterChanged)

public:
    TAssignSpellActionDialogController(int actionBarId, QQmlEngine* qmlEngine, QQuickItem* parentItem);
    ~TAssignSpellActionDialogController() override;

    void openForButton(TActionButtonID button) override { openWithSpell(button, spells.spellAt(0), {}); }
    void openWithSpell(TActionButtonID button, game::ESpell spell, const QString& newParameters);
    void ensureItemCreated() override { createItems("qrc:/qml/AssignSpellActionDialog.qml"); }

    /// The key that the preview shows on the button, from the next opening on.
    void setHotkeyShort(const QString& key) { hotkeyShort = key; }
    const QString& getHotkeyShort() const { return hotkeyShort; }

    TSpellListDataModelSortFilterProxy* getSpellListModel() { return &spells; }
    /// -1 while the chosen spell is not listed.
    int getSpellListIndex() const { return spells.rowOf(selectedSpell.enumId); }
    QString getSpellName() const { return selectedSpell.name; }
    QString getSpellFormula() const { return selectedSpell.formulaRaw; }
    QString getSpellIconUrl() const;
    QString getSpellParameterHints() const { return selectedSpell.parameterHints; }
    bool spellNeedsParameters() const { return selectedSpell.takesParameter(); }
    bool showsOnlyKnownSpells() const { return !spells.getFilter().showAllSpells; }
    void setShowOnlyKnownSpells(bool onlyKnown);

public slots:
    /// Another spell starts without parameters.
    void spellSelected(int SpellEnumId);
    void onApplyClicked(const QString& Parameters);
    void onOkClicked(const QString& Parameters);

signals:
    void selectedSpellChanged();
    void spellListIndexChanged();
    void spellFilterChanged();
    void requestAssignSpell(int ButtonId, velmo::game::ESpell Spell, const QString& Parameters);

private:
    void select(game::ESpell spell, const QString& newParameters);

    TSpellListDataModelSortFilterProxy spells;
    /// Empty for none.
    game::TSpellInfo selectedSpell;
    QString parameters;
    QString hotkeyShort;
};

/// The object is dropped on the button, or picked with the crosshair while the dialog is hidden. Its owner passes all
/// game actions to it, and passes on those that it publishes.
class TAssignObjectActionDialogController : public TAssignActionDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look READ look CONSTANT)
    Q_PROPERTY(bool canBeEquiped READ canBeEquipped CONSTANT)
    Q_PROPERTY(bool canBeMultiUsed READ canBeMultiUsed CONSTANT)
    Q_PROPERTY(bool canHaveSmartMode READ canHaveSmartMode CONSTANT)
    Q_PROPERTY(int useObjectType READ getUseObjectType NOTIFY changed)
    Q_PROPERTY(bool smartModeEnabled MEMBER smartModeEnabled NOTIFY changed)

public:
    using TObjectKey = appearances::TObjectAppearanceInstanceKey;
    using TAssignActionDialogControllerBase::TAssignActionDialogControllerBase;

    void setAppearanceInstanceFactory(std::shared_ptr<const appearances::TAppearanceInstanceFactory> newFactory);

    /// Begins with the crosshair.
    void openForButton(TActionButtonID button) override;
    void openWithObject(TActionButtonID button, const TObjectKey& key, config::EHotkeyUseObjectType useType,
                        bool smartMode, bool applyImmediately);
    /// Proposes the use that suits the object. Ignores a context that names no object, and refuses what can't be
    /// carried.
    void assignObjectFromContext(TActionButtonID button, const input::IGameActionContext* context,
                                 bool applyImmediately);
    void ensureItemCreated() override { createItems("qrc:/qml/AssignObjectActionDialog.qml"); }

    qmlcomponents::TObjectLook look() const { return qmlcomponents::TObjectLook(object); }
    bool canBeEquipped() const;
    bool canBeMultiUsed() const;
    bool canHaveSmartMode() const;
    int getUseObjectType() const { return int(useObjectType); }

public slots:
    void onApplyClicked(int UseObjectTypeEnumId, bool UseEquipSmartModeEnabled);
    void onOkClicked(int UseObjectTypeEnumId, bool UseEquipSmartModeEnabled);
    void startTargetSelection();
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void changed();
    void requestAssignObject(int ButtonId, const velmo::appearances::TObjectAppearanceInstanceKey& Object,
                             velmo::config::EHotkeyUseObjectType UseObjectType, bool UseEquipSmartMode);
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    /// Null without a factory.
    const appearances::TAppearanceType* findType(quint16 typeId) const;

    std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory;
    TObjectKey object;
    config::EHotkeyUseObjectType useObjectType = config::EHotkeyUseObjectType::SelectUseTarget;
    bool smartModeEnabled = false;
    /// For the object that the player is choosing.
    input::TTargetWish<TActionButtonID> assignedButton;
};

}
