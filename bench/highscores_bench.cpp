// modules: gamewindow_highscores qml qmltypes
// Needs a display: xvfb-run -a build/bin/highscores_bench

#include "documentscene.h"
#include "gamewindow/highscores/highscoresdialogcontroller.h"
#include "input/gameactions.h"

using namespace velmo;
using namespace velmo::highscores;

namespace {

THighscoresPage pageOf(int number)
{
    THighscoresPage page{.worlds = {"Emberlake", "Silverfen"},
                         .vocations = {{-1, "All"}, {1, "Knight"}},
                         .categories = {{1, "Experience"}, {2, "Magic Level"}},
                         .selectedCategory = 1,
                         .page = number,
                         .totalPages = 75,
                         .valueType = EHighscoreValue::Points,
                         .dataTime = 1};
    for (int row = 1; row <= THighscoresProtocolMessageHandler::EntriesPerPage; ++row) {
        const int rank = row + 20 * (number - 1);
        page.entries.push_back({.rank = rank,
                                .character = QString("Somebody %1").arg(rank),
                                .loyaltyTitle = {},
                                .vocation = "Knight",
                                .world = "Emberlake",
                                .level = quint16(220 - rank / 10),
                                .score = 5'000'000'000 / rank});
    }
    return page;
}

/// From the server's answer to the picture.
void aPageOf20Ranks(benchmark::State& state)
{
    TDocumentScene scene;
    const auto session = scene.session;
    session->highscoresStorage = std::make_shared<THighscoresStorage>();
    session->highscoresProtocolMessageHandler =
        std::make_shared<THighscoresProtocolMessageHandler>(session->highscoresStorage);
    gamewindow::THighscoresDialogController dialog(session->clock, &scene.engine, scene.window.contentItem());
    dialog.setGameSession(session);
    dialog.handleGameAction(input::makeGameAction<input::TGameActionOpenHighscoresDialog>());
    session->highscoresStorage->setPage(pageOf(1));

    int number = 1;
    measureFrames(
        state, scene.window, [&] { session->highscoresStorage->setPage(pageOf(number)); },
        [&] { dialog.showPage(++number % 75 + 1); });
}

}

BENCHMARK(aPageOf20Ranks)->UseManualTime()->Iterations(200)->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
