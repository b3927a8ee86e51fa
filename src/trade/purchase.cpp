#include "trade/purchase.h"

namespace velmo::trade {

namespace {

constexpr int BackpackPrice = 20;
constexpr int BackpackWeight = 1800;
constexpr int BackpackSlots = 20;
constexpr int LargestStack = 100;

/// Of money or of weight.
qint64 cost(const TPurchase& purchase, int amount, qint64 ofPiece, qint64 ofBackpack)
{
    const int piecesInBackpack = BackpackSlots * (purchase.isCumulative ? LargestStack : 1);
    const int backpacks = purchase.withBackpacks ? (amount + piecesInBackpack - 1) / piecesInBackpack : 0;
    return amount * ofPiece + backpacks * ofBackpack;
}

}

qint64 TPurchase::totalPrice(int amount) const
{
    return cost(*this, amount, price, BackpackPrice);
}

int TPurchase::limit(qint64 money, std::optional<qint64> capacity) const
{
    const auto isTooMuch = [&](int amount) {
        return totalPrice(amount) > money || (capacity && cost(*this, amount, weight, BackpackWeight) > *capacity);
    };
    int amount = 0;
    while (amount < LargestTradeAmount && !isTooMuch(amount + 1))
        ++amount;
    return amount;
}

}
