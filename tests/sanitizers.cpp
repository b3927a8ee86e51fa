#include <chrono>
#include <filesystem>
#include <thread>

// Leaks that system libraries keep for the life of the process. Nothing of ours belongs here.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libqoffscreen\n"
           "leak:libfontconfig\n"
           "leak:libGLX\n"
           "leak:libGLdispatch\n"
           "leak:libLLVM\n"
           "leak:swrast_dri\n"
           "leak:libdbus\n"
           // Qt's own records of clip nodes, now and then when a window goes.
           "leak:QSGBatchRenderer::Renderer::nodeWasAdded\n";
}

// Libraries stay loaded until the leaks are counted: those of an unloaded one have no name.
extern "C" int dlclose(void*)
{
    return 0;
}

// Asked just before the leaks are counted. A thread that ends while they are crashes the count, so the last ones get
// time to go; those that a driver keeps for good don't hold the program up for long.
extern "C" int __lsan_is_turned_off()
{
    using namespace std::chrono_literals;
    const auto hasOtherThreads = [] {
        std::error_code error;
        const std::filesystem::directory_iterator threads("/proc/self/task", error);
        return std::distance(begin(threads), end(threads)) > 1;
    };
    for (int wait = 0; wait < 30 && hasOtherThreads(); ++wait)
        std::this_thread::sleep_for(10ms);
    return 0;
}

extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0";
}

extern "C" const char* __ubsan_default_options()
{
    return "print_stacktrace=1";
}
