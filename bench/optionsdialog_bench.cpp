// modules: gamewindow_options qml qmltypes
// Needs a display: xvfb-run -a build/bin/optionsdialog_bench

#include "chat/chatmodemanager.h"
#include "config/installation.h"
#include "documentscene.h"
#include "gamewindow/options/optionsmenudialogcontroller.h"
#include "keyboard/eventfiltermanager.h"
#include "keyboard/keyboardshortcuthandler.h"
#include "keyboard/keyboardstatusstorage.h"
#include "minimap/minimapservices.h"
#include "systemsurvey/slidingfpscounter.h"

using namespace velmo;
using std::make_shared;

namespace {

class TOptionsScene : public TDocumentScene {
public:
    TOptionsScene()
    {
        // The first one of a run also compiles the documents.
        for (int page = 0; page <= gamewindow::TOptionsMenuDialogController::BackupPage; ++page)
            dialog.open(page);
        dialog.close();
    }

    TInstallation installation;
    std::shared_ptr<config::TClientOptions> options = make_shared<config::TClientOptions>();
    std::shared_ptr<TManualClock> clock = session->clock;
    std::shared_ptr<chat::TChatModeManager> chatMode = make_shared<chat::TChatModeManager>();
    gamewindow::TOptionsMenuDialogController dialog{
        options,
        make_shared<systemsurvey::TSlidingFPSCounter>(clock),
        installation.files,
        make_shared<keyboard::TEventFilterManager>(
            make_shared<keyboard::TKeyboardShortcutHandler>(options, chatMode, clock),
            make_shared<keyboard::TKeyEventHandler>(make_shared<keyboard::TKeyboardStatusStorage>()),
            make_shared<keyboard::TRecordKeyboardShortcutHandler>()),
        chatMode,
        make_shared<minimap::TMinimapServices>(installation.files),
        &engine,
        window.contentItem()};
};

void theDialogOpens(benchmark::State& state, int page)
{
    TOptionsScene scene;
    measureFrames(
        state, scene.window, [&] { scene.dialog.open(page); }, [&] { scene.dialog.close(); });
}

void thePageChanges(benchmark::State& state)
{
    TOptionsScene scene;
    scene.dialog.open(0);
    int page = 0;
    measureFrames(state, scene.window, [&] { scene.dialog.setCurrentPage(++page % 10); });
}

void aLetterIsSearched(benchmark::State& state)
{
    TOptionsScene scene;
    scene.dialog.open(0);
    const char* texts[] = {"l", "lo", "loo", "loot"};
    int letter = 0;
    measureFrames(state, scene.window, [&] { scene.dialog.search(texts[++letter % 4]); });
}

}

BENCHMARK_CAPTURE(theDialogOpens, onControls, 0)->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(theDialogOpens, onHotkeys, 1)->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);
BENCHMARK(thePageChanges)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(aLetterIsSearched)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
