#pragma once

#include <benchmark/benchmark.h>
#include <ctime>
#include <QGuiApplication>
#include <QQuickWindow>

inline double processorMilliseconds()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

inline void startApplication()
{
    static char name[] = "bench";
    static char* arguments[] = {name};
    static int count = 1;
    qputenv("QSG_RENDER_LOOP", "basic");
    if (!qApp)
        new QGuiApplication(count, arguments);
}

/// A window that draws a frame when it is told to, and adds up the time of each step.
class TMeasuredWindow {
public:
    TMeasuredWindow()
    {
        QObject::connect(&window, &QQuickWindow::beforeSynchronizing, [this] { startedAt = processorMilliseconds(); });
        QObject::connect(&window, &QQuickWindow::afterSynchronizing, [this] { finishStep("nodes"); });
        QObject::connect(&window, &QQuickWindow::frameSwapped, [this] { isDrawn = true; });
        window.resize(1920, 1080);
        window.show();
    }

    void measure(const std::string& step, const std::function<void()>& work)
    {
        startedAt = processorMilliseconds();
        work();
        finishStep(step);
    }

    /// Returns the seconds of all steps since the last frame.
    double drawFrame()
    {
        for (isDrawn = false; !isDrawn;)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        return times["frame"].emplace_back(std::exchange(sinceLastFrame, 0)) / 1e3;
    }

    void report(benchmark::State& state)
    {
        for (auto& [step, milliseconds] : times) {
            std::ranges::sort(milliseconds);
            state.counters[step + "_ms"] = milliseconds[milliseconds.size() / 2];
        }
        state.counters["frame_p99_ms"] = times["frame"][times["frame"].size() * 99 / 100];
    }

    QQuickWindow window;

private:
    void finishStep(const std::string& step)
    {
        sinceLastFrame += times[step].emplace_back(processorMilliseconds() - startedAt);
    }

    std::map<std::string, std::vector<double>> times;
    double startedAt = 0;
    double sinceLastFrame = 0;
    bool isDrawn = false;
};
