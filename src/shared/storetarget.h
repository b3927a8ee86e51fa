#pragma once

namespace velmo::shared {

/// The ways to name the place at which the store opens. The numbers are those of the protocol.
enum class EStoreTarget { HomePage, CategoryType, CategoryAndFilter, OfferType, Offer, Search };

}
