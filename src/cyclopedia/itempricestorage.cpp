#include "cyclopedia/itempricestorage.h"

#include "appearances/appearancesmanager.h"
#include "game/premiumtimestorage.h"

#include <algorithm>
#include <utility>

namespace velmo::cyclopedia {

using appearances::TNpcTradeData;

namespace {

struct TValueTier {
    quint32 lowestValue;
    QRgb color;
};

constexpr TValueTier Tiers[] = {
    {0, qRgb(240, 240, 240)},     {1, qRgb(170, 170, 170)},       {1'000, qRgb(0, 240, 0)},
    {10'000, qRgb(32, 160, 255)}, {100'000, qRgb(255, 104, 255)}, {1'000'000, qRgb(240, 240, 0)},
};

constexpr char SourcesKey[] = "primaryLootValueSources";
constexpr char PricesKey[] = "customSalePrices";
constexpr char MarketName[] = "market";

quint32 priceIn(const TItemPriceStorage::TPrices& prices, quint16 type)
{
    const auto found = prices.find(type);
    return found == prices.end() ? 0 : found->second;
}

/// The members of the object whose keys are object types.
std::map<quint16, QJsonValue> valuesByType(const QJsonValue& json)
{
    std::map<quint16, QJsonValue> values;
    const QJsonObject object = json.toObject();
    for (auto member = object.begin(); member != object.end(); ++member) {
        if (const quint16 type = member.key().toUShort())
            values[type] = member.value();
    }
    return values;
}

}

TItemPriceStorage::TItemPriceStorage(std::shared_ptr<const appearances::TAppearancesManager> appearancesManager,
                                     std::shared_ptr<const game::TPremiumTimeStorage> premium)
    : appearancesManager(std::move(appearancesManager)), premiumTime(std::move(premium))
{
    connect(this, &TItemPriceStorage::configurationChangedFromUserInput, this, &TItemPriceStorage::valuesChanged);
    connect(this, &TItemPriceStorage::marketPricesAvailable, this, &TItemPriceStorage::valuesChanged);
    if (premiumTime)
        connect(premiumTime.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
                &TItemPriceStorage::valuesChanged);
}

QJsonObject TItemPriceStorage::toJson() const
{
    QJsonObject sources;
    for (const auto& [type, source] : primaryValueSources) {
        if (source == EValueSource::Market)
            sources[QString::number(type)] = MarketName;
    }
    QJsonObject prices;
    for (const auto& [type, price] : customSalePrices) {
        if (price != 0)
            prices[QString::number(type)] = qint64(price);
    }
    return {{SourcesKey, sources}, {PricesKey, prices}};
}

void TItemPriceStorage::fromJson(const QJsonObject& object)
{
    primaryValueSources.clear();
    for (const auto& [type, source] : valuesByType(object[SourcesKey])) {
        if (source.toString() == MarketName)
            primaryValueSources[type] = EValueSource::Market;
    }
    customSalePrices.clear();
    for (const auto& [type, price] : valuesByType(object[PricesKey])) {
        if (price.toInt() > 0)
            customSalePrices[type] = quint32(price.toInt());
    }
    emit valuesChanged();
}

quint32 TItemPriceStorage::getItemValue(quint16 type)
{
    if (const quint32 own = getCustomSalePrice(type); own != 0 && premiumTime && premiumTime->isPremium())
        return own;
    return chooseBetweenMarketAnd(getNpcBuyPrice(type), type);
}

quint32 TItemPriceStorage::getWasteValue(quint16 type)
{
    return chooseBetweenMarketAnd(getNpcSalePrice(type), type);
}

quint32 TItemPriceStorage::chooseBetweenMarketAnd(quint32 npcPrice, quint16 type)
{
    if (npcPrice != 0 && getPrimaryValueSource(type) == EValueSource::Npc)
        return npcPrice;
    const quint32 marketPrice = getMarketPrice(type);
    return marketPrice != 0 ? marketPrice : npcPrice;
}

int TItemPriceStorage::getValueTier(quint16 type)
{
    return int(std::ranges::upper_bound(Tiers, getItemValue(type), {}, &TValueTier::lowestValue) - Tiers) - 1;
}

QColor TItemPriceStorage::getTierColor(int tier)
{
    return tier >= 0 && tier < std::ssize(Tiers) ? QColor(Tiers[tier].color) : QColor(Qt::black);
}

QString TItemPriceStorage::formatWithValueColor(quint16 type, const QString& text)
{
    return QStringLiteral("{%1|%2}").arg(getTierColor(getValueTier(type)).name(), text);
}

quint32 TItemPriceStorage::getNpcBuyPrice(quint16 type) const
{
    const auto& special = appearances::specialMeaningAppearanceIds;
    const std::pair<quint16, quint32> coins[] = {
        {special.goldCoin, 1}, {special.platinumCoin, 100}, {special.crystalCoin, 10'000}};
    for (const auto& [coin, value] : coins) {
        if (type == coin && type != 0)
            return value;
    }
    return highestNpcPrice(type, &TNpcTradeData::buyPrice);
}

quint32 TItemPriceStorage::getNpcSalePrice(quint16 type) const
{
    return highestNpcPrice(type, &TNpcTradeData::salePrice);
}

quint32 TItemPriceStorage::highestNpcPrice(quint16 type, quint32 TNpcTradeData::*price) const
{
    const auto* object = appearancesManager->findObjectType(type);
    if (!object || !object->getNpcTradeData())
        return 0;

    quint32 highest = 0;
    for (const TNpcTradeData& trade : *object->getNpcTradeData()) {
        const bool isPaidWithQuestRewards = trade.currency && std::holds_alternative<QString>(*trade.currency);
        if (!isPaidWithQuestRewards)
            highest = std::max(highest, trade.*price);
    }
    return highest;
}

quint32 TItemPriceStorage::getCustomSalePrice(quint16 type) const
{
    return priceIn(customSalePrices, type);
}

bool TItemPriceStorage::setCustomSalePrice(quint16 type, quint32 price)
{
    if (std::exchange(customSalePrices[type], price) == price)
        return false;
    emit configurationChangedFromUserInput();
    return true;
}

TItemPriceStorage::EValueSource TItemPriceStorage::getPrimaryValueSource(quint16 type) const
{
    const auto found = primaryValueSources.find(type);
    return found == primaryValueSources.end() ? EValueSource::Npc : found->second;
}

bool TItemPriceStorage::setPrimaryValueSource(quint16 type, EValueSource source)
{
    if (std::exchange(primaryValueSources[type], source) == source)
        return false;
    emit configurationChangedFromUserInput();
    return true;
}

quint32 TItemPriceStorage::getMarketPrice(quint16 type)
{
    requestMarketPricesIfNeeded();
    return hasMarketPrices() ? priceIn(marketPrices.at(world), type) : 0;
}

void TItemPriceStorage::setMarketWorld(const QString& name)
{
    marketStatisticsRequested = false;
    if (std::exchange(world, name) != name && hasMarketPrices())
        emit marketPricesAvailable();
}

void TItemPriceStorage::requestMarketPricesIfNeeded()
{
    if (!hasMarketPrices() && !std::exchange(marketStatisticsRequested, true))
        emit requestMarketStatistics();
}

void TItemPriceStorage::setMarketPrices(TPrices prices)
{
    marketPrices.try_emplace(world, std::move(prices));
    emit marketPricesAvailable();
}

}
