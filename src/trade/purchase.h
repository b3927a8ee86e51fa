#pragma once

#include <optional>
#include <QtGlobal>

namespace velmo::trade {

/// The most that one message buys or sells.
inline constexpr int LargestTradeAmount = 100;

/// The arithmetic of buying one kind of good, loose or packed into backpacks that cost and weigh something themselves.
struct TPurchase {
    /// Of one piece; the weight in hundredths of an ounce.
    quint32 price = 0;
    quint32 weight = 0;
    bool isCumulative = false;
    bool withBackpacks = false;

    qint64 totalPrice(int amount) const;
    /// How many pieces the money pays for and the capacity carries, up to LargestTradeAmount. Without a capacity only
    /// the money counts.
    int limit(qint64 money, std::optional<qint64> capacity) const;
};

}
