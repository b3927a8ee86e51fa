#include "shared/crash/exceptionhandler.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <execinfo.h>
#include <fcntl.h>
#include <QFile>
#include <QUuid>
#include <ucontext.h>
#include <unistd.h>

namespace velmo::shared {

namespace {

std::atomic<TExceptionHandler*> installedHandler = nullptr;
std::atomic_flag hasCrashed;

/// Writes without allocating memory.
class TDumpFile {
public:
    explicit TDumpFile(const char* path) : file(open(path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600)) {}
    ~TDumpFile() { close(file); }

    bool isOpen() const { return file >= 0; }
    bool isComplete() const { return isOpen() && !hasFailed; }

    TDumpFile& operator<<(const char* text)
    {
        write(text, std::strlen(text));
        return *this;
    }

    TDumpFile& operator<<(quint64 number)
    {
        char digits[] = "0x0000000000000000";
        for (char* digit = std::end(digits) - 2; number != 0; --digit, number >>= 4)
            *digit = "0123456789abcdef"[number & 15];
        return *this << digits;
    }

    void writeCallStack()
    {
        void* frames[64];
        backtrace_symbols_fd(frames, backtrace(frames, std::size(frames)), file);
    }

    void copy(const char* path)
    {
        const int source = open(path, O_RDONLY | O_CLOEXEC);
        char buffer[4096];
        for (ssize_t size = 0; (size = read(source, buffer, sizeof buffer)) > 0;)
            write(buffer, size);
        close(source);
    }

private:
    void write(const char* bytes, std::size_t size) { hasFailed |= ::write(file, bytes, size) != ssize_t(size); }

    const int file;
    bool hasFailed = false;
};

}

TExceptionHandler::TExceptionHandler(const QString& dumpFolder, TCallback callback)
    : dumpFolder(QFile::encodeName(dumpFolder))
    , identifier(QUuid::createUuid().toByteArray(QUuid::WithoutBraces))
    , dumpPath(this->dumpFolder + '/' + identifier + ".dmp")
    , callback(callback)
{
    // The first call loads a library, which a crashed program can't do any more.
    void* frame = nullptr;
    backtrace(&frame, 1);

    installedHandler = this;
    const stack_t ownStack = {stack.data(), 0, stack.size()};
    sigaltstack(&ownStack, &previousStack);

    struct sigaction action = {};
    action.sa_sigaction = onSignal;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    // A crash while the dump is written ends the program at once.
    sigfillset(&action.sa_mask);
    for (std::size_t i = 0; i < Signals.size(); ++i)
        sigaction(Signals[i], &action, &previousActions[i]);
}

TExceptionHandler::~TExceptionHandler()
{
    restoreSignals();
    sigaltstack(&previousStack, nullptr);
    installedHandler = nullptr;
}

void TExceptionHandler::restoreSignals() const
{
    for (std::size_t i = 0; i < Signals.size(); ++i)
        sigaction(Signals[i], &previousActions[i], nullptr);
}

void TExceptionHandler::onSignal(int signal, siginfo_t* info, void* context)
{
    const TExceptionHandler* handler = installedHandler;
    // Another thread has crashed already and is about to end the program.
    while (!handler || hasCrashed.test_and_set())
        pause();

    const bool isDumpWritten = handler->writeDump(signal, *info, context);
    if (handler->callback(handler->dumpFolder.constData(), handler->identifier.constData(), isDumpWritten))
        _exit(128 + signal);

    handler->restoreSignals();
    raise(signal);
}

bool TExceptionHandler::writeDump(int signal, const siginfo_t& info, const void* context) const
{
    TDumpFile dump(dumpPath.constData());
    if (!dump.isOpen())
        return false;

    dump << "Signal " << quint64(signal) << " at address " << quint64(info.si_addr) << "\n\nRegisters (mcontext_t)\n";
    const mcontext_t& registers = static_cast<const ucontext_t*>(context)->uc_mcontext;
    constexpr std::size_t MostWords = 40;
    quint64 words[std::min(MostWords, sizeof registers / sizeof(quint64))];
    std::memcpy(words, &registers, sizeof words);
    for (const quint64 word : words)
        dump << word << "\n";

    dump << "\nCall stack\n";
    dump.writeCallStack();
    dump << "\nMemory map\n";
    dump.copy("/proc/self/maps");
    return dump.isComplete();
}

}
