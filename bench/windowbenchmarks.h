#pragma once

#include "measuredwindow.h"
#include "qmltypes/registerqmltypes.h"

#include <QResource>
#include <QTranslator>

/// Times the change and all that follows from it until the graphics library draws: bindings, layout and nodes. Also
/// reports the median and what 99 of 100 frames stay below.
inline void measureFrames(
    benchmark::State& state, QQuickWindow& window, const std::function<void()>& change,
    const std::function<void()>& prepare = [] {})
{
    double polished = 0, begun = 0, synchronized = 0;
    const QObject context;
    QObject::connect(&window, &QQuickWindow::afterAnimating, &context, [&] { polished = processorMilliseconds(); });
    QObject::connect(&window, &QQuickWindow::beforeSynchronizing, &context, [&] { begun = processorMilliseconds(); });
    QObject::connect(&window, &QQuickWindow::afterSynchronizing, &context,
                     [&] { synchronized = processorMilliseconds(); });
    window.show();
    while (!window.isExposed())
        QCoreApplication::processEvents();

    std::vector<double> milliseconds;
    for (auto _ : state) {
        prepare();
        const double start = processorMilliseconds();
        change();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::MetaCall);
        QEvent update(QEvent::UpdateRequest);
        window.update();
        QCoreApplication::sendEvent(&window, &update);
        milliseconds.push_back(polished - start + synchronized - begun);
        state.SetIterationTime(milliseconds.back() / 1e3);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    std::ranges::sort(milliseconds);
    state.counters["median_ms"] = milliseconds[milliseconds.size() / 2];
    state.counters["p99_ms"] = milliseconds[milliseconds.size() * 99 / 100];
}

/// The main function of a benchmark that shows documents.
inline int runWindowBenchmarks(int argc, char** argv)
{
    qputenv("QSG_RENDER_LOOP", "basic");
    Q_INIT_RESOURCE(documents);
    benchmark::Initialize(&argc, argv);
    QGuiApplication application(argc, argv);
    QResource::registerResource(QCoreApplication::applicationDirPath() + "/graphics_resources.rcc");
    QTranslator texts;
    if (texts.load(QCoreApplication::applicationDirPath() + "/client.en"))
        QCoreApplication::installTranslator(&texts);
    velmo::qmlcomponents::registerQmlTypes();
    benchmark::RunSpecifiedBenchmarks();
    return EXIT_SUCCESS;
}
