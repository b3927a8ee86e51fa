#pragma once

#include "appearances/appearanceinstance.h"
#include "config/icharacterconfigurationbase.h"

#include <deque>
#include <memory>
#include <QTimer>
#include <QUuid>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IPremiumStatusProvider;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::cyclopedia {

class TItemPriceStorage;

/// An object type whose drops are counted.
struct TTrackedItem {
    std::shared_ptr<const appearances::TAppearanceInstance> object;
    quint16 typeId = 0;
    /// In seconds since 1970.
    quint32 recordStart = 0;
    quint32 dropCount = 0;
    /// Tracked for its value, and only until its drops aren't recent any more. Never stored.
    bool isAutomatic = false;
};

/// Objects of one type that one killed creature has dropped.
struct TDroppedLoot {
    /// The same for all that one creature dropped.
    QUuid killId;
    quint16 typeId = 0;
    quint32 count = 0;
    QString monsterName;
    std::shared_ptr<appearances::TAppearanceInstance> monster;
    /// In milliseconds of the session's clock: until then the drop is a recent one.
    qint64 expiry = 0;
    /// In seconds since 1970.
    quint32 dropTime = 0;
};

/// The loot tracker: counts what killed creatures drop of the types that the player has chosen and, with premium, of
/// valuable ones. Such drops are announced and ask for a screenshot.
class TItemTrackingStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    TItemTrackingStorage(std::shared_ptr<appearances::TAppearanceInstanceFactory> instanceFactory,
                         std::shared_ptr<TItemPriceStorage> itemPrices,
                         std::shared_ptr<const config::TClientOptions> clientOptions,
                         std::shared_ptr<shared::IClockService> clock);

    QString configurationKey() const override { return "itemtracking"; }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

    /// Without one there is no premium.
    void setPremiumStatusProvider(std::shared_ptr<const game::IPremiumStatusProvider> provider);

    /// In milliseconds of the session's clock.
    void onTimeTick(qint64 now);
    /// All that one creature dropped.
    void handleItemDrop(const std::vector<TDroppedLoot>& drops);

    /// The latest first. Those beyond the limit rest.
    const std::deque<TTrackedItem>& getTrackedItems() const { return trackedItems; }
    bool isItemTracked(quint16 type) const;
    size_t trackedItemLimit() const;
    /// False when the type is unknown or tracked already, or when there are enough.
    bool addTrackedItem(quint16 type, bool automatically = false);
    /// False when the type wasn't tracked. Its recent drops go, too.
    bool removeTrackedItem(quint16 type);
    void removeAllTrackedItems();

    /// The latest first.
    std::vector<TDroppedLoot> getRecentDrops(quint16 type) const;
    void removeRecentDrops();

    /// In gold; 0 for nothing.
    int getAutoTrackAboveValue() const { return autoTrackAboveValue; }
    void setAutoTrackAboveValue(int value);

public slots:
    void onMarketPricesAvailable();
    void onItemTrackingStorageOptionsChanged();

signals:
    void itemDropTracked(const velmo::cyclopedia::TTrackedItem& item, const velmo::cyclopedia::TDroppedLoot& drop);
    void lootDroppingMonsterCurrentSpriteUpdated(const QString& monsterName,
                                                 const velmo::appearances::TSpriteInfoPointer& sprite);
    void recentLootDropAddedOrRemoved();
    /// For chat and map; it may hold colour markup.
    void trackedLootAnnounced(const QString& text);
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    using TItems = std::deque<TTrackedItem>;

    bool isAutomaticTrackingOn() const;
    bool isWorthTracking(quint16 type) const;
    TItems::iterator findActiveItem(quint16 type);
    bool track(quint16 type, bool automatically);
    void announce(QStringList names, const QString& monsterName);
    void removeExpiredDrops(qint64 now);
    void removeIdleAutomaticItems();
    void onUpdateSignalTimerExpired();

    const std::shared_ptr<appearances::TAppearanceInstanceFactory> instanceFactory;
    const std::shared_ptr<TItemPriceStorage> itemPrices;
    const std::shared_ptr<const config::TClientOptions> clientOptions;
    const std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<const game::IPremiumStatusProvider> premiumStatus;

    int autoTrackAboveValue = 0;
    TItems trackedItems;
    /// The oldest first.
    std::vector<TDroppedLoot> recentDrops;
    /// They wait for the market's prices.
    std::vector<TDroppedLoot> pendingDrops;
    bool isLootColored = false;

    // What is told when the timer ends.
    QTimer updateSignalTimer;
    bool configurationChanged = false;
    bool recentDropsChanged = false;
    bool screenshotWanted = false;
};

}
