#pragma once

#include <QtGlobal>

namespace velmo::game {

enum class EDeathType { Regular, Unfair, AdventurersBlessing, NoPenalty };

/// How fair the fight was that led to an unfair death, in percent; 0 for any other death.
using TFairFightFactor = quint8;

}
