// modules: gamewindow_minimap qml qmltypes project
#include "config/installation.h"
#include "gamewindow/minimap/minimapcontroller.h"
#include "gamewindow/minimap/minimapquickitem.h"
#include "input/mouseinputtogameactionmapper.h"
#include "measuredwindow.h"
#include "minimap/minimapdiskio.h"
#include "minimap/minimapmarkerstorage.h"
#include "minimap/minimapservices.h"
#include "minimap/minimaptilestorage.h"
#include "project/projectfolders.h"
#include "qmltypes/registerqmltypes.h"
#include "shared/qmlsupport/imageproviders.h"

#include <QQmlEngine>
#include <QResource>

// What the minimap takes of the GUI thread: at most 0.2 ms of a frame in which the player makes a step, and at most
// 1 ms to load or save a tile. Needs a display with OpenGL, such as xvfb-run's, and the image bundle.

static void loadDocuments()
{
    Q_INIT_RESOURCE(documents);
    QResource::registerResource(velmo::project::buildPath("bin/graphics_resources.rcc"));
    velmo::qmlcomponents::registerQmlTypes();
}

namespace {

using namespace velmo;
using worldmap::TWorldMapCoordinate;

void exploreColumn(minimap::TMinimapTileStorage& tiles, int x, int height, int shade)
{
    for (int y = 0; y < height; ++y)
        tiles.setFieldData({x, 32000 + y, 7}, QColor::fromHsv((shade * 61 + x * y) % 360, 255, 255), 150, false, false);
}

/// Every frame is a step, which scrolls the map and its ten markers; into unknown land it also changes a tile.
void BM_StepWithPanel(benchmark::State& state, bool isExploring)
{
    constexpr int RowsInSight = 14;

    startApplication();
    loadDocuments();
    const TInstallation installation;
    minimap::TMinimapServices minimap(installation.files);
    TMeasuredWindow measured;
    QQmlEngine engine;
    velmo::shared::registerImageProviders(engine);
    gamewindow::TMinimapController panel(std::make_shared<input::TMouseInputToGameActionMapper>());
    panel.createPanelItem("qrc:/qml/MinimapPanel.qml", &engine);
    panel.getPanelQuickItem()->setParentItem(measured.window.contentItem());
    panel.setMinimapStorages(minimap.tileStorage, minimap.markerStorage);
    panel.onMinimapDragged(-240, -210);
    measured.drawFrame();
    for (int i = 0; i < 10; ++i)
        minimap.markerStorage->setMarker({{32110 + 4 * i, 32000, 7}, quint8(i), "A place"});

    int frame = 0;
    for (auto _ : state) {
        ++frame;
        measured.measure("step", [&] {
            exploreColumn(*minimap.tileStorage, 32120, RowsInSight, isExploring ? frame : 0);
            panel.onMinimapDragged(frame / 20 % 2 ? -1 : 1, 0);
            // As the storage's timer does, which would run outside of the measurement.
            panel.onMinimapDataChanged();
        });
        state.SetIterationTime(measured.drawFrame());
    }
    measured.report(state);
    state.counters["uploads"] = panel.getPanelQuickItem()->findChild<minimap::TMinimapQuickItem*>()->getUploadCount();
}
BENCHMARK_CAPTURE(BM_StepWithPanel, known_land, false)->UseManualTime()->Iterations(500)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_StepWithPanel, new_land, true)->UseManualTime()->Iterations(500)->Unit(benchmark::kMillisecond);

/// Its CPU time is the GUI thread's; the real time is mostly the disk thread's.
void BM_LoadAndSaveATile(benchmark::State& state)
{
    startApplication();
    const TInstallation installation;
    minimap::TMinimapServices minimap(installation.files);
    for (int x = 32000; x < 32256; ++x)
        exploreColumn(*minimap.tileStorage, x, 256, 0);
    minimap.saveAndWait();

    for (auto _ : state) {
        minimap.tileStorage->ensureTile({32000, 32000, 7});
        minimap.saveAndWait();
    }
}
BENCHMARK(BM_LoadAndSaveATile)->Iterations(100)->Unit(benchmark::kMillisecond);

}
