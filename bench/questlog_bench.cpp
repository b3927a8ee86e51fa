// modules: gamewindow_questlog qml qmltypes
// Needs a display: xvfb-run -a build/bin/questlog_bench

#include "documentscene.h"
#include "gamewindow/questlog/questlogcontroller.h"
#include "input/gameactions.h"
#include "questlog/questloghandlers.h"

using namespace velmo;

/// From the click until the list of quests is ready to be drawn.
static void QuestLogOpens(benchmark::State& state)
{
    TDocumentScene scene;

    const auto session = scene.session;
    session->questLogStorage = std::make_shared<questlog::TQuestLogStorage>();
    session->questLogProtocolMessageHandler =
        std::make_shared<questlog::TQuestLogProtocolMessageHandler>(session->questLogStorage, session->clock);
    std::vector<questlog::TQuestLineData> lines;
    for (int id = 1; id <= state.range(0); ++id)
        lines.push_back({id, QString("Quest number %1").arg(id), id % 3 == 0});

    gamewindow::TQuestLogController dialog(&scene.engine, scene.window.contentItem());
    dialog.setGameSession(session);
    measureFrames(
        state, scene.window,
        [&] {
            dialog.handleGameAction(
                input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::ShowQuestlog));
            session->questLogStorage->setQuestLines(lines);
        },
        [&] { dialog.close(); });
}
BENCHMARK(QuestLogOpens)->Arg(300)->UseManualTime()->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
