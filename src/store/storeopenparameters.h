#pragma once

#include "shared/storetarget.h"

#include <QMetaType>
#include <QString>

namespace velmo::protobuf::protocol {
class StoreOpenParameters;
}

namespace velmo::store {

/// Names an amount in which an offer can be bought.
using TOfferID = quint32;

/// Where the store opens. Game actions and the link of the store button name the place, and the server is asked
/// for its offers with the same record. What a kind doesn't use keeps its default.
struct TStoreOpenParameters {
    /// Who opens the store. The server's links can have other numbers.
    enum EOrigin : int { Elsewhere, StoreItself };

    static TStoreOpenParameters atCategoryType(int categoryType, int origin = Elsewhere);
    /// Where features lead that need a premium account.
    static TStoreOpenParameters atPremiumTime() { return atCategoryType(0); }
    static TStoreOpenParameters atCategory(const QString& name, int origin = Elsewhere);
    static TStoreOpenParameters atOfferType(int offerType, int origin = Elsewhere);
    static TStoreOpenParameters atOffer(TOfferID offerId, int origin = Elsewhere);
    static TStoreOpenParameters atSearch(const QString& searchText, int origin = Elsewhere);

    shared::EStoreTarget kind = shared::EStoreTarget::HomePage;
    int categoryType = -1;
    /// A category's name or the text to search for.
    QString text{};
    QString filter{};
    int offerType = -1;
    TOfferID offerId = 0;
    /// 0 keeps the order, 1 goes by popularity, 2 by name, 3 by newness.
    int sortOrder = 0;
    /// For the server.
    int origin = Elsewhere;
};

/// Both throw std::runtime_error for numbers that the protocol doesn't know; only an unknown place is the home page.
TStoreOpenParameters convertProtobufStoreOpenParameters(const protobuf::protocol::StoreOpenParameters& parameters);
protobuf::protocol::StoreOpenParameters toProtobufStoreOpenParameters(const TStoreOpenParameters& parameters);

}

Q_DECLARE_METATYPE(velmo::store::TStoreOpenParameters)
