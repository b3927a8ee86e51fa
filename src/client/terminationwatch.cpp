#include "client/terminationwatch.h"

#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <QDebug>
#include <QSocketNotifier>
#include <unistd.h>

namespace velmo::client {

namespace {

constexpr int Requests[] = {SIGTERM, SIGINT, SIGHUP};

/// One that is ignored stays so: nohup asks for that.
void handleRequests(void (*handler)(int))
{
    for (const int request : Requests)
        if (std::signal(request, handler) == SIG_IGN)
            std::signal(request, SIG_IGN);
}

/// A signal's handler may do hardly more than write here; the event loop watches the other end.
int pipeEnds[2] = {-1, -1};

void onSignal(int)
{
    const int interrupted = errno;
    const char byte = 0;
    [[maybe_unused]] const auto written = write(pipeEnds[1], &byte, 1);
    errno = interrupted;
}

}

TTerminationWatch::TTerminationWatch()
{
    if (pipe2(pipeEnds, O_CLOEXEC) != 0) {
        qWarning() << "A request to end will end the client at once.";
        return;
    }
    auto* notifier = new QSocketNotifier(pipeEnds[0], QSocketNotifier::Read, this);
    connect(notifier, &QSocketNotifier::activated, this, [this, notifier] {
        notifier->setEnabled(false);
        emit terminationRequested();
    });
    handleRequests(onSignal);
}

TTerminationWatch::~TTerminationWatch()
{
    handleRequests(SIG_DFL);
    for (int& end : pipeEnds)
        close(std::exchange(end, -1));
}

}
