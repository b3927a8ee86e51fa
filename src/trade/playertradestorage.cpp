#include "trade/playertradestorage.h"

namespace velmo::trade {

void TPlayerTradeStorage::setOwnOffer(const QString& name, container::TObjects objects)
{
    own = {name, std::move(objects)};
    counter = {};
    emit ownOfferChanged();
    emit counterOfferChanged();
}

void TPlayerTradeStorage::setCounterOffer(const QString& name, container::TObjects objects)
{
    counter = {name, std::move(objects)};
    emit counterOfferChanged();
}

}
