#pragma once

#include <array>
#include <csignal>
#include <QByteArray>

class QString;

namespace velmo::shared {

/// Writes a dump when the program crashes: the signal, the registers, the call stack and the memory
/// map, as text in "<identifier>.dmp". Only one may exist at a time; the client's is in TCrashHandler.
class TExceptionHandler {
public:
    /// Called after the dump, on the thread that crashed: only async-signal-safe functions are
    /// allowed. True ends the program there, false leaves the crash to the system.
    using TCallback = bool (*)(const char* dumpFolder, const char* identifier, bool isDumpWritten);

    TExceptionHandler(const QString& dumpFolder, TCallback callback);
    ~TExceptionHandler();

    TExceptionHandler(const TExceptionHandler&) = delete;
    TExceptionHandler& operator=(const TExceptionHandler&) = delete;

private:
    static constexpr std::array Signals = {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL};

    static void onSignal(int signal, siginfo_t* info, void* context);
    bool writeDump(int signal, const siginfo_t& info, const void* context) const;
    void restoreSignals() const;

    // Everything that the crash needs is made before it: memory can't be allocated then.
    const QByteArray dumpFolder;
    const QByteArray identifier;
    const QByteArray dumpPath;
    const TCallback callback;
    std::array<struct sigaction, Signals.size()> previousActions;
    /// For a crash by a stack overflow of the thread that made the handler.
    std::array<char, 64 * 1024> stack;
    stack_t previousStack;
};

}
