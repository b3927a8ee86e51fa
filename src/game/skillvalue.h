#pragma once

#include "game/iplayerdataprovider.h"

namespace velmo::protobuf::protocol {
class SkillInfo;
}

namespace velmo::game {

TSkillValue readSkillValue(const protobuf::protocol::SkillInfo& skill);

}
