// modules: gamewindow_battlelist renderer_map qml qmltypes
// Needs a display: xvfb-run -a build/bin/battlelists_bench

#include "battlelist/battlelistrenderprovider.h"
#include "battlelist/battlelistselection.h"
#include "config/sidebaroptions.h"
#include "creatures/creaturestorage.h"
#include "gamewindow/battlelist/battlelistcontroller.h"
#include "renderer/scene.h"
#include "shared/qmlsupport/imageproviders.h"
#include "testsession.h"
#include "windowbenchmarks.h"

#include <QQmlEngine>

using namespace velmo;

namespace {

/// A hundred creatures that never stand still, in three lists sorted by distance. With all that their documents do
/// about it, but for the textures of the faces. The arguments: the rows in sight in each list, and whether the player
/// walks too, which changes many distances at once.
void threeListsOfACrowd(benchmark::State& state)
{
    using enum worldmap::ECreatureMoveDirection;
    constexpr int Creatures = 100, FramesPerStep = 25, FrameMilliseconds = 16, RowHeight = 26, ListWidth = 176;

    TScene scene;
    scene.fill({-8, -6, 18, 14}, 7, TSceneAssets::Grass);
    const auto storage = std::make_shared<creatures::TCreatureStorage>();
    for (int i = 0; i < Creatures; ++i) {
        auto& creature = scene.addCreature(at(i % 12 - 6, i / 12 - 4));
        creature.setName(QStringLiteral("Creature %1").arg(i));
        creature.setHealthPercent(1 + i);
        creature.setPlayerKillerMark(i % 10 == 0);
        creature.setPlaced();
        storage->addCreature(scene.creatures.back());
    }
    storage->setPlayerId(1'000'000);
    const auto player = storage->createCreature(storage->getPlayerId());
    player->setPosition(at(0, 0));
    creatures::TBattleListRenderProvider provider(storage, scene.viewport);

    const auto session = std::make_shared<TTestSession>();
    session->sidebarOptions = std::make_shared<config::TSidebarOptions>();
    config::TBattleListWidgetOptions options;
    options.contentHeight = int(state.range(0)) * RowHeight + 2;
    options.setSortCriterion(int(creatures::EBattleListSortCriterion::SORT_BY_DISTANCE_ASCENDING));

    QQmlEngine engine;
    velmo::shared::registerImageProviders(engine);
    QQuickWindow window;
    window.resize(3 * ListWidth, 900);
    gamewindow::TBattleListDataModel model;
    std::vector<std::unique_ptr<gamewindow::TBattleListController>> lists;
    for (quint8 id = 0; id < 3; ++id) {
        session->sidebarOptions->setBattleListWidgetOptions(id, options);
        auto& list = *lists.emplace_back(std::make_unique<gamewindow::TBattleListController>(
            id, model, nullptr, nullptr, window.contentItem(), &engine, window.contentItem()));
        list.setGameSession(session);
        list.widgetQuickItem()->setParentItem(window.contentItem());
        list.widgetQuickItem()->setX(id * ListWidth);
    }

    int frame = 0;
    const auto walk = [&] {
        // Neighbours in the order of the lists don't step at the same moment.
        for (int i = frame * 7 % FramesPerStep; i < Creatures; i += FramesPerStep)
            scene.step(*scene.creatures[i], frame / FramesPerStep % 2 == 0 ? East : West,
                       FramesPerStep * FrameMilliseconds);
        if (state.range(1) && frame % FramesPerStep == 0)
            player->setPosition(at(0, frame / FramesPerStep % 3 - 1));
        ++frame;
        scene.clock->milliseconds += FrameMilliseconds;
    };
    const auto update = [&] {
        model.updateDrawCommands(provider.getDrawCommands());
        for (const auto& list : lists)
            list->triggerUpdate();
    };
    update();
    measureFrames(state, window, update, walk);
    state.counters["listed"] = model.rowCount();
}

}

BENCHMARK(threeListsOfACrowd)
    ->ArgNames({"rows", "playerWalks"})
    ->ArgsProduct({{1, 6, 12, 30}, {false, true}})
    ->Iterations(500)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
