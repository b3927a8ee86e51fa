#pragma once

#include "input/gameactiontype.h"

#include <memory>
#include <QMetaType>
#include <utility>

namespace velmo::input {

/// One thing that the player or a part of the client wants to happen, or that others are to know of, such as
/// PlayerStartedToWalk. Whoever has it publishes the action; the handlers that know its type act on it. Some complete
/// it first, and publish it again.
class IGameAction {
public:
    virtual ~IGameAction() = default;

    /// What the action is, an EGameActionType: several types can share a class, so don't ask for the class.
    virtual int getType() const = 0;

    /// Whether a keyboard shortcut may trigger it while a dialog holds the keyboard.
    virtual bool isAllowedWhileDialogOpen() const { return false; }
};

/// Like std::make_shared, but a file that makes many kinds of actions compiles faster.
template <typename Action, typename... Values>
std::shared_ptr<IGameAction> makeGameAction(Values&&... values)
{
    return std::shared_ptr<IGameAction>(static_cast<IGameAction*>(new Action(std::forward<Values>(values)...)));
}

/// Carries nothing but its type. The actions in gameactions.h build on it.
class TGameActionSimple : public IGameAction {
public:
    explicit TGameActionSimple(int type) : type(type) {}

    int getType() const override { return type; }

private:
    const int type;
};

}

Q_DECLARE_METATYPE(std::shared_ptr<velmo::input::IGameAction>)
