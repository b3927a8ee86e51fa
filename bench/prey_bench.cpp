// modules: gamewindow_prey qml qmltypes
// Needs a display: xvfb-run -a build/bin/prey_bench

#include "config/sidebaroptions.h"
#include "documentscene.h"
#include "gamewindow/prey/preywidgetcontroller.h"
#include "prey/preyhuntingtaskstorage.h"

using namespace velmo;

/// A frame of the widget while three preys move and the time of one passes; argument 0 is the window without it.
static void PreyWidgetFrame(benchmark::State& state)
{
    constexpr int FrameMilliseconds = 16, FramesPerSecond = 60;
    TDocumentScene scene({176, 300});
    const auto session = scene.session;
    session->sidebarOptions = std::make_shared<config::TSidebarOptions>();
    session->preyHuntingTaskStorage = std::make_shared<prey::TPreyHuntingTaskStorage>();
    const auto preys = session->preyStorage = std::make_shared<prey::TPreyStorage>();
    for (prey::TPreyId slot = 0; slot < prey::SlotCount; ++slot)
        preys->setActive(slot, {prey::EPreyBonusType::ImprovedLoot, 34, 7},
                         {"Wolf", scene.assets.factory->createPatternObject(TSceneAssets::FirstClutter, {}, 0)});

    std::unique_ptr<gamewindow::TPreyWidgetController> widget;
    if (state.range(0)) {
        widget = std::make_unique<gamewindow::TPreyWidgetController>(scene.window.contentItem(), &scene.engine);
        widget->setGameSession(session);
        widget->widgetQuickItem()->setParentItem(scene.window.contentItem());
    }

    int frame = 0;
    measureFrames(state, scene.window, [&] {
        preys->advanceAnimations(++frame * FrameMilliseconds);
        if (frame % FramesPerSecond == 0)
            preys->setTimeLeft(0, 6000 - frame / FramesPerSecond);
    });
}
BENCHMARK(PreyWidgetFrame)->Arg(0)->Arg(1)->Iterations(3000)->UseManualTime()->Unit(benchmark::kMicrosecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
