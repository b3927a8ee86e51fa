#pragma once

#include "container/containertypes.h"

#include <QObject>

namespace velmo::trade {

/// Plain ints, since messages and game actions carry them.
namespace ETradeSide {
enum : int { Own, Counter };
}

/// The two offers of a trade with another player, each in the server's order.
class TPlayerTradeStorage : public QObject {
    Q_OBJECT

public:
    const QString& ownName() const { return own.name; }
    const container::TObjects& ownOffer() const { return own.objects; }
    /// Begins a new trade: the counter offer goes.
    void setOwnOffer(const QString& name, container::TObjects objects);

    const QString& partnerName() const { return counter.name; }
    const container::TObjects& counterOffer() const { return counter.objects; }
    void setCounterOffer(const QString& name, container::TObjects objects);

    /// Without a signal.
    void clear() { own = counter = {}; }

signals:
    void ownOfferChanged();
    void counterOfferChanged();

private:
    struct TOffer {
        QString name;
        container::TObjects objects;
    };

    TOffer own;
    TOffer counter;
};

}
