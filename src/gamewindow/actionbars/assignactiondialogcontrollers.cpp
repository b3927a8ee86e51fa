#include "gamewindow/actionbars/assignactiondialogcontrollers.h"

#include "appearances/appearanceinstancefactory.h"
#include "container/containertypes.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

using appearances::TAppearanceType;
using config::EHotkeyUseObjectType;
using namespace input;

static EHotkeyUseObjectType usualUseOf(const TAppearanceType& type)
{
    if (type.clothesSlot && !type.container)
        return EHotkeyUseObjectType::Equip;
    return type.multiuse ? EHotkeyUseObjectType::SelectUseTarget : EHotkeyUseObjectType::Use;
}

TAssignActionDialogControllerBase::TAssignActionDialogControllerBase(int actionBarId, QQmlEngine* qmlEngine,
                                                                     QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem), actionBarId(actionBarId)
{
}

void TAssignActionDialogControllerBase::setShowActionBarTarget(bool show)
{
    if (std::exchange(showActionBarTarget, show) != show)
        emit showActionBarTargetChanged();
}

void TAssignActionDialogControllerBase::beginFor(TActionButtonID button)
{
    close();
    buttonId = button;
}

void TAssignActionDialogControllerBase::open()
{
    ensureItemCreated();
    show();
}

void TAssignTextActionDialogController::openWithText(TActionButtonID button, const QString& newText,
                                                     bool newSendAutomatically)
{
    beginFor(button);
    text = newText;
    sendAutomatically = newSendAutomatically;
    open();
}

void TAssignTextActionDialogController::onApplyClicked(const QString& Text, bool SendAutomatically)
{
    text = Text;
    sendAutomatically = SendAutomatically;
    emit changed();
    emit requestAssignText(buttonId, text, sendAutomatically);
}

void TAssignTextActionDialogController::onOkClicked(const QString& Text, bool SendAutomatically)
{
    onApplyClicked(Text, SendAutomatically);
    close();
}

TAssignSpellActionDialogController::TAssignSpellActionDialogController(int actionBarId, QQmlEngine* qmlEngine,
                                                                       QQuickItem* parentItem)
    : TAssignActionDialogControllerBase(actionBarId, qmlEngine, parentItem)
{
    using T = TAssignSpellActionDialogController;
    connect(&spells, &TSpellListDataModelSortFilterProxy::refiltered, this, &T::spellListIndexChanged);
    connect(&spells, &TSpellListDataModelSortFilterProxy::configChanged, this, &T::spellFilterChanged);
}

TAssignSpellActionDialogController::~TAssignSpellActionDialogController()
{
    destroyItems();
}

void TAssignSpellActionDialogController::openWithSpell(TActionButtonID button, game::ESpell spell,
                                                       const QString& newParameters)
{
    beginFor(button);
    select(spell, newParameters);
    open();
}

void TAssignSpellActionDialogController::select(game::ESpell spell, const QString& newParameters)
{
    const game::TSpellInfo* info = game::findSpell(spell);
    selectedSpell = info ? *info : game::TSpellInfo();
    parameters = newParameters;
    emit selectedSpellChanged();
    emit spellListIndexChanged();
}

QString TAssignSpellActionDialogController::getSpellIconUrl() const
{
    return selectedSpell.enumId == game::ESpell::None ? QString()
                                                      : shared::spellIcon32ImageUrl(selectedSpell.iconIndex);
}

void TAssignSpellActionDialogController::setShowOnlyKnownSpells(bool onlyKnown)
{
    auto filter = spells.getFilter();
    filter.showAllSpells = !onlyKnown;
    spells.setFilter(filter);
}

void TAssignSpellActionDialogController::spellSelected(int SpellEnumId)
{
    if (game::ESpell(SpellEnumId) != selectedSpell.enumId)
        select(game::ESpell(SpellEnumId), {});
}

void TAssignSpellActionDialogController::onApplyClicked(const QString& Parameters)
{
    if (selectedSpell.enumId == game::ESpell::None)
        return;
    select(selectedSpell.enumId, Parameters);
    emit requestAssignSpell(buttonId, selectedSpell.enumId, parameters);
}

void TAssignSpellActionDialogController::onOkClicked(const QString& Parameters)
{
    onApplyClicked(Parameters);
    close();
}

void TAssignObjectActionDialogController::setAppearanceInstanceFactory(
    std::shared_ptr<const appearances::TAppearanceInstanceFactory> newFactory)
{
    factory = std::move(newFactory);
    assignedButton.forget();
}

void TAssignObjectActionDialogController::openForButton(TActionButtonID button)
{
    beginFor(button);
    startTargetSelection();
}

void TAssignObjectActionDialogController::openWithObject(TActionButtonID button, const TObjectKey& key,
                                                         EHotkeyUseObjectType useType, bool smartMode,
                                                         bool applyImmediately)
{
    beginFor(button);
    object = key;
    useObjectType = useType;
    smartModeEnabled = smartMode;
    if (applyImmediately)
        onApplyClicked(int(useType), smartMode);
    else
        open();
}

void TAssignObjectActionDialogController::assignObjectFromContext(TActionButtonID button,
                                                                  const IGameActionContext* context,
                                                                  bool applyImmediately)
{
    const auto* named = dynamic_cast<const TObjectApperanceTypeGameActionContext*>(context);
    const TAppearanceType* type = named ? findType(named->getTypeId()) : nullptr;
    if (!type)
        return;
    if (!type->take) {
        emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(qtTrId("invalid_object")));
        return;
    }

    const auto* liquid = dynamic_cast<const TLiquidObjectApperanceTypeGameActionContext*>(context);
    openWithObject(button, container::makeObjectKey(*type, liquid ? liquid->getLiquidType() : 0), usualUseOf(*type),
                   false, applyImmediately);
}

const TAppearanceType* TAssignObjectActionDialogController::findType(quint16 typeId) const
{
    return factory ? &factory->getAppearanceType(appearances::EAppearanceCategory::Objects, typeId) : nullptr;
}

bool TAssignObjectActionDialogController::canBeEquipped() const
{
    using namespace container::EInventorySlot;
    const TAppearanceType* type = findType(object.typeId);
    if (!type)
        return false;
    const bool isLuggage = type->container && (type->clothesSlot == int(Back) || type->clothesSlot == int(StoreInbox));
    return type->ammo || (type->clothesSlot && !isLuggage);
}

bool TAssignObjectActionDialogController::canBeMultiUsed() const
{
    const TAppearanceType* type = findType(object.typeId);
    return type && type->multiuse;
}

bool TAssignObjectActionDialogController::canHaveSmartMode() const
{
    const TAppearanceType* type = findType(object.typeId);
    return type && type->expireCounterpartId;
}

void TAssignObjectActionDialogController::onApplyClicked(int UseObjectTypeEnumId, bool UseEquipSmartModeEnabled)
{
    useObjectType = EHotkeyUseObjectType(UseObjectTypeEnumId);
    smartModeEnabled = UseEquipSmartModeEnabled;
    emit changed();
    emit requestAssignObject(buttonId, object, useObjectType, smartModeEnabled);
}

void TAssignObjectActionDialogController::onOkClicked(int UseObjectTypeEnumId, bool UseEquipSmartModeEnabled)
{
    onApplyClicked(UseObjectTypeEnumId, UseEquipSmartModeEnabled);
    close();
}

void TAssignObjectActionDialogController::startTargetSelection()
{
    stepAside();
    assignedButton.begin(this, buttonId);
}

void TAssignObjectActionDialogController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    assignedButton.follow(pGameAction);
    act(pGameAction, this, [this](const TGameActionTargetSelected& selected) {
        if (const auto button = assignedButton.take())
            assignObjectFromContext(*button, selected.objectContext.get(), false);
    });
}

}
