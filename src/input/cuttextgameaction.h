#pragma once

#include "input/gameactions.h"

#include <functional>

namespace velmo::input {

/// The copying of a text that was cut, or the question whether it may be copied. The text comes back to its field when
/// the player says no.
template <typename Copying>
class TGameActionOfCutText : public Copying {
public:
    TGameActionOfCutText(const QString& text, std::function<void()> putBack)
        : Copying(text), putBack(std::move(putBack))
    {
    }

    const std::function<void()> putBack;
};

using TGameActionCutText = TGameActionOfCutText<TGameActionCopyTextToClipboard>;
using TGameActionRequestConformationForCuttingText =
    TGameActionOfCutText<TGameActionRequestConformationForCopyingTextToClipboard>;

}
