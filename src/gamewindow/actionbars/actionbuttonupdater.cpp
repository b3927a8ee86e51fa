#include "gamewindow/actionbars/actionbuttonupdater.h"

#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancetypespritesinfo.h"
#include "container/containerstorage.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "game/spells/cooldownstorage.h"
#include "game/spells/runetable.h"
#include "gamewindow/actionbars/actionbuttoncontroller.h"

namespace velmo::gamewindow {

using appearances::TAppearanceType;
using container::makeObjectKey;
using container::TObjectKey;

TActionButtonUpdater::TActionButtonUpdater(const game::IGameSession& session)
    : appearanceFactory(session.getAppearanceInstanceFactory())
    , objectInfos(session.getObjectAppearanceInstanceInfoStorage())
    , inventory(session.getContainerStorage()->getInventoryContainer())
    , player(session.getPlayerData())
    , cooldowns(session.getCooldownStorage())
{
    using T = TActionButtonUpdater;
    connect(objectInfos.get(), &container::TObjectAppearanceInstanceInfoStorage::objectInfosChanged, this,
            &T::stateChanged);
    connect(inventory.get(), &container::TInventoryContainer::inventoryChanged, this, &T::stateChanged);
    connect(player.get(), &game::TPlayerData::playerDataChanged, this, &T::stateChanged);
}

const TAppearanceType& TActionButtonUpdater::typeOf(quint16 objectTypeId) const
{
    return appearanceFactory->getAppearanceType(appearances::EAppearanceCategory::Objects, objectTypeId);
}

TObjectKey TActionButtonUpdater::objectOf(const config::THotkeyActionSetting& setting) const
{
    return makeObjectKey(typeOf(setting.useObject), setting.liquidType.value_or(0));
}

void TActionButtonUpdater::updateState(TActionButtonController& button) const
{
    if (const game::TSpellInfo* spell = game::findSpell(button.getAction().spell))
        button.setEnabled(player->knownSpells().contains(quint8(spell->enumId)) && meetsNeedsOf(*spell));
    else if (button.getType() == TActionButtonController::OBJECT)
        updateObject(button);
}

void TActionButtonUpdater::updateObject(TActionButtonController& button) const
{
    const TActionButtonController::TAction& action = button.getAction();
    if (button.isEquipAction() && action.useEquipSmartMode)
        button.setObjectAction(
            makeObjectKey(stateToShow(typeOf(action.object.typeId)), quint8(action.object.liquidType)), action.useType,
            true);

    const quint16 amount = amountOf(action.object);
    button.setObjectEquipped(button.isEquipAction() && inventory->containsObjectOfType(typeOf(action.object.typeId)));
    button.setObjectName(objectInfos->getName(action.object));
    button.setObjectCount(amount);
    button.setEnabled(amount != 0 && canUse(action.object.typeId));
}

/// The one that is worn, else the one that rests.
const TAppearanceType& TActionButtonUpdater::stateToShow(const TAppearanceType& type) const
{
    if (!type.expireCounterpartId || inventory->containsObjectOfType(type))
        return type;
    const auto isAnimated = [](const TAppearanceType& state) {
        return state.getFrameGroupSpritesInfo(appearances::EFrameGroup::ObjectInitial)->isAnimated;
    };
    const TAppearanceType& other = typeOf(*type.expireCounterpartId);
    return inventory->containsObjectOfType(other) || (isAnimated(type) && !isAnimated(other)) ? other : type;
}

quint16 TActionButtonUpdater::amountOf(const TObjectKey& object) const
{
    const std::optional<quint16> other = typeOf(object.typeId).expireCounterpartId;
    const int amount = objectInfos->getInventoryCount(object) + (other ? objectInfos->getInventoryCount({*other}) : 0);
    return quint16(std::min<int>(amount, std::numeric_limits<quint16>::max()));
}

bool TActionButtonUpdater::meetsNeedsOf(const game::TSpellCommonInfo& spell) const
{
    return player->mana() >= spell.manaCost && player->level() >= spell.minimumCasterLevel &&
           spell.allows(player->vocation());
}

bool TActionButtonUpdater::canUse(quint16 objectTypeId) const
{
    const game::TRuneInfo* rune = game::findRune(objectTypeId);
    return !rune ||
           (meetsNeedsOf(*rune) && player->skill(game::ESkillType::MagicLevel).value >= rune->minimumMagicLevel);
}

void TActionButtonUpdater::updateCooldown(TActionButtonController& button, qint64 frameTime) const
{
    const TActionButtonController::TAction& action = button.getAction();
    const quint16 object = action.object.typeId;
    game::TCooldownInfo cooldown;
    if (action.type == TActionButtonController::SPELL)
        cooldown = cooldowns->getEffectiveSpellCooldown(action.spell, frameTime);
    else if (object != 0 && !button.isEquipAction() && (game::isRuneType(object) || typeOf(object).multiuse))
        cooldown = cooldowns->getEffectiveRuneCooldown(object, frameTime);

    if (cooldown.remaining > 0)
        button.setCooldownPeriod(cooldown.total, cooldown.end);
    button.refreshCooldown(frameTime);
}

}
