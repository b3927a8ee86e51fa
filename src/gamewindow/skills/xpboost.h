#pragma once

#include <memory>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Opens the store where it sells the boosts of experience.
std::shared_ptr<input::IGameAction> makeOpenXpBoostsAction();

}
