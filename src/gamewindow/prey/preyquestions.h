#pragma once

#include "gamewindow/livequestion.h"

namespace velmo::gamewindow {

// What preys and hunting tasks ask before they cost something, or why the player can't pay.

TQuestionText questionForNewList(bool isFree, qint64 price, qint64 gold);
TQuestionText questionForWildcards(const QString& caption, int price, int wildcards);

/// Each is about a slot in the state that it has now. In another one there is nothing to ask.
template <typename TReadState>
std::function<TQuestionText()> whileInSameState(TReadState readState, std::function<TQuestionText()> describe)
{
    return [=, asked = readState()] { return readState() == asked ? describe() : TQuestionText(); };
}

}
