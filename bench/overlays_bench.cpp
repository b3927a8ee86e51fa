// modules: overlays gamewindow_chat qml qmltypes
// Needs a display: xvfb-run -a build/bin/overlays_bench

#include "chat/chatchannel.h"
#include "effects/numericaleffect.h"
#include "gamewindow/chat/chatchannelcontroller.h"
#include "overlays/overlaidscene.h"
#include "windowbenchmarks.h"

using namespace velmo;

namespace {

/// Sixty creatures that never stand still among lamps; ten of them talk and ten are hit.
void overlaysOfACrowd(benchmark::State& state, quint8 daylight)
{
    using enum worldmap::ECreatureMoveDirection;
    constexpr int FramesPerStep = 25, FrameMilliseconds = 16;

    TOverlaidScene scene(daylight);
    scene.fill({-8, -6, 18, 14}, 7, TSceneAssets::Grass);
    for (int i = 0; i < 60; ++i) {
        auto& creature = scene.addCreature(at(i % 12 - 6, i / 12 * 2 - 4));
        creature.setName(QStringLiteral("Creature number %1").arg(i));
        creature.setHealthPercent(40 + i);
        creature.setPlayerKillerMark(i % 4 == 0);
        if (i % 5 == 0)
            scene.put(creature.getPosition(), {TSceneAssets::Lamp});
    }

    int frame = 0;
    const auto play = [&] {
        const qint64 now = scene.clock->milliseconds;
        for (int i = frame % FramesPerStep; i < 60; i += FramesPerStep) {
            auto& creature = *scene.creatures[i];
            const int step = frame / FramesPerStep;
            scene.step(creature, step % 2 == 0 ? East : West, FramesPerStep * FrameMilliseconds);
            if (i % 6 == 0 && step % 8 == 0)
                scene.session->textStorage->addSpeechBubbleText(creature.getName(), chat::ESpeechVolume::Sound,
                                                                "Hold the line!", Qt::yellow, creature.getPosition());
            if (i % 6 == 3 && step % 3 == 0)
                scene.effects->addNumericalEffect(std::make_shared<effects::TNumericalEffect>(
                    creature.getPosition(), 100 + i, Qt::red, now, now + 1000));
        }
        ++frame;
        scene.advance(FrameMilliseconds);
    };
    play();
    scene.updateOverlays();
    measureFrames(
        state, scene.window, [&] { scene.updateOverlays(); }, play);
}

/// A view of a channel that holds 1,000 lines.
struct TFullChat {
    TFullChat()
    {
        for (int i = 0; i < 1000; ++i)
            addLine();
        model.setChatChannel(channel);
        window.resize(1200, 200);
        output->setParentItem(window.contentItem());
        output->setSize(window.size());
        output->setProperty("chatChannelModel", QVariant::fromValue<QObject*>(&model));
    }

    void addLine()
    {
        channel->addEntry(
            {.type = chat::EChatEntryType::PlayerStatement,
             .time = QDateTime::currentDateTime(),
             .text =
                 QStringLiteral("Pull back to the pier, the wyrm is waking. ").repeated(1 + channel->afterLastId() % 3),
             .speaker = "Sergeant Gatley",
             .speakerLevel = 91,
             .color = Qt::yellow});
    }

    std::shared_ptr<chat::TChatChannel> channel =
        std::make_shared<chat::TChatChannel>(1000, chat::makeLocalChatChannelIdentifier());
    gamewindow::TChatChannelController model{std::make_shared<config::TClientOptions>(), nullptr, false};
    QQmlEngine engine;
    QQuickWindow window;
    std::unique_ptr<QQuickItem> output{
        qobject_cast<QQuickItem*>(QQmlComponent(&engine, QUrl("qrc:/qml/ChatOutput.qml")).create())};
};

void aLineForAFullChat(benchmark::State& state)
{
    TFullChat chat;
    measureFrames(state, chat.window, [&] { chat.addLine(); });
}

void aNewWidthForAFullChat(benchmark::State& state)
{
    TFullChat chat;
    measureFrames(state, chat.window, [&] { chat.output->setWidth(chat.output->width() == 1200 ? 500 : 1200); });
}

}

BENCHMARK_CAPTURE(overlaysOfACrowd, day, 255)->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(overlaysOfACrowd, night, 30)->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK(aLineForAFullChat)->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK(aNewWidthForAFullChat)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
