#include "input/mousecontrolschemes.h"

#include "input/gameactiontype.h"

#include <algorithm>

namespace velmo::input {

namespace {
using namespace EGameActionType;
using TMappings = std::vector<TMouseInputMapping>;

const std::vector<int> UseItem = {Use, UseOnCreature, UseWith, Open, OpenInNewWindow};
const std::vector<int> UseObject = {Use, UseOnCreature, UseWith, Open, OpenInNewWindow, AddBeneathMiddleMessage};
const std::vector<int> Attack = {AttackCreature, StopAttacking};
const std::vector<int> AttackOrTell = {AttackCreature, StopAttacking, AddBeneathMiddleMessage};
const std::vector<int> AttackOrUseObject = {AttackCreature,  StopAttacking,          Use, UseOnCreature, UseWith, Open,
                                            OpenInNewWindow, AddBeneathMiddleMessage};
const std::vector<int> LookAtAnything = {Look, LookAtCreature, AddBeneathMiddleMessage};

constexpr auto Left = Qt::LeftButton;
constexpr auto Right = Qt::RightButton;
constexpr auto Middle = Qt::MiddleButton;
constexpr auto NoModifier = Qt::NoModifier;
constexpr auto Shift = Qt::ShiftModifier;
constexpr auto Ctrl = Qt::ControlModifier;
constexpr auto Alt = Qt::AltModifier;
constexpr auto AnyModifiers = TMouseInputMapping::AnyModifiers;

const TMappings AllSchemes = {
    {EInputContext::Any, Left, Shift, LookAtAnything},
    {EInputContext::Any, Left, Alt, AttackOrTell},
    {EInputContext::BattleList, Left, NoModifier, Attack},
    {EInputContext::PartyList, Left, NoModifier, Attack},
    {EInputContext::ChatText, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::ChatTab, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::Minimap, Left, NoModifier, {PlayerMovementIntent}},
    {EInputContext::Minimap, Left, Shift | Ctrl, {TeleportToCoordinate}},
    {EInputContext::VipList, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::StashDialog, Left, NoModifier, {StashOpenRetrieveDialog}},
    {EInputContext::CyclopediaMap, Left, NoModifier, {CyclopediaMapSelectionItem}},
    {EInputContext::CyclopediaMap, Left, Shift | Ctrl, {TeleportToCoordinate}},
};

const TMappings ClassicAndLegacyScheme = {
    {EInputContext::Any, Middle, NoModifier, LookAtAnything},
    {EInputContext::ObjectSlot, Left, NoModifier, {Look}},
    {EInputContext::ObjectSlot, Left, Ctrl, UseItem},
    {EInputContext::Minimap, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::StashDialog, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::CyclopediaMap, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::DepotSearchResult, Right, AnyModifiers, {ContextMenu}},
};

const TMappings ClassicScheme = {
    {EInputContext::Any, Left, NoModifier, {PlayerMovementIntent}},
    {EInputContext::Any, Right, NoModifier, AttackOrUseObject},
    {EInputContext::Any, Right, Shift, {QuickLoot}},
    {EInputContext::Any, Left, Ctrl, {ContextMenu, AddBeneathMiddleMessage}},
    {EInputContext::Any, Right, Ctrl, {ContextMenu, AddBeneathMiddleMessage}},
    {EInputContext::Any, Left, Shift | Ctrl, UseObject},
    {EInputContext::BattleList, Right, NoModifier, {ContextMenu}},
    {EInputContext::PartyList, Right, NoModifier, {ContextMenu}},
    {EInputContext::ObjectSlot, Right, Ctrl, {ContextMenu}},
    {EInputContext::StashDialog, Left, Ctrl, UseItem},
    {EInputContext::DepotSearchResult, Left, NoModifier, {Look}},
};

const TMappings LegacyScheme = {
    {EInputContext::Any, Left, AnyModifiers, {AddBeneathMiddleMessage}},
    {EInputContext::Any, Left, NoModifier, {PlayerMovementIntent, AddBeneathMiddleMessage}},
    {EInputContext::Any, Left, Ctrl, UseObject},
    {EInputContext::Any, Right, AnyModifiers, {AddBeneathMiddleMessage}},
    {EInputContext::Any, Right, Shift, {QuickLoot, AddBeneathMiddleMessage}},
    {EInputContext::Any, Right, NoModifier, {ContextMenu, AddBeneathMiddleMessage}},
    {EInputContext::Any, Right, Ctrl, UseObject},
    {EInputContext::BattleList, Left, Shift, {LookAtCreature}},
    {EInputContext::BattleList, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::PartyList, Left, Shift, {LookAtCreature}},
    {EInputContext::PartyList, Right, AnyModifiers, {ContextMenu}},
};

const TMappings SmartClickScheme = {
    {EInputContext::Any, Left, AnyModifiers, {AddBeneathMiddleMessage}},
    {EInputContext::Any, Left, NoModifier, {SmartClick, PlayerMovementIntent, AddBeneathMiddleMessage}},
    {EInputContext::Any, Left, Ctrl, {PlayerMovementIntent, AddBeneathMiddleMessage}},
    {EInputContext::Any, Right, AnyModifiers, {AddBeneathMiddleMessage}},
    {EInputContext::Any, Right, NoModifier, {ContextMenu, AddBeneathMiddleMessage}},
    {EInputContext::BattleList, Right, AnyModifiers, {ContextMenu}},
    {EInputContext::PartyList, Right, AnyModifiers, {ContextMenu}},
};

/// By the number of the loot scheme.
constexpr std::pair<Qt::MouseButton, Qt::KeyboardModifiers> LootClicks[] = {
    {Right, NoModifier},
    {Right, Shift},
    {Left, NoModifier},
};

/// The first row for the clicked view counts, or else the last one for any.
TMappings joined(std::initializer_list<TMappings> parts)
{
    TMappings rows;
    for (const TMappings& part : parts)
        rows.insert(rows.end(), part.begin(), part.end());
    return rows;
}

TMappings::iterator findRow(TMappings& mappings, EInputContext context, Qt::MouseButton button,
                            Qt::KeyboardModifiers modifiers)
{
    return std::find_if(mappings.begin(), mappings.end(), [=](const TMouseInputMapping& row) {
        return row.context == context && row.button == button && row.modifiers == modifiers;
    });
}

void lootWithLeftClick(TMappings& mappings)
{
    if (const auto click = findRow(mappings, EInputContext::Any, Left, NoModifier); click != mappings.end())
        click->gameActionTypes.insert(click->gameActionTypes.begin(), QuickLoot);
    if (const auto click = findRow(mappings, EInputContext::Any, Right, Shift); click != mappings.end())
        mappings.erase(click);
}

void lootWithRightClick(TMappings& mappings)
{
    if (const auto click = findRow(mappings, EInputContext::Any, Right, NoModifier); click != mappings.end()) {
        auto& types = click->gameActionTypes;
        const auto use = std::find(types.begin(), types.end(), Use);
        types.insert(use == types.end() ? use : use + 1, QuickLoot);
    }
    if (const auto click = findRow(mappings, EInputContext::Any, Right, Shift); click != mappings.end())
        click->gameActionTypes = UseObject;
    mappings.insert(findRow(mappings, EInputContext::ObjectSlot, Left, NoModifier),
                    {EInputContext::ObjectSlot, Right, NoModifier, AttackOrUseObject});
}
}

std::optional<int> lootSchemeOf(quint8 controlScheme)
{
    for (const TMouseInputMapping& row : mouseControlSchemes().at(controlScheme)) {
        if (std::ranges::count(row.gameActionTypes, QuickLoot) > 0)
            return int(std::ranges::find(LootClicks, std::pair(row.button, row.modifiers)) - std::begin(LootClicks));
    }
    return {};
}

const std::map<quint8, std::vector<TMouseInputMapping>>& mouseControlSchemes()
{
    static const std::map<quint8, TMappings> schemes = {
        {1, joined({ClassicScheme, ClassicAndLegacyScheme, AllSchemes})},
        {2, joined({LegacyScheme, ClassicAndLegacyScheme, AllSchemes})},
        {3, joined({SmartClickScheme, AllSchemes})},
    };
    return schemes;
}

void applyLootScheme(std::vector<TMouseInputMapping>& classicMappings, int lootScheme)
{
    if (lootScheme == 2)
        lootWithLeftClick(classicMappings);
    else if (lootScheme != 1)
        lootWithRightClick(classicMappings);
}

}
