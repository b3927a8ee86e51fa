#pragma once

#include "store/storerecords.h"
#include "tournament/ticketconfiguration.h"

namespace velmo::protobuf::protocol {
class GameserverMessageTransactionDetails;
class StoreCategory;
class StoreFeaturedOffer;
class StoreOffer;
class StoreServiceTypeCharacterWorldTransfer;
class StoreServiceTypeRestrictedTournamentTicket;
class StoreTransactionHistory;
}

/// The records of the server's messages, turned into the store's own. Kinds and currencies that the protocol doesn't
/// know throw.
namespace velmo::store {

TStoreCategory convertCategory(const protobuf::protocol::StoreCategory& category);
TStoreOffer convertOffer(const protobuf::protocol::StoreOffer& offer);
TStoreFeaturedOffer convertFeaturedOffer(const protobuf::protocol::StoreFeaturedOffer& offer);
TTransactionHistoryEntry convertHistoryEntry(const protobuf::protocol::StoreTransactionHistory& entry);
TTransactionDetails convertTransactionDetails(const protobuf::protocol::GameserverMessageTransactionDetails& message);
TWorldTransferInformation
convertWorldTransfer(const protobuf::protocol::StoreServiceTypeCharacterWorldTransfer& transfer);
tournament::TTournamentInfoTicketConfigurationData
convertTicketConfiguration(const protobuf::protocol::StoreServiceTypeRestrictedTournamentTicket& ticket);

template <typename TConvert, typename TWireList>
auto convertAll(const TWireList& list, TConvert convert)
{
    std::vector<decltype(convert(*list.begin()))> result;
    result.reserve(list.size());
    for (const auto& entry : list)
        result.push_back(convert(entry));
    return result;
}

}
