#include "store/storemessages.h"

#include "protocol/enumconversions.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::store {

using namespace protobuf::protocol;
using namespace protocol;

namespace {

using TWireTexts = google::protobuf::RepeatedPtrField<std::string>;

QStringList convertTexts(const TWireTexts& texts)
{
    QStringList result;
    for (const std::string& text : texts)
        result += QString::fromStdString(text);
    return result;
}

std::set<QString> convertTextSet(const TWireTexts& texts)
{
    const QStringList list = convertTexts(texts);
    return {list.begin(), list.end()};
}

/// For enumerations whose last value is known and whose numbers are the protocol's.
template <typename TEnum>
TEnum convertEnum(int value, TEnum last)
{
    if (value < 0 || value > int(last))
        throw std::invalid_argument("Invalid enum value");
    return TEnum(value);
}

EStoreCurrency convertCurrency(int currency)
{
    if (currency < 0 || currency > int(EStoreCurrency::TournamentCoins))
        throw std::runtime_error(
            QStringLiteral("Protobuf EStoreCurrency %1 couldn't be converted").arg(currency).toStdString());
    return EStoreCurrency(currency);
}

void setColors(TStoreVisualisation& result, const OutfitColor& colors)
{
    result.headColor = colors.head();
    result.torsoColor = colors.torso();
    result.legsColor = colors.legs();
    result.detailColor = colors.detail();
    result.hasAddon1 = true;
    result.hasAddon2 = true;
}

TStoreVisualisation convertVisualisation(const StoreVisualisation& visualisation)
{
    using enum TStoreVisualisation::EKind;

    TStoreVisualisation result;
    result.kind = StoreVisualisationKinds.toClient<TStoreVisualisation::EKind>(visualisation.kind());
    switch (result.kind) {
    case Image:
        result.imageIdentifier = QString::fromStdString(visualisation.image_name());
        break;
    case Mount:
        result.appearanceType = visualisation.mount_type_id();
        break;
    case Outfit:
        result.appearanceType = visualisation.outfit().look_type();
        setColors(result, visualisation.outfit().colors());
        break;
    case Object:
        result.appearanceType = visualisation.object_type_id();
        break;
    case OutfitsOfBothGenders: {
        const BothGenderOutfits& outfits = visualisation.both_gender_outfits();
        result.genderToShow = StoreGenders.toClient<TStoreVisualisation::EGender>(outfits.variant());
        result.maleAppearanceType = outfits.male_look_type();
        result.femaleAppearanceType = outfits.female_look_type();
        setColors(result, outfits.colors());
        break;
    }
    }
    return result;
}

TStoreOfferQuantity convertQuantity(const StoreOfferQuantityConfiguration& quantity)
{
    return {.offerId = quantity.offer_id(),
            .quantity = quantity.quantity(),
            .price = quantity.price(),
            .basePrice = quantity.base_price(),
            .highlight = convertEnum(quantity.highlight_state(), EStoreHighlight::Timed),
            .disabledReasons = quantity.can_be_bought() ? QStringList() : convertTexts(quantity.disabled_reasons()),
            .saleEnd = quantity.sale_value(),
            .canBeBought = quantity.can_be_bought(),
            .currency = convertCurrency(quantity.currency_type())};
}

TStoreProduct convertProduct(const StoreProduct& product)
{
    return {QString::fromStdString(product.name()), convertVisualisation(product.visualisation())};
}

TTransactionDetails::TPart convertPart(const ChildTransactionDetails& part)
{
    return {part.time(), QString::fromStdString(part.description()),
            ChildTransactionCurrencies.toClient<TTransactionDetails::ECurrency>(part.currency()),
            part.balance_change()};
}

}

TStoreCategory convertCategory(const StoreCategory& category)
{
    return {.name = QString::fromStdString(category.name()),
            .highlight = convertEnum(category.category_state(), EStoreHighlight::Timed),
            .imageIdentifiers = convertTexts(category.image_identifiers()),
            .parentName = QString::fromStdString(category.parent_name())};
}

TStoreOffer convertOffer(const StoreOffer& offer)
{
    return {.name = QString::fromStdString(offer.name()),
            .quantities = convertAll(offer.quantities(), convertQuantity),
            .visualisation = convertVisualisation(offer.visualisation()),
            .tryOn = StoreTryOnKinds.toClient<TStoreOffer::ETryOn>(offer.offer_type()),
            .filterTag = QString::fromStdString(offer.description()),
            .popularity = offer.value_6(),
            .newness = offer.value_7(),
            .products = convertAll(offer.products(), convertProduct),
            .needsUserConfiguration = offer.flag_8()};
}

TStoreFeaturedOffer convertFeaturedOffer(const StoreFeaturedOffer& offer)
{
    return {QString::fromStdString(offer.text()), convertProtobufStoreOpenParameters(offer.open_parameters())};
}

TTransactionHistoryEntry convertHistoryEntry(const StoreTransactionHistory& entry)
{
    return {.transactionId = entry.transaction_id(),
            .time = entry.time(),
            .kind = convertEnum(entry.transaction_type(), TTransactionHistoryEntry::EKind::Refund),
            .amount = entry.balance_change(),
            .description = QString::fromStdString(entry.description()),
            .currency = convertCurrency(entry.currency_type()),
            .detailsAvailable = entry.details_available()};
}

TTransactionDetails convertTransactionDetails(const GameserverMessageTransactionDetails& message)
{
    using EKind = TTransactionDetails::EKind;

    TTransactionDetails result{.transactionId = message.transaction_id(),
                               .kind = TransactionDetailsKinds.toClient<EKind>(message.transaction_type())};
    if (result.kind == EKind::Single) {
        const SingleTransactionDetails& single = message.single();
        result.single = {single.time(),
                         QString::fromStdString(single.description()),
                         QString::fromStdString(single.character_name()),
                         single.coin_balance_change(),
                         single.piece_price(),
                         single.gold_balance_change()};
    } else {
        const MultiTransactionDetails& multiple = message.multi();
        result.multiple = {QString::fromStdString(multiple.character_name()),
                           multiple.total_coins(),
                           multiple.sold_coins(),
                           multiple.coins_remaining_in_market(),
                           multiple.piece_price(),
                           multiple.received_gold(),
                           convertAll(multiple.children(), convertPart)};
    }
    return result;
}

TWorldTransferInformation convertWorldTransfer(const StoreServiceTypeCharacterWorldTransfer& transfer)
{
    const WorldTransferConditions& conditions = transfer.conditions();
    return {.isExpressWorldTransfer = transfer.is_express_transfer(),
            .hasRedSkull = conditions.condition_1(),
            .hasBlackSkull = conditions.condition_2(),
            .isGuildLeader = conditions.condition_3(),
            .isHouseOwner = conditions.condition_4(),
            .hasCoinOffers = conditions.condition_5(),
            .targetWorlds = convertAll(transfer.target_worlds(), [](const WorldTransferTargetWorld& world) {
                return TWorldTransferInformation::TTargetWorld{QString::fromStdString(world.world_name()),
                                                               world.premium_only(), world.locked_for_transfer(),
                                                               convertProtobufWorldType(world.world_type())};
            })};
}

tournament::TTournamentInfoTicketConfigurationData
convertTicketConfiguration(const StoreServiceTypeRestrictedTournamentTicket& ticket)
{
    tournament::TTournamentInfoTicketConfigurationData result;
    result.restrictedRegions = convertTextSet(ticket.regions());
    result.startingLocations = convertTextSet(ticket.starting_locations());
    for (const int vocation : ticket.vocations())
        result.vocations.insert(convertProtobufVocation(vocation));
    return result;
}

}
