// modules: gamewindow_widgets qml qmltypes
// Needs a display: xvfb-run -a build/bin/analysers_bench

#include "analysers/damageinputstorage.h"
#include "analysers/gainwastestorage.h"
#include "analysers/huntingsessionstorage.h"
#include "analysers/impactstorage.h"
#include "analysers/itemtrackingstorage.h"
#include "analysers/partyhuntstorage.h"
#include "analysers/progressstorage.h"
#include "config/characterconfigurationmanager.h"
#include "config/installation.h"
#include "config/sidebaroptions.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "cyclopedia/itempricestorage.h"
#include "documentscene.h"
#include "game/playerdata.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "gamewindow/widgets/widgetcatalog.h"

using namespace velmo;
using namespace velmo::cyclopedia;
using velmo::shared::EWidgetType;

namespace {

/// Frames are drawn when they are measured, not whenever events are processed.
struct TDrawingLater : QObject {
    bool eventFilter(QObject*, QEvent* event) override { return event->type() == QEvent::UpdateRequest; }
};

/// A hunt with 20 blows and 2 kills a second, 60 frames a second, before the widgets that look on.
class THunt : public TDocumentScene {
public:
    THunt() : TDocumentScene({1500, 500})
    {
        premium->setPremiumTime(true, 0);
        prices->setMarketPrices({});
        gainWaste->setOption(EGainWaste::Looted, &TGainWasteOptions::gaugeTarget, 1000.0);

        session->sidebarOptions = std::make_shared<config::TSidebarOptions>();
        session->itemPriceStorage = prices;
        session->playerData = std::make_shared<game::TPlayerData>();
        session->progressStorage = progress;
        session->gainWasteStorage = gainWaste;
        session->impactStorage = impact;
        session->damageInputStorage = damageInput;
        session->itemTrackingStorage = tracking;
        session->huntingSessionStorage = hunt;
        session->partyHuntStorage = party;
        session->characterConfigurationManager = std::make_shared<config::TCharacterConfigurationManager>(
            installation.files, std::vector<std::shared_ptr<config::ICharacterConfigurationBase>>{tracking});
        session->characterConfigurationManager->load(1);
        tracking->setPremiumStatusProvider(premium);
        for (int type = 0; type < 5; ++type)
            tracking->addTrackedItem(quint16(TSceneAssets::FirstClutter + type));
    }

    void openAllAnalysers()
    {
        const gamewindow::TWidgetServices services{.engine = &engine,
                                                   .gameWindowItem = window.contentItem(),
                                                   .premiumTimeStorage = premium,
                                                   .dialogParent = window.contentItem()};
        int x = 0;
        for (const auto& kind : gamewindow::makeWidgetCatalog().toggled) {
            if (kind.type < EWidgetType::LootTracker || kind.type == EWidgetType::AnalyticsSelector)
                continue;
            const auto& widget = widgets.emplace_back(kind.create(services));
            widget->setGameSession(session);
            widget->setInitialContentHeight(400);
            widget->widgetQuickItem()->setParentItem(window.contentItem());
            widget->widgetQuickItem()->setPosition({qreal(x), 0});
            x += 180;
        }
    }

    void passFrame()
    {
        ++frame;
        clock->milliseconds += frame % 3 == 0 ? 18 : 16;
        const qint64 now = clock->milliseconds;
        if (frame % 6 == 0) {
            impact->addDamage(quint32(50 + frame % 97), frame % 3, now);
            damageInput->addDamageInput(quint32(5 + frame % 31), frame % 4, Monsters[frame / 6 % 4], now);
        }
        if (frame % 30 == 0)
            kill(Monsters[frame / 30 % 4], now);

        tracking->onTimeTick(now);
        gainWaste->onTimeTick(now);
        impact->onTimeTick(now);
        damageInput->onTimeTick(now);
        progress->advanceTo(now);
        hunt->onTimeTick(now);
        window.installEventFilter(&drawingLater);
        QCoreApplication::processEvents();
        window.removeEventFilter(&drawingLater);
    }

private:
    static constexpr const char* Monsters[] = {"Wolf", "Bear", "Goblin", "Goblin Chieftain"};

    void kill(const QString& monster, qint64 now)
    {
        std::vector<TDroppedLoot> drops;
        for (int i = 0; i < 3; ++i) {
            const auto type = quint16(TSceneAssets::FirstClutter + (frame / 30 + 7 * i) % 60);
            drops.push_back({QUuid::createUuid(), type, 1, monster, nullptr, now + 60'000, quint32(now / 1000)});
            gainWaste->addLootedItem({assets.factory->createPatternObject(type, {}, 0), "thing"});
        }
        gainWaste->addWastedItem({assets.factory->createPatternObject(TSceneAssets::FirstClutter, {}, 0), {}});
        tracking->handleItemDrop(drops);
        hunt->addKill(monster);
        progress->onExperienceGained(40, now);
    }

    TDrawingLater drawingLater;
    TInstallation installation;
    std::shared_ptr<TManualClock> clock = session->clock;
    std::shared_ptr<game::TPremiumTimeStorage> premium = std::make_shared<game::TPremiumTimeStorage>(clock);
    std::shared_ptr<TItemPriceStorage> prices = std::make_shared<TItemPriceStorage>(assets.file.load(), premium);
    std::shared_ptr<TGainWasteStorage> gainWaste = std::make_shared<TGainWasteStorage>(
        prices, std::make_shared<container::TObjectAppearanceInstanceInfoStorage>());
    std::shared_ptr<TImpactStorage> impact = std::make_shared<TImpactStorage>();
    std::shared_ptr<TDamageInputStorage> damageInput = std::make_shared<TDamageInputStorage>();
    std::shared_ptr<TProgressStorage> progress = std::make_shared<TProgressStorage>();
    std::shared_ptr<THuntingSessionStorage> hunt = std::make_shared<THuntingSessionStorage>(progress);
    std::shared_ptr<TPartyHuntStorage> party = std::make_shared<TPartyHuntStorage>();
    std::shared_ptr<TItemTrackingStorage> tracking = std::make_shared<TItemTrackingStorage>(
        assets.factory, prices, std::make_shared<config::TClientOptions>(), clock);
    std::vector<std::unique_ptr<gamewindow::TSidebarWidgetControllerBase>> widgets;
    int frame = 0;
};

/// Half a minute of it; the difference is what the widgets cost.
void aFrameOfTheHunt(benchmark::State& state, bool withAnalysers)
{
    THunt hunt;
    if (withAnalysers)
        hunt.openAllAnalysers();
    for (int warmUp = 0; warmUp < 600; ++warmUp)
        hunt.passFrame();
    measureFrames(state, hunt.window, [&] { hunt.passFrame(); });
}

}

BENCHMARK_CAPTURE(aFrameOfTheHunt, alone, false)->UseManualTime()->Iterations(1800)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(aFrameOfTheHunt, withAllAnalysers, true)
    ->UseManualTime()
    ->Iterations(1800)
    ->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
