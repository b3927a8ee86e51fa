#include "appearances/specialappearances.h"

#include <algorithm>
#include <stdexcept>

namespace velmo::appearances {

namespace {

void requireApart(const TAppearanceTypeIds& a, const TAppearanceTypeIds& b, const char* text)
{
    if (std::any_of(a.begin(), a.end(), [&](quint16 id) { return b.count(id) > 0; }))
        throw std::invalid_argument(text);
}

}

TSpecialAppearancesForProtocolParsing::TSpecialAppearancesForProtocolParsing(TAppearanceTypeIds cumulativeIds,
                                                                             TAppearanceTypeIds liquidIds,
                                                                             TAppearanceTypeIds containerIds)
    : cumulative(std::move(cumulativeIds)), liquid(std::move(liquidIds)), container(std::move(containerIds))
{
    requireApart(cumulative, liquid,
                 "A cumulative appearance can't be at the same time a liquid appearance and vice versa");
    requireApart(cumulative, container,
                 "A cumulative appearance can't be at the same time a container appearance and vice versa");
    requireApart(liquid, container,
                 "A liquid appearance can't be at the same time a container appearance and vice versa");
}

}
