#pragma once

#include "input/gameaction.h"

/// Handlers take game actions as they take messages: the operation's parameter tells which action it is for. So a
/// handler lists its operations, and no action reaches a wrong one.
///
///     act(action, this, &T::equip, on(EGameActionType::ToggleMounted, &T::toggleMounted));
namespace velmo::input {

template <typename TOperation>
struct TOperationOnType {
    int type;
    TOperation operation;
};

/// For operations whose parameter doesn't tell the type, or that have none.
template <typename TOperation>
TOperationOnType<TOperation> on(int type, TOperation operation)
{
    return {type, operation};
}

namespace taking {

using TActionPointer = std::shared_ptr<IGameAction>;

template <typename TAction>
constexpr int typeOf(const TAction*)
{
    return TAction::Type;
}
template <typename TAction>
constexpr int typeOf(const std::shared_ptr<TAction>*)
{
    return TAction::Type;
}

/// The action as an operation takes it: whole, as a part of what it carries, or shared. Throws std::bad_cast when its
/// class isn't that of its type.
template <typename TParameter>
const TParameter& convert(const TActionPointer& action, const TParameter*)
{
    return dynamic_cast<const TParameter&>(*action);
}
template <typename TAction>
std::shared_ptr<TAction> convert(const TActionPointer& action, const std::shared_ptr<TAction>*)
{
    return {action, &dynamic_cast<TAction&>(*action)};
}

template <typename TTaker, typename TClass, typename... TParameter>
void call(const TActionPointer& action, TTaker* taker, void (TClass::*operation)(const TParameter&...))
{
    (taker->*operation)(convert(action, static_cast<const TParameter*>(nullptr))...);
}
template <typename TLambda, typename... TParameter>
void callLambda(const TActionPointer& action, const TLambda& lambda, void (TLambda::*)(const TParameter&...) const)
{
    lambda(convert(action, static_cast<const TParameter*>(nullptr))...);
}
template <typename TTaker, typename TLambda>
void call(const TActionPointer& action, TTaker*, const TLambda& lambda)
{
    callLambda(action, lambda, &TLambda::operator());
}

template <typename TLambda, typename TParameter>
constexpr int typeOfParameter(void (TLambda::*)(const TParameter&) const)
{
    return typeOf(static_cast<const TParameter*>(nullptr));
}

template <typename TTaker, typename TOperation>
bool tryOperation(const TActionPointer& action, TTaker* taker, const TOperationOnType<TOperation>& branch)
{
    if (action->getType() != branch.type)
        return false;
    call(action, taker, branch.operation);
    return true;
}
template <typename TTaker, typename TClass, typename TParameter>
bool tryOperation(const TActionPointer& action, TTaker* taker, void (TClass::*operation)(const TParameter&))
{
    return tryOperation(action, taker, on(typeOf(static_cast<const TParameter*>(nullptr)), operation));
}
template <typename TTaker, typename TLambda>
bool tryOperation(const TActionPointer& action, TTaker* taker, const TLambda& lambda)
{
    return tryOperation(action, taker, on(typeOfParameter(&TLambda::operator()), lambda));
}

}

/// Calls the first operation that is for the action's type, if there is one. An operation may delete its object.
template <typename TTaker, typename... TOperation>
void act(const std::shared_ptr<IGameAction>& action, TTaker* taker, TOperation... operations)
{
    if (action)
        (void)(taking::tryOperation(action, taker, operations) || ...);
}

}
