#include "client/log.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <QDateTime>
#include <QFile>
#include <stdexcept>
#include <unistd.h>

namespace velmo::client {

namespace {

QtMessageHandler currentQtMessageHandler = nullptr;

std::mutex lineLock;
// Stays open after stopLogging(): another thread may still be in the bridge.
std::FILE* logFile = nullptr;

/// The terminal's colour for messages that need a look.
const char* terminalColor(QtMsgType type)
{
    switch (type) {
    case QtWarningMsg:
        return "\033[33m";
    case QtCriticalMsg:
    case QtFatalMsg:
        return "\033[31m";
    default:
        return nullptr;
    }
}

void writeLine(std::FILE* file, const QByteArray& line)
{
    std::fwrite(line.constData(), 1, line.size(), file);
    std::fflush(file);
}

}

void configureLogging(const QString& filePath)
{
    if (currentQtMessageHandler)
        throw std::runtime_error("The log is already open.");

    {
        const std::lock_guard lock(lineLock);
        if (logFile)
            std::fclose(logFile);
        // Not inherited by the launcher, which outlives the client.
        logFile = std::fopen(QFile::encodeName(filePath).constData(), "ae");
    }
    // Else the client would end without a word when nobody reads its standard output any more.
    std::signal(SIGPIPE, SIG_IGN);
    currentQtMessageHandler = qtMessageBridge;
    qInstallMessageHandler(qtMessageBridge);
}

void stopLogging()
{
    qInstallMessageHandler(nullptr);
    currentQtMessageHandler = nullptr;
}

void qtMessageBridge(QtMsgType type, const QMessageLogContext& /*context*/, const QString& message)
{
    static const bool isTerminal = isatty(STDOUT_FILENO);
    const QString time = QLocale::c().toString(QDateTime::currentDateTime(), "yyyy-MM-dd HH:mm:ss,zzz");
    const QByteArray line = "[ " + time.toLatin1() + " ] " + message.toLocal8Bit() + '\n';
    const char* color = isTerminal ? terminalColor(type) : nullptr;
    {
        const std::lock_guard lock(lineLock);
        if (logFile)
            writeLine(logFile, line);
        writeLine(stdout, color ? color + line + "\033[0m" : line);
    }
    if (type == QtFatalMsg)
        std::abort();
}

}
