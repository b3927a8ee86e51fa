// modules: gamewindow_cyclopedia qml qmltypes
// Needs a display: xvfb-run -a build/bin/encyclopedia_bench

#include "config/characterconfigurationmanager.h"
#include "cyclopedia/bestiarytracker.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/itempricestorage.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "documentscene.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/playerdata.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/cyclopedia/monsterdialogcontroller.h"
#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"
#include "quickloot/quicklootblackwhiteliststorage.h"

using namespace velmo;
using namespace velmo::cyclopedia;

namespace {

constexpr int RaceCount = 1000;

/// The open bestiary; showRaces fills one of its classes with a thousand creatures.
class TEncyclopediaScene : public TDocumentScene {
public:
    TEncyclopediaScene()
    {
        session->monsterRaceStorage = std::make_shared<TMonsterRaceStorage>();
        session->monsterBonusEffectStorage = std::make_shared<TMonsterBonusEffectStorage>();
        session->bestiaryTrackerStorage = std::make_shared<TBestiaryTrackerStorage>();
        session->playerData = std::make_shared<game::TPlayerData>();
        session->cyclopediaProtocolMessageHandler =
            std::make_shared<TCyclopediaProtocolMessageHandler>(TCyclopediaStorages());

        gamewindow::TCyclopediaServices services;
        services.clientOptions = std::make_shared<config::TClientOptions>();
        services.qmlEngine = &engine;
        services.dialogParent = window.contentItem();
        bestiary.emplace(services);
        bestiary->setGameSession(session);
        bestiary->showDialogTab();
        TMonsterRaceStorage::TClassificationSummary classes;
        for (int number = 0; number < 22; ++number)
            classes.push_back({QString("Class %1").arg(number), 50, number});
        session->monsterRaceStorage->setMonsterClassificationSummary(classes);
        // The first one of a run also compiles the documents.
        open();
    }

    void open()
    {
        QQmlComponent document(&engine, QUrl("qrc:/qml/MonstersDialog.qml"));
        item.reset(qobject_cast<QQuickItem*>(
            document.createWithInitialProperties({{"controller", QVariant::fromValue<QObject*>(&*bestiary)}})));
        item->setSize({820, 560});
        item->setParentItem(window.contentItem());
    }

    void showRaces()
    {
        std::vector<TMonsterRace> races;
        for (int number = 1; number <= RaceCount; ++number) {
            TMonsterRace race{.id = TMonsterRaceID(number), .name = QString("Creature %1").arg(number)};
            race.unlockState = 1 + number % 4;
            race.appearance = assets.factory->createOutfitById(TSceneAssets::Walker,
                                                               appearances::ECreatureLookDirection::South, {}, 0);
            race.appearance->setMovementTiming(1000, 0);
            races.push_back(race);
        }
        session->monsterRaceStorage->setMonsterClassificationMonsters("Class 1", std::move(races));
    }

    std::optional<gamewindow::TMonsterDialogController> bestiary;
    std::unique_ptr<QQuickItem> item;
};

void theBestiaryOpens(benchmark::State& state)
{
    TEncyclopediaScene scene;
    measureFrames(
        state, scene.window, [&] { scene.open(); }, [&] { scene.item.reset(); });
}

void itIsShownAgain(benchmark::State& state)
{
    TEncyclopediaScene scene;
    measureFrames(
        state, scene.window, [&] { scene.item->setVisible(true); }, [&] { scene.item->setVisible(false); });
}

void aPageOfCreaturesIsTurned(benchmark::State& state)
{
    TEncyclopediaScene scene;
    scene.showRaces();
    int page = 1;
    measureFrames(state, scene.window, [&] { scene.bestiary->requestMonsterPageSwitch(1 + page++ % 60); });
}

/// Among ten thousand things, of which all, a third or a few are found.
void aLetterIsTyped(benchmark::State& state)
{
    TEncyclopediaScene scene;
    std::vector<appearances::TAppearanceType> types(10'000);
    for (std::size_t i = 0; i < types.size(); ++i) {
        types[i].id = quint16(i + 1);
        types[i].name = QString("%1 thing %2").arg(QStringList{"golden", "green", "old"}[i % 3]).arg(i * 7919 % 10'000);
    }
    gamewindow::TAppearanceTypeListModelSortFilterProxy things({}, std::make_shared<config::TClientOptions>());
    things.setDataSources(scene.session->playerData, nullptr, nullptr, nullptr);
    things.setTypes(std::move(types));

    QQmlComponent document(&scene.engine);
    document.setData("import \"qrc:/qmlcomponents\"\nMarketCategorySelection { width: 200; height: 600 }", {});
    const std::unique_ptr<QObject> form(
        document.createWithInitialProperties({{"itemModel", QVariant::fromValue<QObject*>(&things)}}));
    qobject_cast<QQuickItem*>(form.get())->setParentItem(scene.window.contentItem());
    int letter = 0;
    const QStringList typed{"g", "gr", "green thing 12", "gr"};
    measureFrames(state, scene.window, [&] { things.setTextFilter(typed[++letter % typed.size()]); });
}

/// Fifteen of the thousand are seen.
void creaturesWalk(benchmark::State& state)
{
    TEncyclopediaScene scene;
    scene.showRaces();
    qint64 now = 0;
    for (auto _ : state)
        scene.session->monsterRaceStorage->updateAppearanceInstances(now += 16);
}

}

BENCHMARK(theBestiaryOpens)->UseManualTime()->Iterations(30)->Unit(benchmark::kMillisecond);
BENCHMARK(itIsShownAgain)->UseManualTime()->Iterations(60)->Unit(benchmark::kMillisecond);
BENCHMARK(aPageOfCreaturesIsTurned)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(aLetterIsTyped)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(creaturesWalk)->Unit(benchmark::kMicrosecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
