#include "keyboard/keyboardinputtogameactionconverter.h"

#include "input/playermovementintent.h"
#include "keyboard/playermovementinputinterpreter.h"

namespace velmo::keyboard {

using namespace input;
using worldmap::ECreatureLookDirection;
using worldmap::ECreatureMoveDirection;

namespace {
using TInterpreter = TPlayerMovementInputInterpreter;

template <typename Direction>
struct TKeyMeaning {
    bool (TInterpreter::*isPressed)() const;
    Direction direction;
};

// A key can have several meanings: the first counts.
constexpr TKeyMeaning<ECreatureMoveDirection> Walking[] = {
    {&TInterpreter::isGoNorthPressed, ECreatureMoveDirection::North},
    {&TInterpreter::isGoSouthPressed, ECreatureMoveDirection::South},
    {&TInterpreter::isGoWestPressed, ECreatureMoveDirection::West},
    {&TInterpreter::isGoEastPressed, ECreatureMoveDirection::East},
    {&TInterpreter::isGoNorthWestPressed, ECreatureMoveDirection::NorthWest},
    {&TInterpreter::isGoNorthEastPressed, ECreatureMoveDirection::NorthEast},
    {&TInterpreter::isGoSouthWestPressed, ECreatureMoveDirection::SouthWest},
    {&TInterpreter::isGoSouthEastPressed, ECreatureMoveDirection::SouthEast},
};
constexpr TKeyMeaning<ECreatureLookDirection> Turning[] = {
    {&TInterpreter::isRotateNorthPressed, ECreatureLookDirection::North},
    {&TInterpreter::isRotateEastPressed, ECreatureLookDirection::East},
    {&TInterpreter::isRotateWestPressed, ECreatureLookDirection::West},
    {&TInterpreter::isRotateSouthPressed, ECreatureLookDirection::South},
};

std::shared_ptr<TPlayerMovementIntent> intentOf(const TInterpreter& interpreter)
{
    for (const auto& key : Walking) {
        if ((interpreter.*key.isPressed)())
            return std::make_shared<TMovementIntentDirection>(key.direction);
    }
    for (const auto& key : Turning) {
        if ((interpreter.*key.isPressed)())
            return std::make_shared<TMovementIntentRotate>(key.direction);
    }
    return std::make_shared<TMovementIntentStop>();
}
}

TKeyboardInputToGameActionConverter::TKeyboardInputToGameActionConverter(
    std::shared_ptr<TPlayerMovementInputInterpreter> interpreter)
    : interpreter(std::move(interpreter)), lastIntent(std::make_shared<TMovementIntentStop>())
{
}

TKeyboardInputToGameActionConverter::TIntent TKeyboardInputToGameActionConverter::computeMovementIntent()
{
    lastIntent = intentOf(*interpreter);
    return lastIntent;
}

TKeyboardInputToGameActionConverter::TIntent TKeyboardInputToGameActionConverter::nextChangedMovementIntent()
{
    const TIntent previous = lastIntent;
    const TIntent current = computeMovementIntent();
    return *current == *previous ? nullptr : current;
}

}
