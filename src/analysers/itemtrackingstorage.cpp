#include "analysers/itemtrackingstorage.h"

#include "appearances/appearanceinstancefactory.h"
#include "appearances/specialappearances.h"
#include "config/clientoptions.h"
#include "config/jsonfields.h"
#include "cyclopedia/itempricestorage.h"
#include "cyclopedia/objectdisplayname.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"
#include "shared/screenshotevent.h"
#include "shared/time/clockservice.h"

namespace velmo::cyclopedia {

using appearances::EAppearanceCategory;
using config::TClientOptions;

namespace {

constexpr int SignalDelayMilliseconds = 100;
constexpr size_t LimitWithPremium = 50;
constexpr size_t LimitWithoutPremium = 5;
/// Should the market never tell its prices.
constexpr size_t MostPendingDrops = 1000;

struct TStoredItem {
    int objectType = 0;
    int recordStart = -1;
    int dropCount = -1;

    static constexpr std::tuple fields{
        config::TJsonField{"objectType", &TStoredItem::objectType},
        config::TJsonField{"recordStartTimestamp", &TStoredItem::recordStart},
        config::TJsonField{"dropCount", &TStoredItem::dropCount},
    };
};

}

TItemTrackingStorage::TItemTrackingStorage(std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
                                           std::shared_ptr<TItemPriceStorage> prices,
                                           std::shared_ptr<const TClientOptions> options,
                                           std::shared_ptr<shared::IClockService> clock)
    : instanceFactory(std::move(factory))
    , itemPrices(std::move(prices))
    , clientOptions(std::move(options))
    , clock(std::move(clock))
{
    connect(itemPrices.get(), &TItemPriceStorage::marketPricesAvailable, this,
            &TItemTrackingStorage::onMarketPricesAvailable);
    connect(clientOptions.get(), &TClientOptions::itemTrackingStorageOptionsChanged, this,
            &TItemTrackingStorage::onItemTrackingStorageOptionsChanged);
    onItemTrackingStorageOptionsChanged();

    updateSignalTimer.setSingleShot(true);
    updateSignalTimer.setInterval(SignalDelayMilliseconds);
    connect(&updateSignalTimer, &QTimer::timeout, this, &TItemTrackingStorage::onUpdateSignalTimerExpired);
}

QJsonObject TItemTrackingStorage::toJson() const
{
    std::vector<TStoredItem> stored;
    for (const TTrackedItem& item : trackedItems) {
        if (!item.isAutomatic)
            stored.push_back({item.typeId, int(item.recordStart), int(item.dropCount)});
    }
    return {{"trackedItems", config::writeValue(stored)}, {"autoTrackAboveValue", autoTrackAboveValue}};
}

void TItemTrackingStorage::fromJson(const QJsonObject& object)
{
    std::vector<TStoredItem> stored;
    config::readValue(object["trackedItems"], stored);
    trackedItems.clear();
    for (const TStoredItem& item : stored) {
        const auto type = quint16(item.objectType);
        if (item.recordStart < 0 || item.dropCount < 0 || !track(type, false))
            continue;
        trackedItems.front().recordStart = item.recordStart;
        trackedItems.front().dropCount = item.dropCount;
    }
    std::ranges::reverse(trackedItems);
    config::readValue(object["autoTrackAboveValue"], autoTrackAboveValue);
}

void TItemTrackingStorage::setPremiumStatusProvider(std::shared_ptr<const game::IPremiumStatusProvider> provider)
{
    premiumStatus = std::move(provider);
}

void TItemTrackingStorage::onTimeTick(qint64 now)
{
    if (!recentDrops.empty() && recentDrops.front().expiry < now)
        removeExpiredDrops(now);
    for (const TDroppedLoot& drop : recentDrops) {
        if (drop.monster && drop.monster->advanceToTimestamp(now))
            emit lootDroppingMonsterCurrentSpriteUpdated(drop.monsterName, drop.monster->getCurrentSpriteInfo());
    }
}

void TItemTrackingStorage::removeExpiredDrops(qint64 now)
{
    std::erase_if(recentDrops, [&](const TDroppedLoot& drop) { return drop.expiry < now; });
    removeIdleAutomaticItems();
    configurationChanged = recentDropsChanged = true;
    updateSignalTimer.start();
}

void TItemTrackingStorage::removeIdleAutomaticItems()
{
    std::erase_if(trackedItems, [&](const TTrackedItem& item) {
        return item.isAutomatic &&
               std::ranges::find(recentDrops, item.typeId, &TDroppedLoot::typeId) == recentDrops.end();
    });
}

void TItemTrackingStorage::handleItemDrop(const std::vector<TDroppedLoot>& drops)
{
    if (isAutomaticTrackingOn() && !itemPrices->hasMarketPrices()) {
        itemPrices->requestMarketPricesIfNeeded();
        if (pendingDrops.size() < MostPendingDrops)
            pendingDrops.insert(pendingDrops.end(), drops.begin(), drops.end());
        return;
    }

    QStringList names;
    for (TDroppedLoot drop : drops) {
        auto item = findActiveItem(drop.typeId);
        if (item == trackedItems.end() && isWorthTracking(drop.typeId) && addTrackedItem(drop.typeId, true)) {
            configurationChanged = true;
            item = trackedItems.begin();
        }
        if (item == trackedItems.end())
            continue;

        const QString name = getObjectDisplayName(item->object->getAppearanceType());
        names.prepend(isLootColored ? itemPrices->formatWithValueColor(drop.typeId, name) : name);

        // Creatures of one name move alike.
        const auto sameMonster = std::ranges::find(recentDrops, drop.monsterName, &TDroppedLoot::monsterName);
        if (sameMonster != recentDrops.end())
            drop.monster = sameMonster->monster;
        item->dropCount += drop.count;
        recentDrops.push_back(drop);
        std::rotate(trackedItems.begin(), item, item + 1);
        emit itemDropTracked(trackedItems.front(), drop);
    }
    if (names.isEmpty())
        return;

    announce(names, drops.front().monsterName);
    recentDropsChanged = screenshotWanted = true;
    updateSignalTimer.start();
}

void TItemTrackingStorage::announce(QStringList names, const QString& monsterName)
{
    QString separator = QStringLiteral(", ");
    if (isLootColored)
        separator = QStringLiteral("{%1|%2}").arg(TItemPriceStorage::getTierColor(0).name(), separator);
    emit trackedLootAnnounced(qtTrId("loottracker_itemdrop_notification").arg(names.join(separator), monsterName));
}

void TItemTrackingStorage::onMarketPricesAvailable()
{
    const std::vector<TDroppedLoot> waiting = std::exchange(pendingDrops, {});
    for (auto first = waiting.begin(); first != waiting.end();) {
        const auto next =
            std::find_if(first, waiting.end(), [&](const TDroppedLoot& drop) { return drop.killId != first->killId; });
        handleItemDrop({first, next});
        first = next;
    }
}

void TItemTrackingStorage::onItemTrackingStorageOptionsChanged()
{
    isLootColored = clientOptions->getIntOption(config::ColorizeLootStyle) != 0;
}

void TItemTrackingStorage::onUpdateSignalTimerExpired()
{
    if (std::exchange(configurationChanged, false))
        emit configurationChangedFromUserInput();
    if (std::exchange(recentDropsChanged, false))
        emit recentLootDropAddedOrRemoved();
    if (std::exchange(screenshotWanted, false))
        emit publishGameAction(input::makeGameAction<input::TGameActionTakeAutomaticScreenshot>(
            int(shared::EScreenshotEvent::ValuableLoot)));
}

bool TItemTrackingStorage::isAutomaticTrackingOn() const
{
    return autoTrackAboveValue != 0 && premiumStatus && premiumStatus->isPremium();
}

bool TItemTrackingStorage::isWorthTracking(quint16 type) const
{
    const auto& special = appearances::specialMeaningAppearanceIds;
    return isAutomaticTrackingOn() && type != special.goldCoin && type != special.platinumCoin &&
           itemPrices->getItemValue(type) >= quint32(autoTrackAboveValue);
}

size_t TItemTrackingStorage::trackedItemLimit() const
{
    return premiumStatus && premiumStatus->isPremium() ? LimitWithPremium : LimitWithoutPremium;
}

bool TItemTrackingStorage::isItemTracked(quint16 type) const
{
    return std::ranges::find(trackedItems, type, &TTrackedItem::typeId) != trackedItems.end();
}

TItemTrackingStorage::TItems::iterator TItemTrackingStorage::findActiveItem(quint16 type)
{
    const auto end = trackedItems.begin() + std::min(trackedItemLimit(), trackedItems.size());
    const auto found = std::find_if(trackedItems.begin(), end, [&](const auto& item) { return item.typeId == type; });
    return found == end ? trackedItems.end() : found;
}

bool TItemTrackingStorage::addTrackedItem(quint16 type, bool automatically)
{
    if (trackedItems.size() >= trackedItemLimit() || !track(type, automatically))
        return false;
    if (!automatically)
        emit configurationChangedFromUserInput();
    return true;
}

bool TItemTrackingStorage::track(quint16 type, bool automatically)
{
    const bool isKnown = instanceFactory->getAppearanceType(EAppearanceCategory::Objects, type).id != 0;
    if (!isKnown || isItemTracked(type))
        return false;
    const auto now = quint32(clock->currentDateTime().toSecsSinceEpoch());
    trackedItems.push_front({.object = instanceFactory->createPatternObject(type, {}, clock->nowMilliseconds()),
                             .typeId = type,
                             .recordStart = now,
                             .isAutomatic = automatically});
    return true;
}

bool TItemTrackingStorage::removeTrackedItem(quint16 type)
{
    if (std::erase_if(trackedItems, [&](const TTrackedItem& item) { return item.typeId == type; }) == 0)
        return false;
    emit configurationChangedFromUserInput();
    std::erase_if(recentDrops, [&](const TDroppedLoot& drop) { return drop.typeId == type; });
    emit recentLootDropAddedOrRemoved();
    return true;
}

void TItemTrackingStorage::removeAllTrackedItems()
{
    trackedItems.clear();
    emit configurationChangedFromUserInput();
    removeRecentDrops();
}

void TItemTrackingStorage::removeRecentDrops()
{
    recentDrops.clear();
    removeIdleAutomaticItems();
    emit recentLootDropAddedOrRemoved();
}

std::vector<TDroppedLoot> TItemTrackingStorage::getRecentDrops(quint16 type) const
{
    std::vector<TDroppedLoot> drops;
    std::copy_if(recentDrops.rbegin(), recentDrops.rend(), std::back_inserter(drops),
                 [&](const TDroppedLoot& drop) { return drop.typeId == type; });
    return drops;
}

void TItemTrackingStorage::setAutoTrackAboveValue(int value)
{
    if (std::exchange(autoTrackAboveValue, value) != value)
        emit configurationChangedFromUserInput();
}

}
