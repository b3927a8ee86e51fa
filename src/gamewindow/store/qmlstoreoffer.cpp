#include "gamewindow/store/qmlstoreoffer.h"

#include "shared/colors.h"
#include "shared/numbers.h"
#include "shared/text/textcolors.h"
#include "shared/text/timetexts.h"
#include "store/storedescriptionmanager.h"

#include <algorithm>
#include <cmath>
#include <QDateTime>

namespace velmo::store {

using shared::formatNumberWithSeparators;
using EGender = TStoreVisualisation::EGender;

namespace {

constexpr int SecondsPerHour = 3600;
constexpr int HoursPerDay = 24;

qint64 hoursUntil(quint32 time)
{
    return (qint64(time) - QDateTime::currentSecsSinceEpoch()) / SecondsPerHour;
}

/// In days, below a day in hours; the last hour is "some minutes".
QString remainingTime(quint32 end)
{
    const qint64 hours = hoursUntil(end);
    const qint64 days = hours / HoursPerDay;
    if (days > 0)
        return (days == 1 ? qtTrId("store_offer_sale_timed_day") : qtTrId("store_offer_sale_timed_day_plural"))
            .arg(days);
    if (hours > 0)
        return (hours == 1 ? qtTrId("store_offer_sale_timed_hour") : qtTrId("store_offer_sale_timed_hour_plural"))
            .arg(hours);
    return qtTrId("store_offer_sale_timed_minutes");
}

QString remainingTimeShort(quint32 end)
{
    const qint64 hours = hoursUntil(end);
    if (hours >= HoursPerDay)
        return qtTrId("store_offer_sale_timed_day_short").arg(hours / HoursPerDay);
    return hours > 0 ? qtTrId("store_offer_sale_timed_hour_short").arg(hours)
                     : qtTrId("store_offer_sale_timed_minutes_short");
}

QString coinAmount(quint32 amount)
{
    return (amount == 1 ? qtTrId("store_coin_amount") : qtTrId("store_coin_amount_plural"))
        .arg(formatNumberWithSeparators(amount));
}

}

QColor TQmlStoreVisualisation::headColor() const
{
    return shared::outfitColorFromIndex(visualisation.headColor);
}

QColor TQmlStoreVisualisation::torsoColor() const
{
    return shared::outfitColorFromIndex(visualisation.torsoColor);
}

QColor TQmlStoreVisualisation::legsColor() const
{
    return shared::outfitColorFromIndex(visualisation.legsColor);
}

QColor TQmlStoreVisualisation::detailColor() const
{
    return shared::outfitColorFromIndex(visualisation.detailColor);
}

TQmlStoreVisualisation::EQmlGender TQmlStoreVisualisation::genderToShow() const
{
    return visualisation.genderToShow == EGender::Male ? MALE : FEMALE;
}

int TQmlStoreVisualisation::appearanceTypeForGenderToShow() const
{
    return genderToShow() == MALE ? visualisation.maleAppearanceType : visualisation.femaleAppearanceType;
}

void TQmlStoreVisualisation::setGenderToShow(EQmlGender Gender)
{
    if (Gender == genderToShow())
        return;
    visualisation.genderToShow = Gender == FEMALE ? EGender::Female : EGender::Male;
    emit genderToShowChanged();
}

QString TQmlStoreOfferQuantityConfiguration::priceString() const
{
    return formatNumberWithSeparators(quantity.price);
}

QString TQmlStoreOfferQuantityConfiguration::basePriceString() const
{
    return formatNumberWithSeparators(quantity.basePrice);
}

bool TQmlStoreOfferQuantityConfiguration::isOnSale() const
{
    return quantity.highlight == EStoreHighlight::Sale && quantity.price < quantity.basePrice && quantity.saleEnd != 0;
}

int TQmlStoreOfferQuantityConfiguration::discountPercent() const
{
    return int(std::round((1 - double(quantity.price) / quantity.basePrice) * 100));
}

bool TQmlStoreOfferQuantityConfiguration::isSaleRunning() const
{
    return isOnSale() && QDateTime::currentSecsSinceEpoch() < qint64(quantity.saleEnd);
}

QString TQmlStoreOfferQuantityConfiguration::saleStringShort() const
{
    return isSaleRunning() ? qtTrId("store_offer_sale_short")
                                 .arg(QString::number(discountPercent()), remainingTimeShort(quantity.saleEnd))
                           : QString();
}

QString TQmlStoreOfferQuantityConfiguration::saleDescription(const QString& offerName) const
{
    if (!isSaleRunning())
        return {};
    return qtTrId("store_offer_sale_description")
        .arg(shared::formatDateTime(quantity.saleEnd, true), remainingTime(quantity.saleEnd),
             coinAmount(quantity.price), QString::number(discountPercent()), coinAmount(quantity.basePrice),
             offerName.toHtmlEscaped(), formatNumberWithSeparators(quantity.quantity),
             QColor(shared::SaleColor).name());
}

TQmlStoreOffer::TQmlStoreOffer(const TStoreOffer& offer, std::shared_ptr<TStoreDescriptionManager> manager)
    : offer(offer)
    , descriptionManager(std::move(manager))
    , visualisation(new TQmlStoreVisualisation(offer.visualisation, this))
{
    for (const TStoreProduct& product : offer.products)
        products += new TQmlStoreProduct(product, this);
    for (const TStoreOfferQuantity& quantity : offer.quantities)
        quantities += new TQmlStoreOfferQuantityConfiguration(quantity, this);
    if (descriptionManager)
        connect(descriptionManager.get(), &TStoreDescriptionManager::offerDescriptionLoaded, this,
                &TQmlStoreOffer::onOfferDescriptionLoaded);
}

TQmlStoreOffer::~TQmlStoreOffer() = default;

QString TQmlStoreOffer::description() const
{
    QString text;
    for (const QObject* object : quantities)
        text += static_cast<const TQmlStoreOfferQuantityConfiguration*>(object)->saleDescription(offer.name);
    if (descriptionManager && !offer.quantities.empty())
        text += descriptionManager->description(offer.quantities.front().offerId).toHtmlEscaped();
    return processStoreDescriptionPlaceholders(text);
}

bool TQmlStoreOffer::canBeBought() const
{
    return std::ranges::any_of(offer.quantities, &TStoreOfferQuantity::canBeBought);
}

bool TQmlStoreOffer::oneOrMoreQuantitiesDisabled() const
{
    return !std::ranges::all_of(offer.quantities, &TStoreOfferQuantity::canBeBought);
}

void TQmlStoreOffer::onOfferDescriptionLoaded(TOfferID offerId)
{
    if (offer.contains(offerId))
        emit descriptionChanged();
}

}
