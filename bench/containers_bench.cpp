// modules: gamewindow_container qml qmltypes
// Needs a display: xvfb-run -a build/bin/containers_bench

#include "config/sidebaroptions.h"
#include "container/containerrenderprovider.h"
#include "container/containerstorage.h"
#include "documentscene.h"
#include "gamewindow/container/containerstoragecontroller.h"
#include "gamewindow/sidebar/sidebarmanager.h"

#include <QThread>

using namespace velmo;

namespace {

/// A sidebar in which the server opens a backpack with 40 different things.
class TBackpackScene : public TDocumentScene {
public:
    static constexpr int Slots = 40;

    TBackpackScene() : TDocumentScene({200, 800})
    {
        session->containerStorage = storage;
        session->containerRenderProvider = std::make_shared<container::TContainerRenderProvider>(storage);
        session->sidebarOptions = std::make_shared<config::TSidebarOptions>();
        windows.emplace(
            std::make_shared<gamewindow::TSidebarManager>(&engine, window.contentItem(), nullptr, nullptr, nullptr),
            nullptr, std::make_shared<config::TClientOptions>(), window.contentItem());
        windows->setGameSession(session);
        emit session->loginRampUpFinished();
        // The first one of a run also compiles the documents.
        open();
    }

    container::TObjectPointer thing(int number) const
    {
        return assets.factory->createCumulativeObject(quint16(TSceneAssets::FirstClutter + number % 100),
                                                      quint8(number % 3 == 0 ? 2 + number % 98 : 1), 0);
    }

    void open()
    {
        auto backpack = std::make_shared<container::TContainer>(container::TContainerDescription{
            .object = thing(1), .name = "pack", .capacity = Slots, .isUpdatable = true});
        for (int slot = 0; slot < Slots; ++slot)
            backpack->appendObject(thing(slot));
        storage->setContainer(backpack);
        // Its turn to be placed.
        QCoreApplication::processEvents();
    }

    /// The next window is so high; 0 lets it choose.
    void close(int nextHeight)
    {
        storage->removeContainer(0);
        session->sidebarOptions->setOptionsForAllContainers({{0, {nextHeight, true}}});
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        QThread::msleep(20);
        QCoreApplication::processEvents();
    }

    std::shared_ptr<container::TContainerStorage> storage = std::make_shared<container::TContainerStorage>();
    std::optional<gamewindow::TContainerStorageController> windows;
};

void aBackpackOpens(benchmark::State& state, int height)
{
    TBackpackScene scene;
    measureFrames(
        state, scene.window, [&] { scene.open(); }, [&] { scene.close(height); });
}

void oneSlotChanges(benchmark::State& state)
{
    TBackpackScene scene;
    int number = 0;
    measureFrames(state, scene.window, [&] { scene.storage->setObjectInContainer(0, 3, scene.thing(++number)); });
}

/// What is put into a container goes to its first slot.
void allSlotsMoveOn(benchmark::State& state)
{
    TBackpackScene scene;
    int number = 0;
    measureFrames(state, scene.window, [&] { scene.storage->insertObjectIntoContainer(0, 0, scene.thing(++number)); });
}

}

BENCHMARK_CAPTURE(aBackpackOpens, atItsOwnHeight, 0)->UseManualTime()->Iterations(60)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(aBackpackOpens, withAllSlots, 400)->UseManualTime()->Iterations(60)->Unit(benchmark::kMillisecond);
BENCHMARK(oneSlotChanges)->UseManualTime()->Iterations(300)->Unit(benchmark::kMillisecond);
BENCHMARK(allSlotsMoveOn)->UseManualTime()->Iterations(300)->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
