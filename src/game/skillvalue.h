#pragma once

#include "game/iplayerdataprovider.h"

namespace velmo::protobuf::protocol {
class SkillInfo;
}

namespace velmo::game {

/// A skill as the server tells it, for all messages that have one.
TSkillValue readSkillValue(const protobuf::protocol::SkillInfo& skill);

}
