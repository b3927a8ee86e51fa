#pragma once

#include <QtGlobal>

namespace velmo::game {

enum class EDeathType { Regular, Unfair, AdventurersBlessing, NoPenalty };

/// How fair the fight was, in percent. Below 100 for an unfair death.
using TFairFightFactor = quint8;

}
