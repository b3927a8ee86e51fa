// modules: gamewindow_prey qml qmltypes
// Needs a display: xvfb-run -a build/bin/prey_bench

#include "config/sidebaroptions.h"
#include "gamewindow/prey/preywidgetcontroller.h"
#include "prey/preyhuntingtaskstorage.h"
#include "renderer/scene.h"
#include "renderer/spritetextureprovider.h"
#include "shared/qmlsupport/imageproviders.h"
#include "testsession.h"
#include "windowbenchmarks.h"

#include <QQmlContext>
#include <QQmlEngine>

using namespace velmo;

/// A frame of the widget while three preys move and their time passes; the argument is 0 for the window without it.
static void PreyWidgetFrame(benchmark::State& state)
{
    constexpr int FrameMilliseconds = 16, FramesPerSecond = 60;
    const TSceneAssets assets;
    QQmlEngine engine;
    velmo::shared::registerImageProviders(engine);
    QQuickWindow window;
    window.resize(176, 300);
    window.contentItem()->setSize(window.size());
    renderer::TSpriteTextureProvider textures(&window, assets.resolver);
    engine.rootContext()->setContextProperty(textures.ContextProperty, &textures);

    const auto session = std::make_shared<TTestSession>();
    session->sidebarOptions = std::make_shared<config::TSidebarOptions>();
    session->preyHuntingTaskStorage = std::make_shared<prey::TPreyHuntingTaskStorage>();
    const auto preys = session->preyStorage = std::make_shared<prey::TPreyStorage>();
    for (prey::TPreyId slot = 0; slot < prey::SlotCount; ++slot)
        preys->setActive(slot, {prey::EPreyBonusType::ImprovedLoot, 34, 7},
                         {"Wolf", assets.factory->createPatternObject(TSceneAssets::FirstClutter, {}, 0)});

    std::unique_ptr<gamewindow::TPreyWidgetController> widget;
    if (state.range(0)) {
        widget = std::make_unique<gamewindow::TPreyWidgetController>(window.contentItem(), &engine);
        widget->setGameSession(session);
        widget->widgetQuickItem()->setParentItem(window.contentItem());
    }

    int frame = 0;
    measureFrames(state, window, [&] {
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
