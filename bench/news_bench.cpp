// modules: news

#include "config/installation.h"
#include "measuredwindow.h"
#include "news/newsdiskio.h"
#include "news/newsstorage.h"

#include <QCoreApplication>

using namespace velmo::news;

/// What the stored news take of the thread that starts the client.
static void NewsAtTheStart(benchmark::State& state)
{
    const TInstallation installation;
    TNewsData stored{.maxEditDate = 1, .categoryCounts = {{ENewsCategory::GameContents, int(state.range(0))}}};
    for (int i = 0; i < state.range(0); ++i) {
        TNewsEntry& entry = stored.news.emplace_back();
        entry.id = TNewsEntryID(i + 1);
        entry.index = i;
        entry.category = ENewsCategory::GameContents;
        entry.headline = QString("News %1").arg(i);
        entry.text = QString("<p>Somebody has <b>counted</b> the sheep again.</p>").repeated(20);
    }
    TNewsDiskIO(installation.files).saveNewsDataAsync(stored);

    for (auto _ : state) {
        const double start = processorMilliseconds();
        TNewsStorage storage;
        TNewsDiskIO disk(installation.files);
        QObject::connect(&disk, &TNewsDiskIO::loadingNewsDataSucceeded, &storage, &TNewsStorage::applyNewsDataFromDisk);
        disk.loadNewsDataAsync();
        disk.waitForDone();
        QCoreApplication::processEvents();
        state.SetIterationTime((processorMilliseconds() - start) / 1e3);
    }
}
BENCHMARK(NewsAtTheStart)->Arg(0)->Arg(1000)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
