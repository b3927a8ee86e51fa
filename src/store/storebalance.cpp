#include "store/storebalance.h"

#include <tuple>

namespace velmo::store {

bool TStoreBalance::isShownLike(const TStoreBalance& other) const
{
    const auto shown = [](const TStoreBalance& balance) {
        return std::tuple(balance.totalBalance, balance.confirmedBalance, balance.tournamentCoinBalance,
                          balance.isValid);
    };
    return shown(*this) == shown(other);
}

}
