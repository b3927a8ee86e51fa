#include "teamfinder/teamfinderdata.h"

#include <algorithm>
#include <array>

namespace velmo::teamfinder {

int rankOf(ETeamFinderStatus status)
{
    constexpr std::array order = {TeamFinderStatusRequest, TeamFinderStatusInvited, TeamFinderStatusAccepted,
                                  TeamFinderStatusRejected, TeamFinderStatusNotInTeam};
    return int(std::ranges::find(order, status) - order.begin());
}

}
