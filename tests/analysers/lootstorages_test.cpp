#include "analysers/gainwastestorage.h"
#include "analysers/itemtrackingstorage.h"
#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "config/clientoptions.h"
#include "config/installation.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "cyclopedia/itempricestorage.h"
#include "game/premiumtimestorage.h"
#include "manualclock.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QSignalSpy>
#include <QTranslator>

using namespace velmo;
using namespace velmo::cyclopedia;

namespace {

constexpr qint64 Minute = 60'000;

class Loot : public testing::Test {
protected:
    enum EType : quint16 { Sword = 1, Coins, Shell, Unknown = 99 };

    static std::shared_ptr<appearances::TAppearancesManager> loadAppearances()
    {
        TAppearancesFile file;
        file.addObject(Sword).set_name("sword");
        file.addObject(Coins).mutable_flags()->set_cumulative(true);
        file.addObject(Shell).set_name("shell");
        file.message.mutable_special_meaning_appearance_ids()->set_gold_coin_id(Coins);
        return file.load();
    }

    Loot() { prices->setMarketPrices({{Sword, 1000}, {Shell, 7}}); }

    TGainWasteEntry entry(quint16 type, quint8 count = 1, const QString& name = {}) const
    {
        if (type == Coins)
            return {factory->createCumulativeObject(type, count, 0), name};
        return {factory->createPatternObject(type, {}, 0), name};
    }

    TInstallation installation;
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<appearances::TAppearancesManager> appearances = loadAppearances();
    std::shared_ptr<appearances::TAppearanceInstanceFactory> factory =
        std::make_shared<appearances::TAppearanceInstanceFactory>(appearances);
    std::shared_ptr<game::TPremiumTimeStorage> premium = std::make_shared<game::TPremiumTimeStorage>(clock);
    std::shared_ptr<TItemPriceStorage> prices = std::make_shared<TItemPriceStorage>(appearances, premium);
    std::shared_ptr<container::TObjectAppearanceInstanceInfoStorage> infos =
        std::make_shared<container::TObjectAppearanceInstanceInfoStorage>();
    TGainWasteStorage gainWaste{prices, infos};
};

/// The announcement lists its things.
class TListTranslator : public QTranslator {
    bool isEmpty() const override { return false; }
    QString translate(const char*, const char*, const char*, int) const override { return "%1 %2"; }
};

class Tracking : public Loot {
protected:
    Tracking()
    {
        QCoreApplication::installTranslator(&translator);
        tracking.setPremiumStatusProvider(premium);
        QObject::connect(&tracking, &TItemTrackingStorage::trackedLootAnnounced,
                         [this](const QString& text) { announced << text; });
    }

    void drop(const std::vector<quint16>& types)
    {
        std::vector<TDroppedLoot> drops;
        const QUuid kill = QUuid::createUuid();
        for (const quint16 type : types)
            drops.push_back({kill, type, 2, "Wolf", nullptr, clock->milliseconds + Minute, 0});
        tracking.handleItemDrop(drops);
    }

    std::vector<quint16> trackedTypes() const
    {
        std::vector<quint16> types;
        for (const TTrackedItem& item : tracking.getTrackedItems())
            types.push_back(item.typeId);
        return types;
    }

    TListTranslator translator;
    std::shared_ptr<config::TClientOptions> options = std::make_shared<config::TClientOptions>();
    TItemTrackingStorage tracking{factory, prices, options, clock};
    QStringList announced;
};

}

TEST_F(Loot, IsWorthItsPriceByTheMinute)
{
    gainWaste.onTimeTick(clock->milliseconds);
    gainWaste.addLootedItem(entry(Coins, 40, "gold coins"));
    gainWaste.addLootedItem(entry(Coins, 60));
    EXPECT_EQ(gainWaste.lootedTotal(), 100u);
    EXPECT_DOUBLE_EQ(gainWaste.lootedPerHour(), 100 * 60 * 0.125);
    EXPECT_EQ(gainWaste.wastedTotal(), 0u);
    double maximum = 1;
    EXPECT_DOUBLE_EQ(gainWaste.getValueHistory(EGainWaste::Looted, maximum).back(), gainWaste.lootedPerHour());
    EXPECT_EQ(maximum, 900);

    for (int i = 0; i < 59; ++i)
        gainWaste.onTimeTick(clock->milliseconds += Minute);
    EXPECT_EQ(gainWaste.getRecentItems(EGainWaste::Looted).size(), 1u);
    gainWaste.onTimeTick(clock->milliseconds += Minute);
    EXPECT_TRUE(gainWaste.getRecentItems(EGainWaste::Looted).empty());
    EXPECT_EQ(gainWaste.getLootedItems().at(0).count, 100u);
    EXPECT_EQ(gainWaste.lootedPerHour(), 0);
}

TEST_F(Loot, AMinuteBeginsOnlyWithTheClock)
{
    gainWaste.onTimeTick(clock->milliseconds);
    gainWaste.addLootedItem(entry(Coins, 100));
    const double perHour = gainWaste.lootedPerHour();
    // The time at which a frame will be seen is a guess.
    for (const int step : {-3, 5, -7, 5}) {
        gainWaste.onTimeTick(clock->milliseconds += step);
        gainWaste.onItemPriceConfigurationChanged();
    }
    gainWaste.onTimeTick(clock->milliseconds);
    EXPECT_EQ(gainWaste.lootedPerHour(), perHour);
    gainWaste.onTimeTick(clock->milliseconds -= 60 * Minute);
    gainWaste.onTimeTick(clock->milliseconds += Minute);
    EXPECT_NE(gainWaste.lootedPerHour(), perHour) << "the clock was set back";
}

TEST_F(Loot, ValuesBeyondFourBillionAndNewPricesCount)
{
    premium->setPremiumTime(true, 0);
    prices->setCustomSalePrice(Sword, 2'000'000'000);
    for (int i = 0; i < 3; ++i)
        gainWaste.addLootedItem(entry(Sword));
    EXPECT_EQ(gainWaste.lootedTotal(), 6'000'000'000u);
    EXPECT_DOUBLE_EQ(gainWaste.lootedPerHour(), 6e9 * 60 * 0.125);

    prices->setCustomSalePrice(Sword, 1);
    gainWaste.onTimeTick(clock->milliseconds);
    EXPECT_EQ(gainWaste.lootedTotal(), 3u);

    premium->resetPremiumTime();
    gainWaste.onTimeTick(clock->milliseconds);
    EXPECT_EQ(gainWaste.lootedTotal(), 3000u) << "own prices need premium";
}

TEST_F(Loot, AsksForTheNameOfWhatIsUsedUp)
{
    QSignalSpy asked(&gainWaste, &TGainWasteStorage::requestGetObjectInfo);
    QSignalSpy changed(&gainWaste, &TGainWasteStorage::wastedItemsChanged);
    gainWaste.addWastedItem(entry(Shell));
    gainWaste.addWastedItem(entry(Shell));
    EXPECT_EQ(asked.count(), 1);
    infos->setName({Shell}, "spiral shell");
    ASSERT_TRUE(changed.wait(60'000));
    EXPECT_EQ(gainWaste.getRecentItems(EGainWaste::Wasted).at(0).name, "spiral shell");

    gainWaste.addLootedItem(entry(Sword));
    gainWaste.resetWastedItems();
    EXPECT_EQ(gainWaste.wastedTotal(), 0u);
    EXPECT_EQ(gainWaste.lootedTotal(), 1000u);
}

TEST_F(Tracking, CountsAnnouncesAndPutsTheLatestFirst)
{
    EXPECT_TRUE(tracking.addTrackedItem(Sword));
    EXPECT_TRUE(tracking.addTrackedItem(Shell));
    EXPECT_FALSE(tracking.addTrackedItem(Shell));
    EXPECT_FALSE(tracking.addTrackedItem(Unknown));
    QSignalSpy screenshots(&tracking, &TItemTrackingStorage::publishGameAction);
    drop({Shell, Coins, Sword});
    EXPECT_EQ(trackedTypes(), (std::vector<quint16>{Sword, Shell}));
    EXPECT_EQ(tracking.getTrackedItems()[0].dropCount, 2u);
    ASSERT_EQ(announced.size(), 1);
    EXPECT_LT(announced[0].indexOf("sword"), announced[0].indexOf("shell"));
    ASSERT_TRUE(screenshots.wait(60'000));
    EXPECT_EQ(screenshots.count(), 1);

    TItemTrackingStorage next(factory, prices, options, clock);
    next.fromJson(tracking.toJson());
    EXPECT_EQ(next.toJson(), tracking.toJson());
}

TEST_F(Tracking, ValuableThingsComeByThemselvesAndGoAfterAMinute)
{
    tracking.setAutoTrackAboveValue(1);
    drop({Sword});
    EXPECT_TRUE(trackedTypes().empty()) << "needs premium";

    premium->setPremiumTime(true, 0);
    tracking.addTrackedItem(Shell);
    drop({Coins, Sword, Shell});
    EXPECT_EQ(trackedTypes(), (std::vector<quint16>{Shell, Sword}));
    tracking.onTimeTick(clock->milliseconds + Minute);
    EXPECT_EQ(trackedTypes().size(), 2u);
    tracking.onTimeTick(clock->milliseconds + Minute + 1);
    EXPECT_EQ(trackedTypes(), (std::vector<quint16>{Shell}));
    EXPECT_TRUE(tracking.getRecentDrops(Shell).empty());

    drop({Sword, Shell});
    tracking.removeRecentDrops();
    EXPECT_EQ(trackedTypes(), (std::vector<quint16>{Shell})) << "a new hunt begins";
}

TEST_F(Tracking, WaitsForTheMarketToTellWhatIsValuable)
{
    premium->setPremiumTime(true, 0);
    tracking.setAutoTrackAboveValue(1000);
    prices->setMarketWorld("Elsewhere");
    drop({Sword});
    drop({Sword, Shell});
    EXPECT_TRUE(announced.isEmpty());
    prices->setMarketPrices({{Sword, 1000}, {Shell, 7}});
    EXPECT_EQ(announced.size(), 2) << "one for each kill";
    EXPECT_EQ(tracking.getTrackedItems().at(0).dropCount, 4u);
}

TEST_F(Tracking, OnlyTheLatestFiveCountWithoutPremium)
{
    TAppearancesFile file;
    for (int type = 1; type <= 8; ++type)
        file.addObject(type);
    const auto many = std::make_shared<appearances::TAppearanceInstanceFactory>(file.load());
    TItemTrackingStorage full(many, prices, options, clock);
    premium->setPremiumTime(true, 0);
    full.setPremiumStatusProvider(premium);
    for (quint16 type = 1; type <= 8; ++type)
        EXPECT_TRUE(full.addTrackedItem(type));
    premium->setPremiumTime(false, 0);
    full.handleItemDrop({{{}, 3, 1, "Wolf", nullptr, 0, 0}, {{}, 4, 1, "Wolf", nullptr, 0, 0}});
    EXPECT_TRUE(full.getRecentDrops(3).empty());
    EXPECT_EQ(full.getRecentDrops(4).size(), 1u);
}
