#pragma once

#include <QtGlobal>

class QMessageLogContext;
class QString;

/// The client's log: everything that goes through qDebug() to qFatal(), on any thread, is appended
/// to one file and echoed to standard output, a line at once, so that it is complete after a crash.
/// Code that wants to log uses Qt's functions and never this header.
namespace velmo::client {

/// Throws std::runtime_error while the log is already in force. A file that can't be opened leaves
/// the echo.
void configureLogging(const QString& filePath);

/// Gives the messages back to Qt's own output.
void stopLogging();

/// Ends the program after a fatal message.
void qtMessageBridge(QtMsgType type, const QMessageLogContext& context, const QString& message);

}
