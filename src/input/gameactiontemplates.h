#pragma once

#include "input/gameaction.h"

#include <utility>

/// What the classes of gameactions.h are made of. The payload is a plain struct: its members are the action's own,
/// and its values are the arguments of the constructor.
namespace velmo::input {

/// A class for several types, which whoever makes the action names before the payload.
template <typename Payload>
class TGameActionWith : public TGameActionSimple, public Payload {
public:
    template <typename... Values>
    explicit TGameActionWith(int type, Values&&... values)
        : TGameActionSimple(type), Payload(std::forward<Values>(values)...)
    {
    }
};

struct TNoPayload {};

/// The class of one type.
template <int ActionType, typename Payload = TNoPayload>
class TGameActionOf : public TGameActionWith<Payload> {
public:
    static constexpr int Type = ActionType;

    template <typename... Values>
    explicit TGameActionOf(Values&&... values) : TGameActionWith<Payload>(Type, std::forward<Values>(values)...)
    {
    }
};

/// Carries the same as its base class, under another type.
template <int ActionType, typename Base>
class TGameActionLike : public Base {
public:
    static constexpr int Type = ActionType;

    using Base::Base;
    int getType() const override { return Type; }
};

/// Carries more than the one value of its base class, which serves several types.
template <int ActionType, typename Base, typename Addition>
class TGameActionExtending : public Base, public Addition {
public:
    static constexpr int Type = ActionType;

    template <typename Value, typename... Values>
    explicit TGameActionExtending(Value&& value, Values&&... values)
        : Base(Type, std::forward<Value>(value)), Addition(std::forward<Values>(values)...)
    {
    }
};

}
