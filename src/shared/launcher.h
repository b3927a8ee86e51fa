#pragma once

#include <QCoreApplication>
#include <QDir>

namespace velmo::shared {

enum class ELauncherStartMode { FirstLaunch = 1, SkipSelfUpdate = 2, ShowUi = 3, Patch = 4 };

/// Starts the launcher, which keeps the client up to date. The argument is for Patch only: the native path of
/// the program to start after patching. The launcher lies in the folder or in the nearest one above it. False when it
/// couldn't be started.
bool startLauncher(ELauncherStartMode mode, const QString& argument = {},
                   const QDir& folder = QCoreApplication::applicationDirPath());

/// Makes the next start of the client hand over to the launcher.
void createForcePatchMarker();

}
