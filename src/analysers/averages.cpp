#include "analysers/averages.h"

namespace velmo::cyclopedia {

const std::vector<double> ShortWindowWeights = makeLinearWeights(15);
const std::vector<double> LongWindowWeights = makeLinearWeights(15 * 60);

std::vector<double> makeLinearWeights(int count)
{
    std::vector<double> weights(count);
    for (int i = 0; i < count; ++i)
        weights[i] = 2.0 * (i + 1) / (double(count) * (count + 1));
    return weights;
}

const TGraphRange& TGraphRange::of(bool session)
{
    static const TGraphRange recent{4, ShortWindowWeights, 4'000};
    static const TGraphRange wholeSession{60, LongWindowWeights, 30'000};
    return session ? wholeSession : recent;
}

}
