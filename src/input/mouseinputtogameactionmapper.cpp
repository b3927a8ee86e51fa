#include "input/mouseinputtogameactionmapper.h"

#include "input/mousecontrolschemes.h"

namespace velmo::input {

namespace {
constexpr quint8 ClassicScheme = 1;

bool matches(const TMouseInputMapping& mapping, EInputContext context, Qt::MouseButton button,
             Qt::KeyboardModifiers modifiers)
{
    return (mapping.context == context || mapping.context == EInputContext::Any) && mapping.button == button &&
           (mapping.modifiers == modifiers || mapping.modifiers == TMouseInputMapping::AnyModifiers);
}
}

void TMouseInputToGameActionMapper::registerControlScheme(quint8 scheme, const TMappings& mappings)
{
    controlSchemes.emplace(scheme, mappings);
    if (activeMappings.empty())
        selectControlScheme(scheme);
}

void TMouseInputToGameActionMapper::selectControlScheme(quint8 scheme)
{
    activeMappings = controlSchemes.at(scheme);
    currentControlScheme = scheme;
}

void TMouseInputToGameActionMapper::applyLootScheme(int lootScheme)
{
    if (currentControlScheme != ClassicScheme)
        return;
    activeMappings = controlSchemes.at(ClassicScheme);
    input::applyLootScheme(activeMappings, lootScheme);
}

std::vector<int> TMouseInputToGameActionMapper::gameActionTypesFor(EInputContext context, Qt::MouseButton button,
                                                                   Qt::KeyboardModifiers modifiers) const
{
    const TMouseInputMapping* general = nullptr;
    for (const auto& mapping : activeMappings) {
        if (!matches(mapping, context, button, modifiers))
            continue;
        if (mapping.context != EInputContext::Any)
            return mapping.gameActionTypes;
        general = &mapping;
    }
    return general ? general->gameActionTypes : std::vector<int>();
}

std::shared_ptr<IGameAction>
TMouseInputToGameActionMapper::defaultGameActionFor(EInputContext context, Qt::MouseButton button,
                                                    Qt::KeyboardModifiers modifiers,
                                                    const TGameActionList& availableActions) const
{
    for (const int type : gameActionTypesFor(context, button, modifiers)) {
        if (auto action = findGameActionOfType(availableActions, type))
            return action;
    }
    return nullptr;
}

}
