#include "game/skillvalue.h"

#include "velmoprotobuf/protocol/common.pb.h"

namespace velmo::game {

TSkillValue readSkillValue(const protobuf::protocol::SkillInfo& skill)
{
    return {quint16(skill.value()), quint16(skill.base_value()), quint16(skill.second_base_value()),
            skill.progress_percent()};
}

}
