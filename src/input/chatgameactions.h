#pragma once

#include "input/gameaction.h"

namespace velmo::input {

class TGameActionSwitchChatMode : public TGameActionSimple {
public:
    static constexpr int Type = 224;

    /// 0 switches the chat off, 1 on, 2 on until the next line is sent.
    explicit TGameActionSwitchChatMode(int mode) : TGameActionSimple(Type), mode(mode) {}

    const int mode;
};

}
