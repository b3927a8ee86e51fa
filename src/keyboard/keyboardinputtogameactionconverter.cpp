#include "keyboard/keyboardinputtogameactionconverter.h"

#include "input/playermovementintent.h"
#include "keyboard/playermovementinputinterpreter.h"

namespace velmo::keyboard {

using namespace input;

namespace {
using TInterpreter = TPlayerMovementInputInterpreter;

struct TKeyMeaning {
    bool (TInterpreter::*isPressed)() const;
    int direction;
};

// A key can have several meanings: the first counts.
constexpr TKeyMeaning Walking[] = {
    {&TInterpreter::isGoNorthPressed, 0},     {&TInterpreter::isGoSouthPressed, 4},
    {&TInterpreter::isGoWestPressed, 6},      {&TInterpreter::isGoEastPressed, 2},
    {&TInterpreter::isGoNorthWestPressed, 7}, {&TInterpreter::isGoNorthEastPressed, 1},
    {&TInterpreter::isGoSouthWestPressed, 5}, {&TInterpreter::isGoSouthEastPressed, 3},
};
constexpr TKeyMeaning Turning[] = {
    {&TInterpreter::isRotateNorthPressed, 0},
    {&TInterpreter::isRotateEastPressed, 1},
    {&TInterpreter::isRotateWestPressed, 3},
    {&TInterpreter::isRotateSouthPressed, 2},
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
